/*
 * Checks what a hero's actions do to him over time: walking, resting, being dazed and being dead.
 * The tests give input or damage, tick the match and compare position, flags and the records sent
 * out. Tick counts matter throughout, because a new action first needs a tick to enter. DeathTest
 * adds a killer and a short death time, and also covers how the deaths of a hero and his follower
 * depend on each other.
 */
#include "world/control/hero_actions.h"

#include <gtest/gtest.h>

#include "base/events/camera_records.h"
#include "base/events/view_records.h"
#include "support/match_bench.h"
#include "world/buff/buff_holder.h"
#include "world/control/ai_component.h"

namespace VoWorld {
namespace {

TEST(Heroes, WalkWhileTheyAreToldTo) {
    MatchBench match({.rows = {"Role nID=1 nSpeed=4000"}});
    Obj& hero = match.Hero(1, centre);
    const auto lastCommand = [&] {
        return match.mViews.Last<ObjCommandMove>(VoEventID::ObjView, VoEventType::ObjMove, &hero)->mType;
    };
    match.Tick();
    match.Walk(hero, up);
    match.Tick(6);  // the first one begins
    // 4000 a second is 200 in a tick of 50 ms, and the first of the six ticks only enters the
    // walk: 5 * 200 = 1000.
    EXPECT_EQ(hero.mComBase->mPosition, centre + up * 1000);
    EXPECT_EQ(hero.mComBase->mDirection, up);
    EXPECT_EQ(lastCommand(), OCMoveType::Move);

    hero.mComProp->AddFlag(ObjFlagID::ReverseAction);
    match.Tick(5);
    EXPECT_EQ(hero.mComBase->mPosition, centre);
    match.Stop(hero);
    match.Tick(5);
    EXPECT_EQ(hero.mComBase->mPosition, centre);
    EXPECT_EQ(lastCommand(), OCMoveType::StopMove);

    match.Walk(hero, up);
    // This tick only enters the walk, so he is still at the centre when the flag comes.
    match.Tick();
    hero.mComProp->AddFlag(ObjFlagID::MoveForbidden);
    match.Tick(2);
    match.Walk(hero, up);
    match.Tick(5);
    EXPECT_EQ(hero.mComBase->mPosition, centre);
    EXPECT_FALSE(hero.mComAI->mIsMoving());
}

TEST(Heroes, RestUntilSomethingElseAndAreDazedBesides) {
    MatchBench match;
    Obj& hero = match.Hero(1, centre);
    AIActionManager& actions = hero.mComAI->mActionManager;
    actions.AddAction(actions.NewAction<AIActionIdle>());
    match.Tick(3);
    EXPECT_TRUE(actions.HasAction(AIActionID::Idle));
    actions.AddAction(actions.NewAction<AIActionWeak>());
    match.Walk(hero, up);
    match.Tick(3);
    EXPECT_FALSE(actions.HasAction(AIActionID::Idle));
    EXPECT_NE(hero.mComBase->mPosition, centre);
    // While dazed he moves without facing where the stick points. Once Weak is cleared the same
    // walk turns him up, with no new input.
    EXPECT_NE(hero.mComBase->mDirection, up);
    actions.ClearAction(AIActionID::Weak);
    match.Tick(2);
    EXPECT_EQ(hero.mComBase->mDirection, up);
}

struct DeathTest : ::testing::Test {
    // 500 ms are ten ticks. Kill spends one more to enter the death, so the ten count from its
    // return.
    static constexpr int ticksDown = 500 / MatchBench::tickTime;

    bool IsDead(const Obj& obj) { return obj.mComProp->HasFlag(ObjFlagID::Dead); }
    void Kill(Obj& obj) {
        obj.mComProp->OnDamage(100000, killer.mID);
        match.Tick();
    }

    MatchBench match{{.rows = {"Dungeon nID=1 nDeathTime=500"}, .nLocalID = 1}};
    Obj& hero = match.Hero(1, centre);
    Obj& killer = match.Hero(2, {30000, 20000});
};

TEST_F(DeathTest, KeepsAHeroDownForItsTime) {
    match.Tick();
    match.Walk(hero, up);
    match.Tick(3);
    Kill(hero);
    EXPECT_TRUE(IsDead(hero));
    EXPECT_FALSE(hero.mComAI->mIsMoving());
    const KyVector2 place = hero.mComBase->mPosition;
    match.Walk(hero, up);
    hero.mComProp->OnDamage(1, killer.mID);
    match.Tick(4);
    EXPECT_EQ(hero.mComBase->mPosition, place);
    // Four ticks after Kill: 500 - 4 * 50 = 300.
    EXPECT_EQ(
        match.mViews.Last<SObjCommandPlayerReviveCDContext>(VoEventID::ObjView, VoEventType::PlayerReviveCD, &hero)
            ->nPlayerReviveCD,
        300u);
    EXPECT_EQ(match.mEvents.Last<ObjCommandDeath>(VoEventID::Obj, VoEventType::ObjDeath, &hero)->nKillerID, killer.mID);
    EXPECT_TRUE(match.mViews.Last<SSwitchDragScreenContext>(VoEventID::Camera, VoEventType::SwitchDragScreen)->bStart);

    // With the four above this makes nine ticks, or 450 ms, so he is still down. The tenth brings
    // him back.
    match.Tick(ticksDown - 5);
    EXPECT_TRUE(IsDead(hero));
    match.Tick();
    EXPECT_FALSE(hero.mComProp->IsDead());
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::HP), hero.mComProp->Get(ObjPropID::MaxHP));
    EXPECT_EQ(hero.mComBase->mPosition, KyVector2(4000, 11000)) << "where his side comes back";
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 1) << "covered for a while";
    // The blow he took while down must not count as a second death.
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjDeath, &hero), 1u);
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjRevive, &hero), 1u);
    EXPECT_FALSE(match.mViews.Last<SSwitchDragScreenContext>(VoEventID::Camera, VoEventType::SwitchDragScreen)->bStart);
}

