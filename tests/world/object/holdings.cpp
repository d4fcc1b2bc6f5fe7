/*
 * Checks that what was given to a hero for a while is taken back exactly, and that damage hooks
 * are called only while they exist and are added. Holdings remembers the flags, percents, amounts
 * and buffs it gives; GiveBack undoes them once, leaves what others gave and skips what a reset
 * has wiped in between.
 */
#include "world/object/holdings.h"

#include <gmock/gmock.h>

#include "support/buff_bench.h"

namespace VoWorld {
namespace {

TEST(Holdings, GiveBackOnceAndLeaveWhatOthersHold) {
    BuffBench match({"Buff nID=901 nType=0 nExeType=3"});
    Obj& hero = match.hero;
    ObjComProp& prop = *hero.mComProp;
    prop.AddFlag(ObjFlagID::Static);
    prop.AddPercent(ObjPropID::MoveSpeed, 10);
    prop.Set(ObjPropID::MaxWater, 7);
    Holdings held;
    // All is given twice, and GiveBack has to undo both. The speed becomes 5000 * 1.5 + 200 =
    // 7700: the percents add up to 10 + 20 + 20, and they don't raise the plain amounts.
    for (int i = 0; i < 2; ++i) {
        held.Flag(hero, ObjFlagID::Static);
        held.SkillFlag(hero, SkillType::Attack);
        held.Percent(hero, ObjPropID::MoveSpeed, 20);
        held.Amount(hero, ObjPropID::MoveSpeed, 100);
        held.Amount(hero, ObjPropID::MaxWater, 50);
        held.FurtherBuff(hero, 901, 0);
    }
    EXPECT_EQ(prop.Get(ObjPropID::MoveSpeed), 7700);
    EXPECT_TRUE(prop.CheckeSkillFlag(SkillType::Attack));
    held.GiveBack();
    held.GiveBack();
    match.Tick();
    EXPECT_EQ(prop.FlagCounts()[static_cast<size_t>(ObjFlagID::Static)], 1);
    EXPECT_FALSE(prop.CheckeSkillFlag(SkillType::Attack));
    EXPECT_EQ(prop.Get(ObjPropID::MoveSpeed), 5500);
    EXPECT_EQ(prop.Get(ObjPropID::MaxWater), 7);
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 0);
}

TEST(Holdings, SkipWhatAResetHasCleared) {
    BuffBench match({});
    Obj& hero = match.hero;
    ObjComProp& prop = *hero.mComProp;
    Holdings held;
    held.Flag(hero, ObjFlagID::Static);
    held.SkillFlag(hero, SkillType::Attack);
    held.Percent(hero, ObjPropID::MoveSpeed, 20);
    held.Amount(hero, ObjPropID::Energy, 300);
    // Wipes the flag and the 20 percent given so far. Of what comes next, GiveBack must take the
    // 10 percent but leave the flag, which isn't from Holdings.
    prop.OnDeath();
    prop.AddFlag(ObjFlagID::Static);
    held.Percent(hero, ObjPropID::MoveSpeed, 10);
    held.Amount(hero, ObjPropID::EnergyRecover, 5);
    // Replaces the 5 that was given, so taking it back now would leave 25 instead of 30.
    prop.SetEnergyRecover(30);
    match.mFreshUI.clear();
    held.GiveBack();
    EXPECT_TRUE(prop.HasFlag(ObjFlagID::Static));
    EXPECT_EQ(prop.Get(ObjPropID::MoveSpeed), 5000);
    EXPECT_EQ(prop.Get(ObjPropID::EnergyRecover), 30);
    EXPECT_EQ(prop.Get(ObjPropID::Energy), 0) << "a reset leaves the energy";
    EXPECT_THAT(match.mFreshUI, testing::Contains(testing::Key("SetSkillFlag")));
}

struct HalvingHook final : DamageEvent {
    int32_t OnDamage(int32_t, int32_t& nResultDamage, uint32_t) override {
        if (also) also();
        return nResultDamage /= 2;
    }
    std::function<void()> also;
};

TEST(DamageHook, IsNotCalledOnceRemovedOrDestroyed) {
    // Declared before the bench, so it is destroyed after the hero it is added to.
    HalvingHook outlivesTheMatch;
    BuffBench match({});
    ObjComProp& prop = *match.hero.mComProp;
    auto second = std::make_unique<HalvingHook>();
    HalvingHook third;
    for (DamageEvent* hook : {&outlivesTheMatch, &outlivesTheMatch, second.get(), &third})
        prop.AddDamageEvent(hook);
    // Three hooks halve the damage in turn: 800, 400, 200, 100. Calling the first one twice would
    // leave 50.
    prop.OnDamage(800, 0);
    EXPECT_EQ(LostHP(match.hero), 100) << "a hook that is added twice is called once";
    // During the next hit the first hook destroys the second and removes the third, so only its
    // own halving is left: 100 + 400 = 500 lost in all.
    outlivesTheMatch.also = [&] {
        second.reset();
        prop.RemoveDamageEvent(&third);
    };
    prop.OnDamage(800, 0);
    EXPECT_EQ(LostHP(match.hero), 500);
}

}  // namespace
}  // namespace VoWorld
