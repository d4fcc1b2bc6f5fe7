/*
 * Gives a hero buffs that silence skills, push cooldowns on, empty stored casts or lengthen
 * ranges, and compares his skill data before and after. The helpers read the live components, so a
 * test copies the old number before it gives a buff. A tick is 50 ms and Give already takes the
 * first one, so a length of 200 ms is over after Give and three more ticks.
 */
#include "world/buff/effects/skills/skill_buffs.h"

#include <gmock/gmock.h>

#include "support/buffed_hero.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

const SSkillCD& OwnSkillCD(const BuffedHero& match) {
    const ObjComSkill& skills = *match.hero.mComSkill;
    return *skills.mCooldown.GetCD(skills.mSkillIDs[SkillType::ActorSkill]);
}

// value() needs a filled slot. Passive has none here, so the last test looks at that slot
// directly.
int32_t NormalRange(const BuffedHero& match, SkillType type) {
    return match.hero.mComProp->mSkillRangeInfo[type].value().nNormalRange;
}

TEST(SkillBuffs, SilenceOneTypeAndGiveWayToTheirLike) {
    BuffedHero match({"Buff nID=901 nType=29 nExeType=3 Params=skillType:0",
                      "Buff nID=902 nType=29 nExeType=3 Params=skillType:3",
                      "Buff nID=903 nType=29 nExeType=3 nTimeLength=200 Params=skillType:0"});
    for (const uint32_t nBuffID : {901, 902, 903})
        match.Give(nBuffID);
    // 903 has pushed out 901, which silences the same skill type. 902 is of the same kind but
    // silences type 3, so it stays, and having no length it still forbids shooting at the end.
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(902, 903));
    match.Cast(match.hero, SkillType::Attack, right);
    EXPECT_FALSE(IsCasting(match.hero));
    match.Tick(3);
    match.Cast(match.hero, SkillType::Attack, right);
    EXPECT_TRUE(IsCasting(match.hero));
    EXPECT_EQ(match.Count(ObjFlagID::ShootForbidden), 1);
}

TEST(SkillBuffs, ChangeHowFarACooldownGetsInASecond) {
    // Give and 19 ticks make 1000 ms, which is what an untouched cooldown gains. Type 53 adds its
    // time once per execution, so three times 2000 gives 7000, and it reads only the key skilltype
    // in lower case. Type 49 changes the pace for ten of the twenty ticks: 50 percent more adds
    // 250, while -150 stops the clock for 500 ms but never turns it back.
    const struct {
        const char* row;
        uint32_t cooled;
    } cases[] = {
        {"nType=53 nExeType=1 Params=skilltype:1;time:2000", 3000},
        {"nType=53 nExeType=2 nExeInterval=100 nExeCount=3 Params=skilltype:1;time:2000", 7000},
        {"nType=53 nExeType=3 Params=skilltype:1;time:2000", 1000},
        {"nType=53 nExeType=1 Params=skillType:1;time:2000", 1000},
        {"nType=49 nExeType=3 nTimeLength=550 Params=skillType:1;speed:50", 1250},
        {"nType=49 nExeType=3 nTimeLength=550 Params=skillType:1;speed:-150", 500},
        {"nType=49 nExeType=3 Params=skillType:0;speed:50", 1000},
    };
    for (const auto& c : cases) {
        BuffedHero match({std::string("Buff nID=900 ") + c.row});
        const uint32_t before = OwnSkillCD(match).nTimePass;
        match.Give(900);
        match.Tick(19);
        EXPECT_EQ(OwnSkillCD(match).nTimePass - before, c.cooled) << c.row;
    }
}

TEST(SkillBuffs, LeaveCooldownsAtTheirPaceAfterAGoal) {
    BuffedHero match({"Buff nID=900 nType=49 nExeType=3 Params=skillType:1;speed:50"});
    match.Give(900);
    // The buff has no length, so only the reset can end it. If its speed outlived the reset, the
    // next tick would gain 75 instead of 50.
    match.mObjManager->Reset();
    const uint32_t before = OwnSkillCD(match).nTimePass;
    match.Tick();
    EXPECT_EQ(OwnSkillCD(match).nTimePass - before, MatchBench::tickTime);
}

TEST(SkillBuffs, EmptyTheStoredCasts) {
    BuffedHero match({"Role nID=1 nActorSkillID=900", "Skill nID=900 nCoolTime=5000 nMaxCount=3 bDefaultCool=True",
                      "Buff nID=900 nType=57 nExeType=1 Params=skilltype:1"});
    // Without a stored cast at the start, the 0 below would prove nothing.
    ASSERT_EQ(OwnSkillCD(match).nCurCount, 1u);
    match.Give(900);
    EXPECT_EQ(OwnSkillCD(match).nCurCount, 0u);
}

TEST(SkillBuffs, TakeBackOnlyTheRangeThatIsStillAdded) {
    BuffedHero match({"Buff nID=901 nType=52 nExeType=3 nTimeLength=200 Params=range:500",
                      "Buff nID=902 nType=52 nExeType=3 Params=skilltype:3;range:500",
                      "Buff nID=903 nType=25 nExeType=1 Params=skill:2000-0-0-0",
                      "Buff nID=904 nType=52 nExeType=1 Params=skilltype:4;range:500"});
    const int32_t attack = NormalRange(match, SkillType::Attack);
    const int32_t shot = NormalRange(match, SkillType::Shoot);
    match.Give(901);
    match.Give(901);
    EXPECT_EQ(NormalRange(match, SkillType::Attack), attack + 1000);
    match.Tick(2);
    EXPECT_EQ(NormalRange(match, SkillType::Attack), attack + 500);
    match.Give(901);
    match.Give(903);
    // The third 901 runs out here, after the swap has set the range anew. Taking its 500 back
    // regardless would leave attack - 500.
    match.Tick(2);
    EXPECT_EQ(NormalRange(match, SkillType::Attack), attack) << "the swap has dropped the addition";

    match.Give(901);
    match.Give(902);
    // Type 4 is the passive slot, which has no range to lengthen, and the buff must not create
    // one.
    match.Give(904);
    EXPECT_EQ(NormalRange(match, SkillType::Shoot), shot + 500);
    EXPECT_FALSE(match.hero.mComProp->mSkillRangeInfo[SkillType::Passive]);
    match.mObjManager->Reset();
    EXPECT_EQ(NormalRange(match, SkillType::Attack), attack);
    EXPECT_EQ(NormalRange(match, SkillType::Shoot), shot);
}

}  // namespace
}  // namespace VoWorld
