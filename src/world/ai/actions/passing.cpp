/*
 * Turns a target, a goal or a line of the pitch into the direction and distance of a Shoot cast.
 * Passes to a spot go through PassToPlace and KickScattered, which let the skill blur the aim,
 * while KickExactlyAndFar keeps the aim and uses the full range. Both end in CastForTree, whose
 * result is ignored, so a cast that can't start goes unnoticed by the tree. When the target or
 * goal is missing, nothing is cast.
 */
#include "world/ai/actions/passing.h"

#include <cstdlib>

#include "base/math/geometry.h"
#include "scheme/play/scenes.h"
#include "world/ai/actions/casting.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

using BTNodeActionGetTarget::GetTarget;

namespace {

// Without range data for Shoot this is 0, and the callers still cast with that distance.
int32_t LongestKick(const Obj& hero) {
    const auto& range = hero.mComProp->mSkillRangeInfo[SkillType::Shoot];
    return range ? range->nNormalRange : 0;
}

// Kicks toward the place, and misses it by as much as the skill scatters.
void KickScattered(const Obj& hero, KyVector2 place, int32_t distance, int32_t nDirSign) {
    // The scatter works on float vectors, hence the conversion there and back. The sign comes
    // after it, so a reversed kick is the scattered one turned round. It is a plain 1 or -1 here,
    // whereas the integer vector in KickExactlyAndFar takes it times 1000.
    const Vector3 wanted = G::JV2V(G::GetDir(hero.mComBase->mPosition, place));
    const Vector3 scattered = hero.mComSkill->GetRandomSectorSkillDir(SkillType::Shoot, wanted, false);
    CastForTree(hero, SkillType::Shoot, G::V2JV(scattered * static_cast<float>(nDirSign)), distance);
}

// The distance is the gap to the place, so a reversed pass goes equally far the other way.
void PassToPlace(const Obj& hero, KyVector2 place, int32_t nDirSign) {
    KickScattered(hero, place, G::Distance(hero.mComBase->mPosition, place), nDirSign);
}

void KickExactlyAndFar(const Obj& hero, KyVector2 place, int32_t nDirSign_1000) {
    CastForTree(hero, SkillType::Shoot, G::GetDir(hero.mComBase->mPosition, place) * nDirSign_1000, LongestKick(hero));
}

// Shifts the aim along x and leaves z alone. For a target at x = 2000 and a length of 1500 the aim
// is x = 3500 in the home view, and x = 500 otherwise.
void PassForwardOf(const Obj& hero, const Obj& target, int32_t length, int32_t nDirSign) {
    const KyVector2 forward{hero.mComCamp->IsHomeView() ? G::UNIT : -G::UNIT, 0};
    PassToPlace(hero, target.mComBase->mPosition + forward * length, nDirSign);
}

// Compares squares, in 64 bits because the square of 50000 no longer fits in 32. A target at
// exactly the shortest distance is far enough.
bool IsTooCloseForPass(const Obj& hero, const Obj& target, int64_t shortest) {
    return G::SqrMagnitude(hero.mComBase->mPosition, target.mComBase->mPosition) < shortest * shortest;
}

}  // namespace

void AIND_A_ShootDoor(AIExecutorBT& context, const BTNodeActionShoot& node) {
    const Obj& hero = *context.mOwner;
    const CollisionGoal* goal = hero.Pitch().GetGoal(hero.mComCamp->mCamp, hero.mComBase->mPosition, true);
    if (!goal) return;
    const int32_t aside = hero.Match().mMT.Range(node.nMin, node.nMax);
    // Two deviations add up: the drawn shift along the goal and the skill's own scatter. The
    // distance is the full range, whatever the gap to the goal.
    KickScattered(hero, goal->mPosition + KyVector2{0, aside}, LongestKick(hero), node.nDirSign());
}

void AIND_A_PassBall(AIExecutorBT& context, const BTNodeAction& node) {
    CastWithOwnAim(*context.mOwner, SkillType::Shoot, node.nDirSign());
}

void AIND_A_PassForward(AIExecutorBT& context, const BTNodeAction& node) {
    const Obj& hero = *context.mOwner;
    const SScpScene& scene = *hero.Match().mSceneScheme;
    const int32_t endLine = hero.mComCamp->IsHomeView() ? scene.nRightX : scene.nLeftX;
    // Taking the hero's own z keeps the kick parallel to x. The end line gives just the direction,
    // as the distance is the full range.
    KickExactlyAndFar(hero, {endLine, hero.mComBase->mPosition.z}, node.nDirSign_1000());
}

