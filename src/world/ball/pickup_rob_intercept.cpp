// How a hero gets a ball: he robs it from an enemy, intercepts it in flight, or picks it up. No button does that; it
// happens by itself when the ball is in reach. Capitalised names such as RobRange are properties of the hero
// (ObjPropID), which start from his row in the table of heroes. Times are in milliseconds.
//
// 1. ObjComAI::UpdateWindows opens three windows, each for one tick: once per RobInterval, InterceptInterval and
//    PickupInterval, or in every tick if the interval is 0 or less. They run whether or not a ball is near.
// 2. In each tick of a hero in the state AIStateIdle, ObjManager::BallPickupCheck tries the real balls and then the
//    decoys. It skips a hero who has no window open, holds a real ball, steers a ball or has the flag CantHoldBall.
// 3. ObjComBall::CanPickup decides. A ball is on the side of its last holder, and on both sides until it has had one.
//    - Rob: an enemy holds the ball. His protection must be over, and he must not have the flag BallDonotRob.
//    - Intercept: the ball moves and is on the enemy's side. The time for which the pass or shot is safe must be over,
//      and the ball must not come from behind.
//    - Pick-up: any other free ball. A team-mate's shot at goal can't be caught at first. Within
//      PickupAbsoluteRangeTeam of the hero, neither the pick-up window nor the sector is needed.
//    Each case needs its own window open, and the ball must touch a sector in front of the hero. The sector opens by
//    PickupAngle, and its radius is the radii of hero and ball plus RobRange, InterceptRange or PickupRange. Chance
//    plays no part. Nobody takes a ball that is in a goal or has the flag CantPickUp, and the hero who shot a ball
//    can't take it back until it has once left his reach.
// 4. ObjComBall::PickUp hands the ball over, gives the new holder the buff that slows him, and fires ObjPickUpBall.
// 5. The new holder is protected from robs for HoldInvincible. ObjComBall::Update counts that time at the rate of
//    HoldInvincible_SubSpeed percent, so at 50 the protection lasts twice as long.
//
// Hooks and some skills take a ball by another rule: ObjComBall::CanSnatch, at the end of this file.

#include <utility>

#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "base/math/geometry.h"
#include "scheme/settings/client.h"
#include "world/ball/ball.h"
#include "world/ball/ball_actions.h"
#include "world/ball/effects.h"
#include "world/buff/buff_holder.h"
#include "world/buff/effects/ball_buffs.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

namespace {

// The tip of the sector in which a hero takes balls. It lies PickupOffset in front of him.
KyVector2 PickupPoint(const ObjComBase& role, const ObjComProp& prop) {
    return role.mPosition + role.mDirection * prop.Get(ObjPropID::PickupOffset);
}

// Gives the holder the buff that slows him for as long as he has the ball.
void GiveKeepBuff(const Obj& holder) {
    if (!holder.mComBuff || holder.mComBuff->nKeepBallBuffID == 0) return;
    std::shared_ptr<Buff> buff = holder.mComBuff->New(holder.mComBuff->nKeepBallBuffID, 0);
    if (!buff) return;
    if (buff->mType() == BuffType::BallKeep) {
        const ObjComProp& prop = *holder.mComProp;
        static_cast<BuffBallKeep&>(*buff).SetSpeedData(prop.Get(ObjPropID::HoldSpeedSub),
                                                       prop.Get(ObjPropID::HoldSpeedSubMax),
                                                       prop.Get(ObjPropID::HoldSpeedSubInterval));
    }
    holder.mComBuff->Add(std::move(buff));
}

}  // namespace

void ObjComAI::UpdateWindows(uint32_t nDeltaTime) {
    const auto isOpen = [&](uint32_t& time, ObjPropID intervalID) {
        const int32_t interval = mOwner->mComProp->Get(intervalID);
        time += nDeltaTime;
        if (interval >= 0 && int64_t{time} < interval) return false;
        time = 0;
        return true;
    };
    m_bCanRob = isOpen(m_nRobTime, ObjPropID::RobInterval);
    m_bCanIntercept = isOpen(m_nInterceptTime, ObjPropID::InterceptInterval);
    m_bCanPickup = isOpen(m_nPickupTime, ObjPropID::PickupInterval);
}

