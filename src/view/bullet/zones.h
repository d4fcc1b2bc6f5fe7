#pragma once

#include <cstdint>

#include "view/bullet/bullet.h"

namespace VoView {

// Things that are simply there until ViewEnd, which their Base component hears.

// An area that lies where it was made or, with bFollowCreator, goes with its creator for as long as he has a view.
class ObjViewComZone : public ObjViewComBullet {
public:
    ObjViewComZone(ObjView& owner, const SObjViewComBulletInit& init, bool bFollowCreator)
        : ObjViewComBullet(owner, init), m_bFollowCreator(bFollowCreator) {}

private:
    bool InnerUpdate(float deltaTime) final;

    const bool m_bFollowCreator;
};

template <ObjViewComType type>
class ObjViewComZoneOf final : public ObjViewComZone {
public:
    static constexpr ObjViewComType mType = type;

    using ObjViewComZone::ObjViewComZone;
};

using ObjViewComBulletAura = ObjViewComZoneOf<ObjViewComType::BulletAura>;
using ObjViewComBulletMusicArea = ObjViewComZoneOf<ObjViewComType::BulletMusicArea>;
using ObjViewComBulletMusicCrazy = ObjViewComZoneOf<ObjViewComType::BulletMusicCrazy>;

// A music box that has been put down. It leaves the effect nDestroyFXID when it ends.
class ObjViewComBulletMusicBox final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletMusicBox;

    ObjViewComBulletMusicBox(ObjView& owner, const SObjViewComBulletInit& init, uint32_t nDestroyFXID);
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

private:
    const uint32_t m_nDestroyFXID;
};

// A wall of water, whose model stands fOffsetLength world units ahead of the view. The logic's commands move the view.
class ObjViewComBulletWaterWall final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletWaterWall;

    ObjViewComBulletWaterWall(ObjView& owner, const SObjViewComBulletInit& init, float fOffsetLength);
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

private:
    const float m_fOffsetLength;
};

}  // namespace VoView
