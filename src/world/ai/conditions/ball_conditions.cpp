/*
 * Answers a behaviour tree's yes-or-no questions about the ball and the decoys. Each function
 * finds its ball, holder or decoy first and returns false if there is none. Most then pass the
 * plain answer through Meets, which applies the node's "tomeet". That order matters: a reversed
 * condition must not come true just because there is nothing to measure.
 */
#include "world/ai/conditions/ball_conditions.h"

#include <algorithm>
#include <cstdlib>

#include "world/ai/conditions/measures.h"
#include "world/ball/ball.h"

namespace VoWorld::Conditions {

// A free ball has a null holder, which is an ordinary "no" here: it satisfies the reversed
// condition, while a missing ball doesn't.
bool AIND_C_SelfHoldBall(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    return ball && Meets(node, ball->mComBall->mHolder == &unit);
}

bool AIND_C_FriendHoldBall(AIExecutorBT& context, const BTNodeConditions& /*node*/) {
    const Obj& unit = *context.mOwner;
    const Obj* holder = HolderOfNearestBall(unit);
    // The unit has to be ruled out by name, since it isn't its own enemy and would pass for a
    // friend.
    return holder && holder != &unit && !unit.IsEnemy(*holder);
}

bool AIND_C_EnemyHoldBall(AIExecutorBT& context, const BTNodeConditions& /*node*/) {
    const Obj& unit = *context.mOwner;
    const Obj* holder = HolderOfNearestBall(unit);
    return holder && unit.IsEnemy(*holder);
}

bool AIND_C_NoOneHoldBall(AIExecutorBT& context, const BTNodeConditions& /*node*/) {
    // Asks for the ball rather than its holder, because a null holder couldn't tell a free ball
    // from a missing one.
    const Obj* ball = BallNearestTo(*context.mOwner);
    return ball && !ball->mComBall->mHolder;
}

bool AIND_C_LastHolderIsEnemy(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    // An ID of 0 means no last holder. The ID may also belong to someone who is no longer
    // registered, so the lookup below can fail, and then the condition isn't met either way round.
    if (!ball || ball->mComBall->mLastHolderID == 0) return false;
    const Obj* lastHolder = unit.Objects().Get(ball->mComBall->mLastHolderID);
    return lastHolder && Meets(node, unit.IsEnemy(*lastHolder));
}

bool AIND_C_InHolderShootRange(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* holder = HolderOfNearestBall(unit);
    // Holders of another type are turned away before their skill ranges are read. The unit may
    // itself be the holder, at a gap of 0.
    if (!holder || holder->mType != ObjType::Role) return false;
    const auto& pass = holder->mComProp->mSkillRangeInfo[SkillType::Shoot];
    return pass && Meets(node, IsCloserThan(PlaceOf(unit), PlaceOf(*holder), pass->nNormalRange));
}

bool AIND_C_BallInRange(AIExecutorBT& context, const BTNodeConditionsRange& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    return ball && Meets(node, G::IsWithin(PlaceOf(unit), PlaceOf(*ball), node.nRange));
}

// Gives the opposite answer to AIND_C_BallInRange for the same number, but both fail when there is
// no ball.
bool AIND_C_DisWithBall(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    return ball && Meets(node, !G::IsWithin(PlaceOf(unit), PlaceOf(*ball), node.nValue));
}

bool AIND_C_BallInPickupRange(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    if (!ball) return false;
    // The gap is measured between centres, so both radii are added to the range: 500 + 200 + 400
    // lets centres be 1100 apart. Starting with a 64-bit value keeps the sum in 64 bits.
    const int64_t reach =
        int64_t{unit.mComProp->Get(ObjPropID::PickupRange)} + ball->mComBase->mRadius + unit.mComBase->mRadius;
    return Meets(node, G::IsWithin(PlaceOf(unit), PlaceOf(*ball), reach));
}

bool AIND_C_IsNearestBall(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    if (!ball) return false;
    const Obj* mate = NearestRole(context, unit, anyDistance, SkillScanTargetType::Teammate);
    // A unit without a team-mate counts as nearest, and so does one that is exactly as near as the
    // mate.
    return Meets(node, !mate || SqrGap(*mate, *ball) >= SqrGap(unit, *ball));
}

bool AIND_C_CompareBallDirAngleToEnemyEndLine(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestTo(unit);
    if (!ball) return false;
    // Has no z, so the angle is taken against the x axis, toward the enemy's end. A ball rolling
    // at 45 degrees to it meets a value of 30, but not one of 60.
    const KyVector2 toEndLine{WayToEndLine(*ball, unit, true), 0};
    return Meets(node, G::Angle(ball->mComBase->mDirection, toEndLine) > node.nValue);
}

bool AIND_C_CompareBallDisEnemyEndLine(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj& unit = *context.mOwner;
    const Obj* ball = BallNearestToOrigin(unit);
    // The way is signed by direction, so its size is taken to measure both ends of the pitch
    // alike.
    return ball && Meets(node, std::abs(WayToEndLine(*ball, unit, true)) > node.nValue);
}

bool AIND_C_CompareBallMoveSpeed(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj* ball = BallNearestToOrigin(*context.mOwner);
    // Here "tomeet" picks the side of the bound instead of negating the answer, so a speed equal
    // to nValue meets the condition either way.
    return ball && MeetsBound(node, ball->mComBall->mSpeed, node.nValue);
}

bool AIND_C_ExistEnemyFakeBall(AIExecutorBT& context, const BTNodeConditions& node) {
    const Obj& unit = *context.mOwner;
    const std::vector<Obj*>& decoys = unit.Objects().GetFakeBallList();
    const auto isEnemy = [&](const Obj* decoy) { return unit.IsEnemy(*decoy); };
    // The search finds nothing in an empty list, which the reversed condition would take for a
    // yes, so emptiness is tested first.
    return !decoys.empty() && Meets(node, std::ranges::any_of(decoys, isEnemy));
}

bool AIND_C_CompareFakeBallDisWithMe(AIExecutorBT& context, const BTNodeConditionsCompare& node) {
    const Obj& unit = *context.mOwner;
    const std::vector<Obj*>& decoys = unit.Objects().GetFakeBallList();
    return !decoys.empty() && Meets(node, !G::IsWithin(PlaceOf(unit), PlaceOf(*decoys.front()), node.nValue));
}

}  // namespace VoWorld::Conditions