void ObjManager::BallPickupCheck(Obj& obj, const ObjComBase& base, const ObjComProp& prop, bool bCanRob,
                                 bool bCanIntercept, bool bCanPickup) {
    if (!bCanRob && !bCanIntercept && !bCanPickup) return;
    const bool holdsRealBall =
        prop.HasFlag(ObjFlagID::HaveBall) && !prop.HasFlag(ObjFlagID::IsFakeBall) && prop.Get(ObjPropID::BallID) > 0;
    if (prop.HasFlag(ObjFlagID::CantHoldBall) || holdsRealBall || prop.Get(ObjPropID::BallControlID) > 0) return;
    for (const auto* balls : {&mBallList, &m_FakeBallList}) {
        for (Obj* ball : *balls) {
            if (!ball->mComBall->CanPickup(obj.mID, *obj.mComCamp, base, prop, bCanRob, bCanIntercept, bCanPickup))
                continue;
            ball->mComBall->PickUp(obj);
            return;
        }
    }
}

bool ObjComBall::IsOutOfPlay() const {
    const ObjComProp& prop = *mOwner->mComProp;
    return mOwner->mInvalid || prop.HasFlag(ObjFlagID::OnGoal) || prop.HasFlag(ObjFlagID::CantPickUp);
}

bool ObjComBall::CanPickup(uint32_t nID, const ObjComCamp& targetCamp, const ObjComBase& targetBase,
                           const ObjComProp& targetProp, bool bCanRob, bool bCanIntercept, bool bCanPickup) const {
    if (IsOutOfPlay() || (mShooter && mShooter->mID == nID)) return false;

    const ObjComBase& ball = *mOwner->mComBase;
    const bool isOwnSide = !mOwner->mComCamp->IsEnemy(targetCamp.mCamp);
    ObjPropID reach = ObjPropID::PickupRange;
    if (mHolder) {
        if (mHolder->mID == nID || isOwnSide || mHolder->mComProp->HasFlag(ObjFlagID::BallDonotRob)) return false;
        if (m_nRobBallPassTime < m_nRobBallCD || !bCanRob) return false;
        reach = ObjPropID::RobRange;
    } else if (const bool isMoving = mOwner->mComAI->mIsBallMoving(); isMoving && !isOwnSide) {
        if (m_nInterceptBallPassTime < m_nInterceptBallCD || !bCanIntercept) return false;
        // The angle is 180 degrees for a ball that comes head-on, and 0 for one that comes from behind.
        const int32_t angle = G::Angle(targetBase.mDirection, ball.mDirection) * G::UNIT;
        if (angle < Match().mClientScheme->nInterceptBallAngle) return false;
        reach = ObjPropID::InterceptRange;
    } else {
        if (isMoving && m_bIsWillGoal && m_nPickupPassTime < m_nPickupCD) return false;
        const int32_t atFeet = targetProp.Get(ObjPropID::PickupAbsoluteRangeTeam);
        if (atFeet > 0 && G::Distance(ball.mPosition, targetBase.mPosition) <= atFeet) return true;
        if (!bCanPickup) return false;
    }
    const auto ballRadius = static_cast<int32_t>(ball.mRadius);
    const int32_t sectorRadius = static_cast<int32_t>(targetBase.mRadius) + ballRadius + targetProp.Get(reach);
    return MathUtil::CheckSectorAndCircle(ball.mPosition, ballRadius, PickupPoint(targetBase, targetProp), sectorRadius,
                                          targetBase.mDirection, targetProp.Get(ObjPropID::PickupAngle));
}

