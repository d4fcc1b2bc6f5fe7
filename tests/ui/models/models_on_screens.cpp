/*
 * Checks the camera that shows models and the relays that pass pointer input on to a model. Both
 * tests build a small scene, let frames or time pass and compare exact positions or a transcript
 * of calls.
 */
#include <gtest/gtest.h>

#include "base/text/format.h"
#include "support/engine/player_input.h"
#include "support/media/game_stage.h"
#include "ui/models/hero_stage.h"
#include "ui/models/model_relays.h"
#include "view/decoration/atmosphere.h"

namespace VoUI {
namespace {

TEST(HeroStage, ReleaseEndsTheCamerasMove) {
    GameStage stage;
    stage
        .Make(R"(<Object><Object name="Shadow" active="false"><Projector/>
        <ShadowProjector _projector="." Position="0, 0, 0, 0, 0" Rotation="0, 0, 0, 0, 0"/></Object></Object>)")
        .SetName("Atmosphere");
    // The atmosphere object must stand in the scene before this, and a failure ends the test
    // before the camera is touched.
    ASSERT_TRUE(VoView::VoAtmosphere::Instance().Init());
    TextureCamer& show = TextureCamer::Instance();
    show.Init();
    show.SetTextureParam();
    const SceneObject& camera = *stage.scene.Find("TextureModelRoot/TextureCamera");
    show.StartTweenAnim();
    stage.Run(0.2);
    EXPECT_LT(camera.LocalPosition().z, 2);
    show.Release();
    // More time passes after the release, so a move that was still running would shift the camera.
    stage.Run(0.5);
    EXPECT_EQ(camera.LocalPosition(), (Vector3{0, 0, 2.45f}));
    EXPECT_NEAR(camera.Forward().z, -1, 1e-5);
    // The camera is switched off and not destroyed, so the reference taken earlier can still be
    // read.
    EXPECT_FALSE(camera.IsActiveInHierarchy());
}

TEST(ModelRelays, TellOfPressesOnTheModelOnly) {
    Stage stage;
    SceneObject& model = *stage
                              .Make(R"(<Object><Object position="0 0 -5"><Camera main="true"/></Object>
        <Object name="Chest"><SphereCollider/></Object></Object>)")
                              .Find("Chest");
    std::string told;
    KyModelOnclick::Get(model).onClick = [&](SceneObject&) { told += "click "; };
    // Offsets are rounded to whole numbers to keep the transcript free of float noise.
    KyModelEventDrag::Get(model, {}).onDrag = [&](SceneObject&, DragType type, float x, float y, const auto&) {
        told += Format("{0}:{1},{2} ", static_cast<int>(type), std::lround(x), std::lround(y));
    };
    // A click in the corner misses the chest, and hovering over it without a press tells nothing
    // either.
    PlayerInput::Click({5, 5});
    stage.Frames();
    const Vector2 middle = Camera::Main()->PixelSize() * 0.5f;
    PlayerInput::MoveMouse(middle);
    stage.Frames();
    EXPECT_EQ(told, "");

    PlayerInput::PressMouse(middle);
    stage.Frames();
    PlayerInput::MoveMouse(middle + Vector2{30, 20});
    stage.Frames();
    PlayerInput::ReleaseMouse(middle + Vector2{30, 20});
    stage.Frames(2);
    // Type 0 comes with the press, 1 with the movement and 2 with the release. The move of 30, 20
    // pixels arrives as -3, 2: a tenth, with x reversed. The click is told before the movement.
    EXPECT_EQ(told, "0:0,0 click 1:-3,2 2:0,0 ");
}

}  // namespace
}  // namespace VoUI
