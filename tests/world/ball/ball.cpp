// How heroes take a ball, how it flies, and how it scores.

#include "world/ball/ball.h"

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "support/match_bench.h"
#include "world/ball/shot_curve.h"
#include "world/control/ai_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

// Takes balls of any kind at once, 300 beyond touching them, and only ahead.
const std::string quickHands =
    " nRobRange=300 nRobInterval=-1 nInterceptRange=300 nInterceptInterval=-1 nPickupRange=300 nPickupInterval=-1"
    " nPickUpOffset=0 nPickupAngle=180000 nPickupAbsoluteRangeTeam=0 nHoldInvincible=500 nShootInvincibleTeam=0";

// Most tests place heroes and balls on the bench, then either call the ball's methods directly or
// let the ticks bring the two together. One tick lasts 50, and speeds are per 1000, so a speed of
// 10000 covers 500 in a tick.
class BallPlay : public testing::Test {
protected:
    // Both roles get the same radius, speed and hands, so differences between the sides come from
    // the rules and not from the heroes.
    BallPlay()
        : match({.rows = {"Role nID=1 nRadius=500 nSpeed=4000" + quickHands,
                          "Role nID=2 nRadius=500 nSpeed=4000" + quickHands}}) {}

    static bool Has(const Obj& hero, const Obj& ball) {
        // Holding is recorded twice, as the holder in the ball and as a flag on the hero. Each
        // question also checks that the two agree, even when it is asked again and again inside
        // TickUntil.
        EXPECT_EQ(ball.mComBall->mHolder == &hero, hero.mComProp->HasFlag(ObjFlagID::HaveBall));
        return HeldBall(hero) == &ball;
    }
    size_t PickUps() const { return match.mEvents.Count(VoEventID::Obj, VoEventType::ObjPickUpBall); }

    MatchBench match;
};

TEST_F(BallPlay, AHeroWalksIntoABallAndCarriesIt) {
    Obj& hero = match.Hero(1, centre);
    Obj& ball = match.Ball(centre + KyVector2{3000, 0});
    match.Walk(hero, right);
    // He has to walk 3000 - 500 - 350 - 300 = 1850. At a speed of 4000 he makes 200 in a tick,
    // which is how far he may overshoot.
    ASSERT_TRUE(match.TickUntil([&] { return Has(hero, ball); }));
    // Both radii and the reach.
    EXPECT_NEAR(hero.mComBase->mPosition.x, centre.x + 3000 - 500 - 350 - 300, 200);
    EXPECT_EQ(ball.mComCamp->mCamp, camp1);
    match.Walk(hero, up);
    match.Tick(5);
    // The ball turns with its holder and lies ahead of him at the sum of both radii, 850, without
    // any gap.
    EXPECT_EQ(ball.mComBase->mPosition, (hero.mComBase->mPosition + KyVector2{0, 500 + 350}));
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::HoldBallTime), 5 * MatchBench::tickTime);

    const auto* told = match.mEvents.Last<SPickUpBallContext>(VoEventID::Obj, VoEventType::ObjPickUpBall);
    ASSERT_TRUE(told);
    EXPECT_EQ(told->nID, hero.mID);
    // The ball was lying still when it was taken, and nobody had held it before, so the last
    // holder below is 0.
    EXPECT_TRUE(told->isStatic);
    EXPECT_EQ(PickUps(), 1u);
    ASSERT_EQ(match.mPickUps.size(), 1u);
    EXPECT_EQ(match.mPickUps[0].nLastHolderID, 0u);
}

TEST_F(BallPlay, AHolderIsRobbedOnceHisProtectionHasRunOut) {
    Obj& holder = match.Hero(1, centre);
    Obj& mate = match.Hero(1, centre + KyVector2{0, 1300});
    Obj& ball = match.Ball(centre);
    ball.mComBall->PickUp(holder);
    // The ball is carried 850 ahead of the holder, which leaves 1050 to the robber. Less both
    // radii, 850, that is 200, within his reach of 300. So nothing but the protection holds him
    // back.
    Obj& robber = match.Hero(2, centre + KyVector2{1900, 0});
    const auto ticksUntilRobbed = [&](int32_t percent) {
        // Takes the ball back from the robber of the round before and starts the protection anew.
        ball.mComBall->PickUp(holder);
        // The property is a change in percent to the pace at which the protection runs out. It is
        // taken back at the end so that rounds don't add up.
        holder.mComProp->Add(ObjPropID::HoldInvincible_SubSpeed, percent - 100);
        // The bench adds one digest per tick, so the growth of the list is the number of ticks
        // that passed.
        const size_t start = match.mDigests.size();
        EXPECT_TRUE(match.TickUntil([&] { return Has(robber, ball); }));
        EXPECT_FALSE(Has(holder, ball));
        holder.mComProp->Add(ObjPropID::HoldInvincible_SubSpeed, 100 - percent);
        return match.mDigests.size() - start;
    };
    constexpr size_t protection = 500 / MatchBench::tickTime;
    EXPECT_EQ(ticksUntilRobbed(100), protection);
    // At half the pace the 10 ticks of protection become 20.
    EXPECT_EQ(ticksUntilRobbed(50), 2 * protection);
    EXPECT_EQ(ball.mComCamp->mTeam, TeamType::Away);
    EXPECT_FALSE(Has(mate, ball));

    ball.mComBall->PickUp(holder);
    holder.mComProp->AddFlag(ObjFlagID::BallDonotRob);
    // Three times the normal protection has passed by now, so the flag alone keeps the robber off.
    match.Tick(3 * protection);
    EXPECT_TRUE(Has(holder, ball));
}

