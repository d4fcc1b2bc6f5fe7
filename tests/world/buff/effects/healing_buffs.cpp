/*
 * Checks buffs that give hit points or energy, to their owner or to those around him. The heroes
 * are hurt beforehand so that there is room to heal, then a buff is added and the match ticks.
 * What a hero gains depends on his own BeCurePercent in some cases and not in others, so the tests
 * change it on purpose. The halo tests also follow a bonus until it is taken back.
 */
#include "world/buff/effects/healing_buffs.h"

#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "support/buff_bench.h"
#include "world/hero/damage.h"

namespace VoWorld {
namespace {

TEST(Cure, HealsByTheOwnersPercentAndIsTold) {
    for (const auto& [percent, healed] : {std::pair(100, 200), {150, 300}, {0, 0}}) {
        BuffBench match({"Buff nID=901 nType=32 nExeType=1 Params=hp:200"});
        match.hero.mComProp->Add(ObjPropID::HP, -1000);
        // The property starts at 100, so the difference is added. With 150 a cure of 200 gives
        // 300.
        match.hero.mComProp->Add(ObjPropID::BeCurePercent, percent - 100);
        match.hero.mComBuff->AddNew(901, match.mate.mID);
        match.Tick();
        EXPECT_EQ(LostHP(match.hero), 1000 - healed);
        const auto* cure = match.mEvents.Last<SBuffCureContext>(VoEventID::Obj, VoEventType::ObjCure);
        // The event comes even if the percentage is 0 and nothing was healed.
        ASSERT_TRUE(cure);
        EXPECT_EQ(cure->nCreatorID, match.mate.mID);
        EXPECT_EQ(cure->nBeCureID, match.hero.mID);
    }
}

TEST(DmgToHP, TurnsHitsIntoHealingAndIgnoresGroups) {
    // The relation [5;2] would normally keep 902 away from an owner with a buff of group 5. Here
    // it must still get in and do its 1000 damage, which is not turned into healing.
    BuffBench match({"Buff nID=901 nType=22 nExeType=3 GroupIDs=5 Params=percent:50",
                     "Buff nID=902 nType=5 nExeType=1 GroupConfig=[5;2] Params=damage:1000"});
    // Would double a cure; the result below shows that this healing takes no notice of it.
    match.hero.mComProp->Add(ObjPropID::BeCurePercent, 100);
    match.hero.mComBuff->AddNew(901, 0);
    match.hero.mComBuff->AddNew(902, 0);
    match.Tick();
    BuffSkillDamage::Hit(match.hero, {.nCreatorID = match.enemy.mID, .nDamage = 101, .nEnergy = 30});
    match.Tick();
    // 1000 lost to buff 902, then 50 regained: half of 101, rounded down. The hit itself takes
    // nothing, and its sender gets no energy for it.
    EXPECT_EQ(LostHP(match.hero), 950);
    EXPECT_EQ(match.enemy.mComProp->Get(ObjPropID::Energy), 0);
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjCure), 0u);
}

TEST(HPRecoverHalo, HealsItsTargetsWhileTheOwnerHoldsABall) {
    // The mate stands between 1900 and 2100 away, so the smaller range misses him. His own
    // percentage doubles the 60 to 120.
    const struct {
        const char* reach;
        bool hasBall;
        std::array<int32_t, 3> healed;  // mate, hero, enemy
    } cases[] = {
        {"range:2100;targetType:3", true, {120, 60, 0}}, {"range:2100;targetType:2", true, {120, 0, 0}},
        {"range:1900;targetType:3", true, {0, 60, 0}},   {"range:2100;targetType:1", true, {0, 0, 60}},
        {"range:2100;targetType:3", false, {0, 0, 0}},
    };
    for (const auto& c : cases) {
        BuffBench match({std::string("Buff nID=901 nType=23 nExeType=1 Params=HPRecover:60;") + c.reach});
        if (c.hasBall) match.BallOf(match.hero);
        // 500 is more than any of these cures, so none is cut short by full health.
        for (const Obj* each : {&match.mate, &match.hero, &match.enemy})
            each->mComProp->Add(ObjPropID::HP, -500);
        match.mate.mComProp->Add(ObjPropID::BeCurePercent, 100);
        match.hero.mComBuff->AddNew(901, match.hero.mID);
        match.Tick();
        const std::array healed{500 - LostHP(match.mate), 500 - LostHP(match.hero), 500 - LostHP(match.enemy)};
        EXPECT_EQ(healed, c.healed) << c.reach;
    }
}

struct EnergyRecoverHalo : testing::Test {
    int32_t Bonus() const { return match.mate.mComProp->Get(ObjPropID::EnergyRecover) - base; }
    void MoveMate(int32_t distance) {
        match.mate.mComBase->mPosition = centre - KyVector2(distance, 0);
        // Four ticks are 200 ms, time for the halo to act at its interval of 100 ms.
        match.Tick(4);
    }

    // Members are set up in the order they are declared. The base value has to be read before the
    // halo exists, or the bonus would already be in it.
    BuffBench match{{"Buff nID=901 nType=47 nExeType=2 nExeInterval=100 Params=value:5;range:3000;targetType:2"}};
    const int32_t base = match.mate.mComProp->Get(ObjPropID::EnergyRecover);
    const std::shared_ptr<Buff> halo = match.hero.mComBuff->AddNew(901, match.hero.mID);
};

TEST_F(EnergyRecoverHalo, RaisesANewcomerOnceUntilItsOwnerDies) {
    MoveMate(9000);
    EXPECT_EQ(Bonus(), 0);
    // Exactly at the edge of the range, which still counts as inside. The halo acts more than once
    // here, but the bonus is given once.
    MoveMate(3000);
    EXPECT_EQ(Bonus(), 5);
    MoveMate(9000);
    // Walking away does not take the bonus back; that happens when the halo ends.
    EXPECT_EQ(Bonus(), 5);
    match.Kill(match.hero);
    match.Tick(2);
    EXPECT_EQ(Bonus(), 0);
}

TEST_F(EnergyRecoverHalo, TakesNothingFromAMateWhoHasDiedMeanwhile) {
    match.Tick();
    EXPECT_EQ(Bonus(), 5) << "it acts at its start";
    match.Kill(match.mate);
    match.Tick(2);
    // The mate has lost the bonus by dying. If the ending halo took 5 from him all the same, he
    // would be left at -5.
    ASSERT_TRUE(match.TickUntil([&] { return match.mate.mComProp->IsAlive(); }));
    halo->bInvalid = true;
    match.Tick();
    EXPECT_EQ(Bonus(), 0);
}

TEST(EnergyOverflow, FillsTheEnergyAndTellsOnlyTheOwnersScripts) {
    BuffBench match({"Buff nID=901 nType=45 nExeType=1"});
    // The mate comes first: the player's own entry would otherwise already be in the record when
    // the mate is checked for having none.
    for (const Obj* owner : {&match.mate, &match.hero}) {
        owner->mComBuff->AddNew(901, 0);
        match.Tick();
        EXPECT_TRUE(owner->mComProp->IsEnergyFull());
        EXPECT_THAT(match.mFreshUI, testing::Contains(testing::Key("EnergyOverflow")).Times(owner == &match.hero));
    }
}

}  // namespace
}  // namespace VoWorld
