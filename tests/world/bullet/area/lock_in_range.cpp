/*
 * Throws a bullet that binds up to two enemies around its landing place and holds them near it.
 * Catch gets a test to the moment of binding, and LastEvent then tells who was caught or, after a
 * death, let go. The captives are freed when the time runs out, when they die or when the caster
 * dies.
 */
#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/area_bench.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

struct LockInRange : testing::Test {
    // Fires, and ticks until the bullet has landed and caught.
    const Obj& Catch() {
        const Obj& bullet = *match.Fire({4000, 0});
        match.Tick(2);
        return bullet;
    }
    const SBulletLockInRangeContext& LastEvent() const {
        return *match.mViews.Last<SBulletLockInRangeContext>(VoEventID::ObjView, VoEventType::BulletLockInRange);
    }
    // Takes both flags together, so a hero left with one of them does not count as bound.
    static bool IsBound(const Obj& hero) {
        return hero.mComProp->HasFlag(ObjFlagID::MoveForbidden) && hero.mComProp->HasFlag(ObjFlagID::SkillForbidden);
    }

    AreaBench match{
        "[type:2;rtype:5;range:5000;range2:2000;count:2;aiRange:1][type:6;bullet:56]"
        "[type:56;flySpeed:90000;dragSpeed:6000;dragDmg:10;subSkillCD:1000;buffIDs:901;duration:3000]"};
};

TEST_F(LockInRange, BindsTheNearestAndPullsBackWhoStrays) {
    const Obj& third = match.Enemy({7000, 0});
    const Obj& strays = match.Enemy({4000, 2500});
    const Obj& stays = match.Enemy({4000, -2000});
    const SSkillCD& cooldown = *match.mCaster.mComSkill->mCooldown.GetCD(1100);
    const Obj& bullet = Catch();
    EXPECT_TRUE(LastEvent().bAdd);
    EXPECT_THAT(LastEvent().nTargetIDs, ElementsAre(stays.mID, strays.mID));
    // Each of the two captives advances the cooldown by subSkillCD, 1000, on top of three ticks of
    // 50.
    EXPECT_EQ(cooldown.nTimePass, 3 * 50 + 2 * 1000);
    EXPECT_THAT((std::vector{IsBound(stays), IsBound(strays), IsBound(third)}), ElementsAre(true, true, false));
    EXPECT_THAT(BuffsOf(stays), ElementsAre(901));
    match.Tick(5);
    // A drag speed of 6000 is 300 a tick: from 2500 he is pulled to 2200 and then to 1900, within
    // the 2000 allowed. Two pulls at 10 each cost him 20, while the one at exactly 2000 is left
    // alone.
    EXPECT_EQ(strays.mComBase->mPosition, centre + KyVector2(4000, 1900));
    EXPECT_THAT((std::vector{LostHP(stays), LostHP(strays)}), ElementsAre(0, 20));

    // The bullet may be no further than 5000 from its caster, so it is drawn from 4000 to -2000
    // and takes its captives along.
    match.mCaster.mComBase->mPosition = centre + KyVector2(-7000, 0);
    match.Tick(40);
    EXPECT_EQ(bullet.mComBase->mPosition, centre + KyVector2(-2000, 0));
    EXPECT_LE(G::Distance(stays.mComBase->mPosition, bullet.mComBase->mPosition), 2000);
    // Together with the earlier ticks this makes 62, past the 60 of its duration of 3000 ms.
    match.Tick(15);
    EXPECT_THAT(match.Bullets(), IsEmpty());
    EXPECT_FALSE(IsBound(stays) || IsBound(strays));
}

TEST_F(LockInRange, LetsTheDeadGoAndEndsWhenItHoldsNobody) {
    Obj& enemy = match.Enemy({4000, 0});
    const Obj& bullet = Catch();
    match.Kill(enemy);
    // No tick lies between, so the death itself must send the event.
    EXPECT_FALSE(LastEvent().bAdd);
    EXPECT_THAT(LastEvent().nTargetIDs, ElementsAre(enemy.mID));
    match.Tick(2);
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, bullet), 1u);
    EXPECT_TRUE(enemy.mComProp->HasFlag(ObjFlagID::SkillForbidden)) << "that of the dead stays";
}

TEST_F(LockInRange, FreesItsCaptivesWhenItsCasterDies) {
    const Obj& enemy = match.Enemy({4000, 0});
    Catch();
    match.Kill(match.mCaster);
    match.Tick(2);
    EXPECT_FALSE(IsBound(enemy));
}

}  // namespace
}  // namespace VoWorld
