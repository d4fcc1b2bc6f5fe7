/*
 * Counts what a running match allocates and compares it with the records that its events carry.
 * Global operator new is replaced by versions that count, and watchers on two event engines count
 * the records. After 100 ticks of warm-up both counts are taken over the next 300. They have to
 * agree exactly, so a single stray allocation in one tick is enough to fail.
 */
#include <gtest/gtest.h>

#include <cstdlib>
#include <new>

#include "base/text/format.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/bullet/flying/tracking.h"

namespace {

// Per thread, so that what other threads allocate isn't counted.
thread_local size_t allocations = 0;

}  // namespace

// For the whole test program. Inlined, they would look like a mismatch to the compiler.
[[gnu::noinline]] void* operator new(size_t size) {
    ++allocations;
    if (void* memory = std::malloc(size)) return memory;
    throw std::bad_alloc();
}
[[gnu::noinline]] void* operator new(size_t size, const std::nothrow_t&) noexcept {
    ++allocations;
    return std::malloc(size);
}
[[gnu::noinline]] void operator delete(void* memory) noexcept {
    std::free(memory);
}
[[gnu::noinline]] void operator delete(void* memory, size_t) noexcept {
    std::free(memory);
}

namespace VoWorld {
namespace {

TEST(SteadyTick, AllocatesOnlyTheRecordsThatItSends) {
    // Each hero has a passive skill that comes and goes as he turns.
    std::vector<std::string> rows = {"PassiveSkillLevel nID=900 nSkillID=900",
                                     "PassiveSkill nID=900 mCondition=[type:1] mAction=[type:4;propID:1;percent:5]"};
    for (int i = 1; i <= 6; ++i)
        rows.push_back(Format("Role nID={0} nPassiveSkillID=900", i));
    MatchBench match({.rows = rows, .nGamePlayID = 3});
    match.Goals();
    std::vector<Obj*> heroes;
    for (uint32_t i = 1; i <= 6; ++i)
        heroes.push_back(&match.Hero(i % 2 + 1, {static_cast<int32_t>(i) * 5000, 11000}, i));
    Obj& carried = match.Ball(heroes[0]->mComBase->mPosition);
    Obj& flying = match.Ball({18000, 3000});
    // Nobody may catch this ball, or its flight would end early in somebody's hands.
    flying.mComProp->AddFlag(ObjFlagID::CantPickUp);
    flying.mComBall->Shoot({.dir = {800, 600}, .nSpeed = 15000});

    for (int32_t z = 0; z < 20000; z += 1000) {
        SObjComBulletTrackInit bullet;
        bullet.targetPos = {30000, z};
        bullet.nSpeed = 1000;
        match.CreateBullet<ObjComBulletTrack>({0, z}, {G::UNIT, 0}, bullet);
    }
    match.Tick();

    size_t records = 0;
    // An event with a context counts as one record, and so as one allocation. Events without a
    // context must cost nothing.
    const auto count = [&records](const FireInfo& event) { records += event.context != nullptr; };
    match.mEventEngine->mWatcher = count;
    EventEngine::Instance().mWatcher = count;
    size_t before = 0;
    for (int tick = 0; tick < 400; ++tick) {
        // The first hundred ticks make room for the rest.
        if (tick == 100) {
            records = 0;
            before = allocations;
        }
        // The angle is in thousandths of a degree. Each new walk turns a hero by 20 degrees, which
        // keeps the passive skills switching; an id higher by one is 60 degrees ahead.
        if (tick % 20 == 0)
            for (Obj* hero : heroes)
                match.Walk(*hero, G::PointOnCircle(G::UNIT, (tick + static_cast<int32_t>(hero->mID) * 60) * 1000));
        match.Step();
        match.StateSum();  // allocates nothing either
    }
    EXPECT_EQ(allocations - before, records);
    EXPECT_GT(records, 0u);
    EXPECT_TRUE(carried.mComBall->mHolder);
}

}  // namespace
}  // namespace VoWorld