// One shoots to the right from the centre. Who gets the ball?
TEST_F(BallPlay, PassesAreCaughtAndIntercepted) {
    const struct {
        const char* what;
        uint32_t camp;
        KyVector2 facing;
        // The waiting times of 5000 are far longer than the 750 that a case runs. nPickupCD keeps
        // a team-mate from the ball but not an opponent, who is held back by nInterceptBallCD.
        SBallShot shot;
        bool getsIt;
    } cases[] = {
        {"a team-mate", 1, left, {}, true},
        {"an opponent whom it comes toward", 2, left, {}, true},
        {"an opponent whom it passes ahead", 2, down, {}, true},
        {"an opponent whom it passes behind", 2, up, {}, false},
        {"an opponent who faces the way it goes", 2, right, {}, false},
        {"an opponent too early", 2, left, {.nInterceptBallCD = 5000}, false},
        {"a team-mate, by a shot at goal", 1, left, {.nPickupCD = 5000, .bShootDoor = true}, false},
        {"an opponent, by a shot at goal", 2, left, {.nPickupCD = 5000, .bShootDoor = true}, true},
    };
    for (const auto& c : cases) {
        // A bench of its own for each case, in place of the fixture's, so that no ball or waiting
        // time is carried over.
        MatchBench match({.rows = {"Role nID=1 nRadius=500" + quickHands}});
        match.Client().nInterceptBallAngle = 60000;
        Obj& shooter = match.Hero(1, centre);
        // He stands 600 above the line of the shot. The ball therefore passes ahead of him when he
        // faces down and behind him when he faces up.
        Obj& catcher = match.Hero(c.camp, centre + KyVector2{5000, 600});
        catcher.mComBase->mDirection = c.facing;
        Obj& ball = match.Ball(centre);
        ball.mComBall->PickUp(shooter);
        match.Tick(2);
        SBallShot shot = c.shot;
        shot.dir = right;
        shot.nSpeed = 10000;
        shot.bSelfShoot = true;
        ball.mComBall->Shoot(shot);
        // At 500 a tick the ball gets well beyond the catcher, who stands 5000 away, so a miss is
        // final.
        match.Tick(15);
        EXPECT_EQ(Has(catcher, ball), c.getsIt) << c.what;
        EXPECT_FALSE(Has(shooter, ball)) << c.what;
        if (!c.getsIt) continue;
        EXPECT_EQ(match.mPickUps.back().nLastHolderID, shooter.mID) << c.what;
        EXPECT_EQ(match.mPickUps.back().isShootDoor, c.shot.bShootDoor) << c.what;
    }
}

TEST_F(BallPlay, AShooterHasToLetTheBallGoFirst) {
    Obj& hero = match.Hero(1, centre);
    Obj& ball = match.Ball(centre);
    const auto shoot = [&](int32_t nSpeed, int32_t nA) {
        ball.mComBall->PickUp(hero);
        match.Tick(2);
        ball.mComBall->Shoot({.dir = right, .nSpeed = nSpeed, .nA = nA, .bSelfShoot = true});
        match.Tick();
    };
    // This shot rolls only 500² / (2 * 500) = 250, so the ball stays within the shooter's reach of
    // 300. He may take it again once it has stopped, which the speed of 0 confirms.
    shoot(500, -500);
    ASSERT_TRUE(match.TickUntil([&] { return Has(hero, ball); }));
    EXPECT_EQ(ball.mComBall->mSpeed, 0);
    EXPECT_EQ(match.mPickUps.back().nLastHolderID, hero.mID) << "it never left his reach, but it came to rest";

    // Here the ball gets about 3000 away and out of his reach. Having left it once, it can be
    // taken while it still rolls, at 1000 against his 4000.
    shoot(6000, 0);
    match.Tick(10);
    ball.mComBall->SetSpeed(1000, 0);
    match.Walk(hero, right);
    ASSERT_TRUE(match.TickUntil([&] { return Has(hero, ball); })) << "he runs after it";
}

