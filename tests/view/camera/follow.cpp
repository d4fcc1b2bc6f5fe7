/*
 * Checks the camera that follows the hero during play, and the close-up that takes over from it.
 * The fixture sets simple numbers for offset, speed and limits, puts hero, enemy and ball at known
 * places and starts the camera. A test then moves views or sends camera events, steps the camera
 * and compares its look point, which is the camera's position without the offset. A short step
 * shows a jump or a glide, a huge one shows where the camera comes to rest.
 */
#include "view/camera/follow.h"

#include "base/settings.h"
#include "match/player_control.h"
#include "view/camera/camera_stage.h"
#include "view/camera/close_up.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoView {
namespace {

class FollowCamera : public testing::Test, public CameraStage {
protected:
    static constexpr Vector3 offset{0, 8, -6};
    static constexpr Vector3 heroPlace{10, 0, 10};

    FollowCamera()
        : CameraStage({"SkillCloseUp nID=9 fFocusDis=5 nRunTime=0.625 fKeepTime=0.25",
                       "Scene nID=1 nLeftX=0 nRightX=36000 nDownZ=0 nUpZ=22000"}) {
        client.mCameraOffset = offset;
        client.mCameraRotation = {50, 0, 0};
        client.mCameraFieldOfView = 33;
        client.mCameraFollowSpeed = 2;
        client.fDragCameraSpeed = 0;
        // Turns 100 units of dragging into 1 unit on the pitch.
        client.fDragCameraAgility = 0.01f;
        client.fCameraFollowCenter = 0.5f;
        client.mCameraMinDistance = 2;
        client.mCameraMaxDistance = 10;
        client.mCameraMoveLength = 4;
        Load(VersusType::_1VS1, 1, /*nHeroID=*/5);
        Put(HeroView(), heroPlace);
        Put(EnemyView(), {25, 0, 5});
        Put(BallView(), {16, 1, 10});
        Start();
    }
    // The tests change IsFollowPlayer in this shared object, which outlives the fixture. Releasing
    // it keeps the choice from reaching the next test.
    ~FollowCamera() override { GlobalConfig::Instance().Release(); }

    void Start() {
        follow.Init(camera, &shake, false);
        follow.OnStart();
    }
    // Takes off the unturned offset, so the result is the look point as long as the hero plays for
    // the first side. A pull-back or a shake still shows in it.
    Vector3 LookPointAfter(float seconds) {
        Step(follow, seconds);
        return Position() - offset;
    }
    // The step is so long that any glide has arrived by its end.
    Vector3 SettledLookPoint() { return LookPointAfter(1e5f); }

    CameraFollow follow;
};

TEST_F(FollowCamera, StartsBehindTheHeroOfEitherSideAndGlidesAfterHim) {
    EXPECT_THAT(Position(), IsAbout(heroPlace + offset));
    EXPECT_THAT(camera.Object().Euler(), IsAbout(Vector3{50, 0, 0}));
    EXPECT_EQ(camera.mLens.fieldOfView, 33);
    EXPECT_EQ(Lighting(), false);

    shake.ShakeOffset = {0, 0.5f, 0};
    // The hero's height of 3 must not lift the camera, which follows him on the ground.
    Put(HeroView(), {11, 3, 10});
    EXPECT_THAT(LookPointAfter(0.02f), IsAbout(Vector3{11, 0, 10})) << "the first step jumps, without the shake";
    Put(HeroView(), {12, 0, 10});
    // From 11 to 12 is a gap of 1, of which a step of 0.02 leaves 2 / 2.715, about 0.74. The
    // shake's 0.5 is now added on top.
    EXPECT_THAT(LookPointAfter(0.02f), IsAbout(Vector3{12 - 2 / 2.715f, 0.5f, 10}));

    shake.ShakeOffset = {};
    Hero().mComCamp->SetCamp(ObjCamp::Camp2);
    Start();
    // For the second side the offset is turned by 180 degrees, so the camera stands at z = 10 + 6
    // and looks back.
    EXPECT_THAT(Position(), IsAbout(Vector3{12, 8, 16}));
    EXPECT_THAT(camera.Object().Euler(), IsAbout(Vector3{50, 180, 0}));
}

TEST_F(FollowCamera, LeansTowardTheBallAndPullsBack) {
    // The camera takes the ball into account only while the player hasn't chosen to follow his
    // hero alone.
    GlobalConfig::Instance().IsFollowPlayer = false;
    const struct {
        float ballDistance, lean, pullBack;
    } cases[] = {{1, 0.5f, 0}, {6, 3, 2}, {10, 5, 4}, {15, 3.75f, 4}, {25, 0, 4}};
    for (const auto& [ballDistance, lean, pullBack] : cases) {
        Put(BallView(), heroPlace + Vector3{ballDistance, 2, 0});
        // The offset (0, 8, -6) is 10 long, so a tenth of it for each unit pulls the camera
        // straight back.
        EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace + Vector3{lean, 0, 0} + offset * (pullBack / 10)));
    }

    Put(BallView(), {16, 0, 10});
    Match().bMultiBall = true;
    // With several balls there is no single one to lean toward.
    EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace));

    Match().bMultiBall = false;
    // Equal limits leave a range without width, which must not upset the sum. At exactly 6 the
    // camera leans by 3 and isn't pulled back.
    client.mCameraMinDistance = client.mCameraMaxDistance = 6;
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{13, 0, 10}));
}

