/*
 * Times a hero's search for enemies with three shapes of scan. The benchmark's argument picks the
 * shape, and each round aims the scan at the hero anew and lets the object manager collect the
 * targets.
 */
#include "world/skill/scan.h"

#include <benchmark/benchmark.h>

#include "support/match_bench.h"

namespace VoWorld {
namespace {

// The argument is an index into this array, so a further shape also needs a wider DenseRange
// below.
const SkillScan scans[] = {
    SkillScan::CreateCircleScan(9000, SkillScanTargetType::Enemy),
    SkillScan::CreateSectorScan(right, 9000, 90000, SkillScanTargetType::Enemy),
    SkillScan::CreateRectScan(right, 9000, 2000, SkillScanTargetType::Enemy),
};

// One search for enemies among six heroes, a ball and forty bullets.
void Scan(benchmark::State& state) {
    MatchBench match;
    const Obj& hero = match.Hero(1, centre);
    // Three of side 2 and two of side 1, which makes three a side with the hero above.
    for (int32_t i = 0; i < 5; ++i)
        match.Hero(i < 3 ? 2 : 1, {20000 + 1000 * i, 11000 + 500 * i});
    match.Ball({18000, 3000});
    for (int32_t i = 0; i < 40; ++i)
        match.CreateBullet<InertBullet>({i * 500, 3000}, right, SObjComBulletInit{});
    match.Tick();
    // A copy, because the array is const and InitWithObj is called on the scan in each round.
    SkillScan scan = scans[static_cast<size_t>(state.range())];
    std::vector<Obj*> targets;
    for (auto _ : state) {
        // Clearing keeps the capacity, so later rounds can reuse the memory.
        targets.clear();
        scan.InitWithObj(hero);
        match.mObjManager->Scan(scan, targets);
        benchmark::DoNotOptimize(targets.data());
    }
}
BENCHMARK(Scan)->ArgName("shape")->DenseRange(0, 2);

}  // namespace
}  // namespace VoWorld
