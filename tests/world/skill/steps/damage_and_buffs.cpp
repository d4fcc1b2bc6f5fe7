/*
 * Checks the steps of a cast that deal damage and give buffs. Skirmish puts an enemy 2000 from the
 * hero, within the attack's range of 3000, and writes the step numbers and their setting blocks
 * into the row of skill 1000. Step 2 finds the targets; steps 3 and 4 then use them for damage and
 * buffs. Tests either play the whole cast with Cast or tick it by hand to look in between, and
 * then compare lost hit points or buff marks.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "base/events/object_records.h"
#include "support/match_bench.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

// An enemy stands near a hero, whose attack has these steps and settings in the table.
struct Skirmish {
    Skirmish(const std::string& steps, const std::string& settings)
        : match({.rows = {"Skill nID=1000 mOrderList=" + steps +
                          " mSkillParamList=[type:2;rtype:2;range:3000;aiRange:0;scan:1;targetType:1]" + settings},
                 .nLocalID = 1}) {}

    void Cast() {
        match.Tick();  // for heroes to wake up
        match.Cast(hero, SkillType::Attack);
        match.Tick(6);
    }

    // Has to stay ahead of the heroes, which are made from it: members are initialised in the
    // order of their declaration.
    MatchBench match;
    Obj& hero = match.Hero(1, {10000, 11000});
    Obj& enemy = match.Hero(2, {12000, 11000});
};

TEST(SkillSteps, RunOneATick) {
    Skirmish fight("2;3;3", "[type:3;dtype:1;damage:100]");
    fight.match.Tick();
    fight.match.Cast(fight.hero, SkillType::Attack);
    // Waits for the first hit instead of counting the ticks up to it. From there one tick brings
    // the second step 3, which uses the same block again, and one more brings the end.
    ASSERT_TRUE(fight.match.TickUntil([&] { return LostHP(fight.enemy) > 0; }));
    EXPECT_EQ(LostHP(fight.enemy), 100);
    fight.match.Tick();
    EXPECT_EQ(LostHP(fight.enemy), 200);
    fight.match.Tick();
    EXPECT_FALSE(IsCasting(fight.hero));
    EXPECT_EQ(LostHP(fight.enemy), 200);
}

TEST(SkillSteps, AForbiddenCastIsBrokenOff) {
    Skirmish fight("2;3;3", "[type:3;dtype:1;damage:100]");
    fight.match.Tick();
    fight.match.Cast(fight.hero, SkillType::Attack);
    ASSERT_TRUE(fight.match.TickUntil([&] { return LostHP(fight.enemy) > 0; }));
    // Set between the two damage steps, so the second 100 must not arrive, and the interruption is
    // told to the UI once.
    fight.hero.mComProp->SetSkillFlag(SkillType::Attack, true);
    fight.match.Tick(2);
    EXPECT_FALSE(IsCasting(fight.hero));
    EXPECT_EQ(LostHP(fight.enemy), 100);
    EXPECT_EQ(std::ranges::count(fight.match.mFreshUI, "SkillInterrupt", [](const auto& told) { return told.first; }),
              1);
}

TEST(SkillSteps, ACastEndsWhereItCantGoOn) {
    constexpr const char* settings = "[type:3;dtype:1;damage:100][type:4;buff:9999][type:6;bullet:55]";
    // The failing step stands between two damage steps, so a loss of exactly 100 means that the
    // cast got as far as it and no further. 21 and 1001 have no block in the settings; 4 and 6
    // have one, but it names a buff or a bullet they can't use.
    for (const char* failing : {"21", "1001", "4000000000", "4", "6"}) {
        Skirmish fight(std::string("2;3;") + failing + ";3", settings);
        fight.Cast();
        EXPECT_FALSE(IsCasting(fight.hero)) << failing;
        EXPECT_EQ(LostHP(fight.enemy), 100) << failing;
    }
    // A cast without steps has to end by itself too, and not stay open.
    Skirmish fight("", settings);
    fight.Cast();
    EXPECT_FALSE(IsCasting(fight.hero));
}

// 420 is a tenth of the caster's 4200 hit points. With dtype:4 he pays that himself, and
// DmgMultiple:50 halves what the enemy loses, to 210, but not the price. The energy of 30 comes
// even with dtype:2, where nobody is hurt.
TEST(SkillDamage, ComesFromTheCasterOrTheTable) {
    struct {
        const char* settings;
        int32_t enemyLoses;
        int32_t casterLoses;
    } cases[] = {
        {"dtype:0", 260, 0},
        {"dtype:1;damage:300", 300, 0},
        {"dtype:4;HpPercent:10", 420, 420},
        {"dtype:4;HpPercent:10;DmgMultiple:50", 210, 420},
        {"dtype:2;damage:300", 0, 0},  // only bullets are charged
    };
    for (const auto& c : cases) {
        Skirmish fight("2;3", std::string("[type:3;energy:30;") + c.settings + "]");
        fight.Cast();
        EXPECT_EQ(LostHP(fight.enemy), c.enemyLoses) << c.settings;
        EXPECT_EQ(LostHP(fight.hero), c.casterLoses) << c.settings;
        EXPECT_EQ(fight.hero.mComProp->Get(ObjPropID::Energy), 30) << c.settings;
    }
}

// Slip damage grows with the way: 250 of 1000 is a quarter, so 100 + 200 / 4 = 150. Beyond the
// greatest length it stays at 300, and a greatest length of 0 gives the minimum. With 2100 of 4200
// lost, 50 percent are left, halfway from 80 to 20, so the damage is 100 of 200; at 10 percent it
// stays at 200. Where HPPercentFrom equals HPPercentTo, the damage is that of From, 7.
TEST(SkillDamage, OfACastThatGoesOnDependsOnItsCourse) {
    struct {
        const char* settings;
        int32_t casterLost;
        int32_t slipMaxLength;
        int32_t damage;
    } cases[] = {
        {"dtype:0", 0, 1000, 260},
        {"isSlipDamage:True;minSlipDamage:100;maxSlipDamage:300", 0, 1000, 150},
        {"isSlipDamage:True;minSlipDamage:100;maxSlipDamage:300", 0, 200, 300},
        {"isSlipDamage:True;minSlipDamage:100;maxSlipDamage:300", 0, 0, 100},
        {"dtype:1;damage:10;blindDamage:5", 0, 1000, 15},
        {"dtype:1;isEffectWithHPPercent:True;HPPercentFrom:80;HPPercentTo:20;HPPercentDamageFrom:0;"
         "HPPercentDamageTo:200",
         2100, 1000, 100},
        {"dtype:1;isEffectWithHPPercent:True;HPPercentFrom:80;HPPercentTo:20;HPPercentDamageFrom:0;"
         "HPPercentDamageTo:200",
         3780, 1000, 200},
        {"dtype:1;isEffectWithHPPercent:True;HPPercentFrom:50;HPPercentTo:50;HPPercentDamageFrom:7;"
         "HPPercentDamageTo:200",
         0, 1000, 7},
        {"dtype:1;isEffectWithMoveSpeed:True;MoveSpeedFrom:3750;MoveSpeedTo:5150;MoveSpeedDamageFrom:0;"
         "MoveSpeedDamageTo:100",
         0, 1000, 50},
    };
    for (const auto& c : cases) {
        Skirmish fight("3", std::string("[type:3;") + c.settings + "]");
        ObjComSkill& skill = *fight.hero.mComSkill;
        // The cast is opened by hand and Damage is called by hand below, so no search for targets
        // is needed and the slip length can be set to an exact value.
        ASSERT_TRUE(skill.OnSkillStart(SkillType::Attack));
        skill.mCast.mSlipLength = 250;
        skill.mSlipMaxLength = c.slipMaxLength;
        fight.hero.mComProp->Add(ObjPropID::HP, -c.casterLost);
        // Matters to the case with blindDamage, where 10 + 5 = 15; the other cases don't have that
        // key.
        fight.enemy.mComProp->AddFlag(ObjFlagID::BeBlind);
        SkillComDamage::Damage(fight.enemy, skill, SkillComType::Damage);
        fight.match.Tick();
        EXPECT_EQ(LostHP(fight.enemy), c.damage) << c.settings;
    }
}

TEST(SkillDamage, HitPointsOfTheCasterHealHisTeam) {
    Skirmish fight("2;3", "[type:3;dtype:4;HpPercent:10;CureTeam:True]");
    Obj& mate = fight.match.Hero(1, {10000, 12500});
    // 7000 from the caster and so beyond the range of 3000: the cure must not get here.
    Obj& farMate = fight.match.Hero(1, {10000, 18000});
    // They lose more than the cure gives, so that full health can't cut it short. 150 percent of
    // 420 is 630, which leaves the near mate 370 down.
    for (Obj* hurt : {&mate, &farMate})
        hurt->mComProp->Add(ObjPropID::HP, -1000);
    mate.mComProp->Add(ObjPropID::BeCurePercent, 50);  // on top of 100
    fight.Cast();
    EXPECT_EQ(LostHP(mate), 1000 - 420 * 150 / 100);
    EXPECT_EQ(LostHP(farMate), 1000);
    EXPECT_EQ(LostHP(fight.hero), 420);
    const auto* cure = fight.match.mEvents.Last<SBuffCureContext>(VoEventID::Obj, VoEventType::ObjCure);
    ASSERT_TRUE(cure);
    EXPECT_EQ(cure->nBeCureID, mate.mID);
}

// Of the game's buffs, 201 has the mark 2 and 601 has 3.
TEST(SkillBuffs, GoToWhoIsMeant) {
    // One bit for each receiver, so that a sum tells exactly who has the mark.
    enum : int { Nobody = 0, Caster = 1, Target = 2, Dog = 4 };
    struct {
        const char* settings;
        int receivers;  // of 201
    } cases[] = {
        {"[type:4;buff:201]", Caster},
        {"[type:4;buff:201;target:1]", Target},
        {"[type:4;buff:201;target:2]", Caster | Target},
        {"[type:4;buff:201;target:3]", Nobody},
        {"[type:4;buff:201;target:4]", Dog},
        {"[type:4;buff:201;target:2;minTargetNum:2]", Nobody},
        {"[type:4;buff:201;target:1;targetBuffFlag:3]", Nobody},
        {"[type:4;buff:601;target:1][type:4;buff:201;target:1;targetBuffFlag:3]", Target},
        {"[type:4;buff:601;target:1][type:4;buff:201;target:2;targetBuffFlag:3]", Nobody},  // the caster decides
        {"[type:4;buff:201;target:2;targetKeepBall:True]", Nobody},
        {"[type:4;buff:201;target:2;targetKeepBall:False]", Caster | Target},
        {"[type:4;buff:101;creatorHPPercentLess:100;creatorHPPercentBuffID:201]", Caster},
        {"[type:4;buff:101;creatorHPPercentLess:99;creatorHPPercentBuffID:201]", Nobody},
        {"[type:4;buff:201;creatorKeepBallBuffID:101]", Caster},
        {"[type:4;buff:9999][type:4;buff:201]", Nobody},
    };
    for (const auto& c : cases) {
        Skirmish fight("2;4", c.settings);
        Obj& dog = fight.match.Follower(fight.hero);
        fight.Cast();
        const auto has = [](const Obj& obj) { return obj.mComBuff->CheckHaveFlag(2); };
        EXPECT_EQ(has(fight.hero) * Caster + has(fight.enemy) * Target + has(dog) * Dog, c.receivers) << c.settings;
    }
}

TEST(SkillBuffs, WithoutTargetsWhatFollowsDoesntCount) {
    Skirmish fight("2;4", "[type:4;buff:601][type:4;buff:101;target:1][type:4;buff:201]");
    // 20000 from the caster, so step 2 finds no one. The block with target:1 then ends the step:
    // the caster has 601 from the block before it, but not 201 from the one after.
    fight.enemy.mComBase->mPosition = {30000, 11000};
    fight.Cast();
    EXPECT_TRUE(fight.hero.mComBuff->CheckHaveFlag(3));
    EXPECT_FALSE(fight.hero.mComBuff->CheckHaveFlag(2));
}

}  // namespace
}  // namespace VoWorld
