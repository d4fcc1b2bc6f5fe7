/*
 * Covers buffs that move heroes or hold a cast in a loop: a teleport, a swap of places, a whirl
 * that pulls enemies in, and a water beam. Each test casts a small skill made of blocks, or adds
 * the buff directly, and compares offsets from the centre, lost health and the number of ticks.
 * The whirl and the beam change the caster's speed while they run and must give it back at the
 * end. A tick is 50 ms, which fixes the number of pulses.
 */
#include <gmock/gmock.h>

#include "support/cast_bench.h"
#include "world/skill/service.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

TEST(TeleportBuff, JumpsOnceButStaysOnThePitch) {
    // The centre lies at z 11000, so 4000 up leads to 15000. A jump of 15000 would end at 26000,
    // off the pitch, and is held at 21400.
    for (const auto& [distance, z] : {std::pair{4000, 15000}, {15000, 21400}}) {
        CastBench match("4", "[type:2;rtype:9;range:20000;aiRange:0][type:4;buff:900]",
                        {"Buff nID=900 nType=15 nExeType=3"});
        match.Play(up, distance);
        EXPECT_EQ(match.hero.mComBase->mPosition.x, centre.x);
        EXPECT_EQ(match.hero.mComBase->mPosition.z, z);
        if (distance == 4000) {
            EXPECT_EQ(match.hero.mComBase->mDirection, up);
        }
        EXPECT_EQ(match.Shown(VoEventType::ObjTeleport, match.hero), 1);
        EXPECT_THAT(BuffsOf(match.hero), ElementsAre());
    }
}

TEST(SwitchPosBuff, SwapsWithACreatorWhoCanMove) {
    enum Creator { Free, Rooted, Dead, Gone };
    for (const Creator creator : {Free, Rooted, Dead, Gone}) {
        CastBench match("24", "", {"Buff nID=900 nType=44 nExeType=1"});
        if (creator == Rooted) match.hero.mComProp->AddFlag(ObjFlagID::MoveForbidden);
        if (creator == Dead) match.hero.mComProp->AddFlag(ObjFlagID::Dead);
        // The enemy owns the buff and the hero is its creator. The id 77 belongs to nobody, which
        // plays a creator who has left. Unless the creator is there, alive and free to move,
        // neither of the two changes place.
        match.enemy.mComBuff->AddNew(900, creator == Gone ? 77 : match.hero.mID);
        match.Tick();
        EXPECT_EQ(match.OffsetOf(match.hero).x, creator == Free ? 3000 : 0) << creator;
        EXPECT_EQ(match.OffsetOf(match.enemy).x, creator == Free ? 0 : 3000) << creator;
        EXPECT_EQ(match.hero.mComBase->mDirection, right);
    }
}

// Each pulse deals 10 damage and gives a 901, so lost health and buffs both count the pulses.
const std::string whirlBlocks =
    "[type:2;range:3000;aiRange:0][type:17;buff:900][type:3;dtype:1;damage:10][type:4;buff:901;target:1]";

TEST(TornadoBuff, PullsAndStrikesForItsTime) {
    struct {
        const char* cells;
        int pulses;
        int32_t pulledTo;
    } cases[] = {
        {"nExeInterval=400 Params=speed:-50;slip:10000", 2, 1000},
        {"nExeInterval=25 Params=speed:-50;slip:0", 40, 3000},  // two in each tick
        {"nExeInterval=0 Params=speed:-50;slip:10000", 0, 3000},
        {"nExeInterval=-1 Params=speed:-50;slip:10000", 0, 3000},
    };
    for (const auto& c : cases) {
        CastBench match("17", whirlBlocks, {std::string("Buff nID=900 nType=21 nTimeLength=1000 ") + c.cells});
        const Obj& touching = match.EnemyAt({0, 1200});
        const Obj& far = match.EnemyAt({0, -4001});
        match.Begin();
        match.Tick();
        EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::MoveSpeed), 2500);
        EXPECT_EQ(match.End(), 20) << c.cells;
        EXPECT_THAT((std::array{LostHP(match.enemy), LostHP(touching), LostHP(far), LostHP(match.mate)}),
                    ElementsAre(10 * c.pulses, 10 * c.pulses, 0, 0));
        EXPECT_EQ(std::ssize(BuffsOf(touching)), c.pulses);
        EXPECT_EQ(match.OffsetOf(match.enemy).x, c.pulledTo) << c.cells;
        // An enemy this close is struck but not pulled, while the one at 3000 is drawn in to 1000.
        EXPECT_EQ(match.OffsetOf(touching).z, 1200);
        EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::MoveSpeed), 5000);
    }
}