void ObjComBall::PickUp(Obj& obj) {
    if (mOwner->mInvalid) return;  // a decoy that has vanished, but hasn't been removed yet
    if (mHolder) {
        LoseBall(*mHolder);
        ClearHolder();
    }
    SPickUpBallContext context;
    context.isShootDoor = m_bIsWillGoal;
    context.isStatic = mLastHolderID == 0;
    context.nBallID = mOwner->mID;
    context.nID = obj.mID;
    context.nCamp = obj.mComCamp->mCamp;
    context.nLastKeeperID = mLastHolderID;

    m_nRobBallCD = static_cast<uint32_t>(obj.mComProp->Get(ObjPropID::HoldInvincible));
    m_nRobBallPassTime = 0;
    ClearHolder();
    SetSpeed(0, 0);
    mLastHolderID = obj.mID;
    mHolder = &obj;
    if (mSpeedAffixOwnerID == obj.mID) {
        mSpeedAffix = 0;
        mSpeedAffixOwnerID = 0;
    }
    if (!OnPickUp(obj)) return;

    mOwner->mComCamp->SetCamp(obj.mComCamp->mCamp);
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    auto keep = actions.NewAction<AIActionBallKeep>();
    keep->SetHolder(&obj);
    actions.AddAction(std::move(keep));

    context.isFakeBall = mOwner->mComProp->HasFlag(ObjFlagID::IsFakeBall);
    if (!context.isFakeBall && obj.mType == ObjType::Role)
        Match().mStatisticsCenter->DoPickUpLogic({.nID = obj.HeroObjID(),
                                                  .nLastHolderID = context.nLastKeeperID,
                                                  .nCamp = context.nCamp,
                                                  .isStatic = context.isStatic,
                                                  .isShootDoor = context.isShootDoor});
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjPickUpBall, 0, context);
    ClearController();
}

bool ObjComBall::OnPickUp(Obj& obj) {
    if (const Obj* held = HeldBall(obj)) held->mComBall->RandomShoot();
    ObjComProp& prop = *obj.mComProp;
    prop.Set(ObjPropID::BallID, static_cast<int32_t>(mOwner->mID));
    prop.SetHaveBallFlag(true);
    GiveKeepBuff(obj);
    mOwner->GetCom<ObjComBallEffect>()->BallPickUp(obj);
    return true;
}

void ObjComBall::Update(uint32_t nDeltaTime) {
    m_nInterceptBallPassTime += nDeltaTime;
    m_nPickupPassTime += nDeltaTime;
    if (!mHolder || m_nRobBallCD == 0 || m_nRobBallPassTime > m_nRobBallCD) return;
    const int64_t percent = mHolder->mComProp->Get(ObjPropID::HoldInvincible_SubSpeed);
    m_nRobBallPassTime += static_cast<uint32_t>(nDeltaTime * percent / 100);
    SObjCommandBallRobBallCDContext protection;
    protection.nRobBallPassTime = m_nRobBallPassTime;
    protection.nRobBallCD = m_nRobBallCD;
    mHolder->FireView(VoEventType::BallRobBallCD, protection, true);
}

uint32_t ObjComBall::mHoldInvincibleTime() const {
    return m_nRobBallPassTime < m_nRobBallCD ? m_nRobBallCD - m_nRobBallPassTime : 0;
}

void ObjComBall::ForgetShooterOutOfReach() {
    if (!mShooter) return;
    const ObjComBase& shooter = *mShooter->mComBase;
    const ObjComBase& ball = *mOwner->mComBase;
    const int64_t distance = int64_t{G::Distance(ball.mPosition, PickupPoint(shooter, *mShooter->mComProp))} -
                             shooter.mRadius - 2 * int64_t{ball.mRadius};
    if (distance > mShooter->mComProp->Get(ObjPropID::PickupRange)) mShooter = nullptr;
}

// This ignores sides, reach, windows and the holder's timed protection, and it is true for a free ball too.
bool ObjComBall::CanSnatch(uint32_t nID) const {
    if (IsOutOfPlay()) return false;
    return !mHolder || (mHolder->mID != nID && !mHolder->mComProp->HasFlag(ObjFlagID::BallDonotRob));
}

}  // namespace VoWorld
