/*
 * Checks the property component: numbers built from a base and its changes, counted flags, damage
 * that runs through hooks, recovery over time and energy. Changes go in through Add, AddPercent,
 * AddMilPercent, Set or OnDamage, and Get gives the resulting value within the limits of its kind.
 * Reports to the view and to the game's events are looked for after a Tick.
 */
#include "world/object/property.h"

#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

TEST(Properties, AffixesAddUpOnTheBaseAndCanBeTakenBack) {
    MatchBench match({.rows = {"Role nID=1 nHP=1000 nDamage=500 nHPRecover=7"}});
    ObjComProp& prop = *match.Hero(1, {}).mComProp;
    const struct {
        ObjPropID id;
        int32_t affix;
        int32_t percent;
        int32_t milPercent;
        int32_t value;
    } cases[] = {
        {ObjPropID::MaxHP, 100, 10, 0, 1200}, {ObjPropID::Damage, 30, 20, 0, 630}, {ObjPropID::HPRecover, 0, 10, 0, 7},
        {ObjPropID::Damage, -2000, 0, 0, 0},  {ObjPropID::Damage, 0, 1, -15, 498},
    };
    // Percentages are taken of the base alone and then added to the affix: 1000 + 100 + 10% of
    // 1000 is 1200, not 1210. The change is cut toward zero, so 10% of 7 adds nothing, and 1% less
    // 15 thousandths of 500 is -2.5, which leaves 498. A sum below zero reads as 0. Each change is
    // then undone by its negative, which must give the base again even where the value had been
    // held at 0.
    for (const auto& c : cases) {
        const int32_t base = prop.Get(c.id);
        prop.Add(c.id, c.affix);
        prop.AddPercent(c.id, c.percent);
        prop.AddMilPercent(c.id, c.milPercent);
        EXPECT_EQ(prop.Get(c.id), c.value);
        prop.Add(c.id, -c.affix);
        prop.AddPercent(c.id, -c.percent);
        prop.AddMilPercent(c.id, -c.milPercent);
        EXPECT_EQ(prop.Get(c.id), base);
    }
    // Ids without a property behind them, whether a gap, a negative number or the end mark, are
    // answered with 0.
    EXPECT_EQ(prop.Add(static_cast<ObjPropID>(5), 1), 0);
    EXPECT_EQ(prop.Get(static_cast<ObjPropID>(-1)), 0);
    EXPECT_EQ(prop.Get(ObjPropID::Max), 0);
}

TEST(Properties, EachKindTakesAChangeInItsOwnWay) {
    MatchBench match({.rows = {"Role nID=1 nHP=400 nSpeed=5000 nShootSpeed=12000 nShootA=6000"}});
    match.Client().nMoveSpeedMin = 800;
    Obj& hero = match.Hero(1, {});
    ObjComProp& prop = *hero.mComProp;

    // HP is a running amount between 0 and the 400 of MaxHP, and what goes over either end is
    // lost: 30 - 50 gives 0, and 0 + 500 gives 400.
    prop.Add(ObjPropID::HP, -370);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 30);
    prop.Add(ObjPropID::HP, -50);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 0);
    prop.Add(ObjPropID::HP, 500);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 400);

    prop.Set(ObjPropID::BallID, 7);
    prop.Set(ObjPropID::BallID, 9);
    EXPECT_EQ(prop.Get(ObjPropID::BallID), 9);

    prop.AddMilPercent(ObjPropID::ShootDoorSpeed, 5);
    // The base comes from the caller here: 999 and 5 thousandths of it are 1003.995, cut to 1003.
    // The property itself stays 0.
    EXPECT_EQ(prop.GetRealShootDoorSpeed(999), 1003);
    EXPECT_EQ(prop.Get(ObjPropID::ShootDoorSpeed), 0);

    prop.AddPercent(ObjPropID::MoveSpeed, -95);
    EXPECT_EQ(prop.Get(ObjPropID::MoveSpeed), 800) << "not below the slowest pace";
    // Worked out from the speed in force and not from the -95 that was added: 800 is 84 percent
    // less than 5000.
    EXPECT_EQ(prop.GetMoveSpeedAddPercent(), -84);

    // This is nShootSpeed over nShootA, 12000 / 6000. With nShootA brought down to 0 the answer
    // has to be 0 and not a division by zero.
    EXPECT_EQ(prop.mShootTime(), 2);
    prop.AddPercent(ObjPropID::ShootA, -100);
    EXPECT_EQ(prop.mShootTime(), 0);

    // 200 times 16 would be 3200, but the time is capped at 3000.
    for (int i = 0; i < 200; ++i)
        prop.AddHitWallTime(16);
    EXPECT_EQ(prop.Get(ObjPropID::HitWallTime), 3000);
}

