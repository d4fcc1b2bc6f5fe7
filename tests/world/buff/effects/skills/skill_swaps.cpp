/*
 * Checks buffs that put other skills into a hero's slots for a time, while he is without the ball,
 * as a switch, or for one extra attack. Start builds a match around the one buff under test, which
 * has the id 900, and Give then starts it. Skills tells what the slots hold now, while the hero's
 * buff list tells what was really cast, in order. Start has to come first, because the match is
 * empty until then.
 */
#include "world/buff/effects/skills/skill_swaps.h"

#include <gmock/gmock.h>

#include "base/settings.h"
#include "scheme/play/skills.h"
#include "support/buffed_hero.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The hero's own skills are 901 to 904, and 911 to 914 can replace them. Each cast gives him
// the buff of the skill's id, which stays, so his buffs tell what he has cast.
struct SkillSwaps : testing::Test {
    // The transform test changes the global settings, which outlive a single test, so they are
    // released after each one.
    ~SkillSwaps() override { GlobalConfig::Instance().Release(); }

    void Start(const std::string& buff) {
        std::vector<std::string> rows{"Role nID=1 nAttackID=901 nActorSkillID=902 nUltimateID=903 nShootID=904",
                                      "Buff nID=900 " + buff};
        for (const std::string id : {"901", "902", "903", "904", "911", "912", "913", "914"}) {
            rows.push_back("Skill nID=" + id + " mOrderList=4 mSkillParamList=[type:4;target:0;buff:" + id + "]");
            rows.push_back("Buff nID=" + id + " nExeType=3");
        }
        // emplace destroys the match before it builds the next, so a test may call Start again in
        // a loop.
        match.emplace(rows);
    }
    std::vector<uint32_t> Skills() const {
        std::vector<uint32_t> ids;
        // Empty slots are left out, so an index into the result is a skill type only as long as no
        // earlier slot is empty.
        for (const SScpSkill* scp : match->hero.mComSkill->mScps)
            if (scp) ids.push_back(scp->nID);
        return ids;
    }
    // Casts a skill, and returns in the tick in which it ends.
    void Cast(SkillType type) {
        match->Cast(match->hero, type, right);
        ASSERT_TRUE(match->TickUntil([this] { return !IsCasting(match->hero); }));
    }

    const std::vector<uint32_t> own{901, 902, 903, 904};
    std::optional<BuffedHero> match;
};

TEST_F(SkillSwaps, LastUntilTheirTimeOrASecondOne) {
    // A 0 in the list keeps the slot's own skill, so only the attack and the ultimate change here.
    Start("nType=25 nExeType=3 nTimeLength=150 Params=skill:911-0-913-0");
    match->Give(900);
    EXPECT_THAT(Skills(), ElementsAre(911, 902, 913, 904));
    match->Tick(2);
    EXPECT_EQ(Skills(), own);

    match->Give(900);
    // The second one ends the first and isn't taken on itself, so the hero is left with his own
    // skills and no buff.
    EXPECT_FALSE(match->Give(900));
    EXPECT_EQ(Skills(), own);
    EXPECT_THAT(BuffsOf(match->hero), IsEmpty());
}

TEST_F(SkillSwaps, AHaloRestsWhileItsOwnerHasTheBall) {
    Start("nType=26 nExeType=3 nTimeLength=50 Params=skill:0-912-0-914");
    match->Give(900);
    // The length of 50 ms doesn't limit the halo: in the third round, six ticks after Give, the
    // swap is back. The reset below then comes while skills are swapped.
    for (const bool hasBall : {false, true, false}) {
        match->hero.mComProp->SetHaveBallFlag(hasBall);
        match->Tick(2);
        EXPECT_EQ(Skills(), (hasBall ? own : std::vector<uint32_t>{901, 912, 903, 914}));
    }
    match->mObjManager->Reset();
    EXPECT_EQ(Skills(), own);
}

TEST_F(SkillSwaps, ATransformIsSwitchedOnAndOff) {
    GlobalConfig::Instance().FXQualityGood = false;
    // A transform lists three skills, for attack, ultimate and shot, so the actor skill 902 stays
    // in its slot.
    Start("nType=14 nExeType=1 Params=anim:Stand-Fall-Reel;skill:911-913-914;damage:40;shoot:2000");
    const int32_t damage = match->Get(ObjPropID::Damage);
    const int32_t shoot = match->Get(ObjPropID::ShootSpeed);
    const auto anims = [this] { return *match->Shown<ObjCommandSetAnim>(VoEventType::SetAnims); };
    // Damage and shoot speed were read once before the loop, so anything that the first ending
    // left behind would also spoil the second round.
    for (const bool isEndedByGoal : {false, true}) {
        EXPECT_TRUE(match->Give(900));
        match->Tick(20);
        EXPECT_THAT(Skills(), ElementsAre(911, 902, 913, 914));
        EXPECT_EQ(match->Count(ObjFlagID::MoveForbidden), 1);
        EXPECT_EQ(match->Get(ObjPropID::Damage), damage + 40);
        EXPECT_EQ(match->Get(ObjPropID::ShootSpeed), shoot + 2000);
        EXPECT_EQ(anims().szIdle + anims().szDeath + anims().szDizzy, "StandFallReel");

        if (isEndedByGoal)
            match->mObjManager->Reset();
        else
            match->Give(900);
        EXPECT_EQ(Skills(), own);
        EXPECT_EQ(match->Count(ObjFlagID::MoveForbidden), 0);
        EXPECT_EQ(match->Get(ObjPropID::Damage), damage);
        EXPECT_EQ(match->Get(ObjPropID::ShootSpeed), shoot);
        EXPECT_TRUE(anims().bReset);
    }
}

TEST_F(SkillSwaps, EverySecondAttackIsFollowedByAnother) {
    Start("nType=37 nExeType=3 Params=count:2;skill:911-0-0-0");
    match->Give(900);
    using enum SkillTypes::Value;
    for (const SkillType type : {Attack, ActorSkill, Attack, Attack, Attack}) {
        Cast(type);
        match->Tick(10);
    }
    // The actor skill 902 between the first two attacks neither counts as an attack nor starts the
    // count again. 911 therefore follows the second and the fourth 901, and the ten ticks after
    // each cast give it time to finish.
    EXPECT_THAT(BuffsOf(match->hero), ElementsAre(900, 901, 902, 901, 911, 901, 901, 911));
    EXPECT_EQ(Skills(), own);
}

TEST_F(SkillSwaps, TheExtraAttackNeverRunsBesideAnotherCast) {
    const struct {
        SkillType next;
        std::vector<uint32_t> buffs;
        // The id in the attack slot at the end. After an actor skill it is still 911: the extra
        // attack was not cast, but its swap has stayed.
        uint32_t attack;
    } cases[] = {{SkillType::Attack, {900, 901, 911}, 901}, {SkillType::ActorSkill, {900, 901, 902}, 911}};
    for (const auto& c : cases) {
        Start("nType=37 nExeType=3 Params=skill:911-0-0-0");
        match->Give(900);
        // Without a count each attack is followed by another. Cast returns in the tick in which
        // the attack ends, so the next cast is asked for just when the extra one is due.
        Cast(SkillType::Attack);
        Cast(c.next);
        match->Tick(10);
        EXPECT_EQ(BuffsOf(match->hero), c.buffs);
        EXPECT_EQ(Skills()[SkillType::Attack], c.attack);
    }
}

}  // namespace
}  // namespace VoWorld
