#include <benchmark/benchmark.h>

#include "game_folder.h"
#include "platform/files.h"
#include "support/match_services.h"
#include "support/recorded_match.h"

namespace VoWorld {
namespace {

// The digest of the recorded three-a-side match in full play. Compare it with a tick of RecordedThreeASide.
template <auto digest>
void DigestOfThreeASide(benchmark::State& state) {
    const MatchServices services;
    const auto measure = [&state](const Dungeon& match) {
        if (match.mTickCount != 2000) return;
        for (auto _ : state)
            benchmark::DoNotOptimize((match.*digest)());
        state.counters["fields"] = static_cast<double>(match.ListState().size());
    };
    PlayRecord(ReadWholeFile(RecordedMatch()).value(), {.afterTick = measure});
}
BENCHMARK(DigestOfThreeASide<&MatchWorld::StateSum>);
BENCHMARK(DigestOfThreeASide<&MatchWorld::ListState>);

}  // namespace
}  // namespace VoWorld
