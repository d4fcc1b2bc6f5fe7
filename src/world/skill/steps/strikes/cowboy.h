#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Cowboy : SkillParamOf<SkillComType::Cowboy> {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> nBuffIDs;
    int32_t nDamage = 0;
    std::vector<uint32_t> nRingBuffIDs;
    int32_t nRingDamage = 0;
};

// A swing with a lasso, which hurts most at its end. Every target in the skill's range gets "buffIDs" (a-b-c) and
// "damage". One whose centre is further away than "range2" of the Range block also gets "ringBuffIDs" and "ringDamage".
// Each damage gets the caster's bonus. The Range block must have the "rtype" Ring, and says who the targets are. It
// shows them hit only if it is a step too, as in "2;58".
class SkillComCowboy final : public SkillComWith<SkillComParam_Cowboy> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
