/*
 * Checks three buffs that ride on a dash and decide whom it strikes and when: a drag strikes at
 * the end, a scan strikes in passing, and the third ends the dash at the first contact. The bench
 * supplies one dash skill, and each test puts its own row in as buff 900 and places heroes along
 * the way. Begin, Tick and End let a test step in halfway, while Play runs the whole cast. The
 * dash covers 1000 in a tick, from which the expected positions follow.
 */
#include <gmock/gmock.h>

#include "support/cast_bench.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

// A dash of 8000 in 8 ticks, which deals 100 damage. Its buffs are 901 for targets and 902 for the caster.
struct RidingBench : CastBench {
    explicit RidingBench(const std::string& buff, const std::string& more = "")
        : CastBench("10",
                    "[type:2;range:7500;aiRange:0][type:10;speed:20000;buff:900][type:3;dtype:1;damage:100]"
                    "[type:4;buff:901;target:1][type:4;buff:902;target:0]" +
                        more,
                    {"Buff nID=900 " + buff}) {}

    // The ids of the heroes who were shown a hit, each once, in the order of their first one.
    std::vector<uint32_t> Struck() const {
        // The list is searched before each insertion because a hero can be shown more than one
        // hit, and the order of first hits must be kept.
        std::vector<uint32_t> ids;
        for (const FireInfo* event : mViews.Find(VoEventID::ObjView, VoEventType::ViewEffect))
            if (std::ranges::count(ids, event->key.nSrcID) == 0) ids.push_back(event->key.nSrcID);
        return ids;
    }
};

TEST(DashBuffs, ADragTakesEnemiesAlongAndStrikesThemAtTheEnd) {
    RidingBench match("nType=20 Params=range:500");
    match.enemy.mComBase->mPosition = centre + KyVector2(6500, 0);
    const Obj& first = match.EnemyAt({2500, 0});
    const Obj& dying = match.EnemyAt({3500, 0});
    match.Begin();
    match.Tick(4);
    EXPECT_TRUE(first.mComProp->HasFlag(ObjFlagID::SkillForbidden));
    EXPECT_EQ(LostHP(first), 0);
    match.Kill(dying);
    match.End();
    // He is picked up as soon as the hero is 1500 away: after one tick the hero is at 1000 and
    // 7000 of the dash remain. The enemy at 6500 is reached at 5000, with 3000 left.
    EXPECT_EQ(match.OffsetOf(first).x, 2500 + 7000);
    EXPECT_EQ(match.OffsetOf(match.enemy).x, 6500 + 3000) << "only what was left of the dash";
    // Those dragged are struck in the order they were picked up. The one who died on the way is
    // left out.
    EXPECT_THAT(match.Struck(), ElementsAre(first.mID, match.enemy.mID));
    EXPECT_EQ(LostHP(first), 100);
    EXPECT_THAT(BuffsOf(first), ElementsAre(901));
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre());
}

TEST(DashBuffs, ADragThatIsBrokenOffStrikesNobody) {
    RidingBench match("nType=20 Params=range:500");
    match.Begin();
    match.Tick(4);
    // A caster who may no longer use skills loses the dash, and with it the strike that was due at
    // the end.
    match.hero.mComProp->AddFlag(ObjFlagID::SkillForbidden);
    match.Tick(10);
    EXPECT_GT(match.OffsetOf(match.enemy).x, 3000);
    EXPECT_EQ(LostHP(match.enemy), 0);
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre());
}

TEST(DashBuffs, AScanStrikesEachOnceAndRewardsEveryStep) {
    RidingBench match("nType=17 Params=range:0", "[type:1005;fid:3]");
    const Obj& beside = match.EnemyAt({3000, 1});
    const Obj& early = match.EnemyAt({300, 0});  // passed before the buff has started
    match.mate.mComBase->mPosition = centre + KyVector2(5000, 0);
    match.Play();
    EXPECT_THAT((std::array{LostHP(match.enemy), LostHP(beside), LostHP(early), LostHP(match.mate)}),
                ElementsAre(100, 100, 0, 0));
    EXPECT_THAT(BuffsOf(beside), ElementsAre(901));
    // The steps end at 2600, 2900, 3000 and 3300.
    EXPECT_EQ(BuffsOf(match.hero), std::vector<uint32_t>(2 * 4, 902));
    const FireInfo* hit = match.mViews.Find(VoEventID::ObjView, VoEventType::ViewEffect, &beside).front();
    EXPECT_NE(As<ObjCommandViewEffect>(hit->context.get())->nHitResID, 0);
}

TEST(DashBuffs, TheNearestEnemyEndsTheDash) {
    for (const bool meets : {false, true}) {
        RidingBench match("nType=18 Params=range:500;anim:Stab");
        const Obj& behind = match.EnemyAt({3000, 10});
        // After one tick the enemy is still 2000 away, after two only 1000, which ends the dash at
        // 2000. Dashing up meets nobody and takes all 8 ticks.
        EXPECT_EQ(match.Play(meets ? right : up), meets ? 2 : 8);
        EXPECT_EQ(match.OffsetOf(match.hero).x, meets ? 2000 : 0);
        EXPECT_EQ(LostHP(match.enemy), meets ? 100 : 0);
        // He is in reach as well, but 10 to the side and so a little farther than the other one.
        EXPECT_EQ(LostHP(behind), 0);
        EXPECT_EQ(BuffsOf(match.hero), std::vector<uint32_t>(meets, 902));
        const auto commands = match.mViews.Find(VoEventID::ObjView, VoEventType::ObjSkill, &match.hero);
        const auto isStab = [](const FireInfo* event) {
            return As<ObjCommandSkill>(event->context.get())->mNextAnim == "Stab";
        };
        EXPECT_EQ(std::ranges::count_if(commands, isStab), meets);
    }
}

}  // namespace
}  // namespace VoWorld
