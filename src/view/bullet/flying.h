#pragma once

#include <cstdint>

#include "view/bullet/bullet.h"

namespace VoView {

// Bullets that fly straight. The logic decides what they hit; the view flies by itself at the same speed, and has
// arrived when its target is nearer than its radius.

struct SObjViewComBulletFlightInit : SObjViewComBulletInit {
    Vector3 targetPos{};  // in world units
    float fSpeed = 0;     // in world units a second
};

class ObjViewComFlyingBullet : public ObjViewComBullet {
public:
    ObjViewComFlyingBullet(ObjView& owner, const SObjViewComBulletFlightInit& init)
        : ObjViewComBullet(owner, init), m_TargetPos(init.targetPos), m_fSpeed(init.fSpeed) {}

protected:
    // Flies toward m_TargetPos for one frame, and returns whether it has come into contact with a target that wide.
    bool Fly(float deltaTime, float targetRadius = 0);

    Vector3 m_TargetPos;

private:
    const float m_fSpeed;
};

// Flies to the Body of the view nTargetID, shows the hit there and ends. If that view goes, it flies to where it last
// saw it. With nTargetID 0 it flies to targetPos.
class ObjViewComBulletTrack final : public ObjViewComFlyingBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletTrack;

    ObjViewComBulletTrack(ObjView& owner, const SObjViewComBulletFlightInit& init, uint32_t nTargetID)
        : ObjViewComFlyingBullet(owner, init), m_nTargetID(nTargetID) {}

private:
    bool InnerUpdate(float deltaTime) override;

    uint32_t m_nTargetID;
};

// Flies to targetPos, and shows each hit that the logic reports. It ends on arrival or with ViewEnd.
class ObjViewComBulletPenetrate : public ObjViewComFlyingBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletPenetrate;

    ObjViewComBulletPenetrate(ObjView& owner, const SObjViewComBulletFlightInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

protected:
    bool InnerUpdate(float deltaTime) override { return !m_bEnd && !Fly(deltaTime); }

    bool m_bEnd = false;
};

// The same, but it also ends with its first hit.
class ObjViewComBulletCollider final : public ObjViewComBulletPenetrate {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletCollider;

    using ObjViewComBulletPenetrate::ObjViewComBulletPenetrate;
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
};

// Turns at targetPos and flies back to its creator's Body. Its view's Audio component plays nKeepAudioID all the way.
class ObjViewComBulletRollBack final : public ObjViewComBulletPenetrate {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletRollBack;

    ObjViewComBulletRollBack(ObjView& owner, const SObjViewComBulletFlightInit& init, uint32_t nKeepAudioID);

private:
    bool InnerUpdate(float deltaTime) override;

    bool m_bForward = true;
};

}  // namespace VoView
