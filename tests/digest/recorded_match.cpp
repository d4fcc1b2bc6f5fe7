// The recorded match, as each of its six players' clients computes it.

#include "support/recorded_match.h"

#include <cstdio>

#include "game_folder.h"
#include "platform/files.h"
#include "support/match_services.h"

using namespace VoWorld;

int main() {
    const MatchServices services;
    const std::string record = ReadWholeFile(RecordedMatch()).value();
    const MatchTrace first = PlayRecord(record, {.nUserID = 1});
    for (const TracedObj& obj : first)
        std::puts(obj.ToString().c_str());
    for (uint32_t nUserID = 2; nUserID <= 6; ++nUserID) {
        const std::string difference = FirstDifference(first, PlayRecord(record, {.nUserID = nUserID}));
        if (difference.empty()) continue;
        std::fprintf(stderr, "Users 1 and %u have different matches: %s\n", nUserID, difference.c_str());
        return 1;
    }
}
