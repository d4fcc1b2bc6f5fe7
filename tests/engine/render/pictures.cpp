/*
 * Draws small scenes and checks single pixels of the result, along with the meshes and shaders
 * behind them. The Yard tests share one ready scene: they change a figure, a projector or the
 * camera, take a Photograph and look up the pixel where a world position lands. The other tests
 * build a scene of their own from XML, often with sizes chosen so that the expected pixels can be
 * worked out by hand. Colours are compared loosely, with Looks or a margin, since exact values
 * depend on the light and the graphics driver.
 */
#include <gmock/gmock.h>

#include "engine/render/graphics.h"
#include "engine/render/mesh_renderer.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"
#include "support/temp_folder.h"

namespace {

using namespace VoEngine;
using testing::Not;

struct Yard : testing::Test {
    Yard() { stage.OpenYard(); }
    // Runs while the members still exist, so a test on this fixture also fails when something in
    // it logged an error, and the log says which.
    ~Yard() override { EXPECT_EQ(TRACE::ErrorCount(), errorsBefore) << log.Text(); }

    // Projects through the main camera as it stands now, so the camera must not have moved since
    // the picture was taken.
    static Pixel At(const Picture& picture, const Vector3& place) {
        const Vector3 point = Camera::Main()->WorldToScreen(place);
        return picture.At(ToInt(point.x), ToInt(point.y));
    }
    SceneObject& Named(const char* name) const { return *stage.scene.Find(name); }
    Vector3 ChestOf(const char* name) const { return Named(name).ToWorld({0, 0.95f, 0.25f}); }
    Vector3 ShadowOf(const char* name) const {
        const Vector3 head = Named(name).ToWorld({0, 2.25f, 0});
        const Vector3 sunRay = Named("Sun").Forward();
        // Follows the sun's ray from the head down to height 0. With the head at height 2 and a
        // ray of (0.6, -0.8, 0) the factor is 2 / -0.8 = -2.5, and the shadow lies 1.5 further
        // along x. The sun must not shine level, or this divides by zero.
        return head - sunRay * (head.y / sunRay.y);
    }

