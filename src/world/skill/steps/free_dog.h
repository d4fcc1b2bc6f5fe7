#pragma once

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_FreeDog : SkillParamOf<SkillComType::FreeDog> {
    bool Init(const Dictionary& /*DicParam*/) override { return true; }
};

// Lets the player steer the caster's first living follower instead of the caster. The dog starts where the caster
// stands, takes his ball and casts its own skill of the same type. The caster's skill is ready again at once, because
// the next cast takes the steering back, and only that one starts the cooldown. The step needs no settings.
class SkillComFreeDog final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
