#include <benchmark/benchmark.h>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/bullet/flying/tracking.h"

namespace VoWorld {
namespace {

constexpr int32_t bulletLife = 1000;  // ticks

void FireTwentyBullets(MatchBench& match) {
    for (int32_t z = 0; z < 20000; z += 1000) {
        SObjComBulletTrackInit init;
        init.targetPos = {30000, z};
        init.nSpeed = 30000 * G::UNIT / (bulletLife * static_cast<int32_t>(MatchBench::tickTime));
        match.CreateBullet<ObjComBulletTrack>({0, z}, {G::UNIT, 0}, init);
    }
}

// A tick of a match in full play: six heroes run about, a ball flies from wall to wall, twenty bullets are out.
void WorldTick(benchmark::State& state) {
    MatchBench match({.nGamePlayID = 3});
    match.Goals();
    std::vector<Obj*> heroes;
    for (uint32_t i = 0; i < 6; ++i)
        heroes.push_back(&match.Hero(i % 2 + 1, {6000 + static_cast<int32_t>(i) * 4000, 11000}, i + 1));
    Obj& ball = match.Ball({18000, 5000});
    ball.mComProp->AddFlag(ObjFlagID::CantPickUp);
    ball.mComBall->Shoot({.dir = {800, 600}, .nSpeed = 15000});
    match.Tick();
    match.mEventEngine->mWatcher = nullptr;
    EventEngine::Instance().mWatcher = nullptr;

    int32_t tick = 0;
    for (auto _ : state) {
        if (tick++ % 20 == 0)
            for (Obj* hero : heroes)
                match.Walk(*hero, G::PointOnCircle(G::UNIT, (tick + static_cast<int32_t>(hero->mID) * 60) * 1000));
        if (tick % bulletLife == 1) FireTwentyBullets(match);
        match.Step();
    }
    match.Tick();  // checks that what was measured still makes sense
}
BENCHMARK(WorldTick);

}  // namespace
}  // namespace VoWorld
