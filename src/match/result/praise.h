#pragma once

#include "match/result/result_record.h"

namespace VoWorld {

class MatchWorld;

// Fills in what each player did in a match that the record's nWinCamp has won, the MVP, and up to three titles for what
// somebody did best.
void JudgePlayers(const MatchWorld& match, CombatRecord& record);

}  // namespace VoWorld
