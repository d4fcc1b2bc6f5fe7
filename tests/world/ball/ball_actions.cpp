/*
 * Checks which action drives a ball at a given time: being carried, flying, resting, being steered
 * or riding on another object. A test calls the ball's component, which changes the state at once,
 * and then ticks, so that the matching action starts or ends. It looks at the ball's action
 * manager, at positions and at the commands sent to the view. The first tick after a direct call
 * often just starts the action, which is why many counts of ticks are one higher than the effect
 * they expect.
 */
#include "world/ball/ball_actions.h"

#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/pitch/areas.h"

namespace VoWorld {
namespace {

// The bench is declared first because the references after it are made by it. The killer stands
// far off, so he can't get a ball by merely being near.
struct BallActionsTest : ::testing::Test {
    bool Does(AIActionID nID, const Obj& obj) { return obj.mComAI->mActionManager.HasAction(nID); }

    MatchBench match;
    Obj& hero = match.Hero(1, centre);
    Obj& killer = match.Hero(2, {30000, 20000});
    Obj& ball = match.Ball({5000, 5000});
};

TEST_F(BallActionsTest, AHeldBallIsCarriedAhead) {
    ball.mComBall->PickUp(hero);
    match.Tick(3);
    EXPECT_EQ(ball.mComBase->mPosition, centre + right * (550 + 350));
    // Three ticks count as two, since the first one starts the carrying.
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::HoldBallTime), 2 * static_cast<int>(MatchBench::tickTime));
    match.Walk(hero, up);
    match.Tick(3);
    EXPECT_EQ(ball.mComBase->mPosition, hero.mComBase->mPosition + up * (550 + 350));

    // The flag takes the ball from him without a shot or a robber. The ball goes over to moving,
    // his holding time returns to 0 and the view is told that the carrying has ended.
    hero.mComProp->AddFlag(ObjFlagID::CantHoldBall);
    match.Tick(3);
    EXPECT_TRUE(Does(AIActionID::BallMove, ball));
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::HoldBallTime), 0);
    const auto* told = match.mViews.Last<ObjCommandBallKeep>(VoEventID::ObjView, VoEventType::BallKeep, &ball);
    EXPECT_FALSE(told->bStart);
}

TEST_F(BallActionsTest, ABallShotAtOnceWasNeverHeld) {
    ball.mComBall->PickUp(hero);
    ball.mComBall->Shoot({.dir = up, .nSpeed = 5000, .nA = -5000});
    match.Tick(3);
    EXPECT_TRUE(Does(AIActionID::BallMove, ball));
    // Carrying is announced when its action starts in a tick. The shot came before that, so the
    // view must not hear of it at all.
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::BallKeep), 0u);
}

TEST_F(BallActionsTest, WhoKillsTheHolderGrabsARealBall) {
    for (const bool isReal : {true, false}) {
        Obj& held = isReal ? ball : match.FakeBall({5000, 5000});
        held.mComBall->PickUp(hero);
        match.Tick(3);
        hero.mComProp->OnDamage(100000, killer.mID);
        match.Tick(3);
        EXPECT_TRUE(Does(AIActionID::BallMove, held));
        // The count is over both rounds. The real ball makes it 1 in the first, and the decoy must
        // leave it there in the second.
        EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjGrabBall, &killer), 1u);
        // Clears what his death has started before he is handed the decoy.
        hero.mComAI->mActionManager.Reset();
    }
}

TEST_F(BallActionsTest, ARobbedBallStaysWithTheRobberWhenItsHolderDiesInThatTick) {
    ball.mComBall->PickUp(hero);
    match.Tick(2);
    hero.mComProp->OnDamage(100000, killer.mID);
    match.Tick();
    // The ball changes hands after the damage was dealt. The dying hero must not let go of a ball
    // that is no longer his, or the robber would lose it.
    ball.mComBall->PickUp(killer);
    match.Tick(2);
    EXPECT_EQ(ball.mComBall->mHolder, &killer);
}

TEST_F(BallActionsTest, AFreeBallIsForgottenAndThenPutBack) {
    match.Client().nBallIdleClearTime = 500;
    match.Client().nBallIdleResetTime = 1000;
    ball.mComBall->PickUp(hero);
    // At 20000 a second the ball loses its 1000 within one tick and comes to rest.
    ball.mComBall->Shoot({.dir = up, .nSpeed = 1000, .nA = -20000});
    ASSERT_TRUE(match.TickUntil([&] { return Does(AIActionID::BallIdle, ball); }));
    match.Tick();
    constexpr int half = 500 / MatchBench::tickTime;
    // Nine of the ten ticks that make up 500, so the last holder is still known here and is
    // forgotten one tick later.
    match.Tick(half - 1);
    // Another rest changes nothing.
    ball.mComAI->mActionManager.AddAction(ball.mComAI->mActionManager.NewAction<AIActionBallIdle>());
    EXPECT_EQ(ball.mComBall->mLastHolderID, hero.mID);
    match.Tick();
    EXPECT_EQ(ball.mComBall->mLastHolderID, 0u);
    // Set by hand to show that putting the ball back clears it.
    ball.mComProp->AddFlag(ObjFlagID::OnGoal);
    match.Tick(half - 1);
    EXPECT_NE(ball.mComBase->mPosition, centre);
    match.Tick();
    EXPECT_EQ(ball.mComBase->mPosition, centre);
    EXPECT_EQ(ball.mComBase->mDirection, up);
    EXPECT_FALSE(ball.mComProp->HasFlag(ObjFlagID::OnGoal));
    EXPECT_FALSE(Does(AIActionID::BallIdle, ball));
}