TEST_F(BallPlay, ABallAtTheFeetNeedsNoTurn) {
    match.Hero(1, centre).mComBase->mDirection = left;
    Obj& ball = match.Ball(centre + KyVector2{900, 0});
    // The gap is 900 - 500 - 350 = 50, well within reach, but the ball lies behind his back.
    match.Tick(5);
    EXPECT_FALSE(ball.mComBall->mHolder);
    // The absolute range, which the role sets to 0, ignores where the hero looks.
    match.mObjManager->Get(1)->mComProp->Add(ObjPropID::PickupAbsoluteRangeTeam, 900);
    match.Tick();
    EXPECT_TRUE(ball.mComBall->mHolder);
}

TEST_F(BallPlay, AFlightSlowsDownAndEnds) {
    Obj& ball = match.Ball({5000, 11000});
    ball.mComBall->Shoot({.dir = right, .nSpeed = 10000, .nA = -5000});
    match.Tick(2);  // it starts with the first
    // One tick of flight covers 500 less half of 5000 * 0.05², which is 493.75 and is cut to 493.
    // The speed drops by 5000 * 0.05 = 250.
    EXPECT_EQ(ball.mComBase->mPosition, (KyVector2{5493, 11000}));
    EXPECT_EQ(ball.mComBall->mSpeed, 9750);
    EXPECT_TRUE(match.TickUntil([&] { return ball.mComBall->mSpeed == 0; }));
    // The flight lasts 10000 / 5000 = 2 seconds or 40 ticks. Cutting off fractions can lose up to
    // 1 in each, hence the tolerance.
    EXPECT_NEAR(ball.mComBase->mPosition.x, 15000, 40);  // v² / 2a
    match.Tick(3);
    EXPECT_FALSE(ball.mComAI->mIsBallMoving());
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::BallMove, &ball), 1u)
        << "the view flies it by itself";
}

TEST_F(BallPlay, BouncesLoseSpeedAsOftenAsTheShotSays) {
    Obj& ball = match.Ball({30000, 11000});
    // Each of the first two bounces takes 20 percent: 20000 becomes 16000, then 12800. The third
    // finds the count used up and leaves the speed alone.
    ball.mComBall->SetMoveChange(-20, 2);
    ball.mComBall->Shoot({.dir = right, .nSpeed = 20000});
    std::vector<int32_t> speeds;
    for (size_t bounces = 1; bounces <= 3; ++bounces) {
        ASSERT_TRUE(match.TickUntil(
            [&] { return match.mViews.Count(VoEventID::ObjView, VoEventType::BallReflect) == bounces; }));
        speeds.push_back(ball.mComBall->mSpeed);
        EXPECT_EQ(ball.mComBase->mDirection, bounces % 2 ? left : right);
        // The view flies the ball by itself between commands, so each bounce has to send a new one
        // that starts at the ball's exact place.
        const auto* told = match.mViews.Last<ObjCommandBallMove>(VoEventID::ObjView, VoEventType::BallMove, &ball);
        EXPECT_EQ(told->mBeMoveType, OCBallBeMoveType::HitWall);
        EXPECT_EQ(told->mPosition, G::JV2V(ball.mComBase->mPosition));
    }
    EXPECT_THAT(speeds, ElementsAre(16000, 12800, 12800));
}

TEST_F(BallPlay, ACurvedShotArrivesFromTheSide) {
    const KyVector2 target{20000, 11000};
    Obj& ball = match.Ball({10000, 11000});
    const KyVector2 facing = G::PointOnCircle(G::UNIT, 40000);
    ball.mComBall->Shoot(
        {.dir = right, .nSpeed = 10000, .bezier = ShotCurve(match.Client(), {10000, 11000}, target, facing, 5000)});
    int32_t widest = 0;
    int32_t nearest = 10000;
    // Thirty ticks allow for up to 15000 of way. The straight line is 10000, and the curve needs
    // more than that.
    for (int i = 0; i < 30; ++i) {
        match.Tick();
        widest = std::max(widest, ball.mComBase->mPosition.z);
        nearest = std::min(nearest, G::Distance(ball.mComBase->mPosition, target));
    }
    // The straight line runs at 11000, so the ball has to swing out by more than 1000 before it
    // comes back to the target.
    EXPECT_GT(widest, 12000);
    EXPECT_LT(nearest, 300);
}

