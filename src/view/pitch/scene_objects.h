#pragma once

#include <cstdint>

#include "media/resource/held.h"
#include "view/object/view_com.h"

namespace VoView {

// An obstacle that breaks. A hit hides its model until play starts again, and shows the effect nHitResID in its place.
class ObjViewComSceneKeeper final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::SceneKeeper;

    ObjViewComSceneKeeper(ObjView& owner, uint32_t nHitResID);
    void Reset() override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

private:
    const uint32_t m_nHitFX;
};

// The far mouth of a round portal: a second copy of its model at pos2, which is in logic units.
class ObjViewComScenePortalCircle final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::ScenePortalCircle;

    ObjViewComScenePortalCircle(ObjView& owner, uint32_t nResID, const Vector3& pos2);

private:
    VoMedia::HeldInstance m_InnerObject;
};

}  // namespace VoView
