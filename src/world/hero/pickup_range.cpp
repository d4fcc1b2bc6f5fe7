/*
 * Decides at each update whether the mark for the owner's reach is on the screen, and tells the
 * view only when something has changed. Update finds a ball, ReachOf gives the range that applies
 * to it, and Show sends the event. Show also notes the owner in Match().mLocal.mPickupRangeObj, by
 * which each of these components knows whether the mark is its own.
 */
#include "world/hero/pickup_range.h"

#include "base/events/view_records.h"
#include "scheme/settings/client.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

bool ObjComPickupRange::Create() {
    const int64_t distance = Match().mClientScheme->nShowPickupRange;
    // Squared once here, so that Update can compare squared distances without a root.
    m_nMinDistance = Low32(distance * distance);
    return true;
}

void ObjComPickupRange::Reset() {
    Show(false, 0);
}

void ObjComPickupRange::Update(uint32_t) {
    const ObjComProp& prop = *mOwner->mComProp;
    // A hero and his dog both have this component, and share one mark on the screen. Only the one that the player
    // steers shows its range, and only the one whose range is shown hides it.
    const bool isSteered = mOwner->mIsFollowObj == prop.HasFlag(ObjFlagID::DogControl);
    const bool canTake =
        isSteered && !prop.HasFlag(ObjFlagID::BallControl) && !prop.HasFlag(ObjFlagID::HaveBall) && prop.IsAlive();
    const bool isShown = Match().mLocal.mPickupRangeObj == mOwner;

    const KyVector2 position = mOwner->mComBase->mPosition;
    const Obj* ball = canTake ? Objects().mBall(position, false) : nullptr;
    const std::optional<int32_t> reach = ball ? ReachOf(*ball) : std::nullopt;
    // There is no reach if the owner can't take a ball now, if no ball was found, or if his own
    // side has it.
    if (!reach) {
        if (isShown) Show(false, 0);
        return;
    }
    const bool isNear = G::SqrMagnitude(ball->mComBase->mPosition, position) < m_nMinDistance;
    // The event is also due when the range changes while the mark is shown, as when a ball at rest
    // starts to move and InterceptRange replaces PickupRange.
    if (isNear != isShown || (isNear && *reach != m_nRange)) Show(isNear, *reach);
}

std::optional<int32_t> ObjComPickupRange::ReachOf(const Obj& ball) const {
    const ObjComProp& prop = *mOwner->mComProp;
    // This comes before the question of movement, so a ball that an enemy holds or steers counts
    // as one to rob even while it moves.
    if (ball.mComBall->mHolder || ball.mComBall->mController) {
        if (!ball.IsEnemy(*mOwner)) return std::nullopt;
        return prop.Get(ObjPropID::RobRange);
    }
    return prop.Get(ball.mComAI->mIsBallMoving() ? ObjPropID::InterceptRange : ObjPropID::PickupRange);
}

void ObjComPickupRange::Show(bool show, int32_t reach) {
    Match().mLocal.mPickupRangeObj = show ? mOwner : nullptr;
    m_nRange = reach;
    SPickupRangeContext context;
    context.bShow = show;
    if (show) {
        // Looked up at the first showing and then kept. If there is no ball, it stays empty,
        // counts as 0 below, and is looked up again next time.
        if (!m_nBallRadius) {
            const Obj* ball = Objects().mBall(KyVector2::zero, true);
            if (ball) m_nBallRadius = static_cast<int32_t>(ball->mComBase->mRadius);
        }
        const ObjComProp& prop = *mOwner->mComProp;
        context.nAngle = prop.Get(ObjPropID::PickupAngle);
        // Measured from the owner's centre: radii of 400 and 200 and a reach of 1500 give 2100.
        context.nBigR = static_cast<int32_t>(mOwner->mComBase->mRadius) + reach + m_nBallRadius.value_or(0);
        context.nSmallR = prop.Get(ObjPropID::PickupSmallR);
        context.nOffset = prop.Get(ObjPropID::PickupOffset);
    }
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::PickupRange, 0, context);
}

}  // namespace VoWorld
