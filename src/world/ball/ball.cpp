/*
 * Keeps track of who holds a ball, how it flies and when it scores. Shoot takes the ball from its
 * holder and adds a BallMove action, which calls DecelerateMove on its updates; that moves the
 * ball in steps, lets Meet look for obstacles and reports turns through FireFlight. Control and
 * BallFollow start other actions instead. Ball and hero refer to each other, by mHolder and by
 * BallID, so parting them means clearing both sides. mLastHolderID outlives the holder, because
 * OnGoal credits the goal by it.
 */
#include "world/ball/ball.h"

#include <algorithm>

#include "base/events/match_records.h"
#include "base/events/view_records.h"
#include "scheme/play/scenes.h"
#include "world/ball/ball_actions.h"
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

// Logic speeds are integers and the view takes thousandths of them as floats, so 8500 becomes 8.5.
float ViewSpeed(int32_t speed) {
    return static_cast<float>(speed * 0.001);
}

}  // namespace

Obj* HeldBall(const Obj& hero) {
    const auto nBallID = static_cast<uint32_t>(hero.mComProp->Get(ObjPropID::BallID));
    return nBallID == 0 ? nullptr : hero.Objects().Get(nBallID);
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

void ObjComBall::SetSpeed(int32_t nSpeed, int32_t nA) {
    mSpeed = nSpeed;
    m_NormalAcceleration = nA;
}

void ObjComBall::SetMoveChange(int32_t nSpeedChange, int32_t nMaxChange) {
    m_nSpeedChange = nSpeedChange;
    m_nMaxChangeCount = nMaxChange;
}

void ObjComBall::AddAffixAcceleration(int32_t value) {
    // The shares add up, so one is taken back by adding its negative. The command goes out after
    // the sum has changed, or the view would get the old acceleration.
    m_AccelerationAffix += value;
    ObjCommandBallAccelerationAffix command;
    command.pos = G::JV2V(mOwner->mComBase->mPosition);
    command.speed = ViewSpeed(mSpeed);
    command.mAcceleration = ViewSpeed(mAcceleration());
    mOwner->FireView(VoEventType::BallChangeAffixAcceleration, command);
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
    Match().mStatisticsCenter->ClearHolderInfo();
}

void ObjComBall::SetLastHolder(const Obj& owner) {
    mLastHolderID = owner.HeroObjID();
    mOwner->mComCamp->SetCamp(owner.mComCamp->mCamp);
}

// How the ball leaves its holder

void ObjComBall::Shoot(const SBallShot& shot) {
    m_bIsWillGoal = shot.bShootDoor;
    m_nInterceptBallCD = shot.nInterceptBallCD;
    m_nInterceptBallPassTime = 0;
    m_nPickupCD = shot.nPickupCD;
    m_nPickupPassTime = 0;
    // The affix left by the previous shot is used up before this shot's own replaces it. With 500
    // left over and an nSpeed of 8000 the ball starts at 8500, and an nSpeedAffix of 0 then leaves
    // nothing for the next shot.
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
        mHolder->GetCom<ObjComStatistics>()->ResetShootBallTime(true, m_bIsWillGoal);
        LoseBall(*mHolder);
        mHolder->mComProp->Set(m_bIsWillGoal ? ObjPropID::LastShootTime : ObjPropID::LastPassBallTime, 0);
    }
    // mHolder has to be copied before it is cleared. If the ball was free, mShooter becomes null
    // and bars nobody.
    mShooter = mHolder;
    mHolder = nullptr;
    actions.AddAction(std::move(move));
}

bool ObjComBall::Deflect(KyVector2 dir, int32_t nAddSpeed, int32_t nA) {
    auto* flight = mOwner->mComAI->mActionManager.GetAction<AIActionBallMove>();
    if (!flight) return false;
    m_Circle.reset();
    SetSpeed(mSpeed + nAddSpeed, nA);
    // The action keeps its own copy of the arc, so it is cleared there as well as in m_Circle. No
    // new action enters, so FireFlight has to tell the view.
    flight->SetMoveDir(true, dir, 0, std::nullopt);
    FireFlight(MoveStep::Of(*mOwner, dir), OCBallBeMoveType::None);
    return true;
}

void ObjComBall::RandomShoot() {
    const SScpDungeon& rules = *Match().mDungeonScheme;
    RandomShoot(static_cast<int32_t>(rules.nBallDropSpeed), static_cast<int32_t>(rules.nBallDropA));
}

