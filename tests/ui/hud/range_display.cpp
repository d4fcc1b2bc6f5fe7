/*
 * Tests the marks that show on the ground where a skill will reach. AlertManager draws them as
 * projectors below one root object, and Beams turns each projector into a short text with its
 * place and size in tenths of a unit. The tests aim with Aim or call the manager directly, let
 * some frames pass and compare these texts in any order. The manager is a singleton, so the
 * fixture sets it up before each test and releases it afterwards, while the stage still exists.
 */
#include "ui/hud/range_display.h"

#include <gmock/gmock.h>

#include "base/settings.h"
#include "match/player_control.h"
#include "support/engine/near.h"
#include "support/view/view_stage.h"

namespace {

using namespace VoUI;
using RangeType = VoScheme::SkillRangeType;

// Bruno, whose radius is 0.55, stands at (12, 11) and looks to the right. A full aim is 100 long.
struct RangeDisplay : testing::Test {
    RangeDisplay() {
        alerts.Init();
        // With this a direction of length 100 is a full aim, and one of length 50 reaches half as
        // far.
        alerts.mSkillIconRange = 100;
    }
    ~RangeDisplay() override { alerts.Release(); }

    // Ranges are in thousandths of a unit. The default 5450 and the hero's radius of 550 make 6
    // units, hence the circles of 120 tenths across.
    void Aim(RangeType type, Vector2 dir, int32_t range = 5450) {
        const VoScheme::SSkillRangeInfo info{.nRangeType = type,
                                             .nNormalRange = range,
                                             .nSectorAngle = type == RangeType::Sector ? 70000 : 900,
                                             .nRectWidth = 2000,
                                             .nCircle2Range = 1500};
        alerts.HideAlert();
        // The second call finds the marks already there and must move them rather than add more.
        for (int call = 0; call < 2; ++call) {
            alerts.ShowAlert(info, dir, 0, false, false, 0);
            stage.Frames(10);
        }
    }
    SceneObject& Root() const { return *stage.scene.Find("AlertManager"); }
    // Each beam as its middle relative to the hero, and its width by its length. An arrow's width is its template's.
    std::vector<std::string> Beams() const {
        std::vector<std::string> beams;
        const auto tenths = [](float value) { return std::lround(value * 10); };
        for (const Projector* beam : Root().GetAllBelow<Projector>()) {
            const Vector3 place = beam->Object().Position() - Root().Position();
            // The lens size is half the length. A positive aspect gives the width as a part of the
            // length; otherwise the beam counts as square.
            const float length = beam->mLens.size * 2;
            beams.push_back(Format("{0} {1} {2}x{3}", tenths(place.x), tenths(place.z),
                                   tenths(beam->mLens.aspect > 0 ? length * beam->mLens.aspect : length),
                                   tenths(length)));
        }
        return beams;
    }

    // The patterns must match the whole text. They leave the width of an arrow open with ".+".
    static auto AreBeams(const std::vector<std::string>& patterns) {
        std::vector<testing::Matcher<std::string>> beams;
        for (const std::string& pattern : patterns)
            beams.push_back(testing::MatchesRegex(pattern));
        return testing::UnorderedElementsAreArray(beams);
    }

