/*
 * Checks how much damage reaches a hero and what the attacker gets for it. Hits and damage buffs
 * take effect in the next tick, so the tests queue them first and then read the lost hit points
 * through Losses. Start builds the match with a hero and an attacker. The amounts in the tables
 * show how percentages, rounding, limits and the creator's bonus work together.
 */
#include "world/buff/effects/damage_buffs.h"

#include <gmock/gmock.h>

#include "base/events/object_records.h"
#include "support/match_bench.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

struct DamageBuffs : testing::Test {
    // May be called again within a test. The old match is then destroyed with its heroes, which is
    // why both pointers are set anew.
    void Start(std::vector<std::string> rows = {}) {
        // Without recovery, a change in hit points comes from the buffs alone.
        rows.emplace_back("Role nID=1 nHP=2000 nHPRecover=0");
        match.emplace(MatchBenchSetup{.rows = rows});
        hero = &match->Hero(1, centre);
        attacker = &match->Hero(2, centre + KyVector2(5000, 0));
    }
    // What the next ticks take from the hero, one after the other.
    std::vector<int32_t> Losses(int ticks = 1) {
        std::vector<int32_t> losses;
        for (; ticks > 0; --ticks) {
            const int32_t before = hero->mComProp->Get(ObjPropID::HP);
            match->Tick();
            // Ticks without a loss leave no entry, so the list tells the amounts but not the ticks
            // they fell in.
            if (const int32_t loss = before - hero->mComProp->Get(ObjPropID::HP)) losses.push_back(loss);
        }
        return losses;
    }

    std::optional<MatchBench> match;
    Obj* hero = nullptr;
    Obj* attacker = nullptr;
};

TEST_F(DamageBuffs, AHitHurtsAndRewardsTheAttacker) {
    Start();
    const ObjComProp& prop = *attacker->mComProp;
    const uint32_t skill = attacker->mComSkill->mSkillIDs[SkillType::ActorSkill];
    const uint32_t passed = attacker->mComSkill->mCooldown.GetCD(skill)->nTimePass;
    const int32_t energy = prop.Get(ObjPropID::Energy);
    const SBuffSkillDamageInit hit{.nCreatorID = attacker->mID,
                                   .nDamageType = SkillDamageType::Skill,
                                   .nDamage = 300,
                                   .nEnergy = 30,
                                   .nSkillType = SkillType::ActorSkill,
                                   .nSkillCDTime = 700};
    BuffSkillDamage::Hit(*hero, hit);
    EXPECT_THAT(Losses(2), ElementsAre(300));
    EXPECT_EQ(prop.Get(ObjPropID::Energy), energy + 30);
    // The cooldown gains 700 ms from the hit, besides the two ticks that passed anyway.
    EXPECT_EQ(attacker->mComSkill->mCooldown.GetCD(skill)->nTimePass, passed + 700 + 2 * MatchBench::tickTime);

    // It counts as a hit even if it does nothing.
    hero->mComProp->AddFlag(ObjFlagID::Invincible);
    BuffSkillDamage::Hit(*hero, hit);
    EXPECT_THAT(Losses(), ElementsAre());
    // The invincible hero loses nothing, yet the attacker gets another 30 energy, and the event
    // carries the full 300.
    EXPECT_EQ(prop.Get(ObjPropID::Energy), energy + 60);
    const auto* event =
        match->mEvents.Last<SObjSkillDamageContext>(VoEventID::Obj, VoEventType::ObjSkillDamage, attacker);
    ASSERT_TRUE(event);
    EXPECT_EQ(event->nOwnerID, hero->mID);
    EXPECT_EQ(event->nDamageType, SkillDamageType::Skill);
    EXPECT_EQ(event->nDamage, 300);

    hero->mComProp->AddFlag(ObjFlagID::Dead);
    BuffSkillDamage::Hit(*hero, hit);
    match->Tick();
    EXPECT_EQ(match->mEvents.Count(VoEventID::Obj, VoEventType::ObjSkillDamage), 2u) << "the dead aren't hit";
    EXPECT_EQ(match->mViews.Count(VoEventID::ObjView, VoEventType::ViewEffect, hero), 2u);
}