TEST_F(FollowCamera, StaysOnABlindedHeroWithoutChangingThePlayersChoice) {
    GlobalConfig::Instance().IsFollowPlayer = false;
    AwaitPlay();
    Hero().mComProp->AddFlag(ObjFlagID::BeBlind);
    EXPECT_THAT(SettledLookPoint(), IsAbout(HeroView().mViewComBase->mPosition()));

    // Makes the skill ready, so that the hero can call the dog at once.
    Hero().mComSkill->ReduceCD(SkillType::ActorSkill, 100000);
    PlayerControl::Instance().Skill(SkillType::ActorSkill, {1, 4, 0}, 0);
    RunUntil([&] { return Match().mLocal.mControlTmpObj != nullptr; }, 3);
    Frames(2);
    // Placed after the last frame, since a running match would move the dog on.
    Put(*sceneView.mControlView(), {3, 0, 4});
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{3, 0, 4})) << "it follows the dog that he steers";
    EXPECT_FALSE(GlobalConfig::Instance().IsFollowPlayer);
}

TEST_F(FollowCamera, IsDraggedWithinThePitch) {
    // Uses up the first step, which jumps, so the later ones show how the camera glides.
    SettledLookPoint();
    // A movement before the drag has begun is ignored, and so is the one that comes with its
    // start.
    Cue(VoEventType::DragScreen, SDragScreenContext{.posDelta = {500, 0}});
    Cue(VoEventType::DragScreen, SDragScreenContext{.bStart = true, .posDelta = {500, 0}});
    EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace));
    Cue(VoEventType::DragScreen, SDragScreenContext{.posDelta = {-5000, 5000}});
    // The drag asks for (10 - 50, 10 + 50), which is held to the pitch's corner at (0, 22).
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{0, 0, 22}));
    Cue(VoEventType::DragScreen, SDragScreenContext{.posDelta = {100, -50}});
    // The movement counts from the start of the drag and not from the last event: (10 + 1, 10 -
    // 0.5), although the camera was at the corner.
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{11, 0, 9.5f}));
    Cue(VoEventType::DragScreen, SDragScreenContext{.bStart = false});
    EXPECT_NEAR(LookPointAfter(0.02f).x, 10 + 2 / 2.715f, 1e-3) << "it glides back";
}

// With the game's own settings.
TEST(FollowCameraOfTheGame, IsDraggedAsIfTheFingerHeldTheGround) {
    CameraStage stage;
    stage.Load();
    const Vector3 spot{18, 0, 11};
    CameraStage::Put(stage.HeroView(), spot);
    // The camera of the second side looks the other way, so a drag must be turned along with it to
    // feel the same.
    for (const uint32_t camp : {ObjCamp::Camp1, ObjCamp::Camp2}) {
        stage.Hero().mComCamp->SetCamp(camp);
        CameraFollow follow;
        follow.Init(stage.camera, nullptr, false);
        follow.OnStart();
        CameraStage::Step(follow);
        const Vector3 before = stage.camera.WorldToScreen(spot);
        CameraStage::Cue(VoEventType::DragScreen, SDragScreenContext{.bStart = true});
        CameraStage::Cue(VoEventType::DragScreen, SDragScreenContext{.posDelta = {160, 160}});
        CameraStage::Step(follow, 1e5f);
        // A finger moved by 160 canvas units crosses 160 / 1.6 = 100 pixels, and the spot beneath
        // it should move about as far.
        const Vector3 way = stage.camera.WorldToScreen(spot) - before;
        EXPECT_NEAR(way.x, 100, 25) << "the canvas has 1.6 units for each pixel of this screen";
        EXPECT_NEAR(way.y, 100, 25);
    }
}

TEST_F(FollowCamera, WaitsWhereTheHeroDiedOrWatchesTheBall) {
    client.bDeathFollowBall = false;
    Put(HeroView(), {20, 1, 4});
    Cue(VoEventType::SwitchDragScreen, SSwitchDragScreenContext{.bStart = true});
    // The camera goes to the place of death with the event itself, before any step.
    EXPECT_THAT(Position() - offset, IsAbout(Vector3{20, 0, 4}));
    Put(HeroView(), heroPlace);
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{20, 0, 4}));

    client.bDeathFollowBall = true;
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{16, 0, 10}));
    Cue(VoEventType::SwitchDragScreen, SSwitchDragScreenContext{.bStart = false});
    // A step of no time leaves no room for a glide, so arriving at the hero proves a jump.
    EXPECT_THAT(LookPointAfter(0), IsAbout(heroPlace));
}