TEST_F(DeathTest, CanBeEndedEarly) {
    match.Tick();
    Kill(hero);
    hero.mComAI->mActionManager.ClearAction(AIActionID::Death);
    match.Tick();
    EXPECT_FALSE(IsDead(hero));
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::HP), hero.mComProp->Get(ObjPropID::MaxHP));
    // Unlike a death that runs its full time, one that is cleared gives no buff.
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 0);
}

TEST_F(DeathTest, InTheLastTickBeforeAGoalEndsWithFullHP) {
    match.Tick();
    // Not by Kill, which would tick: the death must not have entered yet when the reset comes.
    hero.mComProp->OnDamage(100000, killer.mID);
    hero.Reset();
    EXPECT_EQ(LostHP(hero), 0);
    match.Tick(2);
    EXPECT_FALSE(IsDead(hero));
}

TEST_F(DeathTest, ActionsThatNeverEnteredTakeNoFlagsOfOthersAway) {
    const Obj& dog = match.Follower(hero);
    match.Tick();
    const ObjFlagID flags[] = {ObjFlagID::MoveForbidden, ObjFlagID::CantRotate, ObjFlagID::NoRolePush,
                               ObjFlagID::SkillForbidden};
    match.Cast(hero, SkillType::Attack);
    ASSERT_TRUE(IsCasting(hero));
    AIActionManager& actions = hero.mComAI->mActionManager;
    actions.AddAction(actions.NewAction<AIActionWeak>());
    hero.mComProp->OnDamage(100000, killer.mID);
    // No tick has passed, so the actions above are still waiting, yet a reset calls Exit even on
    // those. An Exit that cleared flags it hadn't set itself would take away what others rely on.
    for (const ObjFlagID flag : flags)
        hero.mComProp->AddFlag(flag);
    dog.mComProp->AddFlag(ObjFlagID::DogControl);

    actions.Reset();
    for (const ObjFlagID flag : flags)
        EXPECT_TRUE(hero.mComProp->HasFlag(flag)) << static_cast<int>(flag);
    EXPECT_TRUE(dog.mComProp->HasFlag(ObjFlagID::DogControl));
}

TEST_F(DeathTest, AFollowerWaitsForItsHero) {
    Obj& dog = match.Follower(hero);
    match.Tick();
    Kill(dog);
    EXPECT_EQ(match.mViews.Count(VoEventID::Camera, VoEventType::SwitchDragScreen), 0u);
    match.Tick(ticksDown / 2);
    Kill(hero);
    EXPECT_EQ(match.mViews.Count(VoEventID::Camera, VoEventType::SwitchDragScreen), 1u) << "nobody is left to steer";
    // The dog's own ten ticks are over by now, 5 + 1 + 9 = 15 since it died, but it stays down
    // until its hero is back.
    match.Tick(ticksDown - 1);
    EXPECT_TRUE(IsDead(dog));
    match.Tick(2);
    EXPECT_FALSE(IsDead(hero));
    EXPECT_FALSE(IsDead(dog));
    const ObjComBase& front = *hero.mComBase;
    // It comes back right behind him, at the distance where the two circles just touch.
    EXPECT_EQ(dog.mComBase->mPosition, front.mPosition - front.mDirection * (front.mRadius + dog.mComBase->mRadius));
}

TEST_F(DeathTest, ALivingFollowerGoesFree) {
    Obj& dog = match.Follower(hero);
    match.Tick();
    Kill(hero);
    // The dog is steered for as long as its hero is down, so the camera isn't switched to dragging
    // as it is when both are dead.
    EXPECT_TRUE(dog.mComProp->HasFlag(ObjFlagID::DogControl));
    EXPECT_EQ(match.mViews.Count(VoEventID::Camera, VoEventType::SwitchDragScreen), 0u);
    match.Tick(ticksDown);
    EXPECT_FALSE(dog.mComProp->HasFlag(ObjFlagID::DogControl));
}

}  // namespace
}  // namespace VoWorld
