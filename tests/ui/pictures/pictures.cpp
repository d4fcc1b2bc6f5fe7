/*
 * Checks how pictures are loaded, cut to outlines, sorted by depth and clipped to a frame. The
 * loading test watches the order of callbacks, the polygon test compares areas, and the rest build
 * widgets from markup and read meshes, pixels, sorting orders or material values. Expected numbers
 * follow from the sizes, positions and scales in the markup.
 */
#include "support/media/game_stage.h"
#include "support/ui/widget_bench.h"
#include "ui/pictures/effects_on_screens.h"
#include "ui/pictures/picture_queue.h"
#include "ui/pictures/polygon_image.h"
#include "ui/pictures/polygons.h"

namespace {

using namespace VoUI;
using ScreenPictures = WidgetBench;

// Mixes an unknown id, a file that is no picture and a destroyed requester in among good requests;
// none of the three is answered, and none holds up the others.
TEST(PictureQueue, LoadsInOrderAndIsBlockedByNothing) {
    GameStage stage;
    LogCapture log;
    constexpr const char* square = R"(<svg xmlns="http://www.w3.org/2000/svg" width="4" height="4"/>)";
    stage.AddResource(79001, "One.svg", square, "one.ab");
    stage.AddResource(79002, "Two.svg", square, "two.ab");
    stage.AddResource(79003, "Spoilt.svg", "spoilt", "spoilt.ab");
    std::string told;
    // Makes an image whose callback appends its mark, so the text told records who was answered
    // and in which order.
    const auto ask = [&](uint32_t id, char mark) -> KyRawImageLoadMono& {
        auto& mono = *stage.Make("<Object><RawImage/><KyRawImageLoadMono/></Object>").Get<KyRawImageLoadMono>();
        mono.LoadDoneCallback = [&told, mark] { told += mark; };
        mono.SetResID(id);
        return mono;
    };
    ask(79999, 'u');
    const KyRawImageLoadMono& spoilt = ask(79003, 's');
    ask(79002, 'd').Object().Destroy();
    KyRawImageLoadMono& first = ask(79001, 'a');
    KyRawImageLoadMono& second = ask(79001, 'b');
    second.SetColor({1, 0, 0, 1});
    // Asks for another picture from inside the answer. That request joins behind b, which gives
    // "abc" and not "acb".
    first.LoadDoneCallback = [&] {
        told += 'a';
        first.LoadDoneCallback = [&] { told += 'c'; };
        first.SetResID(79002);
    };
    // An image stays transparent until its picture arrives, and then takes the colour set in the
    // meantime.
    EXPECT_EQ(second.rawImage()->GetColor().a, 0);
    stage.Frames(60);
    EXPECT_EQ(told, "abc");
    EXPECT_TRUE(first.rawImage()->GetTexture());
    EXPECT_EQ(second.rawImage()->GetColor(), (Color{1, 0, 0, 1}));
    // The spoilt picture leaves its image transparent.
    EXPECT_EQ(spoilt.rawImage()->GetColor().a, 0);
    EXPECT_THAT(log.Text(), testing::HasSubstr("there is no resource 79999"));
}

TEST(Polygons, AreClippedAndCoveredByTriangles) {
    using namespace ImageUtil;
    // Adds up the triangles' areas without regard to their winding. Overlaps or triangles outside
    // the outline would make the sum too large, gaps too small.
    const auto coveredArea = [](const Corners& outline) {
        const std::vector<uint32_t> indices = Triangulate(outline);
        float area = 0;
        for (size_t at = 0; at < indices.size(); at += 3) {
            const Vector2 a = outline[indices[at + 1]] - outline[indices[at]],
                          b = outline[indices[at + 2]] - outline[indices[at]];
            area += std::abs(a.x * b.y - a.y * b.x) / 2;
        }
        return area;
    };
    const Corners square{{0, 0}, {0, 4}, {4, 4}, {4, 0}};
    // The same square in the opposite direction must be covered just as well.
    EXPECT_EQ(coveredArea({square.rbegin(), square.rend()}), 16);
    // A notch reaches down to 2, 1 and takes a triangle of base 4 and height 3 out of the square:
    // 16 - 6 = 10.
    EXPECT_EQ(coveredArea({{0, 0}, {4, 0}, {4, 4}, {2, 1}, {0, 4}}), 10);
    // Outlines with the area they share with the square. The diamond has area 18 and loses four
    // tips of area 1, leaving 14. The last rows merely touch the square, which counts as no
    // overlap.
    const std::pair<Corners, float> cases[] = {
        {square, 16},
        {{{2, 2}, {2, 6}, {6, 6}, {6, 2}}, 4},
        {{{2, -1}, {-1, 2}, {2, 5}, {5, 2}}, 14},
        {{{1, 1}, {1, 2}, {2, 1}}, 0.5f},
        {{{5, 5}, {5, 6}, {6, 5}}, 0},
        {{{4, 4}, {5, 6}, {6, 5}}, 0},  // all shared points coincide
        {{{4, 0}, {4, 4}, {6, 2}}, 0},  // or lie on a line
    };
    for (const auto& [outline, area] : cases) {
        const auto clipped = PolygonClip(outline, square);
        EXPECT_EQ(clipped.has_value(), area > 0) << area;
        // Without a result the outline is empty and yields no triangles, so the area is 0.
        EXPECT_NEAR(coveredArea(clipped.value_or(Corners{})), area, 1e-4f);
    }
}

TEST_F(ScreenPictures, AnImageTakesItsMasksOutline) {
    SceneObject& mask = Make(R"(<Rectangle/><MeshMask vertices="0 200, 200 -100, -200 -100" triangles="0, 1, 2"/>
        <Object name="Cut"><Rectangle size="200 400"/><Image color="1 0 0"/><MeshImage isRebuildMeshMask="true"/></Object>
        <Object name="Wide"><Rectangle size="400 100"/><Image color="0 1 0"/><MeshImage normalSize="200 0" enabled="false"/></Object>)");
    // Hidden at first, so that the photograph shows the red image alone.
    mask.GetAt<Graphic>("Wide")->SetEnabled(false);
    const Picture cut = stage.Photograph("polygon_image");
    // With the middle at 640, 360, this point is 180 up, where the outline reaches about 13 to
    // either side. The next is 80 to the right: outside the outline, though inside the rectangle.
    EXPECT_THAT(cut.At(640, 540), Looks(0xff0000));
    EXPECT_THAT(cut.At(720, 540), testing::Not(Looks(0xff0000))) << "outside the outline";
    EXPECT_THAT(cut.At(780, 270), testing::Not(Looks(0xff0000))) << "outside the rectangle";

    Graphic& wide = *mask.GetAt<Graphic>("Wide");
    wide.SetEnabled(true);
    // While its MeshImage is disabled, the graphic is a plain quad.
    EXPECT_EQ(wide.CurrentMesh().mVertices.size(), 4u);
    mask.GetAt<MeshImage>("Wide")->SetEnabled(true);
    wide.Object().SetLocalPosition({0, 50, 0});
    stage.Frames();
    // The mask's vertex 200, -100 lies at 200, -150 as seen from the image, which was moved up by
    // 50. The width 400 over the normal 200 doubles x; the normal height 0 leaves y unscaled.
    EXPECT_THAT(wide.CurrentMesh().mVertices.at(1).position, IsAbout(Vector3{400, -150, 0}));
    // One vertex is given, so index 1 points past the end and is complained about.
    EXPECT_THAT(stage.ComplaintAbout(R"(<Object><MeshMask vertices="0 0" triangles="0, 0, 1"/></Object>)"),
                testing::HasSubstr("triangles"));
}

TEST_F(ScreenPictures, DepthsCountFromTheFirstOrders) {
    // A 4:3 screen, so that the particles' scale has something to adapt to.
    TheGraphics().SetScreenSize(1024, 768);
    SceneObject& screen = Make(R"(<Canvas sortingOrder="1"/><KyUIDepthMono/>
        <Object name="Inner" active="false"><Canvas sortingOrder="5"/></Object>
        <Object name="Sparks" scale="2"><KyUIParticleDepthMono/><Particles sortingOrder="7"><Material shader="Shaders/Unlit"/></Particles></Object>)");
    screen.Get<KyUIDepthMono>()->UpdateDepth(100);
    // The second depth replaces the first: 5 + 200 = 205, not 305. The canvas beside the component
    // keeps its own order.
    screen.Get<KyUIDepthMono>()->UpdateDepth(200);
    EXPECT_EQ(screen.Get<Canvas>()->mSortingOrder, 1);
    EXPECT_EQ(screen.GetAt<Canvas>("Inner")->mSortingOrder, 205);
    EXPECT_EQ(screen.GetAt<Renderer>("Sparks")->mSortingOrder, 207);
    // 4:3 is 0.75 of 16:9, and 2 * 0.75 = 1.5; two depth updates do not shrink it twice.
    EXPECT_FLOAT_EQ(screen.Find("Sparks")->LocalScale().x, 1.5f);
}

TEST_F(ScreenPictures, EffectsLearnWhereTheirFrameIs) {
    // The frame spans -300 to -100 and 150 to 250, which the root's scale of 0.01 turns into -3 to
    // -1 and 1.5 to 2.5 in the world.
    SceneObject& root = stage.Make(R"(<Object scale="0.01">
        <Values frame="../Frame"/>
        <Object name="Frame"><Rectangle size="200 100" position="-200 200"/><RectMask/></Object>
        <Object name="A"><MyMask ScrollViewRec="$frame"/><Particles><Material shader="Shaders/Unlit"/></Particles></Object>
        <Object name="B"><ParticleMask mask="$frame"/><Particles><Material shader="Shaders/Unlit"/></Particles></Object>
        <Object name="C"><EffectClip m_rectTrans="$frame" m_canvas=".."/><Particles><Material shader="Shaders/Unlit"/></Particles></Object>
    </Object>)");
    stage.Frames();
    const auto material = [&](const char* name) { return root.GetAt<Renderer>(name)->SharedMaterial(); };
    EXPECT_FLOAT_EQ(material("A")->GetFloat("_MaxX"), -1);
    EXPECT_FLOAT_EQ(material("A")->GetFloat("_MinY"), 1.5f);
    // This is half the frame's width of 2, while the same component for C is the right edge, -1.
    EXPECT_FLOAT_EQ(material("B")->GetVector("_Area").z, 1);
    EXPECT_EQ(material("C")->GetVector("_Area"), (Vector4{-3, 1.5f, -1, 2.5f}));

    Make(R"(<CanvasScaler reference="2038 1152"/><UIWideScreenFit/>)");
    EXPECT_NEAR(Make("<Rectangle/><KyImageBGFitter/>").GetRectangle()->Size().y, 1540, 5);
}

}  // namespace
