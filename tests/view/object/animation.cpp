/*
 * Checks how the animation component of the hero's view picks the move to play and passes names,
 * speeds, look angle and flags to the Animator. Requests are kept by type: a skill covers a run,
 * and the run comes back when the skill is over. Some tests call the component directly, others
 * send the commands that reach it through the view.
 */
#include "view/object/animation.h"

#include <gmock/gmock.h>

#include "base/events/view_records.h"
#include "support/view/actor_stage.h"

namespace {

using namespace VoView;

struct ViewAnimation : ActorTest {
    ObjView& hero = HeroView();
    ObjViewComAnim& anim = *hero.mViewComAnim;
    Animator& animator = AnimatorOf(hero);
};

// Writes down the callbacks in the order they come, so one string comparison checks both kind and
// order.
struct ClipDiary : IAnimationEventEx {
    void OnAnimationStart(std::string_view, std::string_view) override { text += "start "; }
    void OnAnimationEnd(std::string_view, std::string_view) override { text += "end "; }
    void OnAnimationInterrupt() override { text += "interrupt "; }

    std::string text;
};

TEST_F(ViewAnimation, OnlyAnAnimationThatPlaysOnceSwitchesItselfOff) {
    ClipDiary first, second;
    anim.PlayAnim(ObjAnimType::Run);
    anim.PlayAnim(first, ObjAnimType::Skill, "Attack");
    EXPECT_EQ(anim.PlayAnim(ObjAnimType::Idle), "");
    Frames();
    anim.PlayAnim(second, ObjAnimType::Skill, "Attack");
    Run(1.5);
    EXPECT_EQ(first.text, "start interrupt ");
    // Attack is already under way when the second listener takes over, so it hears the end but no
    // start.
    EXPECT_EQ(second.text, "end ");
    // Run was switched on first and not stopped, so it returns once Attack has ended by itself.
    EXPECT_EQ(Playing(hero), "Run");
    anim.ClearEventCallback();

    Reach(hero, "Cheer", "OnMVP");
    Reach(hero, "Entrance", "OnReady");
    // OnMVP of one move and OnReady of the other each announce that the camera is done.
    EXPECT_EQ(events.Count(VoEventID::Camera, VoEventType::CameraMVPDone), 2u);
}

TEST_F(ViewAnimation, NewNamesTakeOverWhatIsPlayingAndLeaveNothingOn) {
    anim.PlayAnim(ObjAnimType::Run);
    Order(hero, VoEventType::SetAnims, ObjCommandSetAnim{.szIdle = "BigIdle", .szRun = "Dizzy"});
    EXPECT_EQ(Playing(hero), "Dizzy");
    EXPECT_EQ(anim.PlayAnim(ObjAnimType::Run, "Spin"), "Dizzy");
    // Stopping goes by type, so it works although the run has changed its name twice.
    anim.StopAnim(ObjAnimType::Run);
    EXPECT_EQ(Playing(hero), "BigIdle");
    Order(hero, VoEventType::SetAnims, ObjCommandSetAnim{.bReset = true});
    EXPECT_EQ(Playing(hero), "Idle");

    Order(hero, VoEventType::PlayAnim, ObjCommandAnim{.mType = ObjAnimType::Win, .mAnim = "Cheer"});
    Order(hero, VoEventType::PlayAnim, ObjCommandAnim{.mType = ObjAnimType::Win, .mAnim = "Cheer", .bStop = true});
    // The stop command lets Cheer play on; it takes bResetAnim to bring back Idle.
    EXPECT_EQ(Playing(hero), "Cheer");
    Order(hero, VoEventType::PlayAnim, ObjCommandAnim{.bResetAnim = true});
    EXPECT_EQ(Playing(hero), "Idle");
}

TEST_F(ViewAnimation, BulletTimeSlowsEverySpeed) {
    anim.PlayAnim(ObjAnimType::Skill, "Attack");
    Order(hero, VoEventType::BulletTime, ObjCommandBulletTime{.bStart = true, .nTimeScale = 4});
    // Time scale 4 divides each speed. Half a second doubles the speed, 2 / 4 = 0.5; two seconds
    // does not slow it below 1, and 0 leaves it at 1, so both give 0.25.
    for (const auto& [seconds, speed] : {std::pair{2.f, 0.25f}, {0.f, 0.25f}, {0.5f, 0.5f}}) {
        anim.SetSkillSpeed(seconds);
        EXPECT_FLOAT_EQ(animator.mSpeed, speed) << seconds;
    }
    Order(hero, VoEventType::SetAnimSpeed, ObjCommandSetAnimSpeed{.speed = 3});
    EXPECT_FLOAT_EQ(animator.mSpeed, 0.75f);
    EndMatch();
    // The end of the match restores speed 1 though the bullet time was not ended.
    EXPECT_FLOAT_EQ(animator.mSpeed, 1);
}

TEST_F(ViewAnimation, ARunnerLooksAtTheBallUnlessHeHasATarget) {
    Put(hero, {10000, 10000});
    Put(BallView(), {10000, 15000});
    Frames();
    EXPECT_FLOAT_EQ(animator.GetFloat("TargetAngle"), 0.5f);
    anim.PlayAnim(ObjAnimType::Run);
    Frames();
    // The values fit 0.5 + angle / 360 for a hero facing +x. The ball, 90 degrees to his left,
    // pulls him from 0.5 towards 0.25; the later targets, 90 degrees right and straight behind,
    // give 0.75 and 1.
    EXPECT_NEAR(animator.GetFloat("TargetAngle"), 0.375, 1e-3);
    anim.SetLookTargetPos({10, 3, 5});
    Run(0.5);
    EXPECT_NEAR(animator.GetFloat("TargetAngle"), 0.75, 1e-3);
    anim.SetLookTargetPos({5, 3, 10});
    Run(0.5);
    EXPECT_NEAR(animator.GetFloat("TargetAngle"), 1, 1e-3) << "he looks over his right shoulder";
}

TEST_F(ViewAnimation, ItShowsTheBallAndTheWaitForARescue) {
    Order(hero, VoEventType::HoldBall, SHoldBallContext{.bIsHold = true});
    EXPECT_TRUE(animator.GetBool("KeepBall"));
    Order(hero, VoEventType::RoleRevive, SReviveContext{.bStart = true});
    // A start without bEnter must not make him weak yet.
    EXPECT_FALSE(animator.GetBool("Weak"));
    Order(hero, VoEventType::RoleRevive, SReviveContext{.bStart = true, .bEnter = true});
    EXPECT_TRUE(animator.GetBool("Weak"));
    Order(hero, VoEventType::RoleRevive, SReviveContext{});
    Order(EnemyView(), VoEventType::RoleRevive, SReviveContext{});
    EXPECT_FALSE(animator.GetBool("Weak"));
    EXPECT_EQ(services.Count("ResetMoveData"), 2u);
}

}  // namespace
