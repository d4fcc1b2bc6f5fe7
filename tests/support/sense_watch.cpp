#include "support/sense_watch.h"

#include <algorithm>
#include <cstdlib>

#include "base/text/format.h"
#include "scheme/play/scenes.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

constexpr int32_t goalDepth = 4000;  // from the posts to the back of the net
// A direction should be 1000 long, but the rules round in two ways that all clients share, and that change a ball's
// speed until its next kick. Each bounce makes a direction a little shorter, and a ball that is wedged between walls
// bounces in every tick. G::GetDir between points that are (1, 1) apart gives (1000, 1000), and a bounce off a round
// wall with that as its normal makes a direction up to three times as long. So these bounds find only a wrong unit.
constexpr int32_t shortestDirection = 100;
constexpr int32_t longestDirection = 4500;

// A ball that is dropped at the border sticks out over it, so an object may be outside by its own width.
bool IsOnPitch(const SScpScene& scene, const ObjComBase& base) {
    const int64_t width = 2 * int64_t{base.mRadius};
    const KyVector2 place = base.mPosition;
    return place.x >= scene.nLeftX - width && place.x <= scene.nRightX + width && place.z >= scene.nDownZ - width &&
           place.z <= scene.nUpZ + width;
}

bool IsInGoal(const CollisionGoal& goal, KyVector2 place) {
    const KyVector2 fromPost = place - goal.mDoorLeftPoint;
    const auto along = [fromPost](KyVector2 dir) {
        return (int64_t{fromPost.x} * dir.x + int64_t{fromPost.z} * dir.z) / G::UNIT;
    };
    const KyVector2 goalLine = G::GetDir(goal.mDoorLeftPoint, goal.mDoorRightPoint);
    return along(goalLine) >= 0 && along(goalLine) <= G::Distance(goal.mDoorLeftPoint, goal.mDoorRightPoint) &&
           std::abs(along(goalLine.left())) <= goalDepth;
}

// A ball has no direction at all after a head-on knock has stopped it, and while it waits to be steered.
bool IsSoundDirection(KyVector2 dir) {
    if (dir == KyVector2::zero) return true;
    return G::IsWithin({}, dir, longestDirection) && !G::IsWithin({}, dir, shortestDirection);
}

// What is wrong with a ball, hero or follower. Empty when nothing is.
std::string FaultOf(const MatchWorld& match, const Obj& obj) {
    const ObjComBase& base = *obj.mComBase;
    const auto holdsIt = [&base](const auto& goal) { return IsInGoal(*goal, base.mPosition); };
    // A carried ball is wherever its holder is, whom a goalie may have pushed onto the line.
    const bool isCarried = obj.mComBall && obj.mComBall->mHolder;
    if (!isCarried && !IsOnPitch(*match.mSceneScheme, base) &&
        std::ranges::none_of(match.mGroundManager->mGoals, holdsIt))
        return Format("is outside the pitch and its goals, at {0}", base.mPosition.ToString());

    const ObjComProp& prop = *obj.mComProp;
    if (obj.mType == ObjType::Ball) {
        if (!IsSoundDirection(base.mDirection))
            return Format("has the direction {0}, which is far from 1000 long", base.mDirection.ToString());
    } else if (prop.Get(ObjPropID::HP) <= 0 && prop.IsAlive()) {
        if (!obj.mComAI->mActionManager.HasAction(AIActionID::Death)) return "plays on without HP";
    }

    const auto counts = prop.FlagCounts();
    const auto lowest = std::ranges::min_element(counts);
    if (*lowest < 0) return Format("has flag {0} counted down to {1}", lowest - counts.begin(), *lowest);
    return {};
}

}  // namespace

std::string FindNonsense(const MatchWorld& match, uint32_t nTick) {
    for (const Obj* obj : *match.mObjManager) {
        if (obj->mType != ObjType::Ball && obj->mType != ObjType::Role) continue;
        const std::string fault = FaultOf(match, *obj);
        if (fault.empty()) continue;
        const char* kind = obj->mType == ObjType::Ball ? "ball" : obj->mIsFollowObj ? "follower" : "hero";
        return Format("tick {0}: {1} {2} {3}", nTick, kind, obj->mID, fault);
    }
    return {};
}

}  // namespace VoWorld
