#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_ReviveTeam : SkillParamOf<SkillComType::ReviveTeam> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nRange = 0;
    int32_t nMaxCount = 0;  // 0: all
};

// Brings back the fallen team-mates who lie within "range" of the caster, but at most "maxCount" unless that is 0.
class SkillComReviveTeam final : public SkillComWith<SkillComParam_ReviveTeam> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
