#include "world/ball/ball.h"

#include <algorithm>

#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "base/math/geometry.h"
#include "scheme/manager.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/ball/ball_actions.h"
#include "world/ball/effects.h"
#include "world/buff/buff_holder.h"
#include "world/buff/effects/ball_buffs.h"
#include "world/control/ai_component.h"
#include "world/hero/statistics.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

// A role takes balls from a point in front of it.
KyVector2 PickupPoint(const ObjComBase& role, const ObjComProp& prop) {
    return role.mPosition + role.mDirection * prop.Get(ObjPropID::PickupOffset);
}

float ViewSpeed(int32_t speed) {
    return static_cast<float>(speed * 0.001);
}

// Whoever has a ball gets slower.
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

Obj* HeldBall(const Obj& hero) {
    return hero.mOwnerDungeon->mObjManager->Get(static_cast<uint32_t>(hero.mComProp->Get(ObjPropID::BallID)));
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

void ObjComBall::Reset() {
    mLastHolderID = 0;
    mHolder = nullptr;
    mShooter = nullptr;
    m_bIsWillGoal = false;
    m_nInterceptBallCD = m_nInterceptBallPassTime = 0;
    m_nRobBallCD = m_nRobBallPassTime = 0;
    m_nPickupCD = m_nPickupPassTime = 0;
    m_Circle.reset();
    m_AccelerationAffix = 0;
    SetSpeed(0, 0);
}

uint32_t ObjComBall::mHoldInvincibleTime() const {
    return m_nRobBallPassTime < m_nRobBallCD ? m_nRobBallCD - m_nRobBallPassTime : 0;
}

void ObjComBall::SetSpeed(int32_t nSpeed, int32_t nA) {
    mSpeed = nSpeed;
    m_NormalAcceleration = nA;
}

void ObjComBall::SetMoveChange(int32_t nSpeedChange, int32_t nMaxChange) {
    m_nSpeedChange = nSpeedChange;
    m_nMaxChangeCount = nMaxChange;
}

void ObjComBall::AddAffixAcceleration(int32_t value) {
    m_AccelerationAffix += value;
    ObjCommandBallAccelerationAffix command;
    command.pos = G::JV2V(mOwner->mComBase->mPosition);
    command.speed = ViewSpeed(mSpeed);
    command.mAcceleration = ViewSpeed(mAcceleration());
    mOwner->FireView(VoEventType::BallChangeAffixAcceleration, command);
}

// Who may take it

bool ObjComBall::IsOutOfPlay() const {
    return mOwner->mComProp->HasFlag(ObjFlagID::OnGoal) || mOwner->mComProp->HasFlag(ObjFlagID::CantPickUp);
}

bool ObjComBall::CanRob(uint32_t nID) const {
    if (IsOutOfPlay()) return false;
    return !mHolder || (mHolder->mID != nID && !mHolder->mComProp->HasFlag(ObjFlagID::BallDonotRob));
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
        // It must come toward him, at least from the side.
        const int32_t angle = G::Angle(targetBase.mDirection, ball.mDirection) * G::UNIT;
        if (angle < Scp<SchemeClient>().mScpClient.nInterceptBallAngle) return false;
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

// Who has it

void ObjComBall::PickUp(Obj& obj) {
    if (mHolder) {
        LoseBall(*mHolder);
        ClearHolder();
    }
    const ObjComCamp& camp = *obj.mComCamp;
    ObjComCamp& ballCamp = *mOwner->mComCamp;
    SPickUpBallContext context;
    context.isShootDoor = m_bIsWillGoal;
    context.isStatic = mLastHolderID == 0;
    context.nBallID = mOwner->mID;
    context.nID = obj.mID;
    context.nCamp = camp.mCamp;
    context.nLastKeeperID = mLastHolderID;

    m_nRobBallCD = static_cast<uint32_t>(obj.mComProp->Get(ObjPropID::HoldInvincible));
    m_nRobBallPassTime = 0;
    ClearHolder();
    SetSpeed(0, 0);
    mLastHolderID = obj.mID;
    mHolder = &obj;
    if (camp.IsEnemy(ballCamp.mCamp) || mSpeedAffixOwnerID == obj.mID) {
        mSpeedAffix = 0;
        mSpeedAffixOwnerID = 0;
    }
    if (!OnPickUp(obj, camp, ballCamp)) return;

    ballCamp.SetCamp(camp.mCamp);
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    auto keep = actions.NewAction<AIActionBallKeep>();
    keep->SetHolder(&obj);
    actions.AddAction(std::move(keep));

    context.isFakeBall = mOwner->mComProp->HasFlag(ObjFlagID::IsFakeBall);
    MatchWorld& match = *mOwner->mOwnerDungeon;
    if (!context.isFakeBall && obj.mType == ObjType::Role)
        match.mStatisticsCenter->DoPickUpLogic({.nID = obj.HeroID(),
                                                .nLastHolderID = context.nLastKeeperID,
                                                .nCamp = context.nCamp,
                                                .isStatic = context.isStatic,
                                                .isShootDoor = context.isShootDoor});
    match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjPickUpBall, 0, context);
    ClearController();
}

bool ObjComBall::OnPickUp(Obj& obj, const ObjComCamp&, const ObjComCamp&) {
    if (const Obj* held = HeldBall(obj)) held->mComBall->RandomShoot();
    ObjComProp& prop = *obj.mComProp;
    prop.Set(ObjPropID::BallID, static_cast<int32_t>(mOwner->mID));
    prop.SetHaveBallFlag(true);
    GiveKeepBuff(obj);
    mOwner->GetCom<ObjComBallEffect>(ObjComType::BallEffect)->BallPickUp(obj);
    return true;
}

void ObjComBall::LoseBall(const Obj& holder) {
    holder.mComProp->SetHaveBallFlag(false);
    holder.mComProp->Set(ObjPropID::BallID, 0);
}

void ObjComBall::ClearHolder() {
    mHolder = nullptr;
    mShooter = nullptr;
    m_bIsWillGoal = false;
    SetMoveChange(0, 0);
}

void ObjComBall::ClearLastHolderID() {
    mShooter = nullptr;
    mLastHolderID = 0;
    mOwner->mOwnerDungeon->mStatisticsCenter->ClearHolderInfo();
}

void ObjComBall::SetLastHolder(const Obj& owner) {
    mLastHolderID = owner.HeroID();
    mOwner->mComCamp->SetCamp(owner.mComCamp->mCamp);
}

// How it leaves

void ObjComBall::Shoot(const SBallShot& shot) {
    m_bIsWillGoal = shot.bShootDoor;
    m_nInterceptBallCD = shot.nInterceptBallCD;
    m_nInterceptBallPassTime = 0;
    m_nPickupCD = shot.nPickupCD;
    m_nPickupPassTime = 0;
    SetSpeed(shot.nSpeed + mSpeedAffix, shot.nA);
    mSpeedAffix = shot.nSpeedAffix;
    m_Circle = shot.bezier;

    const bool isSelfShot = mHolder && shot.bSelfShoot;
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    auto move = actions.NewAction<AIActionBallMove>();
    move->SetMoveDir(true, shot.dir, isSelfShot ? ViewSpeed(shot.nForce) : 0, shot.bezier);
    if (isSelfShot && m_bIsWillGoal) EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::WillGoal);
    if (mHolder) {
        mSpeedAffixOwnerID = mHolder->mID;
        mHolder->GetCom<ObjComStatistics>(ObjComType::Statistics)->ResetShootBallTime(true, m_bIsWillGoal);
        LoseBall(*mHolder);
        mHolder->mComProp->Set(m_bIsWillGoal ? ObjPropID::LastShootTime : ObjPropID::LastPassBallTime, 0);
    }
    mShooter = mHolder;
    mHolder = nullptr;
    actions.AddAction(std::move(move));
}