// The beam pulses every 4 ticks and costs 40.
struct BeamBench : CastBench {
    explicit BeamBench(int32_t water)
        : CastBench("17",
                    "[type:2;range:6000;width:1000;aiRange:0][type:17;buff:900][type:55;costWater:40;intervale:200;"
                    "minDamage:100;maxDamage:200;minCure:10;maxCure:30;maxTime:500;moveSpeed:-20;damageFX:3;cureFX:11]",
                    {"Buff nID=900 nType=54"}) {
        hero.mComProp->Set(ObjPropID::MaxWater, 1000);
        // The hero starts without water, so adding sets the amount.
        hero.mComProp->Add(ObjPropID::CurWater, water);
    }
};

TEST(WaterColumnBuff, SpraysWhileThereIsWater) {
    struct {
        int32_t water;
        int ticks;
        int32_t left;
        int32_t damage;
    } cases[] = {{39, 1, 39, 0}, {80, 5, 0, 110 + 150}, {100, 9, 20, 110 + 150}, {160, 13, 0, 110 + 150 + 190 + 200}};
    for (const auto& c : cases) {
        BeamBench match(c.water);
        EXPECT_EQ(match.Play(), c.ticks) << c.water;
        EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::CurWater), c.left);
        EXPECT_EQ(LostHP(match.enemy), c.damage);
        EXPECT_EQ(match.OffsetOf(match.enemy).x, 3000);
    }
}

TEST(WaterColumnBuff, HealsMatesAndPushesWetEnemies) {
    BeamBench match(80);
    ObjComProp& prop = *match.hero.mComProp;
    const Obj& inBeam = match.Hero(camp1, centre + KyVector2(2000, 1200));
    match.Ball(centre + KyVector2(4500, -1400));
    // A braced list needs one element type, so as_const turns the other two pointers into const
    // Obj* like the first.
    for (const Obj* hurt : {&inBeam, &std::as_const(match.mate), &std::as_const(match.hero)})
        hurt->mComProp->OnDamage(100, 0);
    match.enemy.mComProp->AddFlag(ObjFlagID::InWaterArea);
    match.Begin();
    match.Tick(4);
    // The first pulse carries an enemy standing in water to the end of the beam at 6000. A dry one
    // stays at 3000, as the test before shows.
    EXPECT_EQ(match.OffsetOf(match.enemy), KyVector2(6000, 0));
    EXPECT_TRUE(prop.HasFlag(ObjFlagID::CantRotate));
    EXPECT_EQ(prop.Get(ObjPropID::MoveSpeed), 4000);
    match.End();
    // Healing climbs like the damage, from 10 to 30: 12 at 50 ms and 20 at 250 ms. The mate
    // outside the beam and the caster himself get nothing.
    EXPECT_THAT((std::array{LostHP(inBeam), LostHP(match.mate), LostHP(match.hero)}),
                ElementsAre(100 - 12 - 20, 100, 100));
    const auto effect = [&](const Obj& obj) {
        return match.mViews.Last<ObjCommandFX>(VoEventID::ObjView, VoEventType::ObjFX, &obj)->nResID;
    };
    EXPECT_EQ(effect(match.enemy), 60121);
    EXPECT_EQ(effect(inBeam), 61011);
    EXPECT_FALSE(prop.HasFlag(ObjFlagID::CantRotate));
    EXPECT_EQ(prop.Get(ObjPropID::MoveSpeed), 5000);
}

TEST(LoopBuffs, EndTheCastIfTheSkillLacksABlock) {
    // The first skill has no block of type 2, the second lacks it too, and the third lacks type
    // 55. Such a cast must end at once instead of looping, and mBulletTimes must stay 0 although
    // 38 follows 17 in the order.
    for (const auto& [buff, blocks] : {std::pair{"nType=21 nTimeLength=1000 Params=speed:0;slip:0", ""},
                                       {"nType=54", "[type:55]"},
                                       {"nType=54", "[type:2;aiRange:0]"}}) {
        CastBench match("17;38", std::string("[type:17;buff:900][type:38]") + blocks,
                        {std::string("Buff nID=900 ") + buff});
        EXPECT_LE(match.Play(), 2) << buff << blocks;
        EXPECT_EQ(match.mBulletTimes, 0);
        EXPECT_THAT(BuffsOf(match.hero), ElementsAre());
    }
}

}  // namespace
}  // namespace VoWorld
