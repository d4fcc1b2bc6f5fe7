#pragma once

#include <cstdint>

#include "view/bullet/bullet.h"

namespace VoView {

// The two views that don't move by themselves: in each frame they stand where their object does, at their first height.

// A bullet that bounces off walls. It ends when its object is gone.
class ObjViewComBulletRebound final : public ObjViewComBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletRebound;

    ObjViewComBulletRebound(ObjView& owner, const SObjViewComBulletInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    bool InnerUpdate(float deltaTime) override;

    const float m_fHeight;
};

// A block that slides over the pitch. Its Base component ends it with ViewEnd.
class ObjViewComBulletMoveWallBlock final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::MoveWallBlock;

    explicit ObjViewComBulletMoveWallBlock(ObjView& owner);
    void Update(float deltaTime) override;

private:
    const float m_fHeight;
};

}  // namespace VoView
