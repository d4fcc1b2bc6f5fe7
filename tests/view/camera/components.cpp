/*
 * Checks three components that sit on a camera: a shake, a copy that draws into a texture, and a
 * bloom with its panel. Most tests build a small scene from text, run frames and then read the
 * offset, the pixels of the picture or the shader keywords. The kinds of components have to be
 * registered with the engine first, as the scene's text names them. Tests of the bloom also need a
 * started graphics device.
 */
#include <set>

#include "engine/render/graphics.h"
#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"
#include "view/camera/bloom.h"
#include "view/camera/camera_copy.h"
#include "view/camera/shake.h"
#include "view/kinds.h"

namespace VoView {
namespace {

class OnACamera : public testing::Test, public Stage {
protected:
    OnACamera() { engine.AddComponentKinds(ViewComponents()); }

    // A small picture of a white square, from x = 140 to 180, on black.
    SceneObject& MakeCamera(const std::string& components) {
        TheGraphics().SetScreenSize(320, 180);
        Make(R"(<Object position="0 0 5"><MeshRenderer><Material shader="Shaders/Unlit"/></MeshRenderer>
                    <Shape form="Quad" size="4" color="#ffffff"/></Object>)");
        SceneObject& object =
            Make(R"(<Object><Camera main="true" orthographic="true" size="9" background="#000000"/>)" + components +
                 "</Object>");
        object.SetName("Main Camera");
        return object;
    }
};

TEST_F(OnACamera, AShakeJumpsInThePlaneOfThePictureUntilItsTimeIsUp) {
    // Turned by 90 degrees the camera looks along x, so its picture lies in the plane of y and z,
    // and x must stay 0.
    auto& shake = *Make(R"(<Object rotation="0 90 0"><KyCameraShake/></Object>)").Get<KyCameraShake>();
    Frames(3);
    EXPECT_EQ(shake.ShakeOffset, Vector3{});

    shake.OnShake(6, 0.31f, 0.02f);
    std::set<float> heights;
    for (int frame = 0; frame < 18; ++frame, Frames()) {
        EXPECT_NEAR(shake.ShakeOffset.x, 0, 1e-6);
        // A strength of 6 allows at most 0.06 along either axis.
        EXPECT_LE(std::max(std::abs(shake.ShakeOffset.y), std::abs(shake.ShakeOffset.z)), 0.0601f);
        heights.insert(shake.ShakeOffset.y);
    }
    // Eighteen readings give nine heights because the offset is held for its interval of 0.02,
    // which is longer than a frame, instead of being drawn anew in each one.
    EXPECT_EQ(heights.size(), 9);

    shake.OnShake(6, 0.11f, 0.02f);
    // The time of 0.11 runs out between the sixth frame and the seventh. The shake then clears its
    // offset and disables itself.
    Frames(6);
    EXPECT_NE(shake.ShakeOffset, Vector3{}) << "a new shake has its whole time";
    Frames();
    EXPECT_EQ(shake.ShakeOffset, Vector3{});
    EXPECT_FALSE(shake.IsEnabled());

    // Neither a time nor an interval of 0 may leave an offset behind.
    shake.OnShake(6, 0, 0);
    Frames();
    EXPECT_EQ(shake.ShakeOffset, Vector3{});
}

TEST_F(OnACamera, ACopyDrawsTheSameIntoItsTexture) {
    SceneObject& original = MakeCamera("");
    // Without a texture to draw into there is nothing to copy for, so no child camera appears.
    Make("<Object><CameraLEDEMono/></Object>");
    EXPECT_EQ(original.ChildCount(), 0);

    SceneObject& board = Make(R"(<Object><CameraLEDEMono><texture target="32 32"/></CameraLEDEMono></Object>)");
    const Camera& copy = *original.Child(0)->Get<Camera>();
    Photograph("camera_copy");
    const Picture picture = TheGraphics().ReadPixels(*copy.mTarget);
    EXPECT_THAT(picture.At(16, 16), Looks(0xffffff));
    // The same 18 units now fill 32 pixels, so the square covers roughly 12 to 20. Pixel 8 lies
    // outside it.
    EXPECT_THAT(picture.At(8, 16), Looks(0));

    // Any event of this kind switches the copy off, whereas destroying the board removes it.
    EXPECT_FALSE(board.Get<CameraLEDEMono>()->OnEventExecute({}, {}, 0, nullptr));
    EXPECT_FALSE(copy.IsEnabled());
    board.Destroy();
    Frames(2);
    EXPECT_EQ(original.ChildCount(), 0);
}

TEST_F(OnACamera, TheBloomMakesWhatIsBrightGlow) {
    SceneObject& camera = MakeCamera(R"(<ImageEffect_MoblieBloom enableGUI="false"/>)");
    EXPECT_FALSE(camera.Get<ImageEffect_MoblieBloom>()->IsEnabled()) << "there is no device yet";
    StartDrawing();
    const struct {
        const char* settings;
        int beside;
    } cases[] = {{R"(threshold="0.5" intensity="20" colorMix="3 0 0")", 0xff0000},
                 {R"(threshold="1.25" intensity="20")", 0},
                 {R"(threshold="0" intensity="20")", 0}};
    for (const auto& [settings, beside] : cases) {
        // Each round makes its own square and main camera, so those of the round before must go
        // first.
        scene.Clear();
        SceneObject& object =
            MakeCamera(std::string(R"(<ImageEffect_MoblieBloom enableGUI="false" )") + settings + "/>");
        const Picture picture = Photograph("bloom");
        EXPECT_THAT(picture.At(160, 90), Looks(0xffffff)) << settings;
        // The square ends at 180, so one pixel further on there is light only if the bloom spreads
        // it.
        EXPECT_THAT(picture.At(181, 90), Looks(beside)) << settings;
        EXPECT_THAT(picture.At(260, 90), Looks(0)) << settings;
        EXPECT_THAT(object.Get<ImageEffect_MoblieBloom>()->userTime, testing::EndsWith("MS,HDR:False"));
    }
}

TEST_F(OnACamera, TheBloomsPanelSwitchesKeywordsAndShaders) {
    StartDrawing();
    auto& bloom = *MakeCamera("<ImageEffect_MoblieBloom/>").Get<ImageEffect_MoblieBloom>();
    // Has to follow MakeCamera, which sets a smaller screen. The clicks below count on this size.
    TheGraphics().SetScreenSize(500, 420);
    const ShaderKeywords& keywords = TheGraphics().mKeywords;
    const auto click = [&](float x, float fromTop) {
        // The panel's places are counted from the top, while a click counts from the bottom of the
        // 420 pixels.
        PlayerInput::Click({x, 420 - fromTop});
        Frames();
    };
    Frames();
    click(80, 285);
    click(240, 285);
    click(80, 335);
    click(160, 385);
    click(360, 385);
    EXPECT_TRUE(keywords.Has("BloomView") && keywords.Has("SEVEN") && Camera::Main()->mAllowsHdr);
    EXPECT_FALSE(keywords.Has("HightSampling") || keywords.Has("Three"));
    Photograph("bloom_panel");

    click(240, 335);
    // The same spot as before, but with the low shader chosen it must have no effect.
    click(160, 385);
    EXPECT_TRUE(bloom.useLowShader());
    EXPECT_FALSE(keywords.Has("Three")) << "the low shader has no levels to choose";

    // Enabling the bloom again brings back its first settings, whatever was chosen in the panel.
    bloom.SetEnabled(false);
    bloom.SetEnabled(true);
    EXPECT_TRUE(keywords.Has("HightSampling"));
    EXPECT_FALSE(bloom.useLowShader() || keywords.Has("BloomView") || keywords.Has("SEVEN"));
}

}  // namespace
}  // namespace VoView
