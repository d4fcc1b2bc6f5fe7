/*
 * Lets a skill wait while its owner steers a ball, and rewards whoever picks that ball up. OnLoop
 * starts the buff through Begin and counts the time, while events about the ball can end it
 * earlier by setting bInvalid. The reward can come from the event or from End, and m_hasRewarded
 * keeps it to one.
 */
#include "world/buff/effects/ball_control.h"

#include <utility>

#include "base/events/camera_records.h"
#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/object/registry.h"

namespace VoWorld {

bool SBuffBallControlInit::Init(const Dictionary& Params) {
    if (!ReadKey(Params, "speed", nSpeed, Limits::speed) || !ReadKey(Params, "range", nRange, Limits::distance))
        return false;
    // These keys may be missing, and then there is no extra energy or no reward.
    ReadKey(Params, "energy", nEnergy);
    ReadKey(Params, "teamPickupBuffIDs", nTeamPickupBuff);
    ReadKey(Params, "enemyPickupBuffIDs", nEnemyPickupBuff);
    return true;
}

SkillComResult BuffBallControl::OnLoop(ObjComSkill& /*skill*/, const SkillInput& input) {
    if (bInvalid || !Begin()) return SkillComResult::OK;
    // BallControl must be set by the time Begin returns, or the first pass already ends the
    // steering. With a nTimeLength of 1000 and passes of 50, the first 19 wait and the 20th ends
    // it.
    if (OwnerProp().HasFlag(ObjFlagID::BallControl) && !OwnerProp().HasFlag(ObjFlagID::SkillForbidden)) {
        m_nSteerTime += input.nDeltaTime;
        if (m_nSteerTime < mScp->nTimeLength) return SkillComResult::Wait;
    }
    bInvalid = true;
    return SkillComResult::OK;
}

bool BuffBallControl::Start() {
    Obj& owner = Owner();
    m_Ball = HeldBall(owner);
    // Nothing has been changed yet, so a start without a ball leaves nothing to take back. Undo
    // and End use m_Ball without a check and rely on this.
    if (!m_Ball) return false;
    const auto& param = Param();
    HoldAmount(ObjPropID::BallControlSpeed, param.nSpeed);
    HoldAmount(ObjPropID::BallControlRange, param.nRange);
    HoldAmount(ObjPropID::EnergyRecover, param.nEnergy);
    m_Ball->mComBall->Control(owner);

    ShowFX(BuffFXType::Keep, OCFXData{.mDataType = OCFXType::ConnectData, .mConnectData = {owner.mID, m_Ball->mID}});
    ShowFX(BuffFXType::Keep2);
    PlayAudio(BuffAudioType::Keep);
    PlayAudio(BuffAudioType::Start);
    FollowWithCamera(true);
    Listen(this, VoEventID::Obj, VoEventType::BallShot);
    Listen(this, VoEventID::Obj, VoEventType::ObjPickUpBall);
    return true;
}

void BuffBallControl::Undo() {
    FollowWithCamera(false);
    StopKeepAudio();
    PlayAudio(BuffAudioType::End);
    // Somebody else may have taken the ball and begun to steer it.
    if (m_Ball->mComBall->mController == &Owner()) m_Ball->mComBall->ClearController();
}

// A hero who is updated before the owner ends the buff in the very tick in which he picks the ball up. The event
// ObjPickUpBall then comes too late.
void BuffBallControl::End(bool /*bSelf*/) {
    RewardPickUp(m_Ball->mComBall->mHolder);
}

bool BuffBallControl::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* pickUp = As<SPickUpBallContext>(context);
    const auto* goal = As<SBallShotContext>(context);
    // Both events are heard for all balls, so the id decides. A pick-up of this ball is rewarded,
    // a shot event only ends the buff.
    if (pickUp && pickUp->nBallID == m_Ball->mID)
        RewardPickUp(Owner().Objects().Get(pickUp->nID));
    else if (!goal || goal->nBallID != m_Ball->mID)
        return true;
    bInvalid = true;
    return false;
}

void BuffBallControl::RewardPickUp(Obj* picker) {
    // The null test comes first, so a missing picker does not use up the one reward.
    if (!picker || std::exchange(m_hasRewarded, true)) return;
    Obj& owner = Owner();
    const auto& param = Param();
    if (owner.IsEnemy(*picker)) {
        GiveBuffs(*picker, param.nEnemyPickupBuff, owner.mID);
    } else {
        GiveBuffs(*picker, param.nTeamPickupBuff, owner.mID);
        GiveBuffs(owner, param.nTeamPickupBuff, owner.mID);
    }
}

void BuffBallControl::FollowWithCamera(bool bEnter) const {
    if (!Owner().mIsLocalClient) return;
    // This goes to the global event engine, and only where the owner is the local player. On
    // leaving, the ball's id is sent as 0.
    EventEngine::Instance().FireExecute(
        VoEventID::Camera, VoEventType::CameraFollowBall, 0,
        SCameraFollowBallContext{.bEnter = bEnter, .nBallID = bEnter ? m_Ball->mID : 0});
}

}  // namespace VoWorld
