#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "match/dungeon.h"
#include "match/modes/record_file.h"

namespace VoWorld {

// A match of computer heroes that follows from a seed alone. Successive seeds take turns through the team sizes, the
// two sorts of kits and the pitches, so a few dozen of them cover every combination.
//
//     const ComputerMatch plan = PlanComputerMatch(nSeed);
//     const MatchServices services(plan.rows);
//     PlayComputerMatch(plan, nLongest);
struct ComputerMatch {
    static uint32_t TeamSize(uint32_t nSeed) { return 3 - nSeed % 3; }
    // The heroes have skills of all kinds (see dealt_match.h) in place of the game's own kits.
    static bool IsDealt(uint32_t nSeed) { return nSeed / 3 % 2 == 1; }
    static bool IsMainGame(uint32_t nSeed) { return TeamSize(nSeed) == 3 && !IsDealt(nSeed); }

    std::string ToString() const;

    uint32_t nSeed = 0;
    bool isMirrored = false;        // both sides have the same heroes in the same places
    std::vector<std::string> rows;  // for GameTables
    SCRDungeon match;
};

// It loads the tables for a moment, so call it while none are loaded.
ComputerMatch PlanComputerMatch(uint32_t nSeed);

// Plays until a side has won, and returns true, or until nLongest milliseconds have been played. It needs MatchServices
// with the plan's rows. onCreated is called before the match loads, and may set the match's watchers.
bool PlayComputerMatch(const ComputerMatch& plan, uint32_t nLongest,
                       const std::function<void(Dungeon& match)>& onCreated = {});

}  // namespace VoWorld
