/*
 * Plays through what happens when heroes pick up decoys and the real ball in different orders. The
 * tests call PickUp and OnGoal directly instead of walking there, then compare the heroes' BallID
 * and flags with the state of the balls. A spent decoy is marked mInvalid at once, but leaves the
 * manager's list only with a tick.
 */
#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/ball.h"

namespace VoWorld {
namespace {

class Decoys : public testing::Test {
protected:
    static void PickUp(Obj& ball, Obj& hero) { ball.mComBall->PickUp(hero); }
    static uint32_t BallOf(const Obj& hero) { return static_cast<uint32_t>(hero.mComProp->Get(ObjPropID::BallID)); }

    MatchBench match;
    Obj& hero = match.Hero(1, {10000, 11000});
    Obj& enemy = match.Hero(2, {30000, 11000});
    Obj& ball = match.Ball({18000, 18000});
    Obj& decoy = match.FakeBall({18000, 3000});
};

TEST_F(Decoys, AreCarriedByTheirSideAndVanishInEnemyHands) {
    match.Tick();
    PickUp(decoy, hero);
    EXPECT_EQ(BallOf(hero), decoy.mID);
    EXPECT_TRUE(hero.mComProp->HasFlag(ObjFlagID::IsFakeBall));
    PickUp(decoy, enemy);
    EXPECT_EQ(BallOf(hero), 0u);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::IsFakeBall));
    // The enemy gets nothing in his hands: his touch uses the decoy up.
    EXPECT_EQ(BallOf(enemy), 0u);
    EXPECT_TRUE(decoy.mInvalid);
    EXPECT_TRUE(match.mPickUps.empty()) << "decoys don't count";
    match.Tick();
    EXPECT_TRUE(match.mObjManager->GetFakeBallList().empty());
}

TEST_F(Decoys, NobodyHoldsTwoBalls) {
    Obj& other = match.FakeBall({18000, 3000});
    match.Tick();
    PickUp(decoy, hero);
    PickUp(other, hero);
    EXPECT_EQ(BallOf(hero), other.mID);
    EXPECT_TRUE(decoy.mInvalid) << "one decoy ends another";

    // The real ball pushes a decoy out of the hands without ending it, so other can be picked up
    // again below.
    PickUp(ball, hero);
    EXPECT_EQ(BallOf(hero), ball.mID);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::IsFakeBall));
    EXPECT_FALSE(other.mInvalid);
    EXPECT_GT(other.mComBall->mSpeed, 0) << "dropped, but in play";

    PickUp(other, hero);
    EXPECT_EQ(BallOf(hero), ball.mID) << "the real one stays";
    EXPECT_TRUE(other.mInvalid);
}

TEST_F(Decoys, NeverScore) {
    match.Tick();
    PickUp(decoy, hero);
    EXPECT_FALSE(decoy.mComBall->OnGoal(TeamType::Away));
    EXPECT_TRUE(decoy.mInvalid);
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::BallShot), 0u);
}

}  // namespace
}  // namespace VoWorld
