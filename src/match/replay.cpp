/*
 * Plays a recorded list of frames as a match that loads its scene, runs and ends, at a speed the
 * viewer can change.
 */
#include "match/replay.h"

#include <algorithm>

#include "match/combat_end.h"
#include "match/scene_loading.h"
#include "platform/frame_time.h"

namespace VoWorld {

DungeonReplay::DungeonReplay() : Dungeon(DungeonCombatType::Replay) {
    AddStatus<DungeonStatusLoadScene_Local>(DungeonStatusID::Combat_Replay);
    AddStatus<DungeonStatusCombat_Replay>();
    AddStatus<DungeonStatusCombatEnd>();
}

// Refuses an init of another type, and copies the frames only after the base has succeeded.
bool DungeonReplay::Create(const SDungeonInit& init) {
    const auto* replay = dynamic_cast<const SDungeonReplayInit*>(&init);
    if (!replay || !Dungeon::Create(init)) return false;
    mLSFrameList = replay->frameList;
    return true;
}

void DungeonReplay::SetReplayScale(int32_t nReplayScale) {
    // A negative scale counts as 0, which gives the clock no time to run.
    mReplayScale = std::max(nReplayScale, 0);
    LockStepMgr::Instance().mLocalScale = static_cast<float>(mReplayScale);
}

void DungeonStatusCombat_Replay::Enter() {
    DungeonStatusCombat::Enter();
    m_Clock.Start();
}

void DungeonStatusCombat_Replay::Update() {
    auto& match = static_cast<DungeonReplay&>(m_Owner);
    // Real time is scaled only here: at scale 2, a rendered frame of 0.02 seconds counts as 0.04.
    m_Clock.Run(FrameTime::unscaledDeltaTime * match.mReplayScale, *this,
                [&match] { return GetServerFrame(match.mLSFrameList, match); });
}

}  // namespace VoWorld
