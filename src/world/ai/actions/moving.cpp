/*
 * Picks the spot a hero should walk to, by heroes, balls, goals or bullets, and turns such a spot
 * into a walk. The functions that return a place change nothing on the hero: ActionLeaf in
 * kinds.cpp hands their result to AIND_A_MoveAction, which asks the hero's path finder for a
 * direction and starts the walk. A missing target, ball or goal travels that way as noPlace and is
 * dropped there, so the present walk goes on. AIND_A_Idle returns no place and works on the hero's
 * action manager itself.
 */
#include "world/ai/actions/moving.h"

#include "scheme/play/scenes.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/control/hero_actions.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

using BTNodeActionGetTarget::GetTarget;

namespace {

// Callers test for this value, so check for it before adding an offset: noPlace plus anything
// looks like a real place.
constexpr KyVector2 noPlace;

KyVector2 PlaceToMeet(const Obj* obj) {
    return obj ? obj->mComBase->mPosition : noPlace;
}

// Looks through all distances for one hero at most. The list belongs to the context and is shared,
// so the position is copied out and nothing keeps hold of the list.
KyVector2 PlaceOfNearestHero(AIExecutorBT& context, SkillScanTargetType side) {
    std::vector<Obj*>& found = context.ScratchList();
    context.mOwner->Objects().GetNearestObj(*context.mOwner, INT32_MAX, side, found, 1);
    return found.empty() ? noPlace : found.front()->mComBase->mPosition;
}

KyVector2 PlaceOfNearestGoal(const Obj& hero, bool bEnemy) {
    const CollisionGoal* goal = hero.Pitch().GetGoal(hero.mComCamp->mCamp, hero.mComBase->mPosition, bEnemy);
    return goal ? goal->mPosition : noPlace;
}

// The place that lies `length` from the target, toward the hero's own goal.
KyVector2 PlaceThatCovers(const Obj& hero, const Obj& target, int32_t length) {
    // The goal is picked by the target's position, not the hero's. With the target at (3000, 0),
    // the goal at (-9000, 0) and a length of 1000, the place is (2000, 0). The length isn't capped
    // at the gap to the goal.
    const KyVector2 from = target.mComBase->mPosition;
    const CollisionGoal* goal = hero.Pitch().GetGoal(hero.mComCamp->mCamp, from, false);
    return goal ? from + G::GetDir(from, goal->mPosition) * length : noPlace;
}

// Measures from the hero, not from the danger: with the danger at (0, 0) and the hero at (1000, 0)
// the place is (3000, 0). It shifts along with him each time the action is given.
KyVector2 PlaceAwayFrom(const Obj& hero, const Obj* danger, bool bVertical) {
    if (!danger) return noPlace;
    constexpr int32_t length = 2000;
    const KyVector2 position = hero.mComBase->mPosition;
    const KyVector2 away = G::GetDir(danger->mComBase->mPosition, position);
    return position + (bVertical ? away.left() : away) * length;
}

}  // namespace

// The sign is applied to the direction that FindPath returns, not to the place. A fleeing hero
// therefore walks opposite to the way that would lead him there. A hero without a path finder
// keeps his present walk.
void AIND_A_MoveAction(const Obj& hero, KyVector2 place, int32_t nDirSign_1000) {
    if (place == noPlace) return;
    auto* finder = static_cast<ObjComPathFinder*>(hero.GetCom(ObjComType::PathFinder));
    if (!finder) return;
    AIActionMove::Walk(hero.mComAI->mActionManager, finder->FindPath(place) * nDirSign_1000);
}

// Drops the walk first, then adds an idle action unless one is there already, so that giving this
// again and again doesn't pile them up.
void AIND_A_Idle(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    AIActionManager& actions = context.mOwner->mComAI->mActionManager;
    actions.ClearAction(AIActionID::Move);
    if (!actions.HasAction(AIActionID::Idle)) actions.AddAction(actions.NewAction<AIActionIdle>());
}

// To the nearest of a kind

KyVector2 AIND_A_MoveToNearestTeammate(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    return PlaceOfNearestHero(context, SkillScanTargetType::Teammate);
}

KyVector2 AIND_A_MoveToNearestEnemy(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    return PlaceOfNearestHero(context, SkillScanTargetType::Enemy);
}

KyVector2 AIND_A_MoveToNearestSceneProp(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    constexpr int32_t range = 999999;
    return PlaceToMeet(context.mOwner->Objects().GetNearestSceneProp(*context.mOwner, range));
}

// To a ball

KyVector2 AIND_A_MoveToBall(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    const Obj& hero = *context.mOwner;
    return PlaceToMeet(hero.Objects().mBall(hero.mComBase->mPosition, false));
}

KyVector2 AIND_A_MoveToFakeBall(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    const std::vector<Obj*>& decoys = context.mOwner->Objects().GetFakeBallList();
    return decoys.empty() ? noPlace : decoys.front()->mComBase->mPosition;
}

