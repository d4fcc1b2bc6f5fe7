/*
 * Checks what decorates a pitch: projected shadows, lights that obey events, and scenery that
 * depends on the quality setting. The shadow tests photograph the yard without shadows first, then
 * again after each change, and compare the ground where each shadow should fall. The other tests
 * build a small object from markup and read its state after some frames.
 */
#include <gmock/gmock.h>

#include "base/events/scene_records.h"
#include "base/settings.h"
#include "support/engine/stage.h"
#include "view/decoration/atmosphere.h"
#include "view/kinds.h"

namespace {

using namespace VoView;

// The yard, with a sun that casts no shadows of its own. The player Away is on a layer that casts none.
struct Decoration : testing::Test {
    // The sun loses its own camera and projector, so that whatever darkens the ground later comes
    // from the component under test.
    Decoration() {
        stage.engine.AddComponentKinds(ViewComponents());
        stage.OpenYard();
        Named("Sun").Get<Camera>()->DestroyNow();
        Named("Sun").Get<Projector>()->DestroyNow();
        Named("Ball").SetLayer(stage.engine.LayerNamed("Ball"));
        Named("Ball").SetPosition({0, 1.5f, -4});
        Named("Away").SetLayerOfTree(0);
    }
    // The settings live in a singleton that outlasts the fixture, so a changed FXQualityGood has
    // to be released here.
    ~Decoration() override { GlobalConfig::Instance().Release(); }

    SceneObject& Named(const char* name) const { return *stage.scene.Find(name); }
    // Returns its child Shadow, which looks along the sun.
    SceneObject& MakeAtmosphere(const std::string& component) {
        // The component's markup is placed inside Shadow, beside the projector, so projector="."
        // in it means that same object.
        return *stage
                    .Make(R"(<Object name="Atmosphere"><Object name="Shadow" position="-7 17 -7" rotation="60 45 0">
            <Projector size="11" far="40"><Material shader="Shaders/Shadow"/></Projector>)" +
                          component + "</Object></Object>")
                    .Find("Shadow");
    }
    // The names of those at whose shadow's place the ground is darker than in `plain`.
    std::vector<std::string> Shading(const Picture& plain, const std::string& name) {
        const Picture picture = stage.Photograph(name);
        const Vector3 sunRay = Named("Sun").Forward();
        std::vector<std::string> casters;
        for (const auto& [caster, height] : {std::pair{"Home", 2.25f}, {"Ball", 0.0f}, {"Away", 2.25f}}) {
            // For the heroes this is a point 2.25 above their origin, for the ball its origin.
            const Vector3 top = Named(caster).ToWorld({0, height, 0});
            // Follows the sun's ray from that point down to height 0. With a height of 1.5 and a
            // ray falling 0.5 per unit the factor is -3, so the point moves three rays onward. The
            // ray must not be level, or this divides by zero.
            const Vector3 point = Camera::Main()->WorldToScreen(top - sunRay * (top.y / sunRay.y));
            const int x = ToInt(point.x), y = ToInt(point.y);
            // The margin of 20 keeps small differences between two pictures from counting as
            // shadow.
            if (picture.At(x, y).g < plain.At(x, y).g - 20) casters.push_back(caster);
        }
        return casters;
    }

    Stage stage;
};

using testing::ElementsAre;

TEST_F(Decoration, TheAtmosphereShadesHeroesAndBallFromItsPose) {
    VoAtmosphere& atmosphere = VoAtmosphere::Instance();
    // There is no ShadowProjector in the scene yet, so Init has nothing to work with and reports
    // it.
    EXPECT_FALSE(atmosphere.Init());
    const Picture plain = stage.Photograph("no_shadows");
    const Handle<SceneObject> shadow = MakeAtmosphere(R"(<ShadowProjector _projector="." ShadowSize="1024"
        shadowReplaceShader="Shaders/ShadowCaster" Position="90 17 0, -7 17 -7" Rotation="90 0 0, 60 45 0"/>)");
    ASSERT_TRUE(atmosphere.Init());
    // The component holds two poses, divided by commas. False takes the first, at x = 90 and far
    // from the yard, and true the second, which matches the pose Shadow was made with.
    atmosphere.SetMainPosition(false);
    EXPECT_THAT(Shading(plain, "shadows_elsewhere"), ElementsAre());
    atmosphere.SetMainPosition(true);
    EXPECT_THAT(Shading(plain, "shadows_of_atmosphere"), ElementsAre("Home", "Ball"));
    atmosphere.SetShadowOpen(false);
    EXPECT_THAT(Shading(plain, "shadows_closed"), ElementsAre());
    // Two poses allow the indices 0 and 1, so 2 is the first one out of range.
    EXPECT_THROW(atmosphere.SetPosition(2), std::out_of_range);
    stage.OpenYard();
    // The handle still finds its object, so the atmosphere survives the opening of another scene.
    EXPECT_TRUE(shadow);
}