TEST_F(BallPlay, AShotScoresOnceForWhoseGoalItHits) {
    match.Goals();
    Obj& hero = match.Hero(1, {28000, 11000});
    Obj& ball = match.Ball({28000, 11000});
    ball.mComBall->PickUp(hero);
    match.Tick(2);
    ball.mComBall->Shoot({.dir = right, .nSpeed = 15000, .nA = -3000, .bSelfShoot = true, .bShootDoor = true});
    // The view learns of the coming goal from the shot itself, before any tick has moved the ball.
    EXPECT_EQ(match.mViews.Count(VoEventID::SceneView, VoEventType::WillGoal), 1u);
    ASSERT_TRUE(match.TickUntil([&] { return ball.mComProp->HasFlag(ObjFlagID::OnGoal); }));
    const auto* goal = match.mEvents.Last<SBallShotContext>(VoEventID::Obj, VoEventType::BallShot);
    ASSERT_TRUE(goal);
    // This names the side whose goal was hit, not the side that scores.
    EXPECT_EQ(goal->mGoalTeam, TeamType::Away);
    EXPECT_EQ(goal->nShoterID, hero.mID);
    EXPECT_EQ(goal->nScore, 1);

    // While the flag OnGoal is set, another hit is refused. The count at the end shows that it
    // sent no second event.
    EXPECT_FALSE(ball.mComBall->OnGoal(TeamType::Away));
    // The ball is put back only after it has rested for a while, so it is stopped here to let that
    // time begin.
    ball.mComBall->SetSpeed(0, 0);
    EXPECT_TRUE(match.TickUntil([&] { return !ball.mComProp->HasFlag(ObjFlagID::OnGoal); }, 10000));
    EXPECT_EQ(ball.mComBase->mPosition, centre) << "after a while it is back in play";
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::BallShot), 1u);
}

TEST_F(BallPlay, BallsKnockEachOther) {
    Obj& moving = match.Ball({10000, 11000});
    Obj& resting = match.Ball({13000, 11000});
    moving.mComBall->Shoot({.dir = right, .nSpeed = 6000});
    ASSERT_TRUE(match.TickUntil([&] { return resting.mComBall->mSpeed > 0; }));
    EXPECT_EQ(moving.mComBall->mSpeed, 0) << "head-on it gives all it has";
    match.Tick(2);
    EXPECT_GT(resting.mComBase->mPosition.x, 13000);
    // They lie on one line along x, so the push has no sideways part.
    EXPECT_EQ(resting.mComBase->mPosition.z, 11000);
}

TEST_F(BallPlay, AHeroSteersABallUntilSomebodyTakesIt) {
    Obj& hero = match.Hero(1, centre);
    Obj& ball = match.Ball(centre);
    ball.mComBall->PickUp(hero);
    match.Tick(2);
    ball.mComBall->Control(hero);
    // Steering and holding exclude each other: Control takes the ball from his feet and marks him
    // as the one who steers.
    EXPECT_FALSE(Has(hero, ball));
    EXPECT_TRUE(hero.mComProp->HasFlag(ObjFlagID::BallControl));
    ball.mComBall->ControlMove(up, 2000, 1000, true);
    // The move happens within the call, without a tick. Only z is compared because the ball had
    // been carried to the side of the centre.
    EXPECT_EQ(ball.mComBase->mPosition.z - centre.z, 2000);
    Obj& other = match.Hero(2, {});
    // PickUp asks for no distance, so the far corner doesn't matter. It must also clear the
    // steering hero's flag and ID, or he would go on steering a ball that somebody else holds.
    ball.mComBall->PickUp(other);
    EXPECT_TRUE(Has(other, ball));
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::BallControl));
    EXPECT_EQ(hero.mComProp->Get(ObjPropID::BallControlID), 0);
}

TEST_F(BallPlay, AShotMakesTheNextOneFasterUnlessTheShooterGetsItBack) {
    Obj& first = match.Hero(1, {});
    Obj& second = match.Hero(1, {});
    ObjComBall& ball = *match.Ball(centre).mComBall;
    for (Obj* receiver : {&first, &second}) {
        ball.PickUp(first);
        // The affix of 3000 doesn't change this shot but waits in the ball for whoever shoots
        // next.
        ball.Shoot({.dir = right, .nSpeed = 5000, .nSpeedAffix = 3000});
        ball.PickUp(*receiver);
        ball.Shoot({.dir = right, .nSpeed = 5000});
        // A team-mate shoots at 5000 + 3000 = 8000. When the first hero gets his own pass back the
        // bonus is dropped, so he can't gain speed by passing to himself.
        EXPECT_EQ(ball.mSpeed, receiver == &first ? 5000 : 8000);
    }
}

}  // namespace
}  // namespace VoWorld