    // Members are made in this order: the errors are counted before the stage exists, so those
    // from setting it up count too, and the log outlasts the stage.
    LogCapture log;
    size_t errorsBefore = TRACE::ErrorCount();
    Stage stage;
};

TEST_F(Yard, ShowsEachPlayerInHisColourWithHisShadow) {
    const Picture picture = stage.Photograph("yard");
    EXPECT_GT(At(picture, ChestOf("Home")).b, 2 * At(picture, ChestOf("Home")).r);
    EXPECT_GT(At(picture, ChestOf("Away")).r, 2 * At(picture, ChestOf("Away")).b);
    EXPECT_THAT(At(picture, {0, 0, 4}), Looks(0xf4f7f0));
    EXPECT_LE(TheGraphics().DrawCalls(), 20);

    // The same pixel is compared with and without the head, so the brightness of the grass itself
    // does not matter.
    const Vector3 shadow = ShadowOf("Home");
    Named("Home").Find("Body/Head")->SetActive(false);
    EXPECT_GT(At(stage.Photograph("yard_without_a_head"), shadow).g, At(picture, shadow).g + 30);
}

TEST_F(Yard, AnOwnMaterialChangesOneFigureOnly) {
    SceneObject& twin = stage.scene.Instantiate(Named("Home"));
    twin.SetName("Twin");
    twin.SetPosition({-3.4f, 0, -2.6f});
    Renderer& renderer = *twin.Get<Renderer>();
    const std::shared_ptr<Material> own = renderer.OwnMaterial();
    // The second call must hand back the same material; a fresh one each time would lose what was
    // set on the one before.
    EXPECT_EQ(renderer.OwnMaterial(), own);
    own->SetColor("_FlashColor", {1, 1, 1, 1});

    // The renderer keeps its own material, so the reference stays good after the returned pointer
    // is gone.
    Material& stealthy = *Named("Away").Get<Renderer>()->OwnMaterial();
    stealthy.mRenderType = "Transparent";
    stealthy.mQueue = 3000;
    stealthy.SetFloat("_SrcBlend", 5);
    stealthy.SetFloat("_DstBlend", 10);
    stealthy.SetFloat("_ZWrite", 0);
    stealthy.SetColor("_Color", {1, 1, 1, 0});
    stealthy.SetColor("_GrowColor", {0, 1, 1, 1});
    stealthy.mKeywords.Set("_ALPHABLEND_ON", true);
    stealthy.mKeywords.Set("AFT_CHARACTER_GROW", true);

    const Picture picture = stage.Photograph("yard_flash_and_stealth");
    EXPECT_THAT(At(picture, ChestOf("Twin")), Looks(0xffffff));
    EXPECT_THAT(At(picture, ChestOf("Home")), Not(Looks(0xffffff)));
    // Away's chest is normally far more red than green, so this shows that the figure itself is no
    // longer painted there.
    EXPECT_GT(At(picture, ChestOf("Away")).g, At(picture, ChestOf("Away")).r);
    // Bright ground where the shadow would fall: a figure drawn this way must cast none.
    EXPECT_GT(At(picture, ShadowOf("Away")).g, 150);
}

TEST_F(Yard, AProjectorMarksTheGroundAndNobodyOnIt) {
    // Has to be there before the projector is made, which asks for the texture by name.
    stage.assets.files["Wedge.svg"] =
        R"(<svg width="128" height="128"><path d="M64 0 L128 128 H0 Z" fill="$away"/></svg>)";
    // Looking straight down, size 3 reaches 3 to either side along z and, by the aspect, 1.5 along
    // x. The mark thus covers x from -2.9 to 0.1 and z from -4 to 2, with the tip of the wedge at
    // z = 2.
    stage.Make(R"(<Object position="-1.4 5 -1" rotation="90 0 0">
                      <Projector size="3" aspect="0.5"><Material shader="Shaders/Decal" _MainTex="Wedge"/></Projector>
                  </Object>)");
    const Picture picture = stage.Photograph("yard_with_a_mark");
    EXPECT_THAT(At(picture, {-2.7f, 0, -3.8f}), Looks(0xff4238));
    EXPECT_THAT(At(picture, {-1.4f, 0, 1.6f}), Looks(0xff4238));
    // At z = 1.6 the wedge is only 0.1 wide to either side of x = -1.4, so this point, 1.2 away,
    // lies inside the projector's frame but outside the drawing.
    EXPECT_THAT(At(picture, {-2.6f, 0, 1.6f}), Not(Looks(0xff4238)));
    EXPECT_GT(At(picture, ChestOf("Home")).b, 150);
}

// Runs the passes of a bloom, as the game's own effect does.
class TestBloom final : public Component, public IImageEffect {
    void OnImage(const Texture& source, Texture& destination) override {
        Graphics& graphics = TheGraphics();
        // A quarter of each side, so a source of 1280 by 720 is blurred at 320 by 180, with a
        // sixteenth of the pixels.
        const TargetForm small{source.Width() / 4, source.Height() / 4, false, PixelFormat::RGB565};
        const std::shared_ptr<Texture> bright = graphics.Temporary(small);
        const std::shared_ptr<Texture> blurred = graphics.Temporary(small);
        m_material.SetVector("_Parameter", {2, 0, 0.75f, 1.25f});
        graphics.RunPass(source, *bright, m_material, 0);
        graphics.RunPass(*bright, *blurred, m_material, 1);
        // Goes back into the first small texture, whose content is used up by now. Two are enough
        // this way, and no pass reads the texture it writes.
        graphics.RunPass(*blurred, *bright, m_material, 2);
        m_material.SetTexture("_Bloom", bright);
        graphics.RunPass(source, destination, m_material, 3);
        // The material lives on after this call, while the small texture is borrowed just for it.
        m_material.SetTexture("_Bloom", nullptr);
    }

