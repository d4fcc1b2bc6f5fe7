#pragma once

#include "world/skill/service.h"

namespace VoWorld {

// Finds the targets of the cast, and turns the caster to them.
class SkillComRange final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
