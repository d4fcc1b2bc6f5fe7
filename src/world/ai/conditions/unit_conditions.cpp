/*
 * Answers a tree's questions about its own unit from the unit's flags, running actions and timers,
 * and from the heroes and bullets around it. A function usually works out a plain fact and hands
 * it to Meets, which applies the node's "tomeet". Where a function returns false without Meets,
 * the condition fails whichever way the node asks. No function keeps anything of its own between
 * calls.
 */
#include "world/ai/conditions/unit_conditions.h"

#include <algorithm>

#include "base/log.h"
#include "scheme/play/skills.h"
#include "world/ai/conditions/measures.h"
#include "world/control/ai_component.h"
#include "world/skill/skill_component.h"

namespace VoWorld::Conditions {

namespace {

bool IsInSkillRange(AIExecutorBT& context, const BTNodeConditionsSkill& node, SkillScanTargetType kind) {
    // A skill type without range info gives false even to a node that asks for nobody in range,
    // since Meets is not reached.
    const auto& range = context.mOwner->mComProp->mSkillRangeInfo[node.nSkillType];
    return range && Meets(node, NearestRole(context, *context.mOwner, range->nAIRange, kind) != nullptr);
}

// Both bullet conditions search through this, so equal settings pick the same bullet. The range is
// above 0 by now, as ReadBulletSearch has replaced the rest.
const Obj* FlaggedBullet(const Obj& unit, const BTNodeConditionsBulletCheck& node) {
    return unit.Objects().GetNearestBulletWithFlag(node.flags, unit, node.bFindEnemy, node.nRange);
}

}  // namespace

bool AIND_C_HPPercent(AIExecutorBT& context, const BTNodeConditionsPercent& node) {
    return Meets(node, context.mOwner->mComProp->GetHPPercent() > node.nPercent);
}

bool AIND_C_CanMove(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, !context.mOwner->mComProp->HasFlag(ObjFlagID::MoveForbidden));
}

bool AIND_C_CanSkill(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    return Meets(node, !unit.mComProp->HasFlag(ObjFlagID::SkillForbidden) &&
                           !unit.mComAI->mActionManager.HasAction(AIActionID::Skill));
}

bool AIND_C_SkillPreCheck(AIExecutorBT& context, const BTNodeConditionsSkill& node) {
    const ObjComProp& prop = *context.mOwner->mComProp;
    if (prop.CheckeSkillFlag(node.nSkillType)) return false;
    const ObjComSkill& skills = *context.mOwner->mComSkill;
    const SScpSkill* skill = skills.mScps[node.nSkillType];
    if (!skill) {
        TRACE::LogError("AIND_C_SkilPreCheck::Check Scp is null, Skill Type={0}", node.nSkillType);
        return false;
    }
    // The cooldown goes by the skill's own id, not its type, so the record must be found first.
    // Ball and energy count only where the record asks for them.
    return skills.mCooldown.IsReady(skill->nID) && (!skill->bIsBallSkill || prop.HasFlag(ObjFlagID::HaveBall)) &&
           (!skill->bIsEnergy || prop.IsEnergyFull());
}

bool AIND_C_SkillInterval(AIExecutorBT& context, const BTNodeConditionsSkillInterval& node) {
    // The times start at 0, so a skill that was never used counts from the start or the last
    // Reset. With nInterval 3000, a time of 3000 fails and 3001 passes.
    return context.mSkillUseTime[node.nSkillType] > node.nInterval;
}

bool AIND_C_SelfStealthTime(AIExecutorBT& context, const BTNodeConditionsStealthTime& node) {
    return Meets(node, context.mOwner->mComProp->Get(ObjPropID::StealthTime) > node.nTime);
}

bool AIND_C_IsMoving(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, context.mOwner->mComAI->mActionManager.HasAction(AIActionID::Move));
}

bool AIND_C_IsSkillRunning(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, context.mOwner->mComAI->mActionManager.HasAction(AIActionID::Skill));
}

bool AIND_C_InEnemyPenalty(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, context.mOwner->mComProp->HasFlag(ObjFlagID::InPenalty));
}

bool AIND_C_IsWeak(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, context.mOwner->mComProp->HasFlag(ObjFlagID::Weak));
}

bool AIND_C_IsDeath(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, context.mOwner->mComProp->HasFlag(ObjFlagID::Dead));
}

bool AIND_C_SelfIsDizzy(AIExecutorBT& context, const BTNodeConditions& node) {
    return Meets(node, context.mOwner->mComProp->HasFlag(ObjFlagID::Static));
}

bool AIND_C_EnemyInRange(AIExecutorBT& context, const BTNodeConditionsRange& node) {
    return Meets(node, NearestRole(context, *context.mOwner, node.nRange, SkillScanTargetType::Enemy) != nullptr);
}

bool AIND_C_EnemyInMySkillRange(AIExecutorBT& context, const BTNodeConditionsSkill& node) {
    return IsInSkillRange(context, node, SkillScanTargetType::Enemy);
}

bool AIND_C_FriendInMySkillRange(AIExecutorBT& context, const BTNodeConditionsSkill& node) {
    return IsInSkillRange(context, node, SkillScanTargetType::Teammate);
}

bool AIND_C_InEnemyAttackRange(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* enemy = NearestRole(context, unit, anyDistance, SkillScanTargetType::Enemy);
    // No enemy is an ordinary "not reached", which "tomeet" can turn round; an enemy without
    // attack info fails either way.
    if (!enemy) return Meets(node, false);
    const auto& attack = enemy->mComProp->mSkillRangeInfo[SkillType::Attack];
    if (!attack) return false;
    // The radii add the size of both bodies: a range of 5000 with radii 400 and 600 reaches 6000.
    // The first term is widened so that the sum is made in 64 bits.
    const int64_t reach = int64_t{attack->nAIRange} + enemy->mComBase->mRadius + unit.mComBase->mRadius;
    return Meets(node, IsCloserThan(PlaceOf(unit), PlaceOf(*enemy), reach));
}

bool AIND_C_BulletDisWithMe(AIExecutorBT& context, const BTNodeConditionsBulletCheck& node) {
    return Meets(node, FlaggedBullet(*context.mOwner, node) == nullptr);
}

bool AIND_C_BulletDirWithMe(AIExecutorBT& context, const BTNodeConditionsBulletCheck& node) {
    const Obj& unit = *context.mOwner;
    const Obj* bullet = FlaggedBullet(unit, node);
    // Without a bullet there is no angle to measure, so this fails whatever "tomeet" says.
    return bullet && Meets(node, AngleOffUnit(*bullet, unit) > node.nAngle);
}

bool AIND_C_SelfHighestZ(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    constexpr int32_t range = 100000;
    // Equal heights pass both ways, and so does an empty list. For a unit at z 500 with others at
    // 300 and 500, "tomeet" passes and its opposite fails on the 300.
    const auto isPassed = [&](const Obj* other) { return MeetsBound(node, PlaceOf(unit).z, PlaceOf(*other).z); };
    return std::ranges::all_of(RolesAround(context, unit, range, SkillScanTargetType::All), isPassed);
}

bool AIND_C_SelfLowestZInMyTeam(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    // The arguments are swapped against AIND_C_SelfHighestZ, which turns highest into lowest. With
    // "tomeet" and the unit at 200, mates at 200 and 350 are not counted, but one at 150 is, and
    // the condition fails.
    const auto isBeyond = [&](const Obj& mate) { return !MeetsBound(node, PlaceOf(mate).z, PlaceOf(unit).z); };
    return CountTeammates(unit, isBeyond) == 0;
}

}  // namespace VoWorld::Conditions
