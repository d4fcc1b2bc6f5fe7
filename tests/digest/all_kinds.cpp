// The match of all kinds: every buff, step, bullet, passive skill and scene skill, dealt out and played by chance. It
// deals anew until each of them has run, and fails if a few rounds are not enough.

#include <cstdio>
#include <string>
#include <vector>

#include "base/text/format.h"
#include "support/dealt_match.h"
#include "support/kind_tally.h"
#include "support/match_services.h"
#include "support/state_fields.h"

using namespace VoWorld;

namespace {

constexpr uint64_t mostRounds = 5;

void PlayRound(uint64_t nSeed, KindTally& tally, const StatePrinter& printer) {
    int number = 0;
    for (const Deal& deal : DealAllKinds(nSeed)) {
        ++number;
        const MatchServices services(deal.rows);
        PlayDeal(deal, [&](Dungeon& match) {
            tally.Watch(match);
            match.mTickWatcher = [&, tallyTick = match.mTickWatcher] {
                tallyTick();
                printer.Print(Format("round {0}, deal {1}, tick {2}", nSeed, number, match.mTickCount), match);
            };
        });
    }
}

}  // namespace

int main(int argc, char** argv) {
    const StatePrinter printer(argc, argv);
    KindTally tally;
    std::vector<std::string> missing;
    for (uint64_t round = 1; round <= mostRounds; ++round) {
        PlayRound(round, tally, printer);
        missing = tally.NeverRan();
        if (missing.empty()) return 0;
    }
    for (const std::string& kind : missing)
        std::fprintf(stderr, "The %s never ran.\n", kind.c_str());
    return 1;
}
