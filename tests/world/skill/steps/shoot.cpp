/*
 * Casts the Shoot skill of a hero who holds the ball and follows the ball to where it ends up: at
 * rest, with a mate, with an enemy or in the goal. Play sets the scene and offers two moves:
 * Shoot, which waits for the ball to leave his hands, and RestOfBall, which lets it roll out. An
 * aim is a direction in thousandths with a distance, and each test adds the other heroes that it
 * needs.
 */
#include "world/skill/steps/shoot.h"

#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"

namespace VoWorld {
namespace {

// A hero has the ball.
struct Play {
    explicit Play(uint32_t nRoleID = 1) : hero(match.Hero(1, {10000, 11000}, nRoleID)) {
        ball.mComBall->PickUp(hero);
        match.Tick();
    }
    // Plays until the ball is on its way.
    void Shoot(KyVector2 dir = {}, int32_t distance = 0) {
        match.Cast(hero, SkillType::Shoot, dir, distance);
        // The ball doesn't leave at the moment of the cast, so he gets up to ten ticks for it.
        match.TickUntil([this] { return !ball.mComBall->mHolder; }, 10);
        match.Tick();
    }
    KyVector2 RestOfBall() {
        match.TickUntil([this] { return !ball.mComAI->mIsBallMoving(); });
        return ball.mComBase->mPosition;
    }

    // The order of the members matters: ball and hero refer to objects of match, so match has to
    // be constructed before them.
    MatchBench match{{.rows = {"Skill nID=2000 mOrderList=33 mSkillParamList=[type:33;force:5]"}}};
    Obj& ball = match.Ball({10000, 11000});
    Obj& hero;
};

TEST(Shooting, APassComesToRestWhereItIsAimed) {
    Play play;
    play.Shoot(right, 8000);
    EXPECT_NEAR(play.RestOfBall().x, 18000, 100);
}

TEST(Shooting, APassCantBeInterceptedAtOnce) {
    for (const int32_t time : {0, 5000}) {
        Play play;
        const Obj& enemy = play.match.Hero(2, {15000, 11000});
        ObjComProp& prop = *play.hero.mComProp;
        // Add takes a difference, so this sets the value to time, whatever the role starts with: p
        // + (0 - p) = 0.
        prop.Add(ObjPropID::PassInvincible, time - prop.Get(ObjPropID::PassInvincible));
        play.Shoot(right, 8000);
        play.RestOfBall();
        EXPECT_EQ(play.ball.mComBall->mHolder == &enemy, time == 0);
    }
}

TEST(Shooting, WithoutAnAimThePassGoesToTheNearestMate) {
    Play play;
    play.match.Hero(1, {10000, 3000});
    // He is 5000 away, the first mate 8000. The enemy is nearer still, at 2000, but he is no mate.
    Obj& near = play.match.Hero(1, {10000, 16000});
    play.match.Hero(2, {12000, 11000});
    play.Shoot();
    EXPECT_TRUE(play.match.TickUntil([&] { return play.ball.mComBall->mHolder == &near; }));
}

TEST(Shooting, APassLeadsAMateWhoRuns) {
    Play play;
    Obj& mate = play.match.Hero(1, {10000, 16000});
    play.match.Tick();
    play.match.Walk(mate, right);
    play.match.Tick(5);
    play.Shoot();
    const auto* flight =
        play.match.mViews.Last<ObjCommandBallMove>(VoEventID::ObjView, VoEventType::BallMove, &play.ball);
    ASSERT_TRUE(flight);
    const KyVector2 toMate = G::GetDir(play.hero.mComBase->mPosition, mate.mComBase->mPosition);
    // The flight's direction is a float in units of 1, toMate is in thousandths. A pass straight
    // at the mate would have about the same x in both.
    EXPECT_GT(flight->mDir.x, 0.2f + static_cast<float>(toMate.x) / 1000);
}

TEST(Shooting, AShotIntoTheGoalFliesAtFullSpeed) {
    Play play;
    play.match.Goals();
    play.hero.mComBase->mPosition = {28000, 11000};
    play.Shoot(right, 9000);
    EXPECT_GT(play.ball.mComBall->mSpeed, play.hero.mComProp->Get(ObjPropID::ShootSpeed) * 9 / 10);
    EXPECT_TRUE(play.match.TickUntil([&] { return play.ball.mComProp->HasFlag(ObjFlagID::OnGoal); }));
}

// Iris bends her shots, Bruno doesn't.
TEST(Shooting, WhoFacesAwayBendsHisShot) {
    struct {
        uint32_t nRoleID;
        KyVector2 aim;
        bool isBent;
    } cases[] = {{1, {707, 707}, false}, {2, {707, 707}, true}, {2, right, false}};
    for (const auto& c : cases) {
        Play play(c.nRoleID);
        // In thousandths, {707, 707} * 6000 is 4242 on each axis. A bent shot has to come to rest
        // there just like a straight one.
        const KyVector2 aim = play.hero.mComBase->mPosition + c.aim * 6000;
        play.Shoot(c.aim, 6000);
        EXPECT_EQ(play.ball.mComBall->m_Circle.has_value(), c.isBent) << c.nRoleID << ", " << c.aim.x;
        EXPECT_LT(G::Distance(play.RestOfBall(), aim), 300) << c.nRoleID << ", " << c.aim.x;
    }
}

TEST(Shooting, WithoutABallNothingFlies) {
    Play play;
    play.match.Cast(play.hero, SkillType::Shoot, right, 8000);
    play.match.Tick();
    // The ball is taken from him while he is still casting; the cast has to end and leave it with
    // its new holder.
    play.ball.mComBall->PickUp(play.match.Hero(2, {12000, 11000}));
    play.match.Tick(5);
    EXPECT_FALSE(IsCasting(play.hero));
    EXPECT_TRUE(play.ball.mComBall->mHolder);
}

TEST(Shooting, ABallInFlightCanBeCalledBack) {
    Play play(2);
    play.Shoot(right, 8000);
    play.match.Tick(5);
    play.match.Cast(play.hero, SkillType::Attack);
    EXPECT_TRUE(play.match.TickUntil([&] { return play.ball.mComBall->mHolder == &play.hero; }));

    // One that he holds stays in his hands, and one that rests stays where it is.
    play.match.Tick(20);
    play.match.Cast(play.hero, SkillType::Attack);
    play.match.Tick(20);
    EXPECT_EQ(play.ball.mComBall->mHolder, &play.hero);
    play.Shoot(right, 8000);
    const KyVector2 rest = play.RestOfBall();
    play.match.Cast(play.hero, SkillType::Attack);
    play.match.Tick(20);
    EXPECT_EQ(play.ball.mComBase->mPosition, rest);
}

}  // namespace
}  // namespace VoWorld