TEST_F(DamageBuffs, ChangeWhatTheirOwnerTakes) {
    const struct {
        std::vector<int32_t> percents;
        int32_t taken;
    } cases[] = {{{}, 101}, {{0}, 101}, {{-50}, 51}, {{-100}, 1}, {{25}, 126}, {{50, -50}, 76}, {{-50, 50}, 76}};
    // Several percentages work one upon the other and don't cancel out: 50 and -50 turn 101 into
    // 76, about three quarters, in either order. Even -100 lets 1 point through.
    for (const auto& c : cases) {
        std::vector<std::string> rows;
        for (const int32_t percent : c.percents)
            rows.push_back("Buff nID=" + std::to_string(901 + rows.size()) +
                           " nType=55 nExeType=3 nTimeLength=150 Params=percent:" + std::to_string(percent));
        Start(rows);
        for (uint32_t i = 0; i < rows.size(); ++i)
            hero->mComBuff->AddNew(901 + i, 0);
        match->Tick();
        BuffSkillDamage::Hit(*hero, {.nDamage = 101});
        EXPECT_THAT(Losses(), ElementsAre(c.taken)) << testing::PrintToString(c.percents);
        // The buffs last 150 ms, which is three ticks. The first hit lands in the second tick,
        // this one in the third, when they no longer count.
        BuffSkillDamage::Hit(*hero, {.nDamage = 101});
        EXPECT_THAT(Losses(), ElementsAre(101)) << "they are over";
    }
}

TEST_F(DamageBuffs, HugeAmountsDoNotWrap) {
    Start();
    ObjComProp& prop = *attacker->mComProp;
    prop.AddPercent(ObjPropID::AffixDamage, 50);
    EXPECT_EQ(prop.GetRealDamage(100'000'000), 150'000'000);
    // With 50 percent more this would be 3,000,000,000, which does not fit into int32_t, so it
    // stops at the largest value.
    EXPECT_EQ(prop.GetRealDamage(2'000'000'000), INT32_MAX);
}

TEST_F(DamageBuffs, GrowWithTime) {
    Start(
        {"Buff nID=901 nType=56 nExeType=2 nTimeLength=2500 nExeInterval=500 "
         "Params=minDamage:10;maxDamage:25;interval:1000;addDamage:10",
         "Buff nID=902 nType=56 nExeType=2 nTimeLength=2500 nExeInterval=500 "
         "Params=minDamage:10;interval:1000;addDamage:10"});
    hero->mComBuff->AddNew(901, 0);
    // It acts every 500 ms and gains 10 for each 1000 ms, but the act at 1000 ms still does 10.
    // The fifth act would do 30 and is held at 25. 60 ticks are 3000 ms, enough for the whole
    // buff.
    EXPECT_THAT(Losses(60), ElementsAre(10, 10, 20, 20, 25));
    hero->mComBuff->AddNew(902, 0);
    EXPECT_THAT(Losses(60), ElementsAre(10, 10)) << "without a maximum it falls to nothing";
}

TEST_F(DamageBuffs, GoByHitPointsAndTheCreatorsBonus) {
    Start({"Buff nID=901 nType=5 nExeType=1 Params=damage:100", "Buff nID=902 nType=51 nExeType=1 Params=percent:10",
           "Buff nID=903 nType=50 nExeType=1 Params=percent:50"});
    attacker->mComProp->AddPercent(ObjPropID::AffixDamage, 20);
    // Leaves 1000 of 2000 points, so that a share of the full amount and a share of the current
    // one give different results.
    hero->mComProp->Add(ObjPropID::HP, -1000);
    const auto loss = [this](uint32_t nBuffID, uint32_t nCreatorID) {
        hero->mComBuff->AddNew(nBuffID, nCreatorID);
        const std::vector<int32_t> losses = Losses();
        // Heals the loss again, so each case starts from 1000. If nothing was lost, at() throws
        // instead of reading past the end.
        hero->mComProp->Add(ObjPropID::HP, losses.at(0));
        return losses[0];
    };
    EXPECT_EQ(loss(901, attacker->mID), 120);
    EXPECT_EQ(loss(901, 99), 100) << "the creator is gone";
    // 10 percent of the full 2000 points, and the creator's bonus of 20 percent is not added.
    EXPECT_EQ(loss(902, attacker->mID), 200);
    // Half of 1000 is 500, and here the bonus does count: 600. Without a creator it stays at 500.
    EXPECT_EQ(loss(903, attacker->mID), 600);
    EXPECT_EQ(loss(903, 0), 500);
}

}  // namespace
}  // namespace VoWorld