void ObjComBall::RandomShoot() {
    const SScpDungeon& rules = *mOwner->mOwnerDungeon->mDungeonScheme;
    RandomShoot(static_cast<int32_t>(rules.nBallDropSpeed), static_cast<int32_t>(rules.nBallDropA));
}

void ObjComBall::RandomShoot(int32_t speed, int32_t speedA) {
    const KyVector2 dir = mOwner->mOwnerDungeon->mGroundManager->GetBallRandomDir(mOwner->mComBase->mPosition);
    Shoot({.dir = dir, .nSpeed = speed, .nA = -speedA});
}

void ObjComBall::Control(Obj& obj) {
    m_bIsWillGoal = false;
    mSpeedAffix = 0;
    SetSpeed(0, 0);
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    auto control = actions.NewAction<AIActionBallControl>();
    control->SetController(&obj);
    actions.AddAction(std::move(control));
    if (mHolder) LoseBall(*mHolder);
    mHolder = nullptr;
    ClearController();
    obj.mComProp->Set(ObjPropID::BallControlID, static_cast<int32_t>(mOwner->mID));
    obj.mComProp->AddFlag(ObjFlagID::BallControl);
    mController = &obj;
}

void ObjComBall::ClearController() {
    if (!mController) return;
    mController->mComProp->DelFlag(ObjFlagID::BallControl);
    mController->mComProp->Set(ObjPropID::BallControlID, 0);
    mController = nullptr;
}

