/*
 * Photographs a white screen under a fade or under black bars and checks single pixels, and also
 * that the fade's callbacks come at the end of each way and may start another fade.
 */
#include "ui/widgets/screen_covers.h"

#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;

struct Cover : WidgetBench {
    SceneObject& white = Make(R"(<Rectangle margins="0"/><Image/>)");
};

TEST_F(Cover, FadesToBlackAndBackAndCallsOnceEachWay) {
    auto& fade = white.Add<KyFadeTransitionMono>();
    std::string calls;
    fade.OnShow(4, [&] { calls += "in "; });
    stage.Run(0.1);
    // Speed 4 for 0.1 s covers 0.4 of the way, so white is left at 0.6 * 255 = 153, which is 0x99.
    EXPECT_THAT(stage.Photograph("fade").At(5, 5), Looks(0x999999));
    EXPECT_EQ(calls, "");
    stage.Run(0.3);
    EXPECT_THAT(stage.Photograph("fade").At(1275, 715), Looks(0x000000));
    fade.OnHide(4, [&] { calls += "out"; });
    stage.Run(0.3);
    EXPECT_EQ(calls, "in out");
    EXPECT_FALSE(fade.IsEnabled());
}

TEST_F(Cover, ACallbackMayBeginTheNextFade) {
    auto& fade = white.Add<KyFadeTransitionMono>();
    bool isThrough = false;
    // Each callback starts a fade while the fade that called it is just ending. At speed 10 a full
    // fade takes 0.1 s, so the four fit into 0.6 s.
    fade.OnShow(
        10, [&] { fade.OnShow(10, [&] { fade.OnHide(10, [&] { fade.OnShow(10, [&] { isThrough = true; }); }); }); });
    stage.Run(0.6);
    EXPECT_TRUE(isThrough);
}

TEST_F(Cover, BarsGrowFromTopAndBottomToTheirShare) {
    white.Add<KyBlackBorderMono>().SetSpeedAdnPercent(8, 0.25f);
    stage.Run(0.3);
    const Picture picture = stage.Photograph("bars");
    // A quarter of 720 rows is 180, so the edges lie at 180 and 540. The rows tested lie just on
    // either side of them.
    for (const int y : {0, 178, 541, 719})
        EXPECT_THAT(picture.At(640, y), Looks(0x000000)) << y;
    for (const int y : {181, 538})
        EXPECT_THAT(picture.At(640, y), Looks(0xffffff)) << y;
}

}  // namespace
