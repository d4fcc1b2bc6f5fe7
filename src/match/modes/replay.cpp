/*
 * Plays a recorded match: after loading, the combat status feeds paced time to its clock, whose
 * steps execute the recorded frames until none can be played and CombatEnd follows.
 */
#include "match/modes/replay.h"

#include <algorithm>
#include <utility>

#include "match/phases/combat_end.h"
#include "match/phases/scene_loading.h"
#include "platform/frame_time.h"

namespace VoWorld {

DungeonReplay::DungeonReplay(std::deque<LockStepServerFrame> frameList)
    : Dungeon(DungeonCombatType::Replay), mLSFrameList(std::move(frameList)) {
    AddStatus<DungeonStatusLoadScene_Local>(DungeonStatusID::Combat_Replay);
    AddStatus<DungeonStatusCombat_Replay>();
    AddStatus<DungeonStatusCombatEnd>();
}

void DungeonReplay::SetReplayScale(int32_t nReplayScale) {
    // A negative scale becomes 0, which stops the replay. Update reads mReplayScale again each
    // time, so a change takes effect at the next update.
    mReplayScale = std::max(nReplayScale, 0);
    LockStepMgr::Instance().mLocalScale = static_cast<float>(mReplayScale);
}

void DungeonStatusCombat_Replay::Enter() {
    DungeonStatusCombat::Enter();
    m_clock.Start();
}

void DungeonStatusCombat_Replay::Update() {
    auto& match = static_cast<DungeonReplay&>(m_Owner);
    m_clock.Add(LockStepMgr::Instance().SetPace(match.mReplayScale));
    if (FrameTime::WasHalted()) m_clock.Cap();
    m_clock.Run(0, *this, [&match] {
        // Returning false tells the clock that there is no further step.
        if (ExecuteNextFrame(match.mLSFrameList, match)) return true;
        match.mNextStatusID = DungeonStatusID::CombatEnd;
        return false;
    });
}

}  // namespace VoWorld
