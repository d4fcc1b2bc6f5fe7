#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

#include "world/types.h"

namespace VoWorld {

// Builds that agree on a match may agree on a senseless one, so every tick of a MatchBench, and of a match that runs
// under MatchServices, is checked for plain sense:
//
// - balls, heroes and followers are on the pitch or in a goal;
// - a ball's direction is (0, 0), or as near to 1000 long as the rules' rounding allows;
// - a hero or follower without HP is dead, or dies with the next tick;
// - no flag is counted below 0.
//
// The first tick that breaks a rule throws SenselessMatch, which fails the test or ends the program.
class SenselessMatch : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

// Names the tick, the first object that breaks a rule and what is wrong with it. Empty when the match makes sense.
std::string FindNonsense(const MatchWorld& match, uint32_t nTick);

}  // namespace VoWorld
