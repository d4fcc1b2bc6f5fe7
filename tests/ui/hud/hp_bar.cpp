/*
 * Tests a health bar that glides to a new value, flashes its segments on a hit and places segments
 * that stand ready in the scene. The bar moves only when its OnUpdate is called, so ShownAfter
 * does that once per frame and returns the filled part of the bar's width.
 */
#include "ui/hud/hp_bar.h"

#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;

struct HealthBar : WidgetBench {
    float ShownAfter(int frames) {
        for (int frame = 0; frame < frames; ++frame) {
            stage.Frames();
            bar.OnUpdate();
        }
        return bar.Object().GetAt<Rectangle>("HPBarList")->Size().x / 160;
    }

    HPBar& bar = *Make(R"(<Rectangle/><HPBar segment="Segment" AllNum="3" range="10"/>
        <Object name="HPBarList"><Rectangle size="160 30"/><Object name="HpBars"><Rectangle/></Object></Object>
        <Object name="Segment" active="false"><Object name="Icon"/><Object name="Hit"><Image/></Object></Object>
        <Object name="0"/><Object name="1"/><Object name="2"/><Object name="2hit"/>)")
                      .Get<HPBar>();
};

TEST_F(HealthBar, GlidesBySpeedOrByTimeAndJumpsWithoutATime) {
    bar.Init(4);
    bar.mLerpSpeed = 0.5f;
    bar.SetValue(0.5f);
    // Half a second at speed 0.5 takes 0.25 off the full bar.
    EXPECT_NEAR(ShownAfter(30), 0.75, 0.001);
    EXPECT_EQ(ShownAfter(31), 0.5);

    bar.mbLerpWithTime = true;
    bar.SetLerpTime(1);
    // The times add up to two seconds, so one second covers half the way from 0.5 to 0.1, which is
    // 0.3.
    bar.SetLerpTime(1);
    bar.SetValue(0.1f);
    EXPECT_NEAR(ShownAfter(60), 0.3, 0.001);
    bar.ResetLerpTimer();
    // The value is clamped to 1.
    bar.SetValue(7);
    EXPECT_EQ(ShownAfter(1), 1);
}

TEST_F(HealthBar, AllSegmentsFlashOnceForHitsThatFollowEachOther) {
    EXPECT_THROW(bar.Init(1'000'000), std::out_of_range);
    bar.Init(4);
    const Image& last = *bar.Object().GetAt<Image>("HPBarList/HpBars/3/3hit");
    bar.GetHit();
    stage.Run(0.3);
    EXPECT_GT(last.GetColor().a, 0.9);
    // The second hit joins the flash that is running and doesn't start it again.
    bar.GetHit();
    stage.Run(0.35);
    EXPECT_EQ(last.GetColor().a, 0);
}

TEST_F(HealthBar, LinesUpAndHidesSegmentsThatStandReady) {
    bar.Reorder(0);
    bar.Reorder(3);
    EXPECT_NEAR(bar.Object().Find("2hit")->LocalPosition().x, -8.66, 0.01);
    bar.SetFillCount(2);
    EXPECT_TRUE(bar.Object().Find("1")->IsActive());
    EXPECT_FALSE(bar.Object().Find("2hit")->IsActive());
}

}  // namespace
