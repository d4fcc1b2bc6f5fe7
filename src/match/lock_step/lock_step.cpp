/*
 * Plays an online match from the frames its server sends. OnKeyFrame reads a frame and queues it;
 * NetUpdate picks a speed from the length of the queue and lets TickClock run the ticks that are
 * due, which fetches frames through ExecuteNextFrame. Played frames go to m_SFCache, from where
 * GetSF hands them out for new input. SetNetUpdate has to name the match before NetUpdate can play
 * anything.
 */
#include "match/lock_step/lock_step.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "base/log.h"
#include "base/packet.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "platform/frame_time.h"
#include "scheme/settings/client.h"

namespace VoWorld {

namespace {

constexpr size_t farBehind = 3000;  // milliseconds of frames that wait

}  // namespace

void TickClock::Start() {
    mFrameLength = ClientMatch::Instance().mFrameLength;
    mTickLength = ClientMatch::Instance().mTickLength;
    // A full frame counts as played, so Run fetches the first server frame before the first tick.
    m_nClientTimePass = mFrameLength;
    m_nUpdateTimePass = 0;
}

// Whole microseconds keep the sum free of floating-point drift: 0.0166667 seconds add 16667.
void TickClock::Add(double seconds) {
    m_nUpdateTimePass += std::llround(seconds * 1000000);
}

// Without this, the time spent waiting for a frame would pile up and be played in one rush when
// frames arrive. At 30 milliseconds a tick, at most 90000 microseconds stay.
void TickClock::Cap() {
    m_nUpdateTimePass = std::min(m_nUpdateTimePass, 3 * int64_t{mTickLength} * 1000);
}

LockStepMgr& LockStepMgr::Instance() {
    static LockStepMgr driver;
    return driver;
}

void LockStepMgr::Release() {
    *this = {};
}

void LockStepMgr::SetNetUpdate(ILockStepUpdate* match) {
    mClock.Start();
    TRACE::LogWarning("LockStepMgr::SetNetUpdate Server FPS={0}, Client FPS={1}", mClock.mFrameLength,
                      mClock.mTickLength);
    m_NetLSUpdate = match;
    mLocalScale = 1;
    mTimeScale = 1;
    // A setting below 1 would otherwise make the speed 0 or negative, and the match would never
    // play.
    m_nLSMaxScale = std::max(1, Scp<SchemeClient>().mScpClient.nLockStepMaxScale);
}

// The catching-up flag has two thresholds: it rises when the newest frame came in a block or 3000
// milliseconds of frames wait, and falls only when the speed is back at 1. In between it keeps its
// value, so it doesn't flicker.
void LockStepMgr::NetUpdate(bool bPause) {
    if (!m_NetLSUpdate) {
        TRACE::LogWarning("Update ............. m_NetLSUpdate == null");
        return;
    }
    double seconds = 0;
    if (bPause) {
        mLocalScale = 0;
    } else {
        const size_t waiting = m_NetServerFrameList.size();
        // Every four waiting frames add one step: 3 frames give 1, 4 give 2 and 9 give 3, unless
        // the limit is lower.
        mLSScale = static_cast<int32_t>(std::min<size_t>(m_nLSMaxScale, waiting / 4 + 1));
        // On a weak link the blocks after rejoining come so slowly that the match runs out of frames in between.
        if (!m_isNewestLive || waiting * mClock.mFrameLength >= farBehind)
            m_isCatchingUp = true;
        else if (mLSScale == 1)
            m_isCatchingUp = false;
        mLocalScale = static_cast<float>(mLSScale);
        seconds = FrameTime::unscaledDeltaTime * mLSScale;
        PlayerControl::Instance().Update(seconds);
    }
    mClock.Run(seconds, *m_NetLSUpdate, [this] { return ExecuteNextFrame(); });
}

double LockStepMgr::SetPace(int32_t nSpeed) {
    if (DungeonManager::Instance().mIsPaused) nSpeed = 0;
    mLocalScale = static_cast<float>(nSpeed);
    return FrameTime::unscaledDeltaTime * nSpeed;
}

bool LockStepMgr::OnKeyFrame(uint32_t nFrameID, uint8_t nDataCount, PacketIn& packet, bool bCombatData) {
    LockStepServerFrame frame = GetSF();
    frame.nID = nFrameID;
    uint8_t type = 0;
    // The inputs are read even when the frame turns out to be known, because the packet must move
    // past them to whatever follows.
    if (!frame.Import(nDataCount, packet, type)) {
        TRACE::LogError("LockStepMgr::GetOpData Data Type Error, type={0}, IsCombatData={1}", type, bCombatData);
        return false;
    }
    // Ids have to rise: after frame 12, another 12 or a 9 is skipped and 13 is taken.
    if (nFrameID <= m_nCurFrameID) return true;  // this frame has been received before
    m_nCurFrameID = nFrameID;
    m_isNewestLive = !bCombatData;
    AddNetServerFrame(std::move(frame));
    return true;
}

void LockStepMgr::AddNetServerFrame(LockStepServerFrame frame) {
    if (DungeonManager::Instance().mCurDungeon) m_NetServerFrameList.push_back(std::move(frame));
}

bool LockStepMgr::ExecuteNextFrame() {
    // The false makes TickClock::Run stop before the tick, since a tick without its inputs would
    // differ from the other clients.
    if (m_NetServerFrameList.empty()) return false;
    LockStepServerFrame frame = std::move(m_NetServerFrameList.front());
    m_NetServerFrameList.pop_front();
    frame.Execute(m_NetLSUpdate->GetDungeon());
    m_SFCache.push_back(std::move(frame));
    return true;
}

void LockStepMgr::ClearServerFrame() {
    m_NetServerFrameList.clear();
    m_SFCache.clear();
    // Otherwise the low ids of the next match would pass for frames already received.
    m_nCurFrameID = 0;
    m_isNewestLive = true;
    m_isCatchingUp = false;
}

LockStepServerFrame LockStepMgr::GetSF() {
    if (m_SFCache.empty()) return {};
    LockStepServerFrame frame = std::move(m_SFCache.back());
    m_SFCache.pop_back();
    // The old inputs must go, because Import appends. The old id stays until OnKeyFrame overwrites
    // it.
    frame.mDataList.clear();
    return frame;
}

}  // namespace VoWorld
