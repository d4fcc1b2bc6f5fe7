// The beginnings of a few matches of the soak: computer heroes on each pitch, with their own kits and with dealt ones.

#include <cstdint>

#include "base/text/format.h"
#include "support/computer_match.h"
#include "support/match_services.h"
#include "support/state_fields.h"

using namespace VoWorld;

int main(int argc, char** argv) {
    constexpr uint32_t playedTime = 40000;
    const StatePrinter printer(argc, argv);
    for (const uint32_t nSeed : {1, 6, 12, 15}) {
        const ComputerMatch plan = PlanComputerMatch(nSeed);
        const MatchServices services(plan.rows);
        PlayComputerMatch(plan, playedTime, [&](Dungeon& match) {
            match.mTickWatcher = [&] { printer.Print(Format("seed {0}, tick {1}", nSeed, match.mTickCount), match); };
        });
    }
}
