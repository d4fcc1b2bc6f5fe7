#pragma once

#include "match/result/result_record.h"

namespace VoWorld {

class MatchWorld;

// Fills the record with each player's statistics, the MVP, and up to three titles for what somebody did best. The
// record's nWinCamp must be set before.
void JudgePlayers(const MatchWorld& match, CombatRecord& record);

}  // namespace VoWorld
