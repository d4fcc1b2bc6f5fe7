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
    int32_t nTargetBuffFlag = 0;  // only who has a buff with this tag
    uint32_t nCreatorKeepBallBuffID = 0;
    uint32_t nCreatorHPPercentLess = 0;
    uint32_t nCreatorHPPercentBuffID = 0;
    std::optional<bool> bTargetKeepBall;
};

// Gives buffs to the caster, the targets or the caster's followers.
class SkillComBuff final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // The buffs for targets, or for the caster, for buffs that hand them out while the cast runs.
    static void AddBuff(Obj& target, ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos);
    static void AddBuffForMySelf(ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos);
};

}  // namespace VoWorld
