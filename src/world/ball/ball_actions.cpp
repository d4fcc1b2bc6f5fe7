/*
 * Runs what a ball does from update to update: fly, be carried, lie idle, be steered or ride on an
 * object. The actions share the speed and holder kept in ObjComBall and call back into it to move,
 * drop or reset the ball. Adding an action marks the running one for exit, so RandomShoot is
 * enough to end a carry. A flight that has run out of speed passes into BallIdle, which later puts
 * the ball back at the centre.
 */
#include "world/ball/ball_actions.h"

#include "base/events/object_records.h"
#include "base/events/view_commands.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/ball/ball.h"
#include "world/ball/effects.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/area_list.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

void AIActionBallMove::SetMoveDir(bool bIsShoot, KyVector2 dir, float fForce, const std::optional<KyCircle>& parabola) {
    m_bIsShoot = bIsShoot;
    mMoveDir = dir;
    m_fForce = fForce;
    m_Parabola = parabola;
}

void AIActionBallMove::Enter() {
    // Speed and acceleration are read from the ball, so Shoot sets them before it adds this
    // action.
    const ObjComBall& ball = *mOwner->mComBall;
    ObjCommandBallMove command;
    command.mPosition = Match().OnFloor(mOwner->mComBase->mPosition);
    command.mDir = G::JV2V(mMoveDir);
    command.mAcceleration = static_cast<float>(ball.mAcceleration()) * 0.001f;
    command.mSpeed = static_cast<float>(ball.mSpeed) * 0.001f;
    command.mBeMoveType = m_bIsShoot ? OCBallBeMoveType::Shoot : OCBallBeMoveType::None;
    command.fForce = m_fForce;
    command.mParabola = m_Parabola;
    mOwner->FireView(VoEventType::BallMove, command);
}

bool AIActionBallMove::LS_Update(uint32_t nDeltaTime) {
    ObjComBall& ball = *mOwner->mComBall;
    ball.DecelerateMove(mMoveDir, nDeltaTime);
    if (ball.mSpeed > 0) return true;
    // Ends the shot at goal and the shooter's ban, but leaves mLastHolderID for the idle time that
    // follows.
    ball.ClearHolder();
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    actions.AddAction(actions.NewAction<AIActionBallIdle>());
    return false;
}

bool AIActionBallKeep::SetHolder(uint32_t nHolderID) {
    // An unknown ID gives false and a null mHolder. Such an action must not be added, since Enter
    // and LS_Update dereference the holder.
    return SetHolder(Objects().Get(nHolderID));
}

void AIActionBallKeep::Enter() {
    // The ball has already left the holder again, before this action could enter.
    if (mNeedExit) return;
    m_bEnter = true;
    mHolder->mComProp->Set(ObjPropID::HoldBallTime, 0);
    FireKeep(true);
    EventEngine::Instance().FireExecute(VoEventID::Guide, VoEventType::GuideBallKeep, mHolder->mID);
    m_subscriptions.Add(Events(), this, VoEventID::Obj, VoEventType::ObjDeath, mHolder->mID);
}

void AIActionBallKeep::Exit() {
    // An action that never entered in full has sent no start and subscribed to nothing, so it must
    // not send an end either.
    if (!m_bEnter) return;
    mHolder->mComProp->Set(ObjPropID::HoldBallTime, 0);
    FireKeep(false);
    m_subscriptions.Clear();
}

void AIActionBallKeep::FireKeep(bool bStart) const {
    mOwner->FireView(VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = mHolder->mID, .bStart = bStart}, true);
}

bool AIActionBallKeep::LS_Update(uint32_t nDeltaTime) {
    ObjComProp& holderProp = *mHolder->mComProp;
    holderProp.Set(ObjPropID::HoldBallTime, Low32(int64_t{holderProp.Get(ObjPropID::HoldBallTime)} + nDeltaTime));
    if (holderProp.HasFlag(ObjFlagID::CantHoldBall)) {
        // RandomShoot adds a BallMove, and that sets mNeedExit here, so this action needn't end
        // itself by returning false.
        mOwner->mComBall->RandomShoot();
        return true;
    }
    // No event is fired, because the view makes the ball follow its holder by itself.
    ObjComBase& ball = *mOwner->mComBase;
    const ObjComBase& holder = *mHolder->mComBase;
    // The distance is the sum of both radii, so the two circles touch: radii of 200 and 300 put
    // the ball's centre 500 ahead of the holder.
    ball.mPosition = holder.mPosition + holder.mDirection * (ball.mRadius + holder.mRadius);
    ball.mDirection = holder.mDirection;
    return true;
}

// The holder has died, so the ball drops, unless it has just left him.
bool AIActionBallKeep::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* death = As<ObjCommandDeath>(context);
    if (!death || mOwner->mComBall->mHolder != mHolder) return true;
    mOwner->mComBall->RandomShoot();
    if (!mOwner->mComProp->HasFlag(ObjFlagID::IsFakeBall)) {
        // RandomShoot has cleared the ball's mHolder by now, so the dead hero is read from this
        // action's own. The death of a decoy's carrier fires no ObjGrabBall.
        const SGrabBallContext grab{.nID = death->nKillerID,
                                    .isInPenalty = mHolder->mComProp->HasFlag(ObjFlagID::InPenalty)};
        Events().FireExecute(VoEventID::Obj, VoEventType::ObjGrabBall, death->nKillerID, grab);
    }
    return true;
}

void AIActionBallIdle::Enter() {
    const SScpClient& client = *Match().mClientScheme;
    m_nTimeLength = client.nBallIdleClearTime;
    m_nResetTime = client.nBallIdleResetTime;
    const bool bInGoal = mOwner->mComProp->HasFlag(ObjFlagID::OnGoal);
    mOwner->FireView(VoEventType::ObjFX, ObjCommandBallIdle{.bStart = true, .bInGoal = bInGoal});
    mOwner->GetCom<ObjComBallEffect>()->BallIdle();
}

