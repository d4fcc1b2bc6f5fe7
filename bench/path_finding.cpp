#include "world/pitch/path_finding.h"

#include <benchmark/benchmark.h>

#include <functional>

namespace VoWorld {
namespace {

constexpr int32_t width = 44;  // the larger one of the game's pitches
constexpr int32_t height = 26;

void Search(benchmark::State& state, const std::function<bool(int32_t x, int32_t y)>& isBlocked) {
    StaticGrid grid(width, height);
    for (int32_t x = 0; x < width; ++x)
        for (int32_t y = 0; y < height; ++y)
            if (isBlocked(x, y)) grid.SetWalkableAt({x, y}, false);
    JumpPointFinder finder;
    std::vector<GridPos> way;
    for (auto _ : state) {
        if (!finder.FindPath(grid, {1, 12}, {width - 2, 14}, way)) state.SkipWithError("no way");
        benchmark::DoNotOptimize(way.data());
    }
}

void PathSearch_Empty(benchmark::State& state) {
    Search(state, [](int32_t, int32_t) { return false; });
}
BENCHMARK(PathSearch_Empty);

// Walls across the pitch that leave a gap now above, now below.
void PathSearch_Walls(benchmark::State& state) {
    Search(state, [](int32_t x, int32_t y) { return x % 10 == 5 && (x % 20 == 5 ? y < height - 5 : y >= 5); });
}
BENCHMARK(PathSearch_Walls);

// One long way to and fro.
void PathSearch_Maze(benchmark::State& state) {
    Search(state, [](int32_t x, int32_t y) { return x % 2 == 0 && y != (x % 4 == 0 ? 0 : height - 1); });
}
BENCHMARK(PathSearch_Maze);

}  // namespace
}  // namespace VoWorld
