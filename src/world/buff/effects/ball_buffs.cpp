/*
 * Holds the buffs that act on a carried ball: one accompanies the holder for as long as he has it,
 * and the others take the ball away, protect it or pass it on. BuffBallKeep is driven by its
 * updates and watches the flag HaveBall to learn that the ball is gone. Those that move the ball
 * look it up through CarriedBall at the moment they act and do nothing if there is none, so they
 * keep no pointer to it.
 */
#include "world/buff/effects/ball_buffs.h"

#include <cstdlib>

#include "base/events/object_records.h"
#include "base/events/view_records.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/hero/statistics.h"
#include "world/match_world.h"
#include "world/object/property.h"

namespace VoWorld {

namespace {

// Unlike HeldBall, this also asks for the flag HaveBall.
Obj* CarriedBall(const Obj& hero) {
    return hero.mComProp->HasFlag(ObjFlagID::HaveBall) ? HeldBall(hero) : nullptr;
}

}  // namespace

// Keeping the ball

void BuffBallKeep::SetSpeedData(int32_t nSpeedModify, int32_t nSpeedTotalModify, int32_t nInterval) {
    m_nSpeedModify = nSpeedModify;
    m_nSpeedTotalModify = nSpeedTotalModify;
    m_nInterval = nInterval;
}

bool BuffBallKeep::OnUpdate(uint32_t nDeltaTime) {
    // The first update only starts the buff, and its time counts neither for the slowdown nor for
    // the holding time. With updates of 50, a start in the first and the ball gone in the fifth,
    // m_nHoldTime ends at 150.
    if (!IsRunning()) {
        Begin();
        ShowFX(BuffFXType::Start);
        ShowFX(BuffFXType::Keep);
        return true;
    }
    SlowDown(static_cast<int32_t>(nDeltaTime));
    if (!OwnerProp().HasFlag(ObjFlagID::HaveBall)) {
        Finish(true);
        ShowFX(BuffFXType::End);
        return false;
    }
    m_nHoldTime += nDeltaTime;
    return true;
}

void BuffBallKeep::SlowDown(int32_t nDeltaTime) {
    const int32_t total = std::abs(m_nSpeedTotalModify);
    // An interval of 0 or less has to leave here, because the loop below would never end with it.
    // Once the total is reached, no more time is gathered.
    if (m_nSpeedModify == 0 || m_nInterval <= 0 || std::abs(m_nCurSpeedModify) >= total) return;
    m_nCurTime += nDeltaTime;
    // One long update can bring several steps, and the rest of the time is kept: 250 with an
    // interval of 100 makes two steps and leaves 50.
    for (; m_nCurTime >= m_nInterval; m_nCurTime -= m_nInterval) {
        const bool isLast = std::abs(m_nCurSpeedModify + m_nSpeedModify) > total;
        const int32_t change = isLast ? m_nCurSpeedModify - m_nSpeedTotalModify : -m_nSpeedModify;
        HoldPercent(ObjPropID::MoveSpeed, change);
        m_nCurSpeedModify += change;
    }
}

bool BuffBallKeep::Start() {
    Obj& holder = Owner();
    // The id is stored before FireHoldBall, which sends it. Undo later reports the same ball, even
    // if the property has changed by then.
    m_nBallID = static_cast<uint32_t>(OwnerProp().Get(ObjPropID::BallID));
    FireHoldBall(true);
    if (OwnerProp().HasFlag(ObjFlagID::InPenalty)) holder.FireView(VoEventType::OnBallHolderInPenalty);
    for (const uint32_t nBuffID : Param().nBuffIDs)
        m_held.FurtherBuff(holder, nBuffID, holder.mID);
    holder.Events().FireExecute(VoEventID::Obj, VoEventType::ObjUnStealth, holder.mID, nullptr, false);
    return true;
}

void BuffBallKeep::End(bool /*bSelf*/) {
    // The time is handed over once, at the end, and not at all for an owner with the flag
    // IsFakeBall.
    if (!OwnerProp().HasFlag(ObjFlagID::IsFakeBall)) Owner().GetCom<ObjComStatistics>()->AddHoldBallTime(m_nHoldTime);
}

void BuffBallKeep::FireHoldBall(bool bIsHold) const {
    FireView(VoEventType::HoldBall, SHoldBallContext{.bIsHold = bIsHold, .nBallID = m_nBallID});
}

void BuffBallKeep::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nSpeedModify, m_nSpeedTotalModify, m_nInterval, m_nCurTime, m_nCurSpeedModify, m_nHoldTime,
               m_nBallID);
}

