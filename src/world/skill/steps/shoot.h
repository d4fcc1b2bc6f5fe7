#pragma once

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

// What a kick does to the ball. The blocks Shoot, Shoot2 and ReverseShoot have the same keys, but "shootDoor" and
// "force" count only in Shoot.
//
// - "shootDoor" makes it a shot at goal instead of a pass.
// - Each of the first "maxchange" bounces off a wall changes the ball's speed by "speedchange" percent, to which the
//   caster's property ShootreBoundSpeed is added. A negative number slows it.
// - "speedaffix" is added to the speed of the ball's next kick, not of this one, in logic units a second. It is meant
//   for the team-mate who gets the pass, but an enemy who takes the ball gets it too. It is lost if the caster himself
//   takes the ball again.
// - "force" is how hard the kick throws the ball's model up, for the eye only. The caster's property ShootForce is
//   added, and Body::AddForce gets a thousandth of the sum.
struct SkillComParam_Shoot : SkillParamOf<SkillComType::Shoot> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeedChange = 0;
    int32_t nMaxChange = 0;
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

// Takes its turn among the steps and does nothing. Its block is for the bullet of flying/ball_shooter.h.
class SkillComShoot2 final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

// Calls back the ball that the caster played last, unless it rests or is held.
class SkillComReverseShoot final : public SkillComWith<SkillComParam_ReverseShoot> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