    // Looked up when the component is made, so the engine must be running by then.
    Material m_material{Engine::Instance().FindAsset<Shader>("Shaders/Bloom")};
};

TEST_F(Yard, ABloomMakesOnlyTheBrightestGlow) {
    // Set before the first picture, so that the two pictures differ by the bloom and the HDR
    // target, not by the ball's colour. The red of 3 lies beyond what an ordinary target can hold.
    Named("Ball").Get<Renderer>()->OwnMaterial()->SetColor("_EmissionColor", {3, 1.4f, 0, 1});
    const Picture plain = stage.Photograph("yard_without_bloom");
    Camera::Main()->mAllowsHdr = true;
    Named("Main Camera").Add<TestBloom>();
    const Picture picture = stage.Photograph("yard_with_bloom");
    // Just outside the ball, where extra red can come from the glow alone.
    const Vector3 besideBall = Named("Ball").Position() + Vector3{0.42f, 0, 0};
    EXPECT_GT(At(picture, besideBall).r, At(plain, besideBall).r + 30);
    EXPECT_NEAR(At(picture, {-3, 0, -4}).g, At(plain, {-3, 0, -4}).g, 2);
}

TEST(Cameras, DrawTheirLayersInTheirOrder) {
    Stage stage;
    TheGraphics().SetScreenSize(400, 200);
    stage.assets.files = {
        {"Portrait.texture", R"(<Texture target="64 64"/>)"},
        {"Card.object", R"(<Object><MeshRenderer><Material shader="Shaders/Unlit"/></MeshRenderer></Object>)"},
    };
    // With size 1 and a screen 200 high, a unit is 100 pixels and x = 0 is column 200. The red
    // card therefore fills columns 70 to 170, the yellow one 30 to 130 and the half transparent
    // white one 110 to 210. "Top" stands first in the scene but draws last by its order, and since
    // it clears the depth, its card covers the others although it is the farthest.
    SceneObject& set = stage.Make(R"(<Object>
        <Object name="Top"><Camera orthographic="true" size="1" order="1" layers="UI" clear="Depth"/></Object>
        <Object><Camera orthographic="true" size="1" layers="Default" background="#000080"/></Object>
        <Object name="Studio"><Camera enabled="false" layers="CamerTexture" target="Portrait" background="#00ff00"/></Object>
        <Object base="Card" position="-0.4 0 9" layer="UI"><Shape form="Quad" color="#ffffff80"/></Object>
        <Object base="Card" position="-0.8 0 2"><Shape form="Quad" color="#ff0000"/></Object>
        <Object base="Card" position="-1.2 0 3"><Shape form="Quad" color="#ffff00"/></Object>
        <Object base="Card" position="0 1 2" layer="CamerTexture"><Shape form="Quad" size="9 2 1" color="#ff00ff"/></Object>
        <Object base="Card" position="1 0 2">
            <MeshRenderer><Material _MainTex="Portrait"/></MeshRenderer><Shape form="Quad"/>
        </Object>
    </Object>)");
    // The studio's camera is disabled and draws on request only; without this the portrait would
    // have no picture to show.
    set.GetAt<Camera>("Studio")->DrawOnce();
    const Picture picture = stage.Photograph("cameras");
    // Column 90 has red and yellow, and red is nearer. At 140 half white over red gives ff8080, at
    // 190 half white over the dark blue background gives 8080c0.
    const std::pair<int, int> row[] = {
        {10, 0x000080}, {50, 0xffff00}, {90, 0xff0000}, {140, 0xff8080}, {190, 0x8080c0}};
    for (const auto& [x, color] : row)
        EXPECT_THAT(picture.At(x, 100), Looks(color)) << x;
    // The magenta card fills the upper half of the studio's view. Rows count from the bottom, so
    // row 130 is above the middle.
    EXPECT_THAT(picture.At(300, 130), Looks(0xff00ff));
    EXPECT_THAT(picture.At(300, 70), Looks(0x00ff00));

    // The texture must keep its old picture, as nobody has asked the studio's camera to draw
    // again.
    set.GetAt<Camera>("Studio")->mBackground = {1, 1, 1, 1};
    EXPECT_THAT(stage.Photograph("cameras").At(300, 70), Looks(0x00ff00));
}

TEST(Cameras, ARayThroughAPointsPixelMeetsThePoint) {
    Stage stage;
    Camera& camera = *stage.Make(R"(<Object position="1 8 9" rotation="50 180 0"><Camera/></Object>)").Get<Camera>();
    const Vector3 point{3, 0, 1};
    for (const bool isOrthographic : {false, true}) {
        camera.mLens.isOrthographic = isOrthographic;
        const Vector3 pixel = camera.WorldToScreen(point);
        // The camera is turned by 180 degrees, so its right is -x, and a point with a greater x
        // than the camera's must land left of the middle.
        EXPECT_LT(pixel.x, 640);
        const Ray ray = camera.RayThrough(XY(pixel));
        // Measured from the ray's own origin, because in an orthographic view each pixel has a
        // different one. This also needs a direction of length 1.
        EXPECT_THAT(ray.At(Distance(ray.origin, point)), IsAbout(point));
    }
}

TEST(Figures, HaveFewerTrianglesWhereTheyAreSmall) {
    Stage stage;
    Camera& camera = *stage.Make("<Object><Camera/></Object>").Get<Camera>();
    SceneObject& figure = stage.Make(R"(<Object>
        <MeshRenderer><Material shader="Shaders/Lit"/></MeshRenderer>
        <Object name="Head"><Shape form="Sphere"/></Object>
    </Object>)");
    const auto cornersAt = [&](float distance) {
        // Moves the figure before asking, so the two calls below may run in either order.
        figure.SetPosition({0, 0, distance});
        return TheGraphics().DrawsOf(camera.GetView()).at(0).mesh->mIndices.size();
    };
    EXPECT_LT(static_cast<double>(cornersAt(20)), 0.7 * static_cast<double>(cornersAt(2)));
}

TEST(Shapes, AllFormsFillTheirBoxAndFaceOutward) {
    Stage stage;
    stage.Make(R"(<Object position="0 5.4 -9" rotation="30 0 0">
                      <Camera fieldOfView="30" background="#e8ecf4" antiAliasing="true"/>
                  </Object>)");
    const std::string forms[] = {
        R"(form="Box")",
        R"(form="Box" round="0.2")",
        R"(form="Sphere")",
        R"(form="Sphere" faceted="true" sides="12")",
        R"(form="Capsule" taper="0.5")",
        R"(form="Cylinder" round="0.1")",
        R"(form="Cylinder" taper="0")",
        R"(form="Lathe" points="0 -0.5, 0.5 -0.5, 0.15 -0.2, 0.15 0, 0.4 0.2, 0.45 0.5, 0 0.5")",
        R"(form="Prism" points="0 0, -0.5 0, 0 0.5, 0.5 0, 0.2 0, 0.2 -0.5, -0.2 -0.5, -0.2 0")",
        R"(form="Prism" points="-0.5 -0.5, 0.5 -0.5, 0 0.5")",
    };
    for (int index = 0; const std::string& form : forms) {
        SceneObject& object = stage.Make(R"(<Object><MeshRenderer><Material shader="Shaders/Toon"/></MeshRenderer>
                                            <Shape size="1 1.4 0.8" color="#ff9030" )" +
                                         form + "/></Object>");
        const Mesh& mesh = *object.Get<MeshRenderer>()->GetMesh();
        EXPECT_LT(Distance(mesh.Bounds().Size(), Vector3{1, 1.4f, 0.8f}), 0.03f) << form;
        // Adds up the signed volumes of the tetrahedra between the origin and each triangle.
        // Triangles that face outward give the true volume even for hollowed forms, while a box
        // turned inside out would give -1.12. The full box holds 1 * 1.4 * 0.8 = 1.12, hence the
        // upper limit.
        float volume = 0;
        for (size_t first = 0; first < mesh.mIndices.size(); first += 3) {
            const auto corner = [&](size_t number) { return mesh.mVertices[mesh.mIndices[first + number]].position; };
            volume += Dot(corner(0), Cross(corner(1), corner(2))) / 6;
        }
        EXPECT_TRUE(volume > 0.2f && volume < 1.121f) << form << " holds " << volume;
        // Two rows of five for the picture: form 0 stands at x = -3.2, form 4 at 3.2, and form 7
        // at 0 in the front row.
        object.SetPosition({static_cast<float>(index % 5) * 1.6f - 3.2f, 0, index < 5 ? 2.5f : -1.5f});
        object.Rotate({0, 25, 0});
        ++index;
    }
    stage.Photograph("shapes");
}

