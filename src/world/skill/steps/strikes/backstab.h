#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Backstab : SkillParamOf<SkillComType::Backstab> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nMultiple = 0;
    int32_t nStealthMultiple = 0;
    uint32_t nStealthBuffID = 0;
};

// Hits the first target of the cast with the amount of the skill's Damage block, without the caster's bonus. If the two
// face less than 90 degrees apart, wherever they stand, the damage is multiplied by "multiple"; unless that is 1, the
// target also gets the buff of the skill's Buff block. If the caster is in stealth, or was when he cast, the damage is
// multiplied by "smultiple" too, and the target gets the buff "sbuff". A missing key reads as 0.
class SkillComBackstab final : public SkillComWith<SkillComParam_Backstab> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
