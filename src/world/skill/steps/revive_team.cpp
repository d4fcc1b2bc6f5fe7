/*
 * Collects the fallen team-mates in range in the cast's target list and brings them back by
 * clearing the Death action of their AI.
 */
#include "world/skill/steps/revive_team.h"

#include <algorithm>

#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_ReviveTeam::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "range", nRange);
    ReadKey(DicParam, "maxCount", nMaxCount);
    return true;
}

SkillComResult SkillComReviveTeam::Execute(ObjComSkill& com, const SkillInput&) const {
    const auto& param = Param(com);
    com.Objects().GetDeathTeam(*com.mOwner, param.nRange, com.mCast.mTargetList);
    size_t count = com.mCast.mTargetList.size();
    // The cap limits the loop, not the list: if five are found and the maximum is 2, two are
    // revived and all five stay listed. Testing for more than 0 also keeps a negative maximum out
    // of the unsigned cast.
    if (param.nMaxCount > 0) count = std::min(count, static_cast<size_t>(param.nMaxCount));
    for (size_t i = 0; i < count; ++i)
        com.mCast.mTargetList[i]->mComAI->mActionManager.ClearAction(AIActionID::Death);
    return SkillComResult::OK;
}

}  // namespace VoWorld
