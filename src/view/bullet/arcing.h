#pragma once

#include <cstdint>

#include "view/bullet/flying.h"

namespace VoView {

// The base of bullets that are thrown over the ground to targetPos, which lies on the floor. fSpeed is their speed over
// the ground. They land once the target is nearer than the match's RecastUnit, and lie there until ViewEnd.
class ObjViewComArcingBullet : public ObjViewComBullet {
public:
    ObjViewComArcingBullet(ObjView& owner, const SObjViewComBulletFlightInit& init, float fHeight);

private:
    bool InnerUpdate(float deltaTime) final;
    virtual void OnLanded() {}

    const Vector3 m_TargetPos;
    const float m_fSpeed;
    const float m_fHeight;  // at half-way
    const float m_fLength;  // of the whole throw, over the ground
    bool m_hasLanded = false;
};

struct SObjViewComBulletParabolaInit : SObjViewComBulletFlightInit {
    float fHeight = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

// A thrown charge. An OnHit that names nobody makes it explode, wherever it is.
class ObjViewComBulletParabola final : public ObjViewComArcingBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletParabola;

    ObjViewComBulletParabola(ObjView& owner, const SObjViewComBulletParabolaInit& init);
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;

private:
    const uint32_t m_nExplodeResID;
    const uint32_t m_nExplodeAudioID;
};

struct SObjViewComBulletWaterAreaInit : SObjViewComBulletFlightInit {
    uint32_t nFXID = 0;      // the water
    uint32_t nAudioID2 = 0;  // the splash, which is only heard if there is water
};

// Is thrown 5 world units high, and leaves water where it lands. The water goes with the view.
class ObjViewComBulletWaterArea final : public ObjViewComArcingBullet {
public:
    static constexpr ObjViewComType mType = ObjViewComType::BulletWaterArea;

    ObjViewComBulletWaterArea(ObjView& owner, const SObjViewComBulletWaterAreaInit& init);
    ~ObjViewComBulletWaterArea() override;

private:
    void OnLanded() override;

    const uint32_t m_nFXID;
    const uint32_t m_nAudioID2;
    uint32_t m_CurFXSerialNumber = 0;
};

}  // namespace VoView
