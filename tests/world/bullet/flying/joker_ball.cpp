/*
 * Checks the decoy ball that a skill lays: it explodes when its time is up or when an enemy takes
 * it, and after that it must not act as a ball again. The fixture fires the skill and waits until
 * the caster holds the decoy, so each test begins with a carried one. The tests then let time
 * pass, rob the carrier or kill him, and look at damage, views and the flags of those who held it.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

// The caster has laid a decoy, and carries it.
struct JokerBallTest : testing::Test {
    // If the decoy isn't laid and picked up within ten ticks, the fatal failure here keeps the
    // test body from running.
    void SetUp() override {
        match.Fire();
        ASSERT_EQ(match.mObjManager->GetFakeBallList().size(), 1u);
        decoy = match.mObjManager->GetFakeBallList()[0];
        ASSERT_TRUE(match.TickUntil([this] { return decoy->mComBall->mHolder == &match.mCaster; }, 10));
    }

    AreaBench match{"[type:6;bullet:15;param:7][type:15;range:2000;time:5000][type:7;dtype:1;damage:100]"};
    Obj* decoy = nullptr;
};

TEST_F(JokerBallTest, ExplodesInItsCarriersHandsWhenItsTimeIsUp) {
    match.Tick(5);
    const KyVector2 place = decoy->mComBase->mPosition - centre;
    // The range counts from edge to edge: 2000, the decoy's own radius and the 500 of a hero. One
    // unit more is already outside.
    const auto reach = static_cast<int32_t>(2000 + decoy->mComBase->mRadius + 500);
    const Obj& inside = match.Enemy(place + KyVector2(0, reach));
    const Obj& outside = match.Enemy(place - KyVector2(0, reach + 1));
    match.TickUntil([this] { return decoy->mInvalid; });
    // One digest from the start and one for each tick; 5000 ms are 100 ticks, and those spent on
    // picking the decoy up count.
    EXPECT_EQ(match.mDigests.size(), 1u + 100);
    EXPECT_FALSE(match.mCaster.mComProp->HasFlag(ObjFlagID::HaveBall));
    match.Tick(2);
    EXPECT_EQ(LostHP(inside), 100);
    EXPECT_EQ(LostHP(outside) + LostHP(match.mCaster), 0);
    EXPECT_EQ(match.Shown(VoEventType::OnHit, *decoy), 1u);
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, *decoy), 1u);
}

TEST_F(JokerBallTest, ExplodesOnceAndCantBeTakenAfterwards) {
    Obj& robber = match.Enemy({2500, 0});
    Obj& second = match.Enemy({0, 1500});
    Obj& mate = match.Mate({1200, -1500});
    decoy->mComBall->PickUp(robber);
    EXPECT_TRUE(decoy->mInvalid);

    EXPECT_FALSE(decoy->mComBall->CanSnatch(mate.mID));
    // None of these calls may set it off again: the robber loses 100 once, its end is shown once,
    // and nobody is left with the flag of a ball holder.
    decoy->mComBall->PickUp(second);
    decoy->mComBall->PickUp(mate);
    decoy->mComBall->Disappeared(true);
    match.Tick(3);
    EXPECT_EQ(LostHP(robber), 100);
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, *decoy), 1u);
    for (const Obj* hero : {&match.mCaster, &robber, &second, &mate})
        EXPECT_FALSE(hero->mComProp->HasFlag(ObjFlagID::HaveBall)) << hero->mID;
}

// A decoy that has vanished still hears of the death of the hero who carried it.
TEST_F(JokerBallTest, LeavesItsRobberTheRealBallWhenItsCarrierDies) {
    Obj& robber = match.Enemy({6000, 0});
    match.Tick(2);
    decoy->mComBall->PickUp(robber);
    // The robber now holds a real ball. The death of the decoy's former carrier must not clear his
    // HaveBall flag or take that ball from him.
    Obj& ball = match.Ball(centre + KyVector2(7000, 0));
    ball.mComBall->PickUp(robber);
    match.Kill(match.mCaster);
    match.Tick(3);
    EXPECT_EQ(ball.mComBall->mHolder, &robber);
    EXPECT_EQ(HeldBall(robber), &ball);
    EXPECT_TRUE(robber.mComProp->HasFlag(ObjFlagID::HaveBall));
}

}  // namespace
}  // namespace VoWorld
