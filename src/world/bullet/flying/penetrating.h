#pragma once

#include <cstdint>

#include "world/bullet/flying/straight_flight.h"

namespace VoWorld {

// This bullet flies straight at "speed" and strikes every enemy within "radius" of its way once; straight_flight.h says
// how it aims. If "maxLength" and "maxDamage" are both above 0, each enemy takes a second hit that grows with his
// distance from where the bullet started, up to "maxDamage" at "maxLength".
struct SkillComParam_BulletPenetrate : SkillParamOf<SkillComType::BulletPenetrate, SkillComParam_StraightBullet> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nMaxLength = 0;
    int32_t nMaxDamage = 0;
};

struct SObjComBulletPenetrateInit : SObjComStraightBulletInit {
    const SkillComParam_BulletPenetrate* param = nullptr;  // its settings
};

class ObjComBulletPenetrate
    : public ObjComOf<ObjComType::BulletPenetrate, SObjComBulletPenetrateInit, ObjComStraightBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletPenetrate& param, const BulletCreator& creator);
    bool Create(const SObjComBulletPenetrateInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_BasePos); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void HitByDistance(Obj& enemy) const;

    const SkillComParam_BulletPenetrate* m_Param = nullptr;
    KyVector2 m_BasePos;  // where it started
};

}  // namespace VoWorld
