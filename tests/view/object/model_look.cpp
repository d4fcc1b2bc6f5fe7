/*
 * Checks how a model's look follows the skin, shader, stealth, hit and death calls made on its
 * ObjIdentification. The fixture opens a yard with two assets written as text, a gold skin and a
 * hero with a body and a cape; the tests make heroes from that template and read back the
 * material, the cape or the renderer. The order of calls matters: the same stealth call has
 * another outcome before the change to the combat shader than after it.
 */
#include "view/object/model_look.h"

#include <gmock/gmock.h>

#include "engine/animation/animator.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "support/engine/stage.h"
#include "support/game_tables.h"
#include "view/kinds.h"

namespace {

using namespace VoView;

struct ModelLook : testing::Test {
    ModelLook() {
        stage.engine.AddComponentKinds(ViewComponents());
        stage.OpenYard();
        stage.assets.files = {
            {"Gold.material", R"(<Material shader="Shaders/Toon"><Texture swatches="#f6c79c, #ffc020"/></Material>)"},
            {"Hero.object", R"(<Object base="Player" rotation="0 180 0">
                <ObjIdentification mRenderers="." RagdollRigidbody="Body" CombatHideObj="Cape"/>
                <Object name="Body"><Body lyingHeight="0.25"/></Object>
                <Object name="Cape"/>
            </Object>)"},
        };
    }
    ObjIdentification& Make(float x = 0) {
        SceneObject& hero = stage.scene.Instantiate(*stage.assets.Load<Template>("Hero"));
        hero.SetPosition({x, 0, -4});
        return *hero.Get<ObjIdentification>();
    }
    static const std::shared_ptr<Material>& Worn(const ObjIdentification& model) {
        return model.Object().Get<Renderer>()->SharedMaterial();
    }

    Stage stage;
};

TEST_F(ModelLook, CombatTakesTheSkinsTextureAndKeepsItsMaterial) {
    ObjIdentification& model = Make();
    const auto gold = stage.assets.Load<Material>("Gold");
    model.SetSkin(gold, 0);
    model.ViewStealth();
    EXPECT_TRUE(Worn(model) == gold && gold->Queue() == RenderQueue::opaque);

    model.ChangeShader(RoleShaderType::Combat);
    // Worn hands out a reference, so the pointer is copied here; it must still name the combat
    // material after the view shader has put the gold one back.
    const std::shared_ptr<Material> combat = Worn(model);
    model.ViewStealth();
    EXPECT_EQ(combat->MainTexture(), gold->MainTexture());
    EXPECT_EQ(combat->Queue(), RenderQueue::transparent);
    EXPECT_FALSE(model.Object().Find("Cape")->IsActive());

    model.ChangeShader(RoleShaderType::View);
    EXPECT_TRUE(Worn(model) == gold && model.Object().Find("Cape")->IsActive());
    model.ChangeShader(RoleShaderType::Combat);
    // The combat material is used again, not built anew, and the transparency that stealth gave it
    // must not outlast the change of shader.
    EXPECT_TRUE(Worn(model) == combat && combat->Queue() == RenderQueue::opaque);
}

TEST_F(ModelLook, AFlashIsOnOneHeroAndRunsOnce) {
    ObjIdentification& hit = Make(-4);
    ObjIdentification& other = Make(-2);
    // Both heroes wear the skin of the same name, so a flash written into a shared material would
    // light up the other one too.
    for (ObjIdentification* model : {&hit, &other})
        model->SetSkin(stage.assets.Load<Material>("Gold"), 0);
    Make(2).ChangeShader(RoleShaderType::Raster);
    Make(4).ChangeShader(RoleShaderType::Fluid);
    hit.ViewHit();
    stage.Frames(13);
    stage.Photograph("model_looks");
    EXPECT_GT(Worn(hit)->GetColor("_FlashColor").r, 0.1f);
    EXPECT_EQ(Worn(other)->GetColor("_FlashColor").r, 0);
    // A hit during a flash must not start it over: 13 + 5 = 18 frames after the first hit the
    // colour is back at Color{}.
    hit.ViewHit();
    stage.Frames(5);
    EXPECT_EQ(Worn(hit)->GetColor("_FlashColor"), Color{});
}

TEST_F(ModelLook, ACorpseFallsVanishesAndStandsAgain) {
    const VoScheme::GameTables tables;
    const int frames = VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.nDeathHideModelTime / 20;
    ObjIdentification& model = Make();
    const SceneObject& trunk = *model.Object().Find("Body");
    const Renderer& renderer = *model.Object().Get<Renderer>();
    model.Object().Get<Animator>()->SetEnabled(false);  // or he would stand up again once he lies still
    model.SetObjType(ObjType::Role);
    model.ViewDeath(true, {100, 100, 0});
    for (int frame = 0; frame < frames; ++frame)
        stage.engine.Frame(0.1);
    EXPECT_TRUE(renderer.IsEnabled() && trunk.Up().y < 0.5f);
    // The renderer is still on after the counted frames and goes off just after them, which pins
    // the moment of hiding from both sides.
    stage.Frames();
    EXPECT_FALSE(renderer.IsEnabled());
    model.ViewDeath(false, {});
    EXPECT_TRUE(renderer.IsEnabled() && trunk.Up().y > 0.99f);
}

}  // namespace