void AIActionBallIdle::Exit() {
    mOwner->FireView(VoEventType::ObjFX, ObjCommandBallIdle{.bStart = false});
}

bool AIActionBallIdle::OnActionAdd(const AIAction& action) {
    // A second BallIdle gets false and doesn't mark this one for exit, so the two timers run on
    // instead of starting again.
    return action.mID != ID && AIActionOfBall::OnActionAdd(action);
}

bool AIActionBallIdle::LS_Update(uint32_t nDeltaTime) {
    // Both timers count from the start of the action. With limits of 3000 and 10000 ms and updates
    // of 50 ms, the last holder is forgotten on the 60th update and the ball goes back on the
    // 200th. m_bClear keeps the first from happening twice.
    if (!m_bClear) {
        m_nTimePass += nDeltaTime;
        if (m_nTimePass >= m_nTimeLength) {
            mOwner->mComBall->ClearLastHolderID();
            m_bClear = true;
        }
    }
    m_nResetTimePass += nDeltaTime;
    if (m_nResetTimePass < m_nResetTime) return true;
    PutBack();
    return false;
}

// The reset clears the acceleration that areas gave the ball, so they must not take it back later. The ball first
// leaves the areas that it lay in, or a conveyor belt would go on carrying it. Afterwards it enters those at the centre
// anew.
void AIActionBallIdle::PutBack() const {
    const Vector3& centre = Match().mSceneScheme->ballCenterPos;
    mOwner->mComBase->SetPosition({CeilToInt(centre.x), CeilToInt(centre.z)}, 0);
    ObjComAreas& areas = *mOwner->GetCom<ObjComAreas>();
    areas.Update(0);
    mOwner->mComBall->Reset();
    areas.Reset();
    // Read before the properties are reset, or the flag would be lost and OnGoal would let the
    // decoy score.
    const bool isDecoy = mOwner->mComProp->HasFlag(ObjFlagID::IsFakeBall);
    mOwner->mComProp->Reset();
    if (isDecoy) mOwner->mComProp->AddFlag(ObjFlagID::IsFakeBall);
}

void AIActionBallControl::Enter() {
    mOwner->FireView(VoEventType::BallControl,
                     ObjCommandBallControl{.nType = BCType::Start, .nControlID = m_Controller->mID});
}

void AIActionBallControl::SetMoveDir(bool bStop, KyVector2 dir) {
    // The order holds until the next call: LS_Update goes on moving the ball along dir while
    // m_bStop is false.
    m_bStop = bStop;
    m_MoveDir = dir;
    const ObjComProp& prop = *m_Controller->mComProp;
    mOwner->FireView(VoEventType::BallControl,
                     ObjCommandBallControl{.nType = bStop ? BCType::StopMove : BCType::Move,
                                           .fSpeed = static_cast<float>(prop.Get(ObjPropID::BallControlSpeed)) * 0.001f,
                                           .fRange = static_cast<float>(prop.Get(ObjPropID::BallControlRange)) * 0.001f,
                                           .mDir = G::JV2V(dir)});
}

bool AIActionBallControl::LS_Update(uint32_t nDeltaTime) {
    const ObjComProp& prop = *m_Controller->mComProp;
    // ClearController ends the steering by taking this flag away. The view is told of the end
    // here, as this action has no Exit of its own.
    if (!prop.HasFlag(ObjFlagID::BallControl)) {
        mOwner->FireView(VoEventType::BallControl, ObjCommandBallControl{.nType = BCType::End});
        return false;
    }
    if (m_bStop) return true;
    const KyVector2 dir = prop.HasFlag(ObjFlagID::ReverseAction) ? m_MoveDir.back() : m_MoveDir;
    mOwner->mComBall->ControlMove(dir, Speed(), nDeltaTime, false);
    ObjComBase& controller = *m_Controller->mComBase;
    controller.mDirection = G::GetDir(controller.mPosition, mOwner->mComBase->mPosition);
    return true;
}

// The ball gets slower the farther it is from the hero who steers it.
int32_t AIActionBallControl::Speed() const {
    const int32_t speed = m_Controller->mComProp->Get(ObjPropID::BallControlSpeed);
    const int32_t range = m_Controller->mComProp->Get(ObjPropID::BallControlRange);
    const int32_t distance = G::Distance(mOwner->mComBase->mPosition, m_Controller->mComBase->mPosition);
    // Also keeps a range of 0 out of the division below. Otherwise a speed of 6000, a range of
    // 10000 and a distance of 2500 give 6000 * 7500 / 10000 = 4500.
    if (speed < 1 || range < 1 || distance >= range) return 1;
    return Low32(int64_t{speed} * (range - distance)) / range;
}

void AIActionBallFollowObj::Enter() {
    mOwner->FireView(VoEventType::BallFollow, ObjCommandBallFollow{.followTargetID = m_nTargetID, .bStart = true});
}

void AIActionBallFollowObj::Exit() {
    mOwner->FireView(VoEventType::BallFollow, ObjCommandBallFollow{.bStart = false});
}

bool AIActionBallFollowObj::LS_Update(uint32_t /*nDeltaTime*/) {
    // The target is looked up by ID each time, so one that no longer exists gives null and ends
    // the ride.
    const Obj* target = Objects().Get(m_nTargetID);
    if (!target) return false;
    mOwner->mComBase->mPosition = Pitch().mWall->NearestInside(target->mComBase->mPosition, 0);
    return true;
}

void AIActionBallIdle::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nTimePass, m_nTimeLength, m_bClear, m_nResetTimePass, m_nResetTime);
}

}  // namespace VoWorld
