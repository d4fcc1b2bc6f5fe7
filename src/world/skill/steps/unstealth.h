#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_UnStealth : SkillParamOf<SkillComType::UnStealth> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nDamage = 0;
    bool bBreak = false;  // the skill ends with it
};

// Ends the caster's stealth, if he is hidden, and with "break" then also the cast. "damage" has no effect.
class SkillComUnStealth final : public SkillComWith<SkillComParam_UnStealth> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
