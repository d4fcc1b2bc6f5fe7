// The script that shows a hero on a screen, in the real client.

#include <gtest/gtest.h>

#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "game_folder.h"
#include "support/app/whole_client.h"
#include "support/engine/player_input.h"
#include "ui/models/hero_stage.h"
#include "view/object/model_look.h"

namespace {

using namespace VoEngine;

TEST(HeroShow, ShowsEachHeroOnAScreenAndLetsThePlayerTurnHim) {
    WholeClient client;
    client.AwaitLoginScreen();
    // The scope plays the part of a screen: its Find gives the one area whatever name is asked
    // for. Both screen and show are globals, because the later Lua calls are separate chunks and
    // could not see locals.
    client.Lua(R"((function()
        local area = Scene.Create("Area", Scene.Find("UIRoot"))
        area.layer = 5
        area:Add("Rectangle").sizeDelta = Vector2(900, 900)
        screen = require("core/Events").Scope()
        screen.Find = function() return area end
        show = require("lobby/HeroShow").Open(screen, "")
        Util.LoadScene(50000)
    end)())");
    SceneObject& place = *VoUI::TextureCamer::Instance().m_RoleBoxModel;
    for (const uint32_t hero : HeroIDs()) {
        client.Lua("show:Show(" + std::to_string(hero) + ")");
        client.Await("the hero", [&] { return place.GetBelow<VoView::ObjIdentification>() != nullptr; });
        client.Run(0.5);
        // The expected skin is the hero's ID times 100, so hero 12 would have to show skin 1200.
        EXPECT_EQ(client.Lua("show.box.mCurSkinID"), std::to_string(hero * 100));
    }

    const SceneObject& holder = *place.Child(0);
    const Vector2 middle = PlayerInput::PointOn(*client.Shown("Area"));
    PlayerInput::PressMouse(middle);
    // A frame after each move makes the drag arrive as three steps of 40 and not as one jump.
    for (const float x : {40.f, 80.f, 120.f}) {
        PlayerInput::MoveMouse(middle + Vector2{x, 0});
        client.Frames();
    }
    EXPECT_LT(holder.Forward().x, -0.5f);  // the camera looks along -z, so that is to the right
    PlayerInput::ReleaseMouse(middle + Vector2{120, 0});
    client.Run(1);
    // Once released, the hero turns back by himself within the second. A z of 0.98 allows him
    // about 11 degrees off the front.
    EXPECT_GT(holder.Forward().z, 0.98f);

    client.Photograph("hero_show");
    const Picture picture = TheGraphics().ReadPixels(*VoUI::TextureCamer::Instance().mTex());
    // An opaque middle and a clear corner show that the hero is drawn on a transparent background.
    EXPECT_EQ(picture.At(picture.Width() / 2, picture.Height() / 2).a, 255);
    EXPECT_EQ(picture.At(10, 10).a, 0);

    client.Lua("screen:Close()");
    client.Frames();
    EXPECT_FALSE(place.IsActiveInHierarchy());
    EXPECT_EQ(place.ChildCount(), 0);
    EXPECT_TRUE(TheScene().Find("Scene/Light"));
    EXPECT_EQ(client.Errors(), "");
}

}  // namespace