    // The first position puts the hero at (12, 11) with a turn of 90 degrees, and the scene's left
    // end is at 0. Both matter for the expected places.
    ViewStage stage{{"Role nID=1 nRadius=550",
                     "Scene nID=1 nLeftX=0 camp1ReadyPos=12000;90000;11000;8000;90000;6000;8000;90000;16000"}};
    AlertManager& alerts = AlertManager::Instance();
};

TEST_F(RangeDisplay, EachKindOfRangeHasItsMarks) {
    Aim(RangeType::Circle, {});  // without a hero, whose radius must still count later
    stage.KickOff();
    // For example, Circle2 aimed at (-50, 0) goes half of 6 units to the left, so its small circle
    // is at -30, and its radius of 1.5 makes it 30 across. Circle_Arrow without a direction points
    // along z: its arrow is 1.5 long, and the middle at 0.75 is rounded to 8 tenths.
    const struct {
        RangeType type;
        Vector2 dir;
        std::vector<std::string> beams;
    } cases[] = {
        {RangeType::None, {}, {}},
        {RangeType::Circle, {}, {"0 0 120x120"}},
        {RangeType::Sector, {50, 50}, {"0 0 120x120"}},
        {RangeType::Rect, {0, 10}, {"0 30 20x60"}},
        {RangeType::Circle2, {-50, 0}, {"0 0 120x120", "-30 0 30x30"}},
        {RangeType::Arrow, {100, 0}, {"30 0 .+x60"}},
        {RangeType::LineWall, {0, -100}, {"0 -60 15x15"}},
        {RangeType::RandomSector, {100, 0}, {"0 0 120x120", "30 0 .+x60"}},
        {RangeType::Circle_Arrow, {0, 0}, {"0 0 120x120", "0 0 30x30", "0 8 .+x15"}},
        {RangeType::ParabolaShoot, {100, 0}, {"0 0 120x120", "60 0 30x30", "30 0 .+x60"}},
        {RangeType::Rect2, {50, 0}, {"30 0 15x20"}},
        {RangeType::Ring, {}, {"0 0 120x120", "0 0 30x30"}},
    };
    for (const auto& [type, dir, beams] : cases) {
        Aim(type, dir);
        EXPECT_THAT(Beams(), AreBeams(beams)) << static_cast<int>(type);
    }
    // A range of 50 would end far beyond the scene. The hero stands at x = 12 and the scene ends
    // at 0, so the wall stops 12 units to the left.
    Aim(RangeType::LineWall, {-100, 0}, 50000);
    EXPECT_THAT(Beams(), AreBeams({"-120 0 15x15"})) << "on the end line";

    alerts.SetColor({255, 0, 0, 255});
    EXPECT_EQ(Root().GetBelow<AreaWarningMono>()->mColor, (Color{1, 0, 0, 1}));

    alerts.Release();
    EXPECT_EQ(Root().ChildCount(), 0);
    // The circles must also be back in their pool.
    EXPECT_THAT(stage.InstancesInUse("range_circle"), testing::IsEmpty());
}

TEST_F(RangeDisplay, AShotBendsWhenTheHeroFacesAwayFromIt) {
    stage.KickOff();
    GlobalConfig::Instance().ShowRealShootWay = true;
    Aim(RangeType::ParabolaShoot, {100, 0});
    const Line& path = *Root().GetBelow<Line>();
    // The hero looks to the right, so a shot in that direction is a straight line of two points.
    EXPECT_EQ(path.PointCount(), 2);
    Aim(RangeType::ParabolaShoot, {60, 80});
    // The setting is global, so it goes back before the first ASSERT, which could leave the test
    // early.
    GlobalConfig::Instance().ShowRealShootWay = false;
    ASSERT_GT(path.PointCount(), 10);
    EXPECT_LT(Distance(path.Point(0), Root().Position()), 0.1);
    // The direction (60, 80) is 100 long, a full aim, so the path ends 6 units away at (3.6, 4.8).
    EXPECT_LT(Distance(path.Point(path.PointCount() - 1), Root().Position() + Vector3{3.6f, 0, 4.8f}), 0.4);
    // A straight path would have its middle at 1.8. The bent one first goes the way the hero looks
    // and so lies further right.
    EXPECT_GT(path.Point(path.PointCount() / 2).x, Root().Position().x + 1.9f);
}

TEST_F(RangeDisplay, TheOtherMarksOutlastHideAlert) {
    stage.KickOff();
    stage.Tell(0, VoEventType::PickupRange, SPickupRangeContext{.bShow = true, .nBigR = 2000, .nOffset = 500});
    for (int call = 0; call < 2; ++call) {
        alerts.ShowFollowRange(4000, true);
        // The way is 8 units long and points along negative z. Its beam begins at the hero, so its
        // middle is 4 units from him.
        alerts.ShowWay({1, 0, 1}, {1, 0, -7});
        stage.Frames(10);
    }
    alerts.HideAlert();
    EXPECT_THAT(Beams(), AreBeams({"5 0 40x40", "0 0 80x80", "0 -40 .+x80"}));
    stage.Tell(0, VoEventType::PickupRange, SPickupRangeContext{});
    alerts.OnHideWayPoint();
    EXPECT_THAT(Beams(), AreBeams({"0 0 80x80"}));
}

}  // namespace
