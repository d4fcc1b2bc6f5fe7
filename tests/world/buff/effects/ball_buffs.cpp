/*
 * Checks the buffs that tie a hero to a ball: those he has while holding it, and those that rob
 * him of it, make him drop it or pass it on. Balls change hands through PickUp, Shoot or a buff.
 * The tests then tick the match and look at the holder, the hero's speed and his remaining buffs.
 * Several of them pair a plain case with one in which a protection or a missing creator changes
 * the outcome.
 */
#include "world/buff/effects/ball_buffs.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/buff_bench.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

// His speed as it changes over the ticks.
std::vector<int32_t> Speeds(MatchBench& match, const Obj& hero, int ticks) {
    // Begins with the speed before the first tick and then adds changes only. The result shows the
    // steps in their order, but not how long each one lasted.
    std::vector<int32_t> speeds{hero.mComProp->Get(ObjPropID::MoveSpeed)};
    for (; ticks > 0; --ticks) {
        match.Tick();
        const int32_t speed = hero.mComProp->Get(ObjPropID::MoveSpeed);
        if (speed != speeds.back()) speeds.push_back(speed);
    }
    return speeds;
}

TEST(BallKeep, SlowsTheHolderUntilHeLosesTheBall) {
    // A step takes 10 percent of 5000, which is 500. Another step follows as long as the sum is
    // below the maximum, so the last one may go beyond it: with 25 the sums are 10, 20 and 30,
    // which leaves 3500, while 20 is met exactly and leaves 4000. A step or an interval of 0
    // switches the slowdown off.
    const struct {
        const char* slowdown;
        std::vector<int32_t> speeds;
    } cases[] = {
        {"nHoldSpeedSub=10 nHoldSpeedSubMax=25 nHoldSpeedSubInterval=200", {5000, 4500, 4000, 3500}},
        {"nHoldSpeedSub=10 nHoldSpeedSubMax=20 nHoldSpeedSubInterval=200", {5000, 4500, 4000}},
        {"nHoldSpeedSub=0 nHoldSpeedSubMax=25 nHoldSpeedSubInterval=200", {5000}},
        {"nHoldSpeedSub=10 nHoldSpeedSubMax=25 nHoldSpeedSubInterval=0", {5000}},
    };
    for (const auto& c : cases) {
        MatchBench match({.rows = {std::string("Role nID=1 nSpeed=5000 nKeepBallBuffID=6 ") + c.slowdown}});
        Obj& hero = match.Hero(1, centre);
        Obj& ball = match.Ball(centre);
        ball.mComBall->PickUp(hero);
        EXPECT_EQ(Speeds(match, hero, 30), c.speeds) << c.slowdown;
        // The shot takes the ball from the hero, and one tick later the whole slowdown must be
        // given back at once, not step by step.
        ball.mComBall->Shoot({.dir = right, .nSpeed = 30000, .nA = -100});
        match.Tick();
        EXPECT_EQ(hero.mComProp->Get(ObjPropID::MoveSpeed), 5000) << c.slowdown;
        EXPECT_EQ(hero.mComBuff->nBuffCount(), 0);
    }
}

TEST(BallKeep, BringsFurtherBuffsAndShowsTheHold) {
    MatchBench match({.rows = {"Buff nID=901 nType=10 Params=buff:902-903", "Buff nID=902 nType=0 nExeType=3",
                               "Buff nID=903 nType=0 nExeType=3", "Role nID=1 nKeepBallBuffID=901"}});
    Obj& hero = match.Hero(1, centre);
    Obj& ball = match.Ball(centre);
    ball.mComBall->PickUp(hero);
    match.Tick(2);
    // The hold buff itself and the two it brings.
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 3);
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjUnStealth, &hero), 1u);
    const auto* hold = match.mViews.Last<SHoldBallContext>(VoEventID::ObjView, VoEventType::HoldBall, &hero);
    ASSERT_TRUE(hold);
    EXPECT_TRUE(hold->bIsHold);
    EXPECT_EQ(hold->nBallID, ball.mID);

    ball.mComBall->Shoot({.dir = right, .nSpeed = 30000, .nA = -100});
    match.Tick(2);
    // 902 and 903 have no time limit of their own, so they can go only because the buff that
    // brought them takes them along.
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 0);
    EXPECT_FALSE(match.mViews.Last<SHoldBallContext>(VoEventID::ObjView, VoEventType::HoldBall, &hero)->bIsHold);
}