TEST_F(Yard, ACopyDoesNotFollowTheOwnMaterialOfItsOriginal) {
    Renderer& original = *Named("Home").GetBelow<Renderer>();
    original.OwnMaterial()->SetFloat("_Mark", 1);
    const Renderer& copy = *stage.scene.Instantiate(Named("Home")).GetBelow<Renderer>();
    // Changed after the copying, so the copy must hold values of its own and not the original's
    // material.
    original.OwnMaterial()->SetFloat("_Mark", 2);
    EXPECT_EQ(copy.SharedMaterial()->GetFloat("_Mark"), 1);
}

TEST(Cameras, OneThatClearsNothingNeverMeetsTheDepthOfTheFrameBefore) {
    Stage stage;
    stage.Make(R"(<Object><Camera antiAliasing="true" layers="UI"/></Object>)");
    stage.Make(R"(<Object><Camera order="1" clear="Nothing"/></Object>)");
    SceneObject& box = stage.Make(R"(<Object position="0 0 5">
        <MeshRenderer><Material shader="Shaders/Lit"/></MeshRenderer><Shape color="#ff0000"/>
    </Object>)");
    stage.StartDrawing();
    stage.Frames();
    // Farther away than before: depth left over from the last frame, with the box at 5, would hide
    // it now and the middle would stay without red.
    box.SetPosition({0, 0, 8});
    stage.Frames();
    EXPECT_GT(TheGraphics().ReadScreen().At(640, 360).r, 60);
}

