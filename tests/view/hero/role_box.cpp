/*
 * Loads heroes into a RoleBox under a stand and checks their followers, moves, effects, return to
 * the pool and turning, then has CombineTexture draw one into a texture. Loading takes frames, so
 * a test names a skin first and runs frames until Model() is set before it looks at the figure.
 * Cues are handed straight to the owner of the model's event controller instead of being awaited
 * from a clip.
 */
#include "view/hero/role_box.h"

#include <gmock/gmock.h>

#include "engine/render/graphics.h"
#include "scheme/manager.h"
#include "support/media/game_stage.h"
#include "view/ball/ball_model.h"
#include "view/effect/timed_effect.h"
#include "view/hero/small_stage.h"
#include "view/hero/stage_layer.h"

namespace VoView {
namespace {

struct HeroOnShow : testing::Test, GameStage {
    // The added row makes skin 900 its own follower, an endless chain for the test of looping
    // followers.
    HeroOnShow() : GameStage({"HeroSkin nID=900 nModelID=40500 nFollowSkinID=900"}) {}

    // Returns a copy, so a test can change fields without touching the table.
    static VoScheme::SScpHeroSkin Skin(uint32_t nID) { return *VoScheme::Scp<VoScheme::SchemeHeroSkin>().Get(nID); }
    SceneObject& AwaitModel(const RoleBox& awaited) {
        // The bound of 1000 frames keeps a model that does not come from hanging the test.
        for (int frame = 0; frame < 1000 && !awaited.Model(); ++frame)
            Frames();
        return *Handle(awaited.Model());
    }
    std::string Move() const { return box->Model()->Get<Animator>()->CurrentState()->name; }
    void Cue(const std::string& value) {
        box->Model()->Get<AnimationEventController>()->Owner->OnAnimationRunning("", value);
        Frames(20);
    }