TEST(Properties, FlagsAreCounted) {
    MatchBench match;
    ObjComProp& prop = *match.Ball({}).mComProp;
    // Taking away a flag that isn't set must not count below zero. Otherwise the two adds and one
    // removal that follow would end at 0, and the flag would read as unset.
    prop.DelFlag(ObjFlagID::Stealth);
    prop.AddFlag(ObjFlagID::Stealth);
    prop.AddFlag(ObjFlagID::Stealth);
    prop.DelFlag(ObjFlagID::Stealth);
    EXPECT_TRUE(prop.HasFlag(ObjFlagID::Stealth));
    prop.DelFlag(ObjFlagID::Stealth);
    EXPECT_FALSE(prop.HasFlag(ObjFlagID::Stealth));

    prop.SetSkillFlag(SkillType::Shoot, true);
    EXPECT_TRUE(prop.CheckeSkillFlag(SkillType::Shoot));
    EXPECT_FALSE(prop.CheckeSkillFlag(SkillType::Attack));
    // Max stands for all skills at once, so a skill that was never named is flagged too.
    prop.SetSkillFlag(SkillType::Max, true);
    EXPECT_TRUE(prop.CheckeSkillFlag(SkillType::Passive));
}

// Takes a share of the hit off the result. The share is reckoned from the base damage, so it
// doesn't depend on what other hooks have already taken off.
struct Shield : DamageEvent {
    int32_t OnDamage(int32_t nBaseDamage, int32_t& nResultDamage, uint32_t) override {
        nResultDamage -= share * nBaseDamage / 100;
        return 0;
    }
    int32_t share = 50;
};

TEST(Damage, PassesTheHooksAndIsTold) {
    MatchBench match({.rows = {"Role nID=1 nHP=1000"}});
    Obj& hero = match.Hero(1, {});
    ObjComProp& prop = *hero.mComProp;
    Shield shield;
    // The component keeps the pointer, so the later change of share works without adding the hook
    // again. The shield therefore has to be removed before it goes out of scope.
    prop.AddDamageEvent(&shield);
    prop.OnDamage(300, 2);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 850);
    match.Tick();
    for (const auto* told :
         {match.mViews.Last<SObjHPChangeContext>(VoEventID::ObjView, VoEventType::HPChange, &hero),
          match.mEvents.Last<SObjHPChangeContext>(VoEventID::Obj, VoEventType::ObjHPChange, &hero)}) {
        ASSERT_TRUE(told);
        EXPECT_EQ(told->nChangeValue, 150);
        EXPECT_EQ(told->nCurHP, 850);
        EXPECT_EQ(told->nSrcID, 2u);
    }

    // Neither a hit that is wholly absorbed nor one on an invincible hero costs health, and
    // neither is reported: the count stays at the 1 of the first hit.
    shield.share = 100;
    prop.OnDamage(300, 2);
    prop.RemoveDamageEvent(&shield);
    prop.AddFlag(ObjFlagID::Invincible);
    prop.OnDamage(300, 2);
    match.Tick();
    EXPECT_EQ(prop.Get(ObjPropID::HP), 850);
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::HPChange, &hero), 1u);
}

