// The recorded match, as each of its six players' clients computes it.

#include "support/recorded_match.h"

#include <cstdio>

#include "base/text/format.h"
#include "game_folder.h"
#include "platform/files.h"
#include "support/match_services.h"
#include "support/state_fields.h"

using namespace VoWorld;

int main(int argc, char** argv) {
    const StatePrinter printer(argc, argv);
    const MatchServices services;
    const std::string record = ReadWholeFile(RecordedMatch()).value();
    const auto print = [&printer](const Dungeon& match) { printer.Print(Format("tick {0}", match.mTickCount), match); };
    MatchTrace first = PlayRecord(record, {.nUserID = 1, .afterTick = print});
    if (printer.ListsFields()) return 0;
    first.client.afterTick = nullptr;
    for (uint32_t nUserID = 2; nUserID <= 6; ++nUserID) {
        const std::string difference = FirstDifference(first, {.nUserID = nUserID});
        if (difference.empty()) continue;
        std::fprintf(stderr, "Users 1 and %u have different matches: %s\n", nUserID, difference.c_str());
        return 1;
    }
}
