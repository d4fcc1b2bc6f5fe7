#include "world/buff/effects/ball_buffs.h"

#include <cstdlib>

#include "base/events/view_records.h"
#include "world/buff/buff_holder.h"
#include "world/hero/statistics.h"
#include "world/match_world.h"
#include "world/object/property.h"

namespace VoWorld {

void BuffBallKeep::SetSpeedData(int32_t nSpeedModify, int32_t nSpeedTotalModify, int32_t nInterval) {
    m_nSpeedModify = nSpeedModify;
    m_nSpeedTotalModify = nSpeedTotalModify;
    m_nInterval = nInterval;
}

bool BuffBallKeep::Update(uint32_t nDeltaTime) {
    if (bInvalid) {
        End(false);
        ClearFX(BuffFXType::Keep);
        return false;
    }
    if (!m_bStart) {
        Start();
        m_bStart = true;
        ShowFX(BuffFXType::Start);
        ShowFX(BuffFXType::Keep);
        return true;
    }
    SlowDown(static_cast<int32_t>(nDeltaTime));
    if (!OwnerProp().HasFlag(ObjFlagID::HaveBall)) {
        End(true);
        ClearFX(BuffFXType::Keep);
        ShowFX(BuffFXType::End);
        return false;
    }
    m_nHoldTime += nDeltaTime;
    return true;
}

void BuffBallKeep::SlowDown(int32_t nDeltaTime) {
    const int32_t total = std::abs(m_nSpeedTotalModify);
    if (m_nSpeedModify == 0 || m_nInterval <= 0 || std::abs(m_nCurSpeedModify) >= total) return;
    m_nCurTime += nDeltaTime;
    for (; m_nCurTime >= m_nInterval; m_nCurTime -= m_nInterval) {
        const bool isLast = std::abs(m_nCurSpeedModify + m_nSpeedModify) > total;
        const int32_t change = isLast ? m_nCurSpeedModify - m_nSpeedTotalModify : -m_nSpeedModify;
        m_nCurSpeedModify += OwnerProp().SetPercent(ObjPropID::MoveSpeed, change);
    }
}

bool BuffBallKeep::Start() {
    Buff::Start();
    Obj& holder = Owner();
    m_nBallID = static_cast<uint32_t>(OwnerProp().Get(ObjPropID::BallID));
    FireHoldBall(true);
    if (OwnerProp().HasFlag(ObjFlagID::InPenalty)) holder.FireView(VoEventType::OnBallHolderInPenalty);
    for (const uint32_t nBuffID : Param().nBuffIDs)
        if (const auto buff = mOwner->AddNew(nBuffID, holder.mID)) m_nBuffSerialNumber.push_back(buff->mSerialNumber);
    holder.Events().FireExecute(VoEventID::Obj, VoEventType::ObjUnStealth, holder.mID, nullptr, false);
    return true;
}

void BuffBallKeep::End(bool bSelf) {
    Buff::End(bSelf);
    OwnerProp().SetPercent(ObjPropID::MoveSpeed, -m_nCurSpeedModify);
    FireHoldBall(false);
    if (!OwnerProp().HasFlag(ObjFlagID::IsFakeBall)) Owner().GetCom<ObjComStatistics>()->AddHoldBallTime(m_nHoldTime);
    for (const uint32_t nSerialNumber : m_nBuffSerialNumber)
        mOwner->RemoveBuff(nSerialNumber);
}

void BuffBallKeep::Release() {
    FireHoldBall(false);
}

void BuffBallKeep::FireHoldBall(bool bIsHold) const {
    FireView(VoEventType::HoldBall, SHoldBallContext{.bIsHold = bIsHold, .nBallID = m_nBallID});
}

void BuffBallKeep::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nSpeedModify, m_nSpeedTotalModify, m_nInterval, m_nCurTime, m_nCurSpeedModify, m_nHoldTime,
               m_nBallID, m_nBuffSerialNumber);
}

}  // namespace VoWorld