void ObjComBall::BallFollow(const Obj& followTarget) {
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    auto follow = actions.NewAction<AIActionBallFollowObj>();
    follow->SetTarget(followTarget.mID);
    actions.AddAction(std::move(follow));
    if (mHolder) LoseBall(*mHolder);
    ClearHolder();
}

void ObjComBall::BallStopFollow(bool bInterrupt) {
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    actions.ClearAction(AIActionID::BallFollowObj);
    if (bInterrupt) actions.AddAction(actions.NewAction<AIActionBallIdle>());
}

// How it moves

void ObjComBall::DecelerateMove(KyVector2& MoveDir, uint32_t nDeltaTime) {
    ForgetShooterOutOfReach();
    const int32_t oldSpeed = mSpeed;
    mSpeed = Low32(std::max<int64_t>(0, oldSpeed + int64_t{nDeltaTime} * mAcceleration() / G::UNIT));
    int64_t length = nDeltaTime * (int64_t{oldSpeed} + mSpeed) / (2 * G::UNIT);
    if (length <= 0) return;

    MoveStep step = MoveStep::Of(*mOwner, MoveDir);
    KyVector2 way = MoveDir;
    if (m_Circle) {
        const KyVector2 end = m_Circle->GetPointWithSpeedDelta(Low32(length));
        way = G::GetDir(step.position, end);
        length = G::Distance(step.position, end);
    }
    GoInSteps(step, way, length, [&] {
        const std::optional<OCBallBeMoveType> met = Meet(step);
        if (!met) return false;
        MoveDir = step.dir;
        if (*met == OCBallBeMoveType::HitWall) HitWall();
        TellFlight(step, *met);
        m_Circle.reset();
        return true;
    });
    mOwner->mComBase->mPosition = step.position;
    mOwner->mComBase->mDirection = MoveDir;
}

void ObjComBall::ForgetShooterOutOfReach() {
    if (!mShooter) return;
    const ObjComBase& shooter = *mShooter->mComBase;
    const ObjComBase& ball = *mOwner->mComBase;
    const int64_t distance = int64_t{G::Distance(ball.mPosition, PickupPoint(shooter, *mShooter->mComProp))} -
                             shooter.mRadius - 2 * int64_t{ball.mRadius};
    if (distance > mShooter->mComProp->Get(ObjPropID::PickupRange)) mShooter = nullptr;
}

