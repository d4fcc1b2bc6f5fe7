/*
 * Tests buffs that wait for damage or deal it: a shorter cooldown after a hit, a shield that
 * answers with bullets, buffs handed out once enough damage has come from the creator, and a
 * suicide. The tests strike directly through BuffSkillDamage::Hit or OnDamage, without casting a
 * skill, and name the attacker by his id. Effects are read a few ticks later from cooldowns,
 * health, buff lists and the death event.
 */
#include "world/buff/effects/reactive_buffs.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/buff_bench.h"
#include "world/hero/damage.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

TEST(DamageReduceCD, ShortensACooldownOnceForTheRightHit) {
    BuffBench match({"Buff nID=901 nType=9 nExeType=3 Params=type:1;dtype:1;rtime:2000"});
    const auto passed = [](const Obj& hero) {
        return hero.mComSkill->mCooldown.GetCD(hero.mComSkill->mSkillIDs[SkillType::ActorSkill])->nTimePass;
    };
    const auto gainAfter = [&](const Obj& attacker, SkillDamageType type) {
        // Two hits in a row show that the buff works once: the gain is 2000, not 4000.
        for (int i = 0; i < 2; ++i)
            BuffSkillDamage::Hit(match.enemy, {.nCreatorID = attacker.mID, .nDamageType = type, .nDamage = 1});
        match.Tick(3);
        // The mate's cooldown runs on by the same ticks, so the difference leaves only what the
        // buff has added.
        return passed(match.hero) - passed(match.mate);
    };
    match.hero.mComBuff->AddNew(901, 0);
    EXPECT_EQ(gainAfter(match.hero, SkillDamageType::Attack), 0u);
    EXPECT_EQ(gainAfter(match.mate, SkillDamageType::Skill), 0u);
    EXPECT_EQ(gainAfter(match.hero, SkillDamageType::Skill), 2000u);
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
}

TEST(VertigoShield, AnswersEachHitWithABullet) {
    BuffBench match({"Buff nID=901 nType=11 nExeType=3 Params=bspeed:10000;bradius:100;bid:7;beid:8;buff:902",
                     "Buff nID=902 nType=0 nExeType=3"});
    match.hero.mComBuff->AddNew(901, 0);
    for (int i = 0; i < 3; ++i)
        BuffSkillDamage::Hit(match.hero, {.nCreatorID = match.enemy.mID, .nDamage = 100});
    // A bullet flies 500 in a tick, so 2500 after five ticks does not yet reach the enemy, but the
    // next five bring it there. Each hit gets its own bullet, which carries the buff and no
    // damage.
    match.Tick(5);
    EXPECT_THAT(BuffsOf(match.enemy), IsEmpty()) << "the bullets are still on their way";
    match.Tick(5);
    EXPECT_THAT(BuffsOf(match.enemy), ElementsAre(902, 902, 902));
    EXPECT_EQ(LostHP(match.hero), 0);
    EXPECT_EQ(LostHP(match.enemy), 0);
}

TEST(DmgMaxAddBuff, CountsOnlyItsCreatorsDamage) {
    BuffBench match({"Buff nID=901 nType=28 nExeType=3 GroupIDs=5 Params=damage:500;buffs:902-999-902",
                     "Buff nID=902 nType=0 nExeType=3 GroupConfig=[5;2]"});
    const auto buffsAfter = [&](int32_t damage, const Obj& attacker) {
        match.hero.mComProp->OnDamage(damage, attacker.mID);
        match.Tick(2);
        return BuffsOf(match.hero);
    };
    match.hero.mComBuff->AddNew(901, match.enemy.mID);
    match.Tick();
    // The enemy's 300 stay below 500. The mate's 600 would be enough alone but do not count, and
    // the enemy's next 200 reach exactly 500, which suffices. The 901 then gives way to two 902;
    // the 999 in between has no row and is passed over.
    EXPECT_THAT(buffsAfter(300, match.enemy), ElementsAre(901));
    EXPECT_THAT(buffsAfter(600, match.mate), ElementsAre(901));
    EXPECT_THAT(buffsAfter(200, match.enemy), ElementsAre(902, 902));
    EXPECT_EQ(match.hero.mComBuff->m_BuffList[0]->mCreatorID, match.enemy.mID);
}

TEST(Suicide, GivesBuffsToEnemiesAndKillsUnlessTheOwnerIsProtected) {
    const struct {
        const char* armour;
        bool isInvincible;
        int32_t lost;
    } cases[] = {{"0", false, 2000}, {"0", true, 0}, {"-100", false, 1}, {"-50", false, 2000}, {"4195", false, 2000}};
    for (const auto& c : cases) {
        BuffBench match({"Buff nID=901 nType=60 nExeType=1 Params=range:4000;buffIDs:902",
                         "Buff nID=902 nType=0 nExeType=3",
                         std::string("Buff nID=903 nType=55 nExeType=3 Params=percent:") + c.armour});
        if (c.isInvincible) match.hero.mComProp->AddFlag(ObjFlagID::Invincible);
        // The armour has to be on him before the suicide strikes.
        match.hero.mComBuff->AddNew(903, 0);
        match.hero.mComBuff->AddNew(901, match.hero.mID);
        match.Tick(2);
        EXPECT_EQ(LostHP(match.hero), c.lost) << c.armour;
        // The enemy gets his buff even if the owner survives.
        EXPECT_THAT(BuffsOf(match.enemy), ElementsAre(902));
        EXPECT_THAT(BuffsOf(match.mate), IsEmpty());
        const auto* death = match.mEvents.Last<ObjCommandDeath>(VoEventID::Obj, VoEventType::ObjDeath);
        // The death names no killer, although the hero created the buff himself.
        EXPECT_EQ(death && death->nKillerID == 0, c.lost == 2000) << c.armour;
    }
}

}  // namespace
}  // namespace VoWorld
