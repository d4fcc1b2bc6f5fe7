#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Baseball : SkillParamOf<SkillComType::Baseball> {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> nKeeperBuffIDs;
    int32_t nSpeed1 = 0;  // for a free ball
    int32_t nSpeed2 = 0;  // for the caster's own
    int32_t nSpeed3 = 0;  // for one that an enemy holds or steers
    int32_t nSpeedA = 0;
    int32_t nForce = 0;
    std::vector<uint32_t> nBallBuffIDs;
};

// A swing with a bat. It drives every ball in the skill's range and sector ("angle" of the Range block) straight away
// from the caster, and his own ball along his facing. A ball that a team-mate holds or steers is left alone.
//
// A free ball gets the speed "speed1", the caster's own "speed2" and an enemy's "speed3", in logic units a second; with
// 0 the ball isn't driven. A ball in flight gains that speed on top of its own. It then slows by "speedA" a second.
// "force" says how hard the shot of the own ball looks. The enemy who had a ball gets "keeperBuffIDs" (a-b-c), aimed
// away from the caster, and an enemy who takes a struck ball before it rests gets "ballBuffIDs".
class SkillComBaseball final : public SkillComWith<SkillComParam_Baseball> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
