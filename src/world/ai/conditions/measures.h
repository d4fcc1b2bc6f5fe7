#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/scenes.h"
#include "world/ai/leaves.h"
#include "world/ball/ball.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

// What the conditions measure with. Only their source files include this.

namespace VoWorld::Conditions {

constexpr int32_t anyDistance = INT32_MAX;

// Whether the finding is the one that the node asks for.
inline bool Meets(const SBTNodeConditionsInit& node, bool finding) {
    return finding == node.bToMeet;
}

// For the conditions where bToMeet chooses between "at least" and "at most", so that an equal value meets both.
inline bool MeetsBound(const SBTNodeConditionsInit& node, int64_t value, int64_t bound) {
    return node.bToMeet ? value >= bound : value <= bound;
}

inline KyVector2 PlaceOf(const Obj& obj) {
    return obj.mComBase->mPosition;
}

inline int64_t SqrGap(const Obj& one, const Obj& other) {
    return G::SqrMagnitude(PlaceOf(one), PlaceOf(other));
}

// Unlike G::IsWithin, this is false at exactly that distance.
inline bool IsCloserThan(KyVector2 one, KyVector2 other, int64_t distance) {
    return G::SqrMagnitude(one, other) < distance * distance;
}

// The angle between the way that obj faces and its way to the unit.
inline int32_t AngleOffUnit(const Obj& obj, const Obj& unit) {
    return G::Angle(obj.mComBase->mDirection, G::GetDir(PlaceOf(obj), PlaceOf(unit)));
}

// The heroes and followers within range of centre, the nearest first. The list is good until the next scan.
inline const std::vector<Obj*>& RolesAround(AIExecutorBT& context, const Obj& centre, int32_t range,
                                            SkillScanTargetType kind, int32_t maxCount = 0) {
    std::vector<Obj*>& found = context.ScratchList();
    centre.Objects().GetNearestObj(centre, range, kind, found, maxCount);
    return found;
}

// The first of RolesAround, or null.
inline const Obj* NearestRole(AIExecutorBT& context, const Obj& centre, int32_t range, SkillScanTargetType kind) {
    const std::vector<Obj*>& found = RolesAround(context, centre, range, kind, 1);
    return found.empty() ? nullptr : found.front();
}

// Counts the other heroes of the unit's team, dead or alive, for whom test is true.
template <class Test>
int32_t CountTeammates(const Obj& unit, Test test) {
    int32_t count = 0;
    for (const uint32_t nID : unit.Objects().mTeamPlayerID[unit.mComCamp->mTeam]) {
        const Obj* mate = unit.Objects().Get(nID);
        if (mate && mate != &unit && test(*mate)) ++count;
    }
    return count;
}

// These three leave out a ball that is in a goal, and may return null.
inline const Obj* BallNearestTo(const Obj& unit) {
    return unit.Objects().mBall(PlaceOf(unit), false);
}
inline const Obj* BallNearestToOrigin(const Obj& unit) {
    return unit.Objects().mBall(KyVector2::zero, false);
}
inline const Obj* HolderOfNearestBall(const Obj& unit) {
    const Obj* ball = BallNearestTo(unit);
    return ball ? ball->mComBall->mHolder : nullptr;
}

// The goal nearest to obj that the unit attacks or, without bEnemy, defends. Null on a pitch without one.
inline const CollisionGoal* GoalNearestTo(const Obj& obj, const Obj& unit, bool bEnemy) {
    return unit.Pitch().GetGoal(unit.mComCamp->mCamp, PlaceOf(obj), bEnemy);
}

// The way along x from obj to the end line that the unit attacks or, without bEnemy, defends.
inline int32_t WayToEndLine(const Obj& obj, const Obj& unit, bool bEnemy) {
    const SScpScene& pitch = *unit.Match().mSceneScheme;
    return (unit.mComCamp->IsHomeView() == bEnemy ? pitch.nRightX : pitch.nLeftX) - PlaceOf(obj).x;
}

}  // namespace VoWorld::Conditions
