/*
 * Checks where a hero's input goes: nowhere before his first tick, to himself in normal play, and
 * to his follower while he steers it or is dead. The fixture puts the local player's hero and a
 * follower into one match. The tests send input to the hero alone and look at which of the two
 * moves or casts. The skill buttons after a restart and the recovery out of combat are covered
 * too.
 */
#include "world/control/hero_states.h"

#include <gmock/gmock.h>

#include <algorithm>

#include "support/match_bench.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"
#include "world/control/hero_actions.h"

namespace VoWorld {
namespace {

struct HeroStatesTest : ::testing::Test {
    auto Resets() {
        // The entries are pairs, and the projection compares only their first part, the name of
        // the call.
        return std::ranges::count(match.mFreshUI, "ResetMoveData", &decltype(match.mFreshUI)::value_type::first);
    }

    MatchBench match{
        {.rows = {"Skill nID=1100 bDefaultCool=True", "Skill nID=1000 mOrderList=38;38",
                  "Skill nID=1300 bIsBallSkill=False mOrderList=38;38", "Dungeon nID=1 nOffWarTime=500 nOffWarBuff=4"},
         .nLocalID = 1}};
    Obj& hero = match.Hero(1, centre);
    Obj& follower = match.Follower(hero, ObjComType::Follow, 1);
};

TEST_F(HeroStatesTest, IgnoresInputBeforeItsFirstTick) {
    hero.mComAI->Move(false, up);
    EXPECT_FALSE(hero.mComAI->mIsMoving()) << "nobody listens yet";
    match.Tick();
    hero.mComAI->Move(true, {});
    EXPECT_FALSE(hero.mComAI->mIsMoving());
    hero.mComAI->Move(false, up);
    EXPECT_EQ(hero.mComAI->mActionManager.GetAction<AIActionMove>()->m_MoveDir, up);
}

TEST_F(HeroStatesTest, WhoSteersAFollowerStandsStill) {
    match.Tick();
    match.Walk(hero, up);
    hero.mComProp->AddFlag(ObjFlagID::DogControl);
    match.Tick(2);
    EXPECT_EQ(Resets(), 1);
    const KyVector2 place = hero.mComBase->mPosition;
    const KyVector2 start = follower.mComBase->mPosition;
    match.Walk(hero, up);
    match.Tick(3);
    EXPECT_EQ(hero.mComBase->mPosition, place);
    EXPECT_GT(follower.mComBase->mPosition.z, start.z);

    match.Cast(hero, SkillType::Attack);
    EXPECT_FALSE(IsCasting(hero));
    match.Cast(hero, SkillType::Shoot);
    EXPECT_FALSE(IsCasting(hero));
    EXPECT_TRUE(IsCasting(follower));
    // Shoot went to the follower, but this skill stays the hero's own even while he steers.
    match.Cast(hero, SkillType::ActorSkill);
    EXPECT_TRUE(IsCasting(hero));
    match.Tick(5);

    hero.mComProp->DelFlag(ObjFlagID::DogControl);
    match.Tick();
    match.Cast(hero, SkillType::Attack);
    EXPECT_TRUE(IsCasting(hero));
}

TEST_F(HeroStatesTest, ARestartLightsTheButtonsOfWhoSteersAFollower) {
    match.Tick();
    hero.mComProp->AddFlag(ObjFlagID::DogControl);
    match.Tick();
    // Drops what the steering itself sent, so that only the restart can have lit the buttons.
    match.mFreshUI.clear();
    match.Restart();
    for (const int32_t type : {SkillType::Attack, SkillType::Ultimate})
        EXPECT_THAT(match.mFreshUI, testing::Contains(testing::Pair(
                                        "SetSkillFlag", testing::ElementsAre(std::vector<int32_t>{type, false}))));
}

TEST_F(HeroStatesTest, ADeadHeroSteersHisFollower) {
    match.Tick();
    hero.mComProp->OnDamage(100000, 0);
    match.Tick(2);
    follower.mComProp->DelFlag(ObjFlagID::DogControl);  // as if it were one that listens
    match.Tick();
    const KyVector2 start = follower.mComBase->mPosition;
    match.Walk(hero, up);
    match.Tick(3);
    EXPECT_GT(follower.mComBase->mPosition.z, start.z);
}

TEST_F(HeroStatesTest, HeroesRecoverOutOfCombat) {
    const auto isHealed = [&] { return hero.mComBuff->nBuffCount() == 1; };
    match.Tick();
    // The second round shows that a hit starts the wait anew. No buff comes within 25 ticks of
    // either hit, and it is there 30 after the second at the latest. Counted from the first hit
    // alone, it would have come during the second round.
    for (int hit = 0; hit < 2; ++hit) {
        hero.mComProp->OnDamage(500, 0);
        EXPECT_FALSE(match.TickUntil(isHealed, 25)) << "each hit keeps him in combat";
    }
    EXPECT_TRUE(match.TickUntil(isHealed, 5));
}

}  // namespace
}  // namespace VoWorld
