/*
 * Checks animations of panels, buttons and effects by stepping frames or time and comparing the
 * state with values on the way and at the end. Final values are compared exactly where an
 * animation must land on its target and not just near it.
 */
#include "ui/widgets/animations.h"

#include "support/ui/widget_bench.h"
#include "ui/widgets/effect_blends.h"

namespace {

using namespace VoUI;
using WidgetAnimation = WidgetBench;

TEST_F(WidgetAnimation, APanelUnfoldsBeforeItsContentSlidesIn) {
    SceneObject& panel = Make(R"(<UIPanelAnimation mPanel="Frame" mContent="Content"/>
        <Object name="Frame"><Rectangle/></Object>
        <Object name="Content"><Rectangle position="7 8"/><CanvasGroup/></Object>)");
    // Packs the frame's height scale, the content's alpha and its x position into one vector, to
    // compare them together.
    const auto state = [&] {
        return Vector3{panel.Find("Frame")->LocalScale().y, panel.GetAt<CanvasGroup>("Content")->mAlpha,
                       panel.GetAt<Rectangle>("Content")->AnchoredPosition().x};
    };
    stage.Frames(7);
    // Both scales fit 1/24 per frame after the first: 6/24 here and 15/24 after 16 frames. The
    // content still waits, transparent and 100 to the right of its own 7.
    EXPECT_THAT(state(), IsAbout(Vector3{0.25f, 0, 107}));
    stage.Frames(9);
    EXPECT_THAT(state(), IsAbout(Vector3{0.625f, 0.5f, 57}));
    stage.Run(0.2);
    EXPECT_EQ(state(), (Vector3{1, 1, 7}));
    panel.Get<UIPanelAnimation>()->DOAnimation();
    // Restarting takes effect before the next frame and starts from the same offset, so the
    // resting place has not shifted.
    EXPECT_EQ(state(), (Vector3{0, 0, 107}));
}

TEST_F(WidgetAnimation, TheShortestTapShrinksAButtonFully) {
    SceneObject& button = Make("<Image/><UIButtonAnimation/>");
    Tap();
    float least = 1;
    // The smallest scale falls somewhere between press and return, so it is sampled frame by
    // frame.
    for (int frame = 0; frame < 15; ++frame) {
        stage.Frames();
        least = std::min(least, button.LocalScale().x);
    }
    EXPECT_FLOAT_EQ(least, 0.9f);
    EXPECT_EQ(button.LocalScale().x, 1);

    Touch(SDL_FINGERDOWN);
    // Hidden in the middle of a press, the button must not stay shrunken.
    button.SetActive(false);
    EXPECT_EQ(button.LocalScale().x, 1);
}

TEST_F(WidgetAnimation, AnEffectFadesAndGrowsOnceAndLeavesItsTwinsMaterialAlone) {
    SceneObject& effect = stage.Make(R"(<Object>
        <MeshRenderer><Material shader="Shaders/Unlit" _TintColor="1 0 0"/></MeshRenderer><Shape/>
        <KyFXFadeMono From="1" To="0.2" Duration="0.5"/><KyFXScaleMono From="2" To="4" Duration="0.5"/></Object>)");
    // The material as it was before the fade; tint asks the renderer anew, since it may use
    // another one by then.
    const std::shared_ptr<Material> shared = effect.Get<MeshRenderer>()->SharedMaterial();
    const auto tint = [&] { return effect.Get<MeshRenderer>()->SharedMaterial()->GetColor("_TintColor"); };
    EXPECT_EQ(effect.LocalScale().y, 2);
    stage.Run(0.25);
    EXPECT_NEAR(effect.LocalScale().y, 3, 1e-3);
    // Halfway from 1 to 0.2 is 0.6, as halfway from 2 to 4 is 3.
    EXPECT_NEAR(tint().a, 0.6f, 1e-3);
    stage.Run(0.3);
    EXPECT_EQ(effect.LocalScale().y, 4);
    EXPECT_EQ(tint(), (Color{1, 0, 0, 0.2f}));
    EXPECT_EQ(shared->GetColor("_TintColor").a, 1);
    effect.SetLocalScale({1, 1, 1});
    stage.Frames();
    // Once finished, the effect no longer writes the scale, so others may set it.
    EXPECT_EQ(effect.LocalScale().y, 1);
}

}  // namespace
