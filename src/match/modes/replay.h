#pragma once

#include <cstdint>
#include <deque>

#include "match/dungeon.h"

namespace VoWorld {

// A recorded match, played again. Where the record ends so does the match, even if nobody has won it.
class DungeonReplay : public Dungeon {
public:
    explicit DungeonReplay(std::deque<LockStepServerFrame> frameList);

    void SetReplayScale(int32_t nReplayScale);  // how much faster than life; 0 stops it

    int32_t mReplayScale = 1;
    std::deque<LockStepServerFrame> mLSFrameList;  // not yet played
};

class DungeonStatusCombat_Replay : public DungeonStatusCombat {
public:
    using DungeonStatusCombat::DungeonStatusCombat;

    DungeonStatusID mID() const override { return DungeonStatusID::Combat_Replay; }
    void Enter() override;
    void Update() override;

private:
    TickClock m_clock;
};

}  // namespace VoWorld
