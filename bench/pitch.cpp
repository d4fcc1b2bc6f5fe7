#include "world/pitch/pitch.h"

#include <benchmark/benchmark.h>

#include "support/match_bench.h"

namespace VoWorld {
namespace {

// One sub-step of a hero among two goals and a number of walls that he doesn't touch.
void SubStep(benchmark::State& state) {
    MatchBench match;
    match.Goals();
    GroundManager& pitch = *match.mGroundManager;
    for (int32_t i = 0; i < state.range(0); ++i) {
        const auto wall = std::make_shared<CollisionWallBlock>();
        wall->mWidth = 1000;
        wall->mHeight = 500;
        wall->Init({i * 1000, 3000}, up, &pitch, ObjCamp::CampNone);
        pitch.AddCollision(wall);
    }
    Obj& hero = match.Hero(1, centre);
    for (auto _ : state) {
        MoveStep step = MoveStep::Of(hero, right);
        benchmark::DoNotOptimize(step);
        benchmark::DoNotOptimize(pitch.OnObjCheck(step));
    }
}
BENCHMARK(SubStep)->Arg(0)->Arg(10)->Arg(40);

}  // namespace
}  // namespace VoWorld
