// A recorded match, as the client of each of its players computes it.
//
//     digest_recorded_match [FILE.cr] ["tick 812"]
//
// Without a file it is the match in content/records.

#include "support/recorded_match.h"

#include <cstdio>
#include <ranges>
#include <stdexcept>
#include <string_view>

#include "base/text/format.h"
#include "game_folder.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "platform/files.h"
#include "support/match_services.h"
#include "support/state_fields.h"

using namespace VoWorld;

namespace {

// The ids of the players whose clients have computed the match, which leaves out the computer's heroes.
std::vector<uint32_t> PeopleIn(const std::string& record) {
    std::string failure;
    if (!GetDungeonReplayInit(record, &failure)) throw std::invalid_argument(failure);
    std::vector<uint32_t> people;
    for (const auto& player : ClientMatch::Instance().mMatchPlayers.heros)
        if (!player->bAI) people.push_back(player->nUserID);
    if (people.empty()) throw std::invalid_argument("only the computer plays in it");
    return people;
}

void Play(const std::string& path, const StatePrinter& printer) {
    const MatchServices services;
    const std::optional<std::string> record = ReadWholeFile(path);
    if (!record) throw std::invalid_argument("the file can't be read");
    // What people have played is compared to its end, even where it makes no sense.
    if (path != RecordedMatch()) DungeonManager::Instance().mTickCheck = nullptr;
    const std::vector<uint32_t> people = PeopleIn(*record);
    const auto print = [&printer](const Dungeon& match) { printer.Print(Format("tick {0}", match.mTickCount), match); };
    MatchTrace first = PlayRecord(*record, {.nUserID = people[0], .afterTick = print});
    if (printer.ListsFields()) return;
    first.client.afterTick = nullptr;
    for (const uint32_t nUserID : people | std::views::drop(1)) {
        const std::string difference = FirstDifference(first, {.nUserID = nUserID});
        if (!difference.empty())
            throw std::runtime_error(
                Format("users {0} and {1} have different matches: {2}", people[0], nUserID, difference));
    }
}

}  // namespace

int main(int argc, char** argv) {
    const bool hasFile = argc > 1 && std::string_view(argv[1]).ends_with(".cr");
    const std::string path = hasFile ? argv[1] : RecordedMatch();
    try {
        Play(path, hasFile ? StatePrinter(argc - 1, argv + 1) : StatePrinter(argc, argv));
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", path.c_str(), error.what());
        return 1;
    }
}
