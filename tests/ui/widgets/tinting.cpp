/*
 * Greys texts and images and restores them, and tints a whole tree. What matters in each case is
 * what must survive: the old colour, the effects that were on or off, and the alphas.
 */
#include "ui/widgets/tinting.h"

#include "engine/ui/text/outline.h"
#include "support/ui/widget_bench.h"

namespace {

using namespace VoUI;
using Tinting = WidgetBench;

TEST_F(Tinting, ATextThatIsGreyedTwiceGetsItsLookBack) {
    SceneObject& label = Make(R"(<Text color="1 0 0"/><Outline/><Shadow enabled="false"/><KyGrapicGray/>)");
    label.Get<KyGrapicGray>()->Gray(true);
    // The second call must not store the grey as the look to go back to.
    label.Get<KyGrapicGray>()->Gray(true);
    EXPECT_EQ(label.Get<Graphic>()->GetColor(), KyGrapicGray::textGrayColor);
    EXPECT_FALSE(label.Get<Outline>()->IsEnabled());
    label.Get<KyGrapicGray>()->Gray(false);
    EXPECT_EQ(label.Get<Graphic>()->GetColor(), (Color{1, 0, 0, 1}));
    EXPECT_TRUE(label.Get<Outline>()->IsEnabled());
    // The shadow was off before the greying, so the restoring must not switch it on.
    EXPECT_FALSE(label.Get<Shadow>()->IsEnabled());
}

TEST_F(Tinting, AnImageLosesItsColourAndGetsItBack) {
    KyGrapicGray& gray = *Make(R"(<Image color="0 1 0"/><KyGrapicGray/>)").Get<KyGrapicGray>();
    gray.Gray(true);
    const Pixel pixel = stage.Photograph("grey").At(640, 360);
    // Pure green has no red, so equal red and green show that the hue is gone and the brightness
    // is not.
    EXPECT_TRUE(pixel.r > 50 && pixel.r == pixel.g);
    gray.Gray(false);
    EXPECT_THAT(stage.Photograph("grey").At(640, 360), Looks(0x00ff00));
}

TEST_F(Tinting, ATreeTakesOneColourAndKeepsItsAlphas) {
    SceneObject& panel = Make(R"(<Image/><Object active="false"><Image color="0 0 1 0.5"/></Object>)");
    panel.Add<CanvasColor>().SetColor({1, 0, 0, 0});
    EXPECT_EQ(panel.Get<Graphic>()->GetColor(), (Color{1, 0, 0, 1}));
    // The alpha of 0 in the new colour is ignored: 1 stays 1 and 0.5 stays 0.5. The inactive child
    // is reached too.
    EXPECT_EQ(panel.Child(0)->Get<Graphic>()->GetColor(), (Color{1, 0, 0, 0.5f}));
}

}  // namespace
