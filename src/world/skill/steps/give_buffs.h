#pragma once

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Buff : SkillParamOf<SkillComType::Buff> {
    bool Init(const Dictionary& DicParam) override;

    enum : uint8_t { Caster = 0, Targets = 1, Both = 2, Followers = 4 };

    uint32_t nBuffID = 0;
    uint8_t nTargetType = Caster;
    int32_t nMinTargetCount = 0;
    int32_t nTargetBuffFlag = 0;  // above 0: only a receiver who has a buff with this flag gets it
    uint32_t nCreatorKeepBallBuffID = 0;
    uint32_t nCreatorHPPercentLess = 0;
    uint32_t nCreatorHPPercentBuffID = 0;
    std::optional<bool> bTargetKeepBall;
};

// Gives the "buff" (required) of every block of this type to its "target": 0 the caster, 1 the targets of the cast,
// 2 both, 4 the caster's followers. If there are no targets, the first block for them ends the step, so put the
// caster's blocks first. Without any block the cast goes on. The other keys are optional:
//
// - "creatorKeepBallBuffID" is given instead while the caster holds a ball. Without that key, "creatorHPPercentBuffID"
//   is given instead while he has at most "creatorHPPercentLess" percent of his hit points.
// - The block counts only with at least "minTargetNum" targets, and only for a receiver who has a buff whose nFlag is
//   "targetBuffFlag". With "targetKeepBall", a block that includes the caster counts only if a target has a ball (True)
//   or none has (False).
class SkillComBuff final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // For buffs that hand out other buffs while the cast runs. AddBuff gives those that the settings of nBuffType have
    // for targets, and AddBuffForMySelf those for the caster.
    static void AddBuff(Obj& target, ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos);
    static void AddBuffForMySelf(ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos);
};

// Gives target the damage and the target buffs of the skill that is being cast. dir and pos are the buffs' aim.
void StrikeWithSkill(Obj& target, ObjComSkill& com, KyVector2 dir, KyVector2 pos);

}  // namespace VoWorld