TEST(Damage, HeroesRecoverOnceASecondUnlessTheyAreDown) {
    MatchBench match({.rows = {"Role nID=1 nHP=1000 nHPRecover=10"}});
    ObjComProp& prop = *match.Hero(1, {}).mComProp;
    prop.Add(ObjPropID::HP, -500);
    // The number of ticks in a second. One tick fewer must not yet bring any health.
    constexpr int second = 1000 / MatchBench::tickTime;
    match.Tick(second - 1);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 500);
    match.Tick();
    EXPECT_EQ(prop.Get(ObjPropID::HP), 510);
    prop.AddFlag(ObjFlagID::Weak);
    match.Tick(3 * second);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 510);
    prop.DelFlag(ObjFlagID::Weak);
    match.Tick(3);
    // Three seconds went by while he was down, so three steps of 10 are owed, and three ticks pay
    // them: 510 + 30.
    EXPECT_EQ(prop.Get(ObjPropID::HP), 540) << "the time lying down is made up for, a step each tick";
}

TEST(Energy, AFollowerChargesItsHero) {
    MatchBench match({.rows = {"Role nID=5 nMaxEnergy=100"}, .nLocalID = 1});
    Obj& hero = match.Hero(1, centre, 5);
    Obj& dog = match.Follower(hero);
    // Drops what the setup has sent to the scripts, so that the one refresh counted below comes
    // from the energy.
    match.mFreshUI.clear();
    dog.mComProp->Add(ObjPropID::Energy, 60);
    EXPECT_EQ(dog.mComProp->Get(ObjPropID::Energy), 0);
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::Energy), 60);
    EXPECT_EQ(hero.mComProp->m_UltimateSkillInfo->nTimePass, 60u);
    ASSERT_EQ(match.mFreshUI.size(), 1u);
    EXPECT_EQ(match.mFreshUI[0].first, "SkillCD");

    // 60 + 60 is held at the maximum of 100, and getting there is reported once.
    dog.mComProp->Add(ObjPropID::Energy, 60);
    match.Tick();
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::Energy), 100);
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::EnergyFull, &hero), 1u);
    hero.mComProp->ClearEnergy();
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::Energy), 0);
}

TEST(Properties, OnlyHealthAndEnergyOutlastDeathAndRestart) {
    MatchBench match({.rows = {"Role nID=1 nHP=1000 nDamage=500"}});
    Obj& hero = match.Hero(1, {});
    ObjComProp& prop = *hero.mComProp;
    Shield shield;
    prop.AddDamageEvent(&shield);
    prop.Add(ObjPropID::HP, -400);
    prop.Add(ObjPropID::Energy, 5);
    prop.Add(ObjPropID::Damage, 100);
    prop.Set(ObjPropID::BallID, 3);
    prop.AddFlag(ObjFlagID::Stealth);
    // Death throws out what was added or set, so Damage is back at its base of 500, but HP and
    // Energy are kept as they are.
    prop.OnDeath();
    EXPECT_EQ(prop.Get(ObjPropID::HP), 600);
    EXPECT_EQ(prop.Get(ObjPropID::Energy), 5);
    EXPECT_EQ(prop.Get(ObjPropID::Damage), 500);
    EXPECT_EQ(prop.Get(ObjPropID::BallID), 0);
    EXPECT_FALSE(prop.HasFlag(ObjFlagID::Stealth));
    prop.OnDamage(100, 0);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 550) << "hooks outlast death";
    hero.Reset();
    // Without the shield the full 100 go through, 550 - 100. The reset didn't refill the health
    // either.
    prop.OnDamage(100, 0);
    EXPECT_EQ(prop.Get(ObjPropID::HP), 450) << "and end with a restart";
}

}  // namespace
}  // namespace VoWorld
