#pragma once

#include "world/skill/service.h"

namespace VoWorld {

// Passes the ball that the caster holds, or shoots it at the goal.
class SkillComShoot final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

// Takes its turn among the steps and does nothing.
class SkillComShoot2 final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

// Calls back the ball that the caster played last.
class SkillComReverseShoot final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
