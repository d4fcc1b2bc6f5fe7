/*
 * Flies a CameraPreview along CameraPath rows written as text and checks where the stage's camera
 * ends up. Init reads a row and takes the camera, OnStart begins the flight, Step moves it on by a
 * given time, and OnEnd closes it. A row's callbacks are checked through the events and effects
 * they leave on the stage.
 */
#include "view/camera/preview.h"

#include "view/camera/camera_stage.h"
#include "view/object/camp.h"

namespace VoView {
namespace {

// A straight flight of a second from the origin to x = 10, looking at (5, 0, 10).
std::string FlightRow(int id, const std::string& cells = "") {
    // The extra cells come last because a repeated name replaces the earlier one: "pointSpeed=2;2"
    // wins over the 1;1 given here.
    return "CameraPath nID=" + std::to_string(id) +
           " moveTime=1000 movePath=0;0;0;10;0;0 pointSpeed=1;1 fieldOfView=40;60 lookAtPath=5;0;10 " + cells;
}

void StartFlight(CameraPreview& flight, CameraStage& stage, uint32_t id, const Vector3& base = {}) {
    ASSERT_TRUE(flight.Init(id, base, stage.camera));
    flight.OnStart();
}

TEST(FlyThrough, FollowsItsPathsOneAfterTheOther) {
    CameraStage stage({FlightRow(90, "nextID=91 waitTime=500"), FlightRow(91, "pointSpeed=2;2 nextID=99")});
    CameraPreview flight;
    // The base shifts both the path and the point looked at, so (5, 0, 10) becomes (5, 3, 10).
    StartFlight(flight, stage, 90, {0, 3, 0});
    EXPECT_EQ(stage.Lighting(), true);
    // It flies, waits, flies twice as fast, and finds no third path.
    for (const float x : {2.5f, 5.f, 7.5f, 10.f, 10.f, 0.f, 5.f, 10.f, 10.f, 10.f}) {
        // The fourth step of 0.25 s reaches x = 10. The wait of 500 ms covers the next two, so the
        // sixth stands at the start of path 91, which at speed 2 needs only 0.5 s. The field of
        // view goes from 40 to 60 over the same ten units: at x = 2.5 it is 45.
        stage.Step(flight, 0.25f);
        EXPECT_THAT(stage.Position(), IsAbout(Vector3{x, 3, 0}));
        EXPECT_NEAR(stage.camera.mLens.fieldOfView, 40 + 2 * x, 0.01);
        EXPECT_TRUE(stage.LooksAt({5, 3, 10}));
    }
    EXPECT_THAT(stage.log.Text(), testing::HasSubstr("Init  not find camera path scheme with path id = 99"));
    flight.OnEnd();
    EXPECT_EQ(stage.Lighting(), false);
}

TEST(FlyThrough, CreepsOnHoweverShortTheFrames) {
    // Both rows cover 0.5 in a second, 10 * 0.05, so a speed of 0 counts as 0.05.
    CameraStage stage({FlightRow(90, "pointSpeed=0.05;0.05"), FlightRow(91, "pointSpeed=0;0")});
    CameraPreview flight;
    for (const uint32_t id : {90, 91}) {
        StartFlight(flight, stage, id);
        for (int frame = 0; frame < 60; ++frame)
            stage.Step(flight, 1 / 60.f);
        EXPECT_THAT(stage.Position(), IsAbout(Vector3{0.5f, 0, 0}));
    }
}

TEST(FlyThrough, RefusesWrongRowsAndTakesOneWithoutTime) {
    // Row 90 has one speed for two points, 91 a word for a number, 92 a negative speed and 93 an
    // angle of 180.
    CameraStage stage({FlightRow(90, "pointSpeed=1"), FlightRow(91, "pointSpeed=1;fast"),
                       FlightRow(92, "pointSpeed=1;-1"), FlightRow(93, "fieldOfView=40;180"),
                       FlightRow(94, "moveTime=0")});
    CameraPreview flight;
    const Vector3 before = stage.Position();
    for (const uint32_t id : {90, 91, 92, 93}) {
        EXPECT_FALSE(flight.Init(id, {}, stage.camera)) << id;
        flight.OnStart();
        stage.Step(flight);
        EXPECT_EQ(stage.Position(), before);
    }
    EXPECT_THAT(stage.log.Text(), testing::ContainsRegex("path 91 is wrong: .*pointSpeed.*fast"));
    StartFlight(flight, stage, 94);
    // With a move time of 0 even a step of 0 lands on the last point.
    stage.Step(flight, 0);
    EXPECT_THAT(stage.Position(), IsAbout(Vector3{10, 0, 0}));
}

TEST(FlyThrough, RunsOneCallbackAFrameAndTheRestAtItsEnd) {
    // Entries are split by "|" and begin with their time. Those with the time "soon", no command,
    // the number "two", hero index 3 of a side of three, or too few cells for PlayAnim must do
    // nothing.
    CameraStage stage({FlightRow(90,
                                 "callback=0.25;ObjBorn;1|0.2;BallBorn|soon;ObjBorn;2|0.5|0.6;ObjBorn;two|"
                                 "0.7;PlayAnim;2;3;Bow;0;0|0.8;PlayAnim;2;1;Wave;60016;10|0.9;SceneFX;Flare|"
                                 "0.95;PlayAnim;2;0;Bow|1;PlayAudio;10")});
    stage.Load(VersusType::_3VS3, 1, /*nHeroID=*/5);
    SceneObject* root = stage.scene.Find("Scene");
    SceneObject& flare = stage.scene.Create("Flare", root ? root : &stage.scene.Create("Scene"));
    flare.SetActive(false);
    std::vector<ObjView*> home, away;
    for (ObjView* hero : HeroViews())
        (hero->mViewComCamp->IsMasterView() ? home : away).push_back(hero);
    const auto born = [&](const ObjView& view) { return stage.Told<ObjCommandViewBorn>(view, VoEventType::ObjBorn); };
    CameraPreview flight;
    StartFlight(flight, stage, 90);
    stage.events.mEvents.clear();

    stage.Step(flight, 0.3f);
    EXPECT_TRUE(born(stage.BallView()));
    EXPECT_FALSE(born(*home[0]));
    // Both 0.2 and 0.25 were due in the last step, but only the earlier time ran, though it is
    // listed second. A step of 0 gives the other its frame.
    stage.Step(flight, 0);
    // A figure that was not told, or was told with bStart set, gives -1. Each hero's follower
    // shares his delay.
    std::vector<float> delays;
    for (ObjView* hero : home)
        for (const ObjView* figure : WithFollowers(*hero))
            delays.push_back(born(*figure) && !born(*figure)->bStart ? born(*figure)->fDelay : -1);
    EXPECT_THAT(delays, testing::ElementsAre(0.4f, 0.4f, 0.2f, 0.2f, 0.6f, 0.6f));

    const size_t effects = stage.sceneView.mEffects.Count();
    // This passes the end of the flight, so the callbacks still waiting run in this one frame.
    stage.Step(flight, 1);
    EXPECT_FALSE(born(*away[0]));
    EXPECT_TRUE(flare.IsActive());
    ASSERT_EQ(stage.events.Count(VoEventID::ObjView, VoEventType::PlayAnim), 1);
    EXPECT_EQ(stage.Told<ObjCommandAnim>(*away[1], VoEventType::PlayAnim)->mAnim, "Wave");
    EXPECT_EQ(stage.sceneView.mEffects.Count(), effects + 1);
}

}  // namespace
}  // namespace VoView
