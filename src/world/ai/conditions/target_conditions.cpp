/*
 * Answers the conditions on the hero that a node names. A check resolves him with GetTargetObj,
 * measures him against the unit, the ball, a goal or those around him, and lets Meets or
 * MeetsBound apply bToMeet. Without a target it returns false whatever bToMeet says, save for
 * stealth and the fake ball, where his absence is part of the finding. Goals and end lines are
 * chosen from the unit's side, but scans around the target see friend and enemy from his. Scans
 * fill the context's shared list, so their result has to be used before the next one.
 */
#include "world/ai/conditions/target_conditions.h"

#include <algorithm>
#include <cstdlib>

#include "world/ai/conditions/measures.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/control/skill_action.h"

namespace VoWorld::Conditions {

namespace {

using BTNodeConditionGetTarget::GetTargetObj;

// The kind is seen from the target, who is the centre of the scan. If he is an enemy of the unit,
// the unit's own side are the enemies looked for. An empty surrounding is a valid finding and
// meets a node without bToMeet.
bool HasRoleNearTarget(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node, SkillScanTargetType kind) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, NearestRole(context, *target, node.nValue, kind) != nullptr);
}

bool IsTargetFarFromGoal(const AIExecutorBT& context, const BTNodeConditionsTargetCheck& node, bool bEnemy) {
    const Obj* target = GetTargetObj(context, node);
    // The goal is null when the target is, so testing the goal alone below also covers the use of
    // *target. It is the goal nearest to the target, on a side chosen by the unit's camp.
    const CollisionGoal* goal = target ? GoalNearestTo(*target, *context.mOwner, bEnemy) : nullptr;
    // A distance equal to nValue still counts as within: with nValue 5000, a target at 5000 is not
    // far and one at 5001 is.
    return goal && Meets(node, !G::IsWithin(goal->mPosition, PlaceOf(*target), node.nValue));
}

// Both directions start at the unit, but the goal is the one nearest to the target, which matters
// on a pitch with several goals for a side. If the target lies straight along z from the unit and
// the goal straight along x, they are 90 degrees apart, so an nValue of 45 gives a true finding.
bool IsTargetOffWayToGoal(const AIExecutorBT& context, const BTNodeConditionsTargetCheck& node, bool bEnemy) {
    const Obj* target = GetTargetObj(context, node);
    const CollisionGoal* goal = target ? GoalNearestTo(*target, *context.mOwner, bEnemy) : nullptr;
    if (!goal) return false;
    const KyVector2 here = PlaceOf(*context.mOwner);
    return Meets(node, G::Angle(G::GetDir(here, PlaceOf(*target)), G::GetDir(here, goal->mPosition)) > node.nValue);
}

// Measures against a fixed axis of the pitch, so neither the way the unit faces nor its side
// changes the result. A target straight toward -z is 180 degrees off +z and 90 degrees off +x.
bool IsTargetOffAxis(const AIExecutorBT& context, const BTNodeConditionsTargetCheck& node, KyVector2 axis) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, G::Angle(axis, G::GetDir(PlaceOf(*context.mOwner), PlaceOf(*target))) > node.nValue);
}

}  // namespace

bool AIND_C_TargetHPPercent(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComProp->GetHPPercent() > node.nValue);
}

bool AIND_C_TargetIsAI(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComAI->IsPlayedByComputer());
}

bool AIND_C_TargetIsWeak(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComProp->IsDead());
}

bool AIND_C_TargetIsSlip(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // One null stands for two cases, no target and a target without a cast in progress. Both fail
    // below before Meets could take them for "not at a dash".
    const auto* cast = target ? target->mComAI->mActionManager.GetAction<AIActionSkill>() : nullptr;
    return cast && Meets(node, cast->CheckIsSlip());
}

bool AIND_C_TargetIsStealth(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // The null test belongs inside Meets here. Moved in front of it, a node without bToMeet would
    // no longer be met when the target is missing.
    return Meets(node, target && target->mComProp->HasFlag(ObjFlagID::Stealth));
}