std::optional<OCBallBeMoveType> ObjComBall::Meet(MoveStep& step) {
    const MatchWorld& match = *mOwner->mOwnerDungeon;
    if (match.mObjManager->OnBallMove(*mOwner, *this, *mOwner->mComBase, step.dir, step.position))
        return OCBallBeMoveType::None;
    if (match.mGroundManager->OnPortalCheck(step)) {
        if (step.isPortal) return OCBallBeMoveType::Portal;
        return std::nullopt;
    }
    if (match.mGroundManager->OnObjCheck(step)) return OCBallBeMoveType::HitWall;
    return std::nullopt;
}

void ObjComBall::HitWall() {
    if (m_nMaxChangeCount >= 1) {
        mSpeed = std::max(0, mSpeed + mSpeed * m_nSpeedChange / 100);
        --m_nMaxChangeCount;
    }
    if (!m_bIsWillGoal || mOwner->mComProp->HasFlag(ObjFlagID::OnGoal)) return;
    if (auto* shooter = ObjComStatistics::Find(*mOwner->mOwnerDungeon, mLastHolderID)) shooter->GoalFail(true);
}

void ObjComBall::TellFlight(const MoveStep& step, OCBallBeMoveType type) const {
    ObjCommandBallMove command;
    command.mPosition = mOwner->mOwnerDungeon->OnFloor(step.position);
    command.mDir = G::JV2V(step.dir);
    command.mSpeed = ViewSpeed(mSpeed);
    command.mAcceleration = ViewSpeed(mAcceleration());
    command.mNormal = step.normal;
    command.mBeMoveType = type;
    mOwner->FireView(VoEventType::BallMove, command);
    if (type != OCBallBeMoveType::HitWall) return;
    SBallReflectContext reflection;
    reflection.v3RefPos = command.mPosition;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::BallReflect, 0, reflection);
}

void ObjComBall::ControlMove(KyVector2 MoveDir, int32_t nSpeed, uint32_t nDeltaTime, bool bUpdateView) {
    if (nSpeed <= 0) return;
    GroundManager& ground = *mOwner->mOwnerDungeon->mGroundManager;
    ObjComBase& base = *mOwner->mComBase;
    MoveStep step = MoveStep::Of(*mOwner, MoveDir);
    GoInSteps(step, MoveDir, WayLength(nSpeed, nDeltaTime), [&] {
        if (!ground.OnPortalCheck(step)) return ground.OnObjCheck(step);
        if (step.isPortal) base.SetPosition(step.position);
        return step.isPortal;
    });
    if (bUpdateView) {
        base.SetPosition(step.position, MoveDir);
    } else {
        base.mPosition = step.position;
        base.mDirection = MoveDir;
    }
}

bool ObjComBall::OnGoal(TeamType type) {
    ObjComProp& prop = *mOwner->mComProp;
    if (prop.HasFlag(ObjFlagID::OnGoal)) return false;
    prop.AddFlag(ObjFlagID::OnGoal);
    if (prop.HasFlag(ObjFlagID::IsFakeBall)) {
        Disappeared(false);
        return false;
    }
    const MatchWorld& match = *mOwner->mOwnerDungeon;
    if (const Obj* scorer = match.mObjManager->Get(mLastHolderID)) mLastHolderID = scorer->HeroID();

    SBallShotContext goal;
    goal.mGoalTeam = type;
    goal.nShoterID = mLastHolderID;
    goal.nBallID = mOwner->mID;
    goal.nScore = match.mStatisticsCenter->NextGoalScore();
    const auto context = std::make_shared<const SBallShotContext>(goal);
    match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::BallShot, 0, context);
    // The ball's view hears of it under this number, from no source.
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjMove, 0, context);
    return true;
}

}  // namespace VoWorld