KyVector2 AIND_A_MoveBehindBall(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    const Obj& hero = *context.mOwner;
    const Obj* ball = hero.Objects().mBall(hero.mComBase->mPosition, false);
    if (!ball || ball->mComBall->mAcceleration() == 0) return noPlace;
    const int64_t speed = ball->mComBall->mSpeed;
    // The braking distance, speed squared over twice the acceleration: 6000 and 3000 give 36000000
    // / 6000 = 6000. The square is taken in 64 bits, as it outgrows 32 bits from a speed of 46341
    // on. A zero acceleration has to be turned away above, since it would divide by zero.
    const int32_t length = Low32(speed * speed / (2 * int64_t{ball->mComBall->mAcceleration()}));
    // The braking distance knows nothing of walls, so a spot beyond them is brought back inside
    // the pitch.
    return hero.Pitch().mWall->NearestInside(ball->mComBase->mPosition + ball->mComBase->mDirection * length, 0);
}

// To a goal

KyVector2 AIND_A_MoveToEnemyDoor(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    return PlaceOfNearestGoal(*context.mOwner, true);
}

KyVector2 AIND_A_MoveToSelfDoor(AIExecutorBT& context, const BTNodeAction& /*node*/) {
    return PlaceOfNearestGoal(*context.mOwner, false);
}

KyVector2 AIND_A_RandomMoveToDoor(AIExecutorBT& context, const BTNodeActionRandomMoveToDoor& node) {
    const KyVector2 goal = PlaceOfNearestGoal(*context.mOwner, node.bEnemy);
    // Without this test the random shift would turn noPlace into a spot near (0, 0), and the hero
    // would walk there.
    if (goal == noPlace) return noPlace;
    const int32_t aside = context.mOwner->Match().mMT.Range(node.nMin, node.nMax);
    return goal + KyVector2{0, aside};
}

KyVector2 AIND_A_AttackMove(AIExecutorBT& context, const BTNodeActionAttackMove& node) {
    const Obj& hero = *context.mOwner;
    const Obj* target = GetTarget(context, node);
    const KyVector2 goal = PlaceOfNearestGoal(hero, true);
    if (!target || goal == noPlace) return noPlace;

    // Both comparisons are strict, so heroes at the same z can share a rank, and the hero doesn't
    // beat himself if the list holds him. One with no other mates is both lowest and highest; the
    // test for lowest comes first and decides.
    bool isLowest = true;
    bool isHighest = true;
    for (const uint32_t nID : hero.Objects().mTeamPlayerID[hero.mComCamp->mTeam]) {
        const Obj* mate = hero.Objects().Get(nID);
        if (!mate) continue;
        if (mate->mComBase->mPosition.z < hero.mComBase->mPosition.z) isLowest = false;
        if (mate->mComBase->mPosition.z > hero.mComBase->mPosition.z) isHighest = false;
    }
    const SScpScene& scene = *hero.Match().mSceneScheme;
    const int32_t height = scene.nUpZ - scene.nDownZ;
    // Shrinks from half the height to nothing as the percentage grows: a height of 12000 and 25
    // percent give 6000 - 1500 = 4500 to either side of the goal.
    const KyVector2 offset{0, height / 2 - PercentOf(height / 2, node.nPercent)};
    const int32_t z = target->mComBase->mPosition.z;
    if (isLowest) return z < height / 3 ? goal : goal - offset;
    return isHighest && z < 2 * height / 3 ? goal + offset : goal;
}

// By a target

KyVector2 AIND_A_MoveToTarget(AIExecutorBT& context, const BTNodeActionWithTarget& node) {
    return PlaceToMeet(GetTarget(context, node));
}

// The offsets turn with the target, as they follow the way he faces. An nOffsetY of 1000 with an
// nOffsetX of -500 means 1000 ahead of him and 500 to his left.
KyVector2 AIND_A_MoveToTargetOffset(AIExecutorBT& context, const BTNodeActionMoveOffset& node) {
    const Obj* target = GetTarget(context, node);
    if (!target) return noPlace;
    const ObjComBase& base = *target->mComBase;
    return base.mPosition + base.mDirection * node.nOffsetY + base.mDirection.right() * node.nOffsetX;
}

KyVector2 AIND_A_MoveToTargetDefense(AIExecutorBT& context, const BTNodeActionWithTargetCompare& node) {
    const Obj* target = GetTarget(context, node);
    return target ? PlaceThatCovers(*context.mOwner, *target, node.nValue) : noPlace;
}

// The distance shrinks as the hero closes in, so the place creeps toward the target each time this
// is given. From 4000 away, 50 percent puts it 2000 from him; from 2000 away, 1000.
KyVector2 AIND_A_DefenseMove(AIExecutorBT& context, const BTNodeActionAttackMove& node) {
    const Obj& hero = *context.mOwner;
    const Obj* target = GetTarget(context, node);
    if (!target) return noPlace;
    const int32_t distance = G::Distance(hero.mComBase->mPosition, target->mComBase->mPosition);
    return PlaceThatCovers(hero, *target, PercentOf(distance, node.nPercent));
}

// Away

KyVector2 AIND_A_MoveToTargetEscape(AIExecutorBT& context, const BTNodeMoveToTargetEscape& node) {
    return PlaceAwayFrom(*context.mOwner, GetTarget(context, node), node.bVertical);
}

// PlaceAwayFrom takes a null bullet and answers noPlace, so finding none needs no test here.
KyVector2 AIND_A_EscapeBullet(AIExecutorBT& context, const BTNodeActionEscapeBullet& node) {
    const Obj& hero = *context.mOwner;
    const Obj* bullet = hero.Objects().GetNearestBulletWithFlag(node.flags, hero, node.bFindEnemy, node.nRange);
    return PlaceAwayFrom(hero, bullet, node.bVertical);
}

}  // namespace VoWorld
