#include "world/buff/effects/ball_buffs.h"

#include <cstdlib>

#include "base/events/view_records.h"
#include "world/hero/statistics.h"
#include "world/match_world.h"
#include "world/object/property.h"

namespace VoWorld {

void BuffBallKeep::SetSpeedData(int32_t nSpeedModify, int32_t nSpeedTotalModify, int32_t nInterval) {
    m_nSpeedModify = nSpeedModify;
    m_nSpeedTotalModify = nSpeedTotalModify;
    m_nInterval = nInterval;
}

bool BuffBallKeep::OnUpdate(uint32_t nDeltaTime) {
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
    if (m_nSpeedModify == 0 || m_nInterval <= 0 || std::abs(m_nCurSpeedModify) >= total) return;
    m_nCurTime += nDeltaTime;
    for (; m_nCurTime >= m_nInterval; m_nCurTime -= m_nInterval) {
        const bool isLast = std::abs(m_nCurSpeedModify + m_nSpeedModify) > total;
        const int32_t change = isLast ? m_nCurSpeedModify - m_nSpeedTotalModify : -m_nSpeedModify;
        HoldPercent(ObjPropID::MoveSpeed, change);
        m_nCurSpeedModify += change;
    }
}

bool BuffBallKeep::Start() {
    Obj& holder = Owner();
    m_nBallID = static_cast<uint32_t>(OwnerProp().Get(ObjPropID::BallID));
    FireHoldBall(true);
    if (OwnerProp().HasFlag(ObjFlagID::InPenalty)) holder.FireView(VoEventType::OnBallHolderInPenalty);
    for (const uint32_t nBuffID : Param().nBuffIDs)
        m_held.FurtherBuff(holder, nBuffID, holder.mID);
    holder.Events().FireExecute(VoEventID::Obj, VoEventType::ObjUnStealth, holder.mID, nullptr, false);
    return true;
}

void BuffBallKeep::End(bool /*bSelf*/) {
    if (!OwnerProp().HasFlag(ObjFlagID::IsFakeBall)) Owner().GetCom<ObjComStatistics>()->AddHoldBallTime(m_nHoldTime);
}

void BuffBallKeep::FireHoldBall(bool bIsHold) const {
    FireView(VoEventType::HoldBall, SHoldBallContext{.bIsHold = bIsHold, .nBallID = m_nBallID});
}

void BuffBallKeep::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nSpeedModify, m_nSpeedTotalModify, m_nInterval, m_nCurTime, m_nCurSpeedModify, m_nHoldTime,
               m_nBallID);
}

}  // namespace VoWorld
