/*
 * Lets a hero cast a skill that hands him the steering of his own ball, and checks how that ends:
 * by time, by a pickup, by a goal or by a ban on skills. BallSteering sets up the rows and brings
 * the cast to the point where the hero's walking direction moves the ball. After that the tests
 * tick on and look at the cast, the flag, the camera events and the buffs given as rewards.
 */
#include "world/buff/effects/ball_control.h"

#include <gmock/gmock.h>

#include "base/events/camera_records.h"
#include "support/buff_bench.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The skill puts buff 901 on the caster. Its parameters name 902 as the reward if a mate picks the
// ball up and 903 if an enemy does.
struct BallSteering : BuffBench {
    BallSteering()
        : BuffBench({"Buff nID=901 nType=13 nTimeLength=2000 "
                     "Params=speed:8000;range:9000;energy:5;teamPickupBuffIDs:902;enemyPickupBuffIDs:903",
                     "Buff nID=902 nType=0 nExeType=3", "Buff nID=903 nType=0 nExeType=3",
                     "Role nID=1 nActorSkillID=900",
                     "Skill nID=900 mOrderList=17 mSkillParamList=[type:17;buff:901]"}) {
        // Without these two lines, picking up a ball could bring further buffs and spoil the exact
        // lists of rewards.
        Client().statisticsBuffs = {};
        Client().aGrabBallBuffs = {};
    }
    // The direction is given after the ticks, when the control has begun. It then steers the ball
    // while the hero stays where he is.
    Obj& Steer(KyVector2 dir) {
        Obj& ball = BallOf(hero);
        Cast(hero, SkillType::ActorSkill);
        Tick(4);
        Walk(hero, dir);
        return ball;
    }
    // Both must be gone: a flag that outlived the cast would keep the hero in ball control.
    bool IsOver() const { return !IsCasting(hero) && !hero.mComProp->HasFlag(ObjFlagID::BallControl); }
    const SCameraFollowBallContext* Camera() const {
        return mViews.Last<SCameraFollowBallContext>(VoEventID::Camera, VoEventType::CameraFollowBall);
    }
};

TEST(BallControl, SteersTheBallForItsTime) {
    BallSteering match;
    const int32_t recover = match.hero.mComProp->Get(ObjPropID::EnergyRecover);
    const Obj& ball = match.Steer(up);
    // 34 ticks with those in Steer, or 1700 ms, are within the 2000 ms of control. The ten further
    // ticks below lead past its end.
    match.Tick(30);
    EXPECT_FALSE(match.IsOver());
    EXPECT_GT(ball.mComBase->mPosition.z, centre.z + 5000);
    EXPECT_EQ(match.hero.mComBase->mPosition, centre);
    EXPECT_EQ(match.hero.mComProp->Get(ObjPropID::EnergyRecover), recover + 5);
    ASSERT_TRUE(match.Camera());
    EXPECT_EQ(match.Camera()->nBallID, ball.mID);
    match.Tick(10);
    EXPECT_TRUE(match.IsOver());
    EXPECT_FALSE(match.Camera()->bEnter);
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
}

TEST(BallControl, RewardsWhoeverPicksTheBallUp) {
    for (const bool isMate : {true, false}) {
        BallSteering match;
        Obj& picker = isMate ? match.mate : match.enemy;
        // The picker stands in the way of the ball and the other hero well off its path, so there
        // is no doubt who gets it.
        picker.mComBase->mPosition = centre + KyVector2(4000, 0);
        picker.mComBase->mDirection = left;
        (isMate ? match.enemy : match.mate).mComBase->mPosition = centre + KyVector2(0, 5000);
        const Obj& ball = match.Steer(right);
        ASSERT_TRUE(match.TickUntil([&] { return ball.mComBall->mHolder == &picker; }, 30));
        match.Tick(3);
        EXPECT_TRUE(match.IsOver());
        EXPECT_THAT(BuffsOf(picker), ElementsAre(isMate ? 902 : 903));
        // The steering hero shares the reward if a mate picks up. The count is 1 for true and 0
        // for false, so in the enemy's case the list is empty.
        EXPECT_EQ(BuffsOf(match.hero), std::vector<uint32_t>(isMate, 902));
    }
}

TEST(BallControl, EndsEarlyWithoutRewards) {
    const std::function<void(BallSteering&, Obj&)> causes[] = {
        [](BallSteering&, Obj& ball) { ball.mComBall->OnGoal(TeamType::Away); },
        [](BallSteering& match, Obj&) { match.hero.mComProp->AddFlag(ObjFlagID::SkillForbidden); },
    };
    for (const auto& cause : causes) {
        BallSteering match;
        Obj& ball = match.Steer(up);
        // Long before the time is up, so that the end below comes from the cause.
        match.Tick(10);
        cause(match, ball);
        match.Tick(3);
        EXPECT_TRUE(match.IsOver());
        // A controller left behind would keep the ball tied to a skill that is over.
        EXPECT_EQ(ball.mComBall->mController, nullptr);
        EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    }
}

TEST(BallControl, DoesNothingWithoutABall) {
    BallSteering match;
    match.Cast(match.hero, SkillType::ActorSkill);
    match.Tick(5);
    EXPECT_TRUE(match.IsOver());
    EXPECT_THAT(BuffsOf(match.hero), IsEmpty());
    // The cast ends before the camera is told anything.
    EXPECT_FALSE(match.Camera());
}

}  // namespace
}  // namespace VoWorld
