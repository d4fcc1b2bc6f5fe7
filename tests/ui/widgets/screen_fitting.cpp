/*
 * Checks how layout, camera and panel margins follow the shape of the screen, and how a tip that
 * sticks out of the canvas is moved back inside.
 */
#include "ui/widgets/screen_fitting.h"

#include "support/temp_folder.h"
#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;
using ScreenFitting = WidgetBench;

TEST_F(ScreenFitting, AWideScreenGetsAWiderLayoutAndANarrowerPanel) {
    const struct {
        int width, height;
        // The layout is 1152 high. At 2:1 it widens to 2304, while 16:9 gives 2048. A 4:3 screen
        // keeps the width of 2048, and the camera moves back instead: 2048 * (16/9) / (4/3) =
        // 2730.667.
        float referenceWidth, margin, cameraDistance;
    } screens[] = {{200, 100, 2304, 0.0175f, 2048}, {1920, 1080, 2048, 0, 2048}, {1024, 768, 2048, 0, 2730.667f}};
    // The panel outlives all three sizes, so its margin has to go back to 0 after the wide screen,
    // whereas the root is made anew for each.
    SceneObject& panel = Make(R"(<Rectangle/><SetCanvasBounds panel="."/>)");
    for (const auto& screen : screens) {
        SCOPED_TRACE(screen.width);
        TheGraphics().SetScreenSize(screen.width, screen.height);
        SceneObject& root = stage.Make(R"(<Object><Rectangle/><Canvas/><CanvasScaler/><UIWideScreenFit/>
            <Object name="Eye"><UICameraFitter UIRoot=".."/></Object></Object>)");
        stage.Frames();
        EXPECT_THAT(UIWideScreenFit::Instance()->mSceneResolution, IsAbout(Vector2{screen.referenceWidth, 1152}));
        EXPECT_THAT(root.Find("Eye")->LocalPosition(), IsAbout(Vector3{0, 0, -screen.cameraDistance}));
        EXPECT_THAT(panel.GetRectangle()->AnchorMin(), IsAbout(Vector2{screen.margin, 0}));
        EXPECT_THAT(panel.GetRectangle()->AnchorMax(), IsAbout(Vector2{1 - screen.margin, 1}));
    }
}

TEST_F(ScreenFitting, WhatSticksOutIsPushedInsideByItsOffset) {
    SceneObject& tip = Make(R"(<Rectangle/><UIRestrictScreen offset="20 5"/>)");
    LogCapture log;
    // Without a CanvasScaler above it there is no reference size, and the call only logs.
    tip.Get<UIRestrictScreen>()->ResetPos();
    EXPECT_THAT(log.Text(), testing::HasSubstr("UIRestrictScreen::: UIRoot == null! go :"));

    // The canvas now reaches from -640 to 640 and from -360 to 360.
    canvas.Add<CanvasScaler>().mReference = {1280, 720};
    // The offset is added only to an edge that sticks out: 640 - 50 - 20 = 570, while 589 still
    // fits and stays. The last tip sticks out by 90 on the right and 30 on the left, and both
    // corrections are summed: 30 - (90 + 20) + (30 + 20) = -30.
    const struct {
        Vector2 size, before, after;
    } cases[] = {{{100, 100}, {690, 0}, {570, 0}},
                 {{100, 100}, {-600, -400}, {-570, -305}},
                 {{100, 100}, {589, 309}, {589, 309}},
                 {{1400, 100}, {30, 320}, {-30, 305}}};
    for (const auto& [size, before, after] : cases) {
        tip.GetRectangle()->SetSize(size);
        tip.GetRectangle()->SetAnchoredPosition(before);
        tip.Get<UIRestrictScreen>()->ResetPos();
        EXPECT_THAT(tip.GetRectangle()->AnchoredPosition(), IsAbout(after));
    }
}

}  // namespace
