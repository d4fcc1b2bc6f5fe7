/*
 * Checks when a trap goes off and how many of them a caster may keep. A trap first arms for its
 * cd, 200 ms or four ticks, and then strikes a single enemy who moves within its reach. Beyond the
 * permitted number, each new trap ends the oldest of the same caster.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::string TrapSkill(int nMaxCount) {
    return "[type:6;bullet:14;param:7][type:7;dtype:1;damage:100][type:14;radius:1000;cd:200;max:" +
           std::to_string(nMaxCount) + "]";
}

// All three heroes are in reach from the start and move in both steps. The first step falls within
// the arming time and does nothing; at the second the mate, though first in the list, is passed
// over.
TEST(JokerTrap, OnceArmedStrikesTheFirstEnemyWhoStepsOnIt) {
    AreaBench match(TrapSkill(1));
    const std::vector heroes{&match.Mate({3800, 0}), &match.Enemy({5000, 1200}), &match.Enemy({5000, -1200})};
    const auto stepAll = [&] {
        for (const Obj* hero : heroes)
            hero->mComMove->Move(right, 1);
        match.Tick();
    };
    const Obj& trap = *match.Fire({5000, 0});
    match.Tick(3);
    stepAll();
    EXPECT_FALSE(trap.mInvalid);
    EXPECT_EQ(match.Shown(VoEventType::BulletCooldown, trap), 1u);
    stepAll();
    EXPECT_THAT((std::vector{LostHP(*heroes[0]), LostHP(*heroes[1]), LostHP(*heroes[2])}), ElementsAre(0, 100, 0));
    EXPECT_EQ(match.Shown(VoEventType::OnHit, trap), 1u);
    EXPECT_THAT(match.mObjManager->mBulletLists.traps, IsEmpty());
}

TEST(JokerTrap, ReplacesTheOldestOfItsOwnCaster) {
    for (const int nMaxCount : {3, 1, 0}) {
        AreaBench match(TrapSkill(nMaxCount));
        std::vector traps{match.FireAs(match.Mate({0, 5000}), 1100, {-5000, 0})};
        for (int count = 0; count < 4; ++count)
            traps.push_back(match.Fire({5000, 0}));
        EXPECT_EQ(match.Shown(VoEventType::ViewEnd, *traps[1]), 1u);
        // Keeps the mate's trap at index 0 and the newest of the caster's four. With a maximum of
        // 3 this drops one trap, with 1 it drops three, and 0 counts as 1.
        traps.erase(traps.begin() + 1, traps.end() - std::max(nMaxCount, 1));
        EXPECT_THAT(match.Bullets(), testing::UnorderedElementsAreArray(traps)) << nMaxCount;
    }
}

}  // namespace
}  // namespace VoWorld
