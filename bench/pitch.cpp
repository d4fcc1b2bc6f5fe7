#include "world/pitch.h"

#include <benchmark/benchmark.h>

#include "scheme/scenes.h"
#include "world/camp.h"
#include "world/creation_records.h"
#include "world/match_world.h"
#include "world/property.h"
#include "world/registry.h"

namespace VoWorld {
namespace {

struct EmptyMatch : MatchWorld {
    EmptyMatch() {
        scene.nRightX = 36000;
        scene.nUpZ = 22000;
        mSceneScheme = &scene;
        mEventEngine = std::make_unique<LSEventEngine>();
        mGroundManager = std::make_unique<GroundManager>();
        mGroundManager->Create(this, scene);
    }
    void StartBulletTime(uint32_t, uint32_t, uint32_t, uint32_t) override {}

    SScpScene scene;
};

// One sub-step of a hero among two goals and a number of walls that he doesn't touch.
void SubStep(benchmark::State& state) {
    EmptyMatch match;
    GroundManager& pitch = *match.mGroundManager;
    for (const int32_t side : {1, -1}) {
        const auto goal = std::make_shared<CollisionGoal>();
        goal->Init({18000 + side * 20750, 11000}, {-1000 * side, 0}, 6000, 1000, side > 0 ? 2 : 1, {0, 1, 1, 1},
                   &pitch);
        pitch.AddGoal(goal);
    }
    for (int32_t i = 0; i < state.range(0); ++i) {
        const auto wall = std::make_shared<CollisionWallBlock>();
        wall->mWidth = 1000;
        wall->mHeight = 500;
        wall->Init({i * 1000, 3000}, {0, 1000}, &pitch, ObjCamp::CampNone);
        pitch.AddCollision(wall);
    }
    Obj hero;
    hero.Create({.nID = 1, .nType = ObjType::Role, .ownerDungeon = &match});
    SObjComCampInit camp;
    camp.nCamp = ObjCamp::Camp1;
    hero.AddCom(ObjComType::Camp, &camp);
    SObjComPropInit prop;
    prop.bHavePropList = true;
    prop.nHP = 100;
    hero.AddCom(ObjComType::Prop, &prop);
    const KyVector2 middle{18000, 11000};
    for (auto _ : state) {
        MoveStep step{hero, hero.mComCamp, hero.mComProp, 500, middle, middle, {1000, 0}, {}};
        benchmark::DoNotOptimize(step);
        benchmark::DoNotOptimize(pitch.OnObjCheck(step));
    }
}
BENCHMARK(SubStep)->Arg(0)->Arg(10)->Arg(40);

}  // namespace
}  // namespace VoWorld