bool AIND_C_TargetBeBlind(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComProp->HasFlag(ObjFlagID::BeBlind));
}

bool AIND_C_TargetBeReverse(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComProp->HasFlag(ObjFlagID::ReverseAction));
}

bool AIND_C_TargetHoldBall(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    if (!target) return false;
    const ObjComProp& prop = *target->mComProp;
    // HaveBall alone doesn't settle it, since the ball may be a decoy. For a holder of a decoy the
    // finding is false, which meets a node without bToMeet.
    return Meets(node, prop.HasFlag(ObjFlagID::HaveBall) && !prop.HasFlag(ObjFlagID::IsFakeBall));
}

bool AIND_C_TargetIsHoldFakeBall(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return Meets(node, target && target->mComProp->HasFlag(ObjFlagID::IsFakeBall));
}

bool AIND_C_TargetIsControlBall(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    if (!target) return false;
    const ObjComProp& prop = *target->mComProp;
    // The flag has to come with a positive BallControlID; one without the other counts as not
    // steering.
    return Meets(node, prop.HasFlag(ObjFlagID::BallControl) && prop.Get(ObjPropID::BallControlID) > 0);
}

bool AIND_C_TargetIsLastHolder(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // The ball is chosen by its distance from the origin, so units in different places ask about
    // the same ball. While no ball is found, balls in a goal being left out, the condition is not
    // met either way.
    const Obj* ball = BallNearestToOrigin(*context.mOwner);
    return target && ball && Meets(node, ball->mComBall->mLastHolderID == target->mID);
}

bool AIND_C_TargetHoldBallTime(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // An equal time is enough here, unlike for the last shot and the last pass: with nValue 2000
    // the finding turns true at 2000, not at 2001.
    return target && Meets(node, target->mComProp->Get(ObjPropID::HoldBallTime) >= node.nValue);
}

bool AIND_C_TargetLastShootTime(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComProp->Get(ObjPropID::LastShootTime) > node.nValue);
}

bool AIND_C_TargetLastPassBallTime(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, target->mComProp->Get(ObjPropID::LastPassBallTime) > node.nValue);
}

bool AIND_C_TargetAndBallDisWithMe(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj& unit = *context.mOwner;
    const Obj* target = GetTargetObj(context, node);
    const Obj* ball = BallNearestTo(unit);
    // Squared distances have the same order as the distances, so no root is needed. A target 3000
    // and 4000 away along the axes gives 25000000 and a ball 6000 away gives 36000000, so the
    // target is not the farther one. A tie is false too, and nValue plays no part.
    return target && ball && Meets(node, SqrGap(unit, *target) > SqrGap(unit, *ball));
}

bool AIND_C_TargetOutOfMyRange(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    return target && Meets(node, !G::IsWithin(PlaceOf(*context.mOwner), PlaceOf(*target), node.nValue));
}

bool AIND_C_TargetNearestWithMe(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    if (!target) return false;
    const Obj* nearest = NearestRole(context, *context.mOwner, node.nValue, SkillScanTargetType::All);
    // If somebody else is nearest, or the target is out of range while others are in it, the
    // finding is false and meets a node without bToMeet. An empty range fails both kinds of node.
    return nearest && Meets(node, nearest == target);
}

bool AIND_C_TargetNearestWithMeInMyTeam(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj& unit = *context.mOwner;
    const Obj* target = GetTargetObj(context, node);
    if (!target) return false;
    // The scan below is centred on the target and reads the kind from his side. The unit's side
    // are his enemies if he is an enemy of the unit, and his team-mates if not; a fixed kind would
    // search the wrong team for one of the two.
    const auto side = unit.IsEnemy(*target) ? SkillScanTargetType::Enemy : SkillScanTargetType::Teammate;
    const Obj* nearest = NearestRole(context, *target, node.nValue, side);
    return nearest && Meets(node, nearest == &unit);
}

