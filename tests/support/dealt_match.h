#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <vector>

#include "match/dungeon.h"
#include "match/modes/record_file.h"

namespace VoWorld {

// A three-a-side match whose heroes were dealt their skills, ultimates and passive skills by chance.
//
//     for (const Deal& deal : DealAllKinds(nSeed)) {
//         const MatchServices services(deal.rows);
//         const std::string record = PlayDeal(deal);
//     }
struct Deal {
    std::vector<std::string> rows;  // for GameTables: those of KindRows, and those that hand them out
    SCRDungeon match;               // the user ids are 1 to 6, and each plays the hero of that number
    uint64_t nInputSeed = 0;
};

// Returns as many deals as it takes to hand out every skill and passive skill of KindRows and of the game. The pitches
// take turns, and each runs the scene skills of KindRows beside its own. It loads the tables for a moment, so call it
// while none are loaded.
std::vector<Deal> DealAllKinds(uint64_t nSeed);

// Plays the deal for 40 seconds with inputs by chance, and returns its record for PlayRecord. It needs MatchServices
// with the deal's rows. onCreated is called before the match loads, and may set the match's watchers.
std::string PlayDeal(const Deal& deal, const std::function<void(Dungeon& match)>& onCreated = {});

}  // namespace VoWorld
