#pragma once

#include <cstdint>

#include "world/bullet/flying/straight_flight.h"

namespace VoWorld {

// This bullet flies straight at "speed", strikes the first enemy within "radius" and ends there; straight_flight.h says
// how it aims. It is the only kind that counts how far it has flown, for buffs with "updateTime".
struct SkillComParam_BulletCollider : SkillParamOf<SkillComType::BulletCollider, SkillComParam_StraightBullet> {};

class ObjComBulletCollider
    : public ObjComOf<ObjComType::BulletCollider, SObjComStraightBulletInit, ObjComStraightBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletCollider& param, const BulletCreator& creator);
    void AddTo(StateDigest&) const override {}

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;
};

}  // namespace VoWorld