bool AIND_C_TargetDirAngleWithMe(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // It is the target's facing that counts, not the unit's: 0 degrees when he looks straight at
    // the unit, 180 when he has turned his back.
    return target && Meets(node, AngleOffUnit(*target, *context.mOwner) > node.nValue);
}

bool AIND_C_TargetDirToMeAngleZ(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return IsTargetOffAxis(context, node, {0, G::UNIT});
}

bool AIND_C_TargetDirToMeAngleX(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return IsTargetOffAxis(context, node, {G::UNIT, 0});
}

bool AIND_C_TargetInRangeHaveEnemy(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return HasRoleNearTarget(context, node, SkillScanTargetType::Enemy);
}

bool AIND_C_TargetInRangeHaveTeammate(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return HasRoleNearTarget(context, node, SkillScanTargetType::Teammate);
}

bool AIND_C_EnemyCountInRange(AIExecutorBT& context, const BTNodeConditionsEnemyCountInRange& node) {
    const Obj* target = GetTargetObj(context, node);
    if (!target) return false;
    // The count needs the full list, so this calls RolesAround without the limit of 1 that
    // NearestRole sets. nRange bounds the distance and nValue the number: with nValue 2, three
    // enemies are needed.
    const std::vector<Obj*>& enemies = RolesAround(context, *target, node.nRange, SkillScanTargetType::Enemy);
    return Meets(node, std::ssize(enemies) > node.nValue);
}

// bToMeet turns the comparison round, not the result, so the two kinds of node are not opposites.
// With the target 3000 from the line and others at 2000 and 4000, neither is met; with others at
// 2000 and 3000 only the one with bToMeet is. If the scan finds nobody, all_of is true for an
// empty list and both are met.
bool AIND_C_TargetDisEnemyEndLine(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    if (!target) return false;
    // WayToEndLine has a sign that depends on which end the unit attacks. Without std::abs the
    // order of two depths would be reversed for one of the sides.
    const auto depth = [&context](const Obj& role) { return std::abs(WayToEndLine(role, *context.mOwner, true)); };
    const auto isPassed = [&](const Obj* other) { return MeetsBound(node, depth(*target), depth(*other)); };
    return std::ranges::all_of(RolesAround(context, *target, node.nValue, SkillScanTargetType::All), isPassed);
}

bool AIND_C_TargetZ(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // This is the plain coordinate on the pitch, not mirrored for the side that the unit plays on.
    return target && Meets(node, PlaceOf(*target).z > node.nValue);
}

bool AIND_C_TargetDisSelfEndLine(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj* target = GetTargetObj(context, node);
    // With the line at x = -10000 and the target at -4000 the way is -6000, so its size of 6000 is
    // compared. An nValue of 5000 then gives a true finding.
    return target && Meets(node, std::abs(WayToEndLine(*target, *context.mOwner, false)) > node.nValue);
}

bool AIND_C_TargetDisMyDoor(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return IsTargetFarFromGoal(context, node, false);
}

bool AIND_C_TargetDisEnemyDoor(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return IsTargetFarFromGoal(context, node, true);
}

bool AIND_C_TargetXDistance(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    const Obj& unit = *context.mOwner;
    const Obj* target = GetTargetObj(context, node);
    // The goal is the one nearest to the unit, and both distances below are taken to it, so that
    // they can be subtracted.
    const CollisionGoal* goal = GoalNearestTo(unit, unit, true);
    if (!target || !goal) return false;
    const int32_t goalX = goal->mPosition.x;
    // With the goal at x = 10000, the unit at 2000 and the target at 5000, the distances are 8000
    // and 5000. The lead of 3000 is above an nValue of 2000. A target farther off than the unit
    // gives a negative lead, and z has no influence.
    return Meets(node, std::abs(PlaceOf(unit).x - goalX) - std::abs(PlaceOf(*target).x - goalX) > node.nValue);
}

bool AIND_C_TargetSelfDoorAngle(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return IsTargetOffWayToGoal(context, node, false);
}

bool AIND_C_TargetEnemyDoorAngle(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node) {
    return IsTargetOffWayToGoal(context, node, true);
}

}  // namespace VoWorld::Conditions