TEST_F(Decoration, AShadowProjectorWithACameraOfItsOwnTouchesNothing) {
    SceneObject& shadow = MakeAtmosphere(R"(<Camera/><ShadowProjector _projector="." _lightCamera="."/>)");
    stage.Frames();
    // One camera means that none was added beside the one named in _lightCamera, which also gets
    // no target.
    EXPECT_EQ(shadow.GetAllBelow<Camera>().size(), 1u);
    EXPECT_FALSE(shadow.Get<Camera>()->mTarget || shadow.Get<Projector>()->mMaterial->GetTexture("_ShadowTex"));
}

TEST_F(Decoration, APitchsShadowsFollowTheHeroesWhileTheyAreEnabled) {
    const Picture plain = stage.Photograph("no_shadows");
    VoShadow& shadow = *MakeAtmosphere(R"(<VoShadow projector="."/>)").Get<VoShadow>();
    EXPECT_THAT(Shading(plain, "shadows_of_pitch"), ElementsAre("Home", "Ball"));
    // Shading works out the place anew from the ball's position, so a shadow left at the old spot
    // would not count.
    Named("Ball").SetPosition({-5, 1.5f, -4});
    EXPECT_THAT(Shading(plain, "shadows_moved"), ElementsAre("Home", "Ball"));

    shadow.SetEnabled(false);
    EXPECT_THAT(Shading(plain, "shadows_disabled"), ElementsAre());
    // Disabling also takes the camera object away, so enabling has to set the shadows up again.
    EXPECT_FALSE(stage.scene.Find("ProjectorCamera"));
    shadow.SetEnabled(true);
    EXPECT_THAT(Shading(plain, "shadows_again"), ElementsAre("Home", "Ball"));
}

TEST_F(Decoration, LightsFollowEveryLightingEvent) {
    SceneObject& light = stage.Make("<Object><KyLightingMono/></Object>");
    stage.Frames();
    const auto fire = [](bool bEnable) {
        EventEngine::Instance().FireExecute(VoEventID::SceneView, VoEventType::SceneLighting, 0,
                                            SSceneLightingContext{.bEnable = bEnable});
        UpdateCenter::Instance().Update();
    };
    // The light is active at first, so false comes first to make a change. The true after it
    // reaches an object that is inactive, so listening must not stop when the light goes off.
    for (const bool bEnable : {false, true, false}) {
        fire(bEnable);
        EXPECT_EQ(light.IsActive(), bEnable);
    }
}

TEST_F(Decoration, LowQualityHidesEffectsAndSwapsMaterials) {
    const auto text = [](const std::string& materials) {
        return R"(<Object><MeshRenderer material="Materials/TY_Choose"/><Object name="Mist"/>
            <KySceneConfig mMesh="." mFXClose="Mist" )" +
               materials + "/></Object>";
    };
    for (const bool isGood : {true, false}) {
        // The quality is set before the scenery is made, and each round builds its own object.
        GlobalConfig::Instance().FXQualityGood = isGood;
        SceneObject& scenery = stage.Make(text(R"(mLowMaterial="Materials/Glow")"));
        stage.Frames();
        EXPECT_EQ(scenery.Find("Mist")->IsActive(), isGood);
        EXPECT_EQ(scenery.Get<Renderer>()->SharedMaterial() == TheAssets().LoadBuiltIn("Materials/Glow"), !isGood);
    }
    // One renderer without any low material is a mismatch, which has to be reported.
    EXPECT_THAT(stage.ComplaintAbout(text("")), testing::HasSubstr("a material for each renderer"));
}

}  // namespace