// Losing the ball

void BuffRobBall::OnExecute(uint32_t /*nDeltaTime*/) {
    const Obj* ball = CarriedBall(Owner());
    Obj* robber = Creator();
    // The creator may be gone by the time the buff executes, so he is checked before anything is
    // asked of him.
    if (!ball || !robber || robber->mType != ObjType::Role) return;
    if (robber->mComProp->IsDead() || robber->mComProp->HasFlag(ObjFlagID::CantHoldBall)) return;
    if (ball->mComBall->CanSnatch(robber->mID)) ball->mComBall->PickUp(*robber);
}

bool BuffBallDonotRob::Start() {
    // BuffRobBall does not test this flag itself but relies on CanSnatch. The two buffs that drop
    // the ball ask neither.
    HoldFlag(ObjFlagID::BallDonotRob);
    return true;
}

bool SBuffDropBallInit::Init(const Dictionary& Params) {
    // Both keys are required: if either cannot be read, Init fails.
    return ReadKey(Params, "speed", nSpeed, Limits::speed) && ReadKey(Params, "speedA", nSpeedA, Limits::speed);
}

void BuffDropBall::OnExecute(uint32_t /*nDeltaTime*/) {
    if (const Obj* ball = CarriedBall(Owner())) ball->mComBall->RandomShoot(Param().nSpeed, Param().nSpeedA);
}

void BuffKeeperDropBall::OnExecute(uint32_t /*nDeltaTime*/) {
    const Obj* ball = CarriedBall(Owner());
    // The protection is looked at anew in each execution, so a later one can still make him drop
    // the ball.
    if (ball && ball->mComBall->mHoldInvincibleTime() == 0)
        ball->mComBall->RandomShoot(Param().nSpeed, Param().nSpeedA);
}

bool BuffPassBallToCreator::Start() {
    // Pick-ups are heard from everybody and sorted out in OnEventExecute, while deaths are heard
    // only from the creator. The direct call to PassBall covers a ball that the owner already has.
    Listen(this, VoEventID::Obj, VoEventType::ObjPickUpBall);
    Listen(this, VoEventID::Obj, VoEventType::ObjDeath, mCreatorID);
    PassBall();
    return true;
}

bool BuffPassBallToCreator::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (nSrcType == VoEventType::ObjDeath) bInvalid = true;
    const auto* pickUp = As<SPickUpBallContext>(context);
    // PassBall goes through CarriedBall, so the flag HaveBall must already be set when this event
    // arrives, or no pass is made.
    if (pickUp && pickUp->nID == Owner().mID) PassBall();
    return true;
}

void BuffPassBallToCreator::PassBall() {
    const Obj* receiver = Creator();
    if (!receiver || receiver->mComProp->IsDead()) {
        bInvalid = true;
        return;
    }
    const Obj* ball = CarriedBall(Owner());
    if (!ball) return;
    // The ball is aimed at where the creator stands now, with the owner's own shooting values.
    // ShootA is negated: 30 is passed on as -30.
    ball->mComBall->Shoot({.dir = G::GetDir(ball->mComBase->mPosition, receiver->mComBase->mPosition),
                           .nSpeed = OwnerProp().Get(ObjPropID::ShootSpeed),
                           .nA = -OwnerProp().Get(ObjPropID::ShootA)});
}

}  // namespace VoWorld
