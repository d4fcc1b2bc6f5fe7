#pragma once

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Shoot : SkillParamOf<SkillComType::Shoot> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeedChange = 0;  // percent by which a bounce changes the ball's speed
    int32_t nMaxChange = 0;    // how many bounces do that
    int32_t nSpeedAffix = 0;
    bool bShootDoor = false;
    int32_t nForce = 0;
};
using SkillComParam_Shoot2 = SkillParamOf<SkillComType::Shoot2, SkillComParam_Shoot>;
using SkillComParam_ReverseShoot = SkillParamOf<SkillComType::ReverseShoot, SkillComParam_Shoot>;

// Passes the ball that the caster holds, or shoots it at the goal. A pass is just fast enough to stop at the aimed
// point, whereas a shot at goal has the caster's ShootSpeed.
class SkillComShoot final : public SkillComWith<SkillComParam_Shoot> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

// Takes its turn among the steps and does nothing.
class SkillComShoot2 final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

// Calls back the ball that the caster played last.
class SkillComReverseShoot final : public SkillComWith<SkillComParam_ReverseShoot> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
