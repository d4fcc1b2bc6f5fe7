#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "world/object/obj.h"

namespace VoWorld {

// What one object was like after a tick. Id 0 stands for the match itself.
struct TracedObj {
    bool operator==(const TracedObj&) const = default;
    std::string ToString() const;

    uint32_t nTick = 0;
    SVerifyDataInfo info;
    uint64_t nDigest = 0;  // of all that it has
};
using MatchTrace = std::vector<TracedObj>;

// Names the first tick and object in which two runs differ. Empty when they are the same.
std::string FirstDifference(const MatchTrace& one, const MatchTrace& other);

// How a client gets and shows a match.
struct MatchClient {
    uint32_t nUserID = 0;       // the player at this client; 0: the record is watched as a replay
    double fFrameTime = 0.016;  // the length of a rendered frame, in seconds
    uint32_t nPiled = 1;        // how many server frames arrive together
};

// Plays a record until the match or the record is over. Needs MatchServices.
MatchTrace PlayRecord(const std::string& record, const MatchClient& client = {});

}  // namespace VoWorld