void AIND_A_PassBallToTarget(AIExecutorBT& context, const BTNodeActionWithTarget& node) {
    if (const Obj* target = GetTarget(context, node))
        PassToPlace(*context.mOwner, target->mComBase->mPosition, node.nDirSign());
}

void AIND_A_PassBallToFreeTarget(AIExecutorBT& context, const BTNodeActionPassBallToFreeTarget& node) {
    const Obj& hero = *context.mOwner;
    const Obj* target = GetTarget(context, node);
    if (!target || IsTooCloseForPass(hero, *target, node.nPassRange)) return;
    std::vector<Obj*>& markers = context.ScratchList();
    // The search is centred on the target, not the hero, and one marker is enough to rule out the
    // pass.
    hero.Objects().GetNearestObj(*target, node.nFreeRange, SkillScanTargetType::Enemy, markers, 1);
    if (markers.empty()) PassToPlace(hero, target->mComBase->mPosition, node.nDirSign());
}

void AIND_A_PassBallToFrontTarget(AIExecutorBT& context, const BTNodeActionPassBallToFrontTarget& node) {
    const Obj& hero = *context.mOwner;
    const Obj* target = GetTarget(context, node);
    if (!target) return;
    const KyVector2 from = hero.mComBase->mPosition;
    const KyVector2 to = target->mComBase->mPosition;
    const CollisionGoal* goal = hero.Pitch().GetGoal(hero.mComCamp->mCamp, from, true);
    if (!goal || !G::IsWithin(from, to, node.nPassRange)) return;
    // Counts x alone, so a target who is merely off to the side gains nothing. With the goal at x
    // = 10000, the hero at 2000 and the target at 5000 the gain is 8000 - 5000 = 3000. The
    // absolute values make it work toward either end of the pitch.
    const int32_t gain = std::abs(from.x - goal->mPosition.x) - std::abs(to.x - goal->mPosition.x);
    if (gain >= node.nDis) PassToPlace(hero, to, node.nDirSign());
}

void AIND_A_PassBallForwardByPercent(AIExecutorBT& context, const BTNodeActionPassBallForwardByPercent& node) {
    const Obj& hero = *context.mOwner;
    const Obj* target = GetTarget(context, node);
    if (!target || IsTooCloseForPass(hero, *target, node.nRange)) return;
    const int32_t distance = G::Distance(hero.mComBase->mPosition, target->mComBase->mPosition);
    // The lead grows with the gap: a target 3000 away at 20 percent is led by 600.
    PassForwardOf(hero, *target, PercentOf(distance, node.nPercent), node.nDirSign());
}

void AIND_A_PassBallForwardOfTarget(AIExecutorBT& context, const BTNodeActionWithTargetCompare& node) {
    if (const Obj* target = GetTarget(context, node))
        PassForwardOf(*context.mOwner, *target, node.nValue, node.nDirSign());
}

void AIND_A_PassToTargetWithRebound(AIExecutorBT& context, const BTNodeActionWithTarget& node) {
    const Obj& hero = *context.mOwner;
    const Obj* target = GetTarget(context, node);
    if (!target) return;
    const SScpScene& scene = *hero.Match().mSceneScheme;
    const KyVector2 from = hero.mComBase->mPosition;
    // On the middle line, where both are equally near, nDownZ is taken.
    const int32_t touchLine =
        std::abs(from.z - scene.nUpZ) < std::abs(from.z - scene.nDownZ) ? scene.nUpZ : scene.nDownZ;
    // Mirrors the hero in the touch line; the straight line from there to the target crosses it at
    // the point of bounce. With the hero at (0, 1000), the touch line at 5000 and the target at
    // (6000, 3000), the mirror image is (0, 9000) and the bounce (4000, 5000), reached and left at
    // 45 degrees.
    const KyLine fromMirror = KyLine::MakeLine({from.x, 2 * touchLine - from.z}, target->mComBase->mPosition);
    KyVector2 bounce;
    // The second line is z = touchLine. A line parallel to it has no crossing, and then nothing is
    // kicked. The aim is the bounce, but the kick goes its full range, since the gap to the bounce
    // would cover just the first leg.
    if (MathUtil::lineintersect(fromMirror, {.a = 0, .b = 1, .c = -touchLine}, bounce))
        KickExactlyAndFar(hero, bounce, node.nDirSign_1000());
}

}  // namespace VoWorld