TEST_F(FollowCamera, FollowsWhomTheEventsName) {
    SettledLookPoint();
    Cue(VoEventType::CameraFollowBall, SCameraFollowBallContext{.bEnter = true, .nBallID = 77});
    Cue(VoEventType::SwitchCameraFollow, SSwitchCameraFollowContext{.nID = 77, .bRightNow = true});
    EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace)) << "an id without a view is ignored";

    Cue(VoEventType::CameraFollowBall, SCameraFollowBallContext{.bEnter = true, .nBallID = BallView().mID});
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{16, 0, 10}));
    Cue(VoEventType::CameraFollowBall, SCameraFollowBallContext{.bEnter = false});
    // For this event nBallID holds the id of the shooter, not that of a ball.
    Cue(VoEventType::CameraFollowShooter, SCameraFollowBallContext{.nBallID = localID});
    EXPECT_THAT(LookPointAfter(0), IsAbout(Vector3{16, 0, 10})) << "no jump to the hero whom it follows already";
    Cue(VoEventType::CameraFollowShooter, SCameraFollowBallContext{.nBallID = EnemyView().mID});
    EXPECT_THAT(LookPointAfter(0), IsAbout(Vector3{25, 0, 5}));

    Cue(VoEventType::SwitchCameraFollow, SSwitchCameraFollowContext{.nID = localID, .bFollow = false});
    EXPECT_FALSE(GlobalConfig::Instance().IsFollowPlayer);
    follow.OnEnd();
    Cue(VoEventType::SwitchCameraFollow, SSwitchCameraFollowContext{.nID = localID, .bFollow = true});
    EXPECT_FALSE(GlobalConfig::Instance().IsFollowPlayer);
    // After OnEnd the event changes neither the player's choice nor whom the camera follows, so it
    // stays with the enemy.
    EXPECT_THAT(SettledLookPoint(), IsAbout(Vector3{25, 0, 5}));
}

TEST_F(FollowCamera, StaysIdleWithoutItsViewAndSaysSoOnce) {
    HeroView().mInvalid = true;
    // A frame has to pass before the invalid view is gone.
    Frames();
    const size_t errors = TRACE::ErrorCount();
    EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace));
    EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace));
    // Two steps without the view add one error, so the log isn't filled frame by frame.
    EXPECT_EQ(TRACE::ErrorCount(), errors + 1);
    EndMatch();
    EXPECT_THAT(SettledLookPoint(), IsAbout(heroPlace));
}

TEST_F(FollowCamera, GivesWayToACloseUpThatMovesInAndHolds) {
    CameraCloseUp closeUp;
    // A close-up without its row or its view must not start, so the step reports that nothing is
    // running.
    closeUp.Init(camera, 8, localID, &shake);
    closeUp.Init(camera, 9, 77, &shake);
    EXPECT_FALSE(Step(closeUp));
    EXPECT_THAT(log.Text(), testing::AllOf(testing::HasSubstr("no row, id=8"), testing::HasSubstr("no view, id=77")));

    const Vector3 far = Position();
    // The row's fFocusDis of 5 is measured back from the hero along the camera's view, whose
    // direction stays the same.
    const Vector3 near = heroPlace - camera.Object().Forward() * 5;
    closeUp.Init(camera, 9, localID, &shake);
    // Steps of 0.125 each cover a quarter of the way, so the camera arrives after 0.5. It holds
    // still at 0.625, and the step after that returns false.
    for (const float share : {0.25f, 0.5f, 0.75f, 1.0f}) {
        EXPECT_TRUE(Step(closeUp, 0.125f));
        EXPECT_THAT(Position(), IsAbout(Lerp(far, near, share)));
        closeUp.Init(camera, 9, EnemyView().mID, &shake);  // is ignored
    }
    shake.ShakeOffset = Axis3::right;
    EXPECT_TRUE(Step(closeUp, 0.125f));
    EXPECT_THAT(Position(), IsAbout(near + Axis3::right));
    EXPECT_FALSE(Step(closeUp, 0.125f));
    // The step that ends the close-up leaves the shake out, though its offset is still set.
    EXPECT_THAT(Position(), IsAbout(near));

    // Another close-up is accepted only after the running one has ended, as the ignored calls
    // above show.
    closeUp.End();
    closeUp.Init(camera, 9, EnemyView().mID, nullptr);
    EXPECT_TRUE(Step(closeUp, 1));
    // The camera looks along z without turning aside, so its x is that of the hero it closes in
    // on.
    EXPECT_NEAR(Position().x, 25, 1e-3);
}

}  // namespace
}  // namespace VoView