void ObjComBall::RandomShoot(int32_t speed, int32_t speedA) {
    const KyVector2 dir = Pitch().GetBallRandomDir(mOwner->mComBase->mPosition);
    // speedA is a positive slowing rate and is negated here: 3000 becomes an nA of -3000. Both CDs
    // stay 0 and bShootDoor stays false, so a drop bars neither opponents nor team-mates for a
    // time.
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
    // The old controller is released before the new one is marked. In the other order a hero who
    // takes control again would lose his own flag and BallControlID.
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

// How the ball moves

void ObjComBall::DecelerateMove(KyVector2& MoveDir, uint32_t nDeltaTime) {
    ForgetShooterOutOfReach();
    const int32_t oldSpeed = mSpeed;
    // The way is the mean of old and new speed times the time. With G::UNIT at 1000, a speed of
    // 10000 and an acceleration of -2000, 50 ms leave a speed of 9900 and a way of 50 * 19900 /
    // 2000 = 497. The products are 64 bits wide so that they don't overflow, and the speed stops
    // at 0 instead of turning negative.
    mSpeed = Low32(std::max<int64_t>(0, oldSpeed + int64_t{nDeltaTime} * mAcceleration() / G::UNIT));
    int64_t length = nDeltaTime * (int64_t{oldSpeed} + mSpeed) / (2 * G::UNIT);
    if (length <= 0) return;

    MoveStep step = MoveStep::Of(*mOwner, MoveDir);
    KyVector2 way = MoveDir;
    if (m_Circle) {
        // On an arc this update flies the straight chord to the point that MoveAlong returns, so
        // both direction and length are taken anew.
        const KyVector2 end = m_Circle->MoveAlong(Low32(length));
        way = G::GetDir(step.position, end);
        length = G::Distance(step.position, end);
    }
    GoInSteps(step, way, length, [&] {
        const std::optional<OCBallBeMoveType> met = Meet(step);
        if (!met) return false;
        // MoveDir refers to the action's own direction, so the turn lasts into later updates.
        // HitWall and the reset of the arc come before FireFlight, which sends speed and arc as
        // they are by then.
        MoveDir = step.dir;
        if (*met == OCBallBeMoveType::HitWall) HitWall();
        m_Circle.reset();
        FireFlight(step, *met);
        return true;
    });
    mOwner->mComBase->mPosition = step.position;
    mOwner->mComBase->mDirection = MoveDir;
}

std::optional<OCBallBeMoveType> ObjComBall::Meet(MoveStep& step) {
    if (Objects().OnBallMove(*mOwner, *this, *mOwner->mComBase, step.dir, step.position)) return OCBallBeMoveType::None;
    // If the check returns true without isPortal, the step counts as free and the walls are not
    // asked.
    if (Pitch().OnPortalCheck(step)) {
        if (step.isPortal) return OCBallBeMoveType::Portal;
        return std::nullopt;
    }
    if (Pitch().OnObjCheck(step)) return OCBallBeMoveType::HitWall;
    return std::nullopt;
}

void ObjComBall::HitWall() {
    if (m_nMaxChangeCount >= 1) {
        // With m_nSpeedChange at -20 a speed of 9000 drops to 7200. Once the count is used up,
        // bounces keep the speed.
        mSpeed = std::max(0, mSpeed + mSpeed * m_nSpeedChange / 100);
        --m_nMaxChangeCount;
    }
    if (!m_bIsWillGoal || mOwner->mComProp->HasFlag(ObjFlagID::OnGoal)) return;
    if (auto* shooter = ObjComStatistics::Find(Match(), mLastHolderID)) shooter->GoalFail(true);
}

void ObjComBall::FireFlight(const MoveStep& step, OCBallBeMoveType type) const {
    ObjCommandBallMove command;
    command.mPosition = Match().OnFloor(step.position);
    command.mDir = G::JV2V(step.dir);
    command.mSpeed = ViewSpeed(mSpeed);
    command.mAcceleration = ViewSpeed(mAcceleration());
    command.mNormal = step.normal;
    command.mBeMoveType = type;
    command.mParabola = m_Circle;
    mOwner->FireView(VoEventType::BallMove, command);
    if (type != OCBallBeMoveType::HitWall) return;
    SBallReflectContext reflection;
    reflection.v3RefPos = command.mPosition;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::BallReflect, 0, reflection);
}

void ObjComBall::ControlMove(KyVector2 MoveDir, int32_t nSpeed, uint32_t nDeltaTime, bool bUpdateView) {
    if (nSpeed <= 0) return;
    GroundManager& ground = Pitch();
    ObjComBase& base = *mOwner->mComBase;
    MoveStep step = MoveStep::Of(*mOwner, MoveDir);
    GoInSteps(step, MoveDir, WayLength(nSpeed, nDeltaTime), [&] {
        if (!ground.OnPortalCheck(step)) return ground.OnObjCheck(step);
        // A jump through a portal goes through SetPosition at once, even when bUpdateView is
        // false.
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
    // Set before the goal is reported, so a second call for the same ball returns above and scores
    // nothing.
    prop.AddFlag(ObjFlagID::OnGoal);
    if (prop.HasFlag(ObjFlagID::IsFakeBall)) {
        Disappeared(false);
        return false;
    }
    // The goal goes to the HeroObjID of the object found. If that object is gone, the stored ID is
    // used as it is.
    if (const Obj* scorer = Objects().Get(mLastHolderID)) mLastHolderID = scorer->HeroObjID();

    SBallShotContext goal;
    goal.mGoalTeam = type;
    goal.nShoterID = mLastHolderID;
    goal.nBallID = mOwner->mID;
    goal.nScore = Match().mStatisticsCenter->NextGoalScore();
    const auto context = std::make_shared<const SBallShotContext>(goal);
    Events().FireExecute(VoEventID::Obj, VoEventType::BallShot, 0, context);
    // The ball's view expects the goal as an ObjMove event with the source 0.
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjMove, 0, context);
    return true;
}

void ObjComBall::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mHolder, mController, mLastHolderID, mShooter, mSpeed, mSpeedAffix, mSpeedAffixOwnerID,
               m_nSpeedChange, m_nMaxChangeCount, m_Circle, m_NormalAcceleration, m_AccelerationAffix, m_bIsWillGoal,
               m_nInterceptBallCD, m_nInterceptBallPassTime, m_nRobBallCD, m_nRobBallPassTime, m_nPickupCD,
               m_nPickupPassTime);
}

}  // namespace VoWorld
