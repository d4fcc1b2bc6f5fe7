#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "match/dungeon.h"
#include "match/modes/record_file.h"

namespace VoWorld {

// A player for the first line of a record, with his hero at level 1. The record is watched from the side of user 1.
SCRHero RecordedPlayer(uint32_t nUserID, const char* szName, uint32_t nHeroID, uint32_t nCamp);

// How a client gets and shows a match.
struct MatchClient {
    uint32_t nUserID = 0;                           // the player at this client; 0: the record is watched as a replay
    double fFrameTime = 0.016;                      // the length of a rendered frame, in seconds
    uint32_t nPiled = 1;                            // how many server frames arrive together
    std::function<void(Dungeon& match)> afterTick;  // may look at the match, or disturb it
};

// A run of a record, with all that is needed to play it again.
struct MatchTrace {
    std::string record;
    MatchClient client;
    std::vector<uint64_t> sums;  // the StateSum after each tick
};

// Plays a record until the match or the record is over. Needs MatchServices.
MatchTrace PlayRecord(const std::string& record, const MatchClient& client = {});

// Plays the record of `expected` on that client, and names the first tick and field in which it differs:
// "tick 812, object 100012 (Ball), Ball.mSpeed: 9000 against 9001", the expected value first. Empty when the runs are
// the same. A trace keeps no fields, so after a difference the expected run is played again; beforeReplay can restore
// what it needs for that.
std::string FirstDifference(const MatchTrace& expected, const MatchClient& client = {},
                            const std::function<void()>& beforeReplay = {});

}  // namespace VoWorld
