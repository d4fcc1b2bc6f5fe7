#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <functional>

#include "base/game/camps.h"
#include "base/game/statistics_types.h"
#include "support/computer_match.h"

namespace VoWorld {

// What came of one match of the soak. It holds no pointers, because it passes from one process to another. Times are
// milliseconds of play.
struct MatchReport {
    struct Hero {
        uint32_t nHeroID = 0;  // 0: the seat is empty
        TeamType nTeam = TeamType::None;
        std::array<int32_t, EStatisticsType::Max> statistics{};
    };
    struct Casts {
        uint32_t nSkillID = 0;  // 0: the entry is free
        uint32_t nCount = 0;
    };

    bool HasWon(TeamType nTeam) const { return hasEnded && score[nTeam] > score[TeamType::Away - nTeam]; }

    uint32_t nSeed = 0;
    uint32_t nSceneID = 0;
    bool isMirrored = false;
    bool hasEnded = false;
    bool hadGoalInTime = false;
    bool hadExtraTime = false;
    uint32_t nPlayedTime = 0;
    uint32_t nTwitches = 0;          // how often a computer hero turned to and fro within a second
    uint32_t nLongestUnclaimed = 0;  // the longest time for which nobody held or steered a ball
    std::array<uint16_t, TeamType::Max> score{};
    std::array<Hero, 6> heroes;
    std::array<Casts, 64> casts;
};

// Plays the match under the watch and fills in the report. It throws for a fault: a senseless tick, a stuck object, an
// error in the log, or a main game that doesn't end. afterTick may look at the match.
void PlayAndReport(const ComputerMatch& plan, MatchReport& report,
                   const std::function<void(const Dungeon& match)>& afterTick = {});

}  // namespace VoWorld