TEST_F(BallActionsTest, ABallThatIsPutBackKeepsNothingOfTheAreaThatItLayIn) {
    match.Client().nBallIdleResetTime = 1000;
    // Moves the hero away from the centre, where he would otherwise take the ball.
    hero.mComBase->mPosition = {};
    const auto zone = std::make_shared<SceneBuffCollisionInAndOut_Circle>();
    zone->nRadius = 2000;
    zone->Init(0, 0, centre, right, 2500, false, match.mGroundManager.get(), match.DrawSerialNumber());
    match.mGroundManager->AddCollision(zone);
    const auto belt = std::make_shared<BulletCollisionConveyorBelt>();
    belt->nWidth = belt->nHeight = 2000;
    bool isOnBelt = false;
    belt->ObjEnterCallback = [&](uint32_t) { isOnBelt = true; };
    belt->ObjExitCallback = [&](uint32_t) { isOnBelt = false; };
    belt->Init(0, 0, centre, right, 0, false, match.mGroundManager.get(), match.DrawSerialNumber());
    match.mGroundManager->AddCollision(belt);
    // In the first round the ball is put back into the same two areas, in the second it leaves
    // them. The effects have to match the new place in both.
    for (const KyVector2 place : {centre, centre + up * 6000}) {
        zone->SetPosition(place);
        belt->SetPosition(place);
        ball.mComBase->mPosition = place;
        ball.mComBall->Shoot({.dir = up, .nA = -4000});
        match.Tick(5);
        // The shot's own -4000 and the 2500 of the zone add up.
        EXPECT_EQ(ball.mComBall->mAcceleration(), -1500);
        ASSERT_TRUE(
            match.TickUntil([&] { return ball.mComBase->mPosition == centre && !Does(AIActionID::BallIdle, ball); }));
        // At the centre the zone's 2500 remains, counted once, and nothing is left of the shot.
        // Put back from 6000 above, the ball is outside and has neither.
        EXPECT_EQ(ball.mComBall->mAcceleration(), place == centre ? 2500 : 0);
        EXPECT_EQ(isOnBelt, place == centre);
        ball.mComBase->mPosition = {5000, 5000};
        match.Tick();
        EXPECT_EQ(ball.mComBall->mAcceleration(), 0);
    }
}

TEST_F(BallActionsTest, ASteeredBallSlowsDownOnItsWay) {
    ObjComProp& prop = *hero.mComProp;
    prop.Add(ObjPropID::BallControlSpeed, 8000);
    prop.Add(ObjPropID::BallControlRange, 4000);
    ball.mComBase->mPosition = centre + up * 2000;
    ball.mComBall->Control(hero);
    match.Tick(2);
    hero.mComAI->Move(false, up);
    match.Tick();
    // The steering speed shrinks with the distance from the hero. At 2000 of 4000 it is half of
    // 8000, so one tick of 50 moves the ball by 200.
    EXPECT_EQ(ball.mComBase->mPosition, centre + up * 2200) << "half the speed at half the range";
    EXPECT_EQ(hero.mComBase->mDirection, up) << "he watches it";
    prop.AddFlag(ObjFlagID::ReverseAction);
    match.Tick();
    // With the flag the same stick pulls the ball back toward him.
    EXPECT_LT(ball.mComBase->mPosition.z, centre.z + 2200);
    hero.mComAI->Move(true, {});
    const KyVector2 place = ball.mComBase->mPosition;
    match.Tick();
    EXPECT_EQ(ball.mComBase->mPosition, place);
    // Through all of this the stick moved the ball and never the hero himself.
    EXPECT_EQ(hero.mComBase->mPosition, centre);

    ball.mComBall->ClearController();
    match.Tick(2);
    EXPECT_FALSE(Does(AIActionID::BallControl, ball));
    match.Walk(hero, up);
    match.Tick(3);
    EXPECT_NE(hero.mComBase->mPosition, centre) << "the stick is his own again";
}

TEST_F(BallActionsTest, ABallRidesOnAnotherObjectUntilThatIsGone) {
    ball.mComBall->BallFollow(killer);
    match.Tick(2);
    // A riding ball lies at the very place of its carrier, not ahead of him as with a holder.
    EXPECT_EQ(ball.mComBase->mPosition, killer.mComBase->mPosition);
    killer.mInvalid = true;
    match.Tick(2);
    EXPECT_FALSE(Does(AIActionID::BallFollowObj, ball));
}

}  // namespace
}  // namespace VoWorld
