#include "world/buff/effects/ball_buffs.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

// His speed as it changes over the ticks.
std::vector<int32_t> Speeds(MatchBench& match, const Obj& hero, int ticks) {
    std::vector<int32_t> speeds{hero.mComProp->Get(ObjPropID::MoveSpeed)};
    for (; ticks > 0; --ticks) {
        match.Tick();
        const int32_t speed = hero.mComProp->Get(ObjPropID::MoveSpeed);
        if (speed != speeds.back()) speeds.push_back(speed);
    }
    return speeds;
}

TEST(BallKeep, SlowsTheHolderUntilHeLosesTheBall) {
    const struct {
        const char* slowdown;
        std::vector<int32_t> speeds;
    } cases[] = {
        {"nHoldSpeedSub=10 nHoldSpeedSubMax=25 nHoldSpeedSubInterval=200", {5000, 4500, 4000, 3500}},
        {"nHoldSpeedSub=10 nHoldSpeedSubMax=20 nHoldSpeedSubInterval=200", {5000, 4500, 4000}},
        {"nHoldSpeedSub=0 nHoldSpeedSubMax=25 nHoldSpeedSubInterval=200", {5000}},
    };
    for (const auto& c : cases) {
        MatchBench match({.rows = {std::string("Role nID=1 nSpeed=5000 nKeepBallBuffID=6 ") + c.slowdown}});
        Obj& hero = match.Hero(1, centre);
        Obj& ball = match.Ball(centre);
        ball.mComBall->PickUp(hero);
        EXPECT_EQ(Speeds(match, hero, 30), c.speeds) << c.slowdown;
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
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 3);
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjUnStealth, &hero), 1u);
    const auto* hold = match.mViews.Last<SHoldBallContext>(VoEventID::ObjView, VoEventType::HoldBall, &hero);
    ASSERT_TRUE(hold);
    EXPECT_TRUE(hold->bIsHold);
    EXPECT_EQ(hold->nBallID, ball.mID);

    ball.mComBall->Shoot({.dir = right, .nSpeed = 30000, .nA = -100});
    match.Tick(2);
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
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 1);
    decoy.mComBall->Disappeared(true);
    match.Tick();
    EXPECT_EQ(hero.mComBuff->nBuffCount(), 0);
}

}  // namespace
}  // namespace VoWorld
