/*
 * Hands the block's four values to the match, which runs the slow motion. The step answers OK at
 * once and doesn't wait for the effect to end.
 */
#include "world/skill/steps/slow_motion.h"

#include "scheme/play/limits.h"
#include "world/match_world.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

// No key is required, and "timeScale" is the only one checked against a limit.
bool SkillComParam_BulletTime::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "waitTime", nWaitTime);
    ReadKey(DicParam, "startSpeed", nStartSpeed);
    ReadKey(DicParam, "timeScale", nMinTimeScale, Limits::timeScale);
    ReadKey(DicParam, "duration", nDuration);
    return true;
}

SkillComResult SkillComBulletTime::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    const auto& param = Param(com);
    com.Match().StartBulletTime(param.nWaitTime, param.nStartSpeed, param.nMinTimeScale, param.nDuration);
    return SkillComResult::OK;
}

}  // namespace VoWorld
