/*
 * Tries Util's screen helpers on small scenes built from markup. Some tests call Util directly and
 * others run scripts, which find the same objects by the names given in the markup. The stage
 * supplies the assets and moves time on by frames, which matters where components are destroyed
 * late or an effect runs for a while.
 */
#include "app/facade/facade_bench.h"
#include "app/facade/util.h"
#include "app/kinds.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/sliders.h"
#include "engine/ui/text/outline.h"
#include "engine/ui/text/text.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"
#include "ui/widgets/screen_fitting.h"
#include "ui/widgets/tinting.h"

namespace VoApp {
namespace {

using namespace VoEngine;

class ScreenFacade : public testing::Test {
protected:
    // The kinds must be registered before a test's markup can name components such as Image or
    // Slider.
    ScreenFacade() { AddAllComponentKinds(); }

    Stage stage;
    FacadeBench scripts;
};

TEST_F(ScreenFacade, SizesAnImageByItsSprite) {
    stage.assets.files["Wide.svg"] = R"(<svg width="200" height="100"/>)";
    Image* image = stage.Make(R"(<Object><Rectangle/><Image sprite="Wide"/></Object>)").Get<Image>();
    // The other side follows from the sprite's 200 by 100: width 50 gives height 25, and height 50
    // gives width 100.
    Util::SetImageWidth(image, 50);
    EXPECT_EQ(image->GetRectangle().Size(), (Vector2{50, 25}));
    Util::SetImageHeight(image, 50);
    EXPECT_EQ(image->GetRectangle().Size(), (Vector2{100, 50}));

    // Without a sprite there is no ratio to keep, so the size stays as it was; a null image is
    // ignored.
    image->SetSprite(nullptr);
    Util::SetImageWidth(image, 7);
    Util::SetImageWidth(nullptr, 7);
    EXPECT_EQ(image->GetRectangle().Size(), (Vector2{100, 50}));
}

TEST_F(ScreenFacade, PutsAnElementOverAPointOfTheWorld) {
    stage.Make(R"(<Object position="0 0 -10"><Camera main="true" orthographic="true" size="3.6"/></Object>)");
    SceneObject& screen = stage.Make(R"(<Object><Rectangle/><Canvas/>
        <Object name="Bars"><Rectangle position="50 0"/><Object name="Bar"><Rectangle/></Object></Object></Object>)");
    stage.Frames();
    const Canvas& canvas = *screen.Get<Canvas>();
    SceneObject& bar = *screen.Find("Bars/Bar");
    // The canvas has 100 units to one of the world here, so the point is at 200, 100. The parent
    // Bars stands at 50, 0, which leaves 150, 100 as the local position.
    Util::SetUIPointWithWordPos(bar, {2, 1, 0}, canvas);
    EXPECT_THAT(bar.LocalPosition(), IsAbout(Vector3{150, 100, 0}));

    // An object that has no rectangle and stands outside the canvas is left where it is, and its
    // point comes out as zero.
    SceneObject& loose = stage.Make(R"(<Object position="1 2 3"/>)");
    Util::SetUIPointWithWordPos(loose, {2, 1, 0}, canvas);
    EXPECT_EQ(loose.LocalPosition(), (Vector3{1, 2, 3}));
    EXPECT_EQ(Util::WorldPos2UIPos(loose, {2, 1, 0}, canvas), Vector2{});
}

TEST_F(ScreenFacade, GreysAGroupAndGivesItsColoursBack) {
    SceneObject& group = stage.Make(R"(<Object name="Group"><Rectangle/><Image/>
        <Object name="Label" active="false"><Rectangle/><Text color="#ff0000"/><Outline/></Object></Object>)");
    const Text& label = *group.GetAt<Text>("Label");
    // Twice in one frame, while the first round's components are still waiting to be destroyed.
    for (int round = 0; round < 2; ++round) {
        // Images are greyed by a material and texts by their colour, and the inactive Label is
        // reached too.
        scripts.Run("Util.UIGroupGray(Scene.Find('Group'), true)");
        EXPECT_TRUE(group.Get<Image>()->GetMaterial());
        EXPECT_EQ(label.GetColor(), VoUI::KyGrapicGray::textGrayColor);

        scripts.Run("Util.UIGroupGray(Scene.Find('Group'), false)");
        EXPECT_FALSE(group.Get<Image>()->GetMaterial());
        EXPECT_EQ(label.GetColor(), (Color{1, 0, 0, 1}));
        EXPECT_TRUE(group.GetAt<Outline>("Label")->IsEnabled());
        // Label is inactive, so a search without Include would miss a component left on it.
        EXPECT_FALSE(group.GetBelow<VoUI::KyGrapicGray>(Inactive::Include));
    }
    scripts.Run(
        "local group = Scene.Find('Group') Util.GrapicGray(group, true) Util.GrapicGray(group:Get('Image'), false)");
    EXPECT_FALSE(group.Get<Image>()->GetMaterial());
}

TEST_F(ScreenFacade, AddsAComponentOnlyOnce) {
    SceneObject& panel = stage.Make(R"(<Object name="Panel"><Rectangle/></Object>)");
    scripts.Run("panel = Scene.Find('Panel') Util.SetCanvasGroupAlpha(panel, 0) Util.OnSetCanvasBounds(panel, panel)");
    EXPECT_FALSE(panel.Get<CanvasGroup>()->mBlocksTouches);
    // The second calls must reuse the components of the first. An alpha of 0 lets touches through,
    // while 0.25 blocks them.
    scripts.Run("Util.SetCanvasGroupAlpha(panel, 0.25) Util.OnSetCanvasBounds(nil, panel)");
    EXPECT_TRUE(panel.Get<CanvasGroup>()->mBlocksTouches);
    EXPECT_EQ(panel.Get<CanvasGroup>()->mAlpha, 0.25f);
    ASSERT_EQ(panel.GetAllBelow<VoUI::SetCanvasBounds>().size(), 1u);
    EXPECT_EQ(panel.Get<VoUI::SetCanvasBounds>()->canvas, &panel);
}

TEST_F(ScreenFacade, ScriptsListenToControls) {
    SceneObject& form = stage.Make(R"(<Object name="Form"><Rectangle/><InputField label="Label"/><Slider/>
        <Object name="Label"><Rectangle/><Text/></Object></Object>)");
    scripts.Run(R"(
        heard = {}
        local function Hear(value) table.insert(heard, value) end
        slider = Scene.Find('Form'):Get('Slider')
        Util.ListenInputFieldValueChanged(Scene.Find('Form'):Get('InputField'), Hear)
        Util.ListenSliderValueChanged(slider, Hear))");
    form.Get<InputField>()->SetText("Ann");
    form.Get<Slider>()->SetValue(0.5f);
    scripts.Expect({{"heard", "Ann 0.5"}});
    scripts.ExpectErrors({
        {"Util.ListenSliderValueChanged(slider, nil)", "there is no function"},
        {"Util.SetOutlineColor(slider, {r = 0, g = 0, b = 0, a = 1})", "there is no Outline"},
        {"Util.ResourceLoadObj('Materials/Glow')", "there is no built-in template"},
    });
}

TEST_F(ScreenFacade, ChangesTheMaterialsOfEffects) {
    const char* const glow =
        R"(<Object name="Glow"><MeshRenderer material="Materials/Glow" receivesShadows="true"/></Object>)";
    MeshRenderer& renderer = *stage.Make(glow).Get<MeshRenderer>();
    const MeshRenderer& other = *stage.Make(glow).Get<MeshRenderer>();
    stage.Make(R"(<Object name="Area"><Rectangle position="-30 20" size="20 10"/></Object>)");

    scripts.Run("glow = Scene.Find('Glow') Util.SetFxCut(glow, Scene.Find('Area'))");
    // The check reads the other renderer: SetFxCut writes to the material that both share, while
    // SetObjMaterialTexture below gives glow one of its own.
    EXPECT_EQ(other.SharedMaterial()->GetVector("_Area"), (Vector4{-40, 15, 20, 25}));
    scripts.Run("Util.SetObjMaterialTexture(glow, 'Nothing')");
    EXPECT_FALSE(renderer.SharedMaterial()->MainTexture());
    EXPECT_TRUE(other.SharedMaterial()->MainTexture());
    // The first call puts the shared material back. The second names a texture, not a material,
    // and changes nothing.
    scripts.Run("Util.SetCptvLevelMaterial(glow, 'Materials/Glow') Util.SetCptvLevelMaterial(glow, 'Textures/Dot')");
    EXPECT_EQ(renderer.SharedMaterial(), other.SharedMaterial());
    scripts.Run("KyUtil.CloseReceiveShadows(glow)");
    EXPECT_FALSE(renderer.mReceivesShadows);
}

TEST_F(ScreenFacade, TheBlackScreenCallsBackHalfWayAndAlwaysClears) {
    scripts.Run("calls = 0 Util.BlackScreenEffect(function() calls = calls + 1 end) Util.BlackScreenEffect(nil)");
    // A callback that throws must not keep its screen from being removed.
    Util::BlackScreenEffect([] { throw std::runtime_error("spoilt"); });
    stage.Run(0.2);
    scripts.Expect({{"calls", "0"}});
    stage.Run(0.2);
    scripts.Expect({{"calls", "1"}});
    // One root for each of the three calls. The callbacks run between 0.2 and 0.4, and the screens
    // are gone by 0.6.
    EXPECT_EQ(stage.scene.Roots().size(), 3u);
    stage.Run(0.2);
    EXPECT_TRUE(stage.scene.Roots().empty());
}

}  // namespace
}  // namespace VoApp