TEST(Shaders, AllBuiltInOnesCompileAndABrokenOneIsOnlyLogged) {
    Stage stage;
    stage.StartDrawing();
    for (const char* name : {"Lit", "LitTexture", "Toon", "Unlit", "Additive", "Screen", "Decal", "Bloom", "LowBloom"})
        EXPECT_TRUE(TheGraphics().Supports(*stage.engine.FindAsset<Shader>(name))) << name;

    // Starts after the built-in shaders, so the text below can come only from the broken one.
    LogCapture log;
    stage.assets.files = {{"Bad.glsl", "\nvoid main() { oops; }"},
                          {"Bad.shader", "<Shader><Pass code='Bad'/></Shader>"}};
    stage.Make(R"(<Object><Camera/><Object position="0 0 5">
                      <MeshRenderer><Material shader="Bad"/></MeshRenderer><Shape/>
                  </Object></Object>)");
    stage.Frames(2);
    // Compilers word their errors differently, so just the place and the unknown name are
    // compared.
    EXPECT_THAT(log.Text(), testing::ContainsRegex("Shader Bad, pass 0: 0:2.*oops"));
    EXPECT_THAT(stage.ComplaintAbout("<Object><Projector><Material shader='Decal' _Tnit='1'/></Projector></Object>"),
                testing::HasSubstr("a property of the shader Decal"));
}

}  // namespace