TEST(BallKeep, ADecoyIsNoBurden) {
    MatchBench match(
        {.rows = {"Role nID=1 nSpeed=5000 nHoldSpeedSub=10 nHoldSpeedSubMax=25 nHoldSpeedSubInterval=200"}});
    Obj& hero = match.Hero(1, centre);
    Obj& decoy = match.FakeBall(centre);
    match.Tick();
    decoy.mComBall->PickUp(hero);
    EXPECT_THAT(Speeds(match, hero, 30), ElementsAre(5000));
    // Holding a decoy does bring a buff, but one that leaves the speed alone.
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 1);
    // The decoy vanishes while it is held, which has to end the hold just as a shot does.
    decoy.mComBall->Disappeared(true);
    match.Tick();
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 0);
}

TEST(RobBall, HandsTheBallToACreatorWhoMayTakeIt) {
    const struct {
        const char* name;
        // Changes one condition after the hero has got the ball. The tick that follows lets it
        // take effect before the robbing buff arrives.
        void (*prepare)(BuffBench&);
        bool isRobbed;
    } cases[] = {
        {"plain", [](BuffBench&) {}, true},
        {"dead", [](BuffBench& match) { match.Kill(match.enemy); }, false},
        {"gone", [](BuffBench& match) { match.enemy.mInvalid = true; }, false},
        {"can't hold", [](BuffBench& match) { match.enemy.mComProp->AddFlag(ObjFlagID::CantHoldBall); }, false},
        {"protected", [](BuffBench& match) { match.hero.mComBuff->AddNew(902, 0); }, false},
    };
    for (const auto& c : cases) {
        BuffBench match({"Buff nID=901 nType=39 nExeType=1", "Buff nID=902 nType=46 nExeType=3"});
        const Obj& ball = match.BallOf(match.hero);
        c.prepare(match);
        match.Tick();
        // The creator, here the enemy, is the one who is to receive the ball.
        match.hero.mComBuff->AddNew(901, match.enemy.mID);
        match.Tick();
        EXPECT_EQ(ball.mComBall->mHolder, c.isRobbed ? &match.enemy : &match.hero) << c.name;
        // The flag must move together with the ball, or a hero without one would still count as
        // its holder.
        EXPECT_EQ(match.hero.mComProp->HasFlag(ObjFlagID::HaveBall), !c.isRobbed) << c.name;
    }
}

TEST(DropBall, TheKeepersKindSparesAProtectedHolder) {
    const struct {
        const char* type;
        int ticksHeld;
        bool isDropped;
    } cases[] = {{"40", 0, true}, {"59", 0, false}, {"59", 20, true}};
    for (const auto& c : cases) {
        BuffBench match({std::string("Buff nID=901 nExeType=1 Params=speed:6000;speedA:2000 nType=") + c.type,
                         "Role nID=1 nHoldInvincible=900"});
        const ObjComBall& ball = *match.BallOf(match.hero).mComBall;
        match.Tick(c.ticksHeld);
        match.hero.mComBuff->AddNew(901, 0);
        match.Tick();
        EXPECT_EQ(ball.mHolder == nullptr, c.isDropped) << c.type << " after " << c.ticksHeld;
        // The ball gets speedA as a braking value, hence the minus sign. A ball still held has
        // none.
        EXPECT_EQ(ball.mAcceleration(), c.isDropped ? -2000 : 0);
    }
}

TEST(PassBallToCreator, PassesEachBallUntilTheCreatorDies) {
    BuffBench match({"Buff nID=901 nType=58 nExeType=3"});
    match.mate.mComBase->mPosition = centre + KyVector2(1000, 6000);
    match.mate.mComBase->mDirection = down;
    ObjComBall& ball = *match.BallOf(match.hero).mComBall;
    // Ticks until the mate has the ball, and gives up after 40 ticks.
    const auto isPassed = [&] { return match.TickUntil([&] { return ball.mHolder == &match.mate; }, 40); };
    match.hero.mComBuff->AddNew(901, match.mate.mID);
    EXPECT_TRUE(isPassed());
    // Gives the ball back while the same buff is still active, so the second pass shows that one
    // pass does not use it up.
    ball.PickUp(match.hero);
    ball.mOwner->mComBase->mPosition = centre + KyVector2(1000, 0);
    EXPECT_TRUE(isPassed());
    match.Kill(match.mate);
    match.Tick(4);
    // Looks for 901 alone, because the hero may have other buffs at this point.
    EXPECT_EQ(std::ranges::count(BuffsOf(match.hero), 901u), 0);
}

}  // namespace
}  // namespace VoWorld
