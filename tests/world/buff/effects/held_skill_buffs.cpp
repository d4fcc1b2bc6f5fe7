/*
 * Plays skills that go on while the player holds the button: one cuts the enemy at intervals, the
 * other charges a shot. Each test builds a match from the shared rows, casts, ticks and then reads
 * health, buffs, properties and view events. The cast lasts until LetGo, so a test decides itself
 * when it stops. A tick is 50 ms, so an nExeInterval of 500 means a cut in one tick out of ten.
 */
#include "world/buff/effects/held_skill_buffs.h"

#include <gmock/gmock.h>

#include "support/buff_bench.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The rows of a hero whose skill loops with the buff 901 and reaches 3000 far.
std::vector<std::string> HeldSkillRows(const std::string& buff, const std::string& castType) {
    // Each hit leaves one 902 on the enemy, so counting them counts the hits.
    return {"Buff nID=901 " + buff, "Buff nID=902 nType=0 nExeType=3", "Role nID=1 nActorSkillID=900",
            "Skill nID=900 bCanMove=True mOrderList=17 nCastType=" + castType +
                " mSkillParamList=[type:2;rtype:2;range:3000;aiRange:3000;targetType:1][type:17;buff:901]"
                "[type:4;buff:902;target:1][type:1005;fid:3]"};
}

// What the next ticks take from the enemy, hit by hit.
std::vector<int32_t> CutsTaken(BuffBench& match, int ticks) {
    std::vector<int32_t> cuts;
    for (; ticks > 0; --ticks) {
        const int32_t before = LostHP(match.enemy);
        match.Tick();
        // A tick without a loss leaves no entry, and two hits within one tick would be added up to
        // one.
        if (LostHP(match.enemy) > before) cuts.push_back(LostHP(match.enemy) - before);
    }
    return cuts;
}

// The first cut deals 10 percent of the damage and the following ones 110 percent more each time,
// up to damagemax: 100 gives 10, 120 and 230, then 340 is held at 300. With 5 the first cut rounds
// down to 0, so it leaves neither a loss nor a 902. A damagemax below the damage does not lower
// it.
TEST(Cutting, HitsHarderTheLongerItStaysOnAnEnemy) {
    const struct {
        const char* damage;
        std::vector<int32_t> cuts;
    } cases[] = {
        {"damage:100;damagemax:300", {10, 120, 230, 300}},
        {"damage:300;damagemax:100", {300, 300, 300, 300}},
        {"damage:5;damagemax:300", {6, 11, 17}},
    };
    for (const auto& c : cases) {
        BuffBench match(
            HeldSkillRows(std::string("nType=19 nExeInterval=500 Params=speed:0;energy:0;") + c.damage, "1"));
        match.Cast(match.hero, SkillType::ActorSkill);
        EXPECT_EQ(CutsTaken(match, 42), c.cuts) << c.damage;
        EXPECT_EQ(BuffsOf(match.enemy), std::vector<uint32_t>(c.cuts.size(), 902));
    }
}

TEST(Cutting, SlowsAndTurnsItsOwnerAndStartsOverAfterLosingTheEnemy) {
    BuffBench match(HeldSkillRows("nType=19 nExeInterval=500 Params=speed:-30;energy:7;damage:100;damagemax:900", "1"));
    const auto targets = [&] {
        return match.mViews.Last<ObjCommandSkill>(VoEventID::ObjView, VoEventType::ObjSkill, &match.hero)->nTargetList;
    };
    // He is hit at 3900 and missed at 4100 further down, so the reach goes beyond the 3000 of the
    // row.
    match.enemy.mComBase->mPosition = centre + KyVector2(0, 3900);
    match.Cast(match.hero, SkillType::ActorSkill);
    EXPECT_THAT(CutsTaken(match, 17), ElementsAre(10, 120));
    EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::MoveSpeed), 3500);
    EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::Energy), 14);
    EXPECT_EQ(match.hero.mComBase->mDirection, up);
    EXPECT_THAT(targets(), ElementsAre(match.enemy.mID));

    match.enemy.mComBase->mPosition.z += 200;
    EXPECT_THAT(CutsTaken(match, 20), IsEmpty());
    EXPECT_THAT(targets(), IsEmpty());
    match.enemy.mComBase->mPosition.z -= 200;
    // The count resumes with one step of 110, neither with the 10 of a fresh cast nor with 230.
    EXPECT_THAT(CutsTaken(match, 12), ElementsAre(110));

    match.LetGo(SkillType::ActorSkill);
    match.Tick(2);
    EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::MoveSpeed), 5000);
}

TEST(Cutting, CutsOnAtFullSpeedIfOnlyTheBuffIsEnded) {
    BuffBench match(HeldSkillRows("nType=19 nExeInterval=500 Params=speed:-30;energy:0;damage:100;damagemax:900", "1"));
    match.Cast(match.hero, SkillType::ActorSkill);
    EXPECT_THAT(CutsTaken(match, 17), ElementsAre(10, 120));
    ObjComBuff& buffs = *match.hero.mComBuff;
    // The slow-down ends with the buff, but the cuts and their count go on with the cast, so the
    // next one is the third, 230.
    buffs.RemoveBuff(buffs.m_BuffList.back()->mSerialNumber);
    EXPECT_THAT(CutsTaken(match, 12), ElementsAre(230));
    EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::MoveSpeed), 5000);
}

TEST(ChargeShoot, ChargesAndFacesTheTargetUntilThePlayerLetsGo) {
    BuffBench match(HeldSkillRows("nType=24 nExeType=3 Params=maxTime:800", "2"));
    const int32_t& power = match.hero.mComSkill->mCast.mChargePower;
    match.Cast(match.hero, SkillType::ActorSkill);
    ASSERT_TRUE(match.TickUntil([&] { return power > 0; }));
    match.Tick(3);
    // Power is the held share of maxTime in thousandths: the first charged tick and three more
    // make 200 of 800 ms, so 250. It stops at 1000.
    EXPECT_EQ(power, 250);

    match.enemy.mComBase->mPosition = centre + KyVector2(0, -3000);
    match.Hero(camp2, centre + KyVector2(0, 2000));
    match.Tick(30);
    EXPECT_EQ(power, 1000);
    EXPECT_EQ(match.hero.mComBase->mDirection, down) << "he keeps his target, although another is nearer";
    match.Kill(match.enemy);
    match.Tick(3);
    EXPECT_EQ(match.hero.mComBase->mDirection, up);

    match.LetGo(SkillType::ActorSkill);
    match.Tick(2);
    EXPECT_FALSE(IsCasting(match.hero));
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::SetAnimSpeed, &match.hero), 1u);
}

}  // namespace
}  // namespace VoWorld