    SceneObject& stand = scene.Create("Stand");
    std::shared_ptr<RoleBox> box = RoleBox::Create(&stand);
};

TEST_F(HeroOnShow, BringsHisFollowerAndDismissesHim) {
    box->LoadWithSkinID(500);
    const std::shared_ptr<RoleBox> dog = box->ChildRoleBox();
    box->LoadWithSkinID(501);
    // A change from skin 500 to 501 must keep the same child box, not build a second one.
    ASSERT_EQ(box->ChildRoleBox(), dog);
    const SceneObject& rufus = *AwaitModel(*box).Find("Follow_Position");
    EXPECT_EQ(AwaitModel(*dog).Position(), rufus.Position());
    EXPECT_EQ(dog->mCurSkinID(), 10101u);

    box->LoadWithSkinID(100);
    AwaitModel(*box);
    EXPECT_EQ(stand.ChildCount(), 1);
    EXPECT_FALSE(dog->Parent());
}

TEST_F(HeroOnShow, AppearsThoughMaterialsAreMissingOrFollowersLoop) {
    VoScheme::SScpHeroSkin skin = Skin(100);
    skin.nMaterialID = {0, 29999};
    skin.nFollowSkinID = 900;
    box->LoadWithSkinScp(&skin);
    AwaitModel(*box);
    Frames(30);
    // Skin 100 brings 900, which brings 900 again, so just chainLimit ends the growth.
    EXPECT_EQ(stand.ChildCount(), RoleBox::chainLimit);
}

TEST_F(HeroOnShow, DoesTheTrickThatWasAskedForBeforeHeCameAndThenStands) {
    box->LoadWithSkinID(100);
    // Asked for before there is a model, so the box has to remember it until the model comes.
    box->SetDefaultAnimType(ESkinAnimType::Show, true);
    AwaitModel(*box);
    Stage::Run(1);
    EXPECT_EQ(Move(), "Show");
    EXPECT_TRUE(stand.GetBelow<BallViewMono>());
    Stage::Run(3);
    EXPECT_EQ(Move(), "Idle");
    EXPECT_FALSE(stand.GetBelow<BallViewMono>());
}

TEST_F(HeroOnShow, RunsATaggedEffectOnceAtATime) {
    AddResource(69990, "Halo.object", R"(<Object><KyParticleMono mMountPoint="Head" mTimeLength="2"/></Object>)");
    VoScheme::SScpHeroSkin skin = Skin(100);
    // The resource is listed twice, yet one cue may put just one halo on the head.
    skin.animFXs[ESkinAnimType::Idle] = {{"fx_halo", {69990, 69990}, {}}};
    box->LoadWithSkinScp(&skin);
    const SceneObject& head = *AwaitModel(*box).Find("AtHead");
    Cue("fx_halo");
    EXPECT_EQ(head.ChildCount(), 1);
    Stage::Run(2);
    EXPECT_EQ(head.ChildCount(), 0);
    Cue("fx_halo");
    box->AddKeepFX(69990);
    box->PlayAnimation("", ESkinAnimType::Win, false);
    // After AddKeepFX the halo outlasts this first change of animation; the next one, with no new
    // AddKeepFX between, takes it off.
    EXPECT_EQ(head.ChildCount(), 1);
    box->PlayAnimation("Win", ESkinAnimType::Win, false);
    EXPECT_EQ(head.ChildCount(), 0);
    Frames(20);
    EXPECT_EQ(stand.Child(1)->LocalScale(), Vector3{});
}

TEST_F(HeroOnShow, GoesBackToThePoolAsHeCame) {
    stand.SetLayer(StageLayer());
    box->LoadWithSkinID(100);
    box->PlayAnimation("Win", ESkinAnimType::Win, false);
    SceneObject& model = AwaitModel(*box);
    Cue("Hide");
    EXPECT_FALSE(model.Find("Hips")->IsActive());
    EXPECT_EQ(model.Layer(), StageLayer());

    box->Release();
    // The next user gets the same pooled model, so the hidden part, the layer, the animator flag
    // and the owner must all be undone.
    EXPECT_TRUE(model.Find("Hips")->IsActive());
    EXPECT_EQ(model.Layer(), engine.LayerNamed("Role"));
    EXPECT_FALSE(model.Get<Animator>()->GetBool("Win"));
    EXPECT_FALSE(model.Get<AnimationEventController>()->Owner);
}

TEST_F(HeroOnShow, SpringsBackToHisRestingAngle) {
    const struct {
        float yaw, initialAngle, seconds;
        // Seconds are the degrees left divided by degrees per second: the second case goes from
        // 270 to 340, 70 degrees at 227.
        double frame;
    } cases[] = {{90, 0, 90 / 251.f, 0.1}, {270, 20, 70 / 227.f, frameLength}, {350, 340, 10 / 154.f, 0.1}};
    for (const auto& [yaw, initialAngle, seconds, frame] : cases) {
        stand.SetEuler({});
        PointerEvent drag;
        drag.delta = {-yaw, 0};
        box->RotateRolebox(DragType::Begin, drag, 1, initialAngle, 1);
        box->RotateRolebox(DragType::End, drag, 1, initialAngle, 1);
        box->RotateRolebox(DragType::Begin, drag, 1, initialAngle, 1);  // is ignored
        // Runs one frame longer than the time worked out, so the last, partly used step is
        // included.
        for (double left = seconds + frame; left > 0; left -= frame)
            engine.Frame(frame);
        // The cases with 20 and 340 both rest at 340; adding 20 gives a whole turn, which the
        // remainder reduces to about 0.
        EXPECT_NEAR(std::remainder(stand.Euler().y + (initialAngle == 0 ? 0 : 20), 360), 0, 0.01) << yaw;
    }
}

TEST_F(HeroOnShow, IsDrawnIntoTheSmallTexture) {
    CombineTexture& small = CombineTexture::Instance();
    small.Init();
    small.Init();
    small.SetTextureParam({0, 1, 5}, {0, 180, 0}, 0, 30, Skin(200));
    const SceneObject& root = *scene.Find("TextureModel");
    // The root reaching m_ModelPos is the sign that the model is ready to be photographed.
    for (int frame = 0; frame < 1000 && root.Position() != CombineTexture::m_ModelPos; ++frame)
        Frames();
    Photograph("small_stage");
    const Picture picture = TheGraphics().ReadPixels(*small.mTex());
    // The figure in the middle is opaque while the corner stays transparent, so no background is
    // drawn.
    EXPECT_EQ(picture.At(250, 250).a, 255);
    EXPECT_EQ(picture.At(5, 5).a, 0);
    EXPECT_EQ(root.ChildCount(), 2);
    small.Release();
    EXPECT_FALSE(root.IsActive());
}

}  // namespace
}  // namespace VoView
