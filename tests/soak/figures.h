#pragma once

#include <vector>

#include "soak/match_report.h"

namespace VoWorld {

// Prints what a designer wants to know of these matches: how they went by kits, team size and pitch; and for three a
// side with the game's own kits, how each hero did, how often each skill was cast and whether the game's aims are met.
// It loads the tables for a moment.
void PrintFigures(const std::vector<MatchReport>& reports);

// Prints how often a person on the home side wins, and how long his matches last.
void PrintPersonFigures(const std::vector<MatchReport>& reports);

}  // namespace VoWorld
