// The developers' tools, in the scenes that ./play opens.

#include <gmock/gmock.h>

#include "app/startup/client.h"
#include "engine/render/graphics.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/scene.h"
#include "engine/ui/overlay/overlay.h"
#include "game_folder.h"
#include "platform/console.h"
#include "scheme/manager.h"
#include "support/app/script_bench.h"
#include "support/engine/near.h"
#include "support/engine/player_input.h"
#include "support/engine/stage.h"
#include "support/temp_folder.h"
#include "ui/devtools/camera_path_editor.h"
#include "ui/devtools/code_generator.h"
#include "ui/devtools/debug_overlays.h"
#include "ui/kinds.h"

using namespace VoUI;
using testing::HasSubstr;

namespace {

// Starts the real client in one tool scene, presses its buttons by screen position and collects
// what it writes to the console. The destructor compares the error count after the client has shut
// down, so an error logged at any time, the shutdown included, fails the test.
class Tools : public testing::Test {
protected:
    ~Tools() override {
        // The client goes first, while the temporary folder and the global path finder that it
        // uses are still in place.
        client.reset();
        VoScheme::SchemeManager::Instance().mResPathFinder = nullptr;
        SetPersistentFolder(".");
        EXPECT_EQ(TRACE::ErrorCount(), m_errorsBefore);
    }

    // The game's folder is a temporary one, so that the editor's file is.
    void Open(const std::string& tool) {
        // The packaged content is only linked, so it is read from its own place, while files that
        // a tool writes under /game land in the temporary folder.
        std::filesystem::create_directory_symlink(PackagedPrefix(), folder.path + "/game!assets");
        client.emplace(VoApp::ClientPaths{BuiltInBundle(), folder.path + "/game", folder.path, "Tools/" + tool});
        // 150 frames of 1/30 s give the scene five seconds to load and settle.
        Frames(150);
    }
    void Frames(int count) {
        while (count-- > 0)
            client->GetEngine().Frame(1.0 / 30);
    }
    void Click(Vector2 fromTopLeft) {
        // The input counts y from the bottom: on a screen 720 high, (190, 125) from the top left
        // becomes (190, 595).
        PlayerInput::Click({fromTopLeft.x, TheGraphics().ScreenSize().y - fromTopLeft.y});
        Frames(2);
    }
    static SceneObject& At(const std::string& path) { return *Handle(TheScene().FindFromRoot(path)); }

    static constexpr Vector2 born{1080, 15}, idle{1080, 55}, shoot{1080, 100};
    TempFolder folder;
    std::optional<VoApp::Client> client;
    std::string console;

private:
    const size_t m_errorsBefore = TRACE::ErrorCount();
    // Declared after console, so it is destroyed before the string to which it appends.
    const ConsoleHook m_hook{[this](std::string_view text, auto, auto) { console += std::string(text) + "\n"; }};
};

TEST_F(Tools, TheCameraPathEditorFliesAChainAndSavesOneRow) {
    const std::string file = folder.path + "/game/Scp/Export/CameraPath.csv", titles = "a\r\nb\r\nc\r\nd\r\n";
    // A blank line, the row that leads back to 10, and a row that can't be parsed. Saving path 10
    // must keep all three as they are.
    const std::string others = "\r\n11,200,9;9;9;20;9;9,1;1,50;50,0;0;0,10,0,\r\n12,x,,,,,,,\r\n";
    MakeFolder(folder.path + "/game/Scp/Export");
    WriteFileAside(
        file, titles + "10,1000,0;8;0;10;8;0,1;1,40;60,5;0;9;5;0;9,11,100,0.9;Other;a;b|0.5;SceneFX;Lamp\r\n" + others);
    Open("CameraPathEditor");
    auto& editor = *At("Path_10").Get<CameraPathEditorMono>();
    EXPECT_EQ(TheScene().GetAll<CameraPathEditorMono>().size(), 2u) << "the chain comes back to 10";
    Click({190, 125});
    Frames(20);
    Stage::Photograph("tool_camera_path");
    SceneObject& lamp = TheScene().Create("Lamp", &At("Scene"));
    lamp.SetActive(false);

    Click({1230, 20});
    Frames(19);
    EXPECT_FALSE(lamp.IsActive());
    // 48 is four tenths of the way from 40 to 60, short of the 0.5 at which the callback switches
    // the lamp on.
    EXPECT_NEAR(At("Camera").Get<Camera>()->mLens.fieldOfView, 48, 2);
    Frames(60);
    EXPECT_TRUE(lamp.IsActive() && editor.IsRunning());
    // The last point of path 11, so the flight went on from path 10 into the next one.
    EXPECT_THAT(At("Camera").Position(), IsAbout(Vector3{20, 9, 9}));

    // The deletion is refused, so the saved row still has both points.
    EXPECT_FALSE(editor.movePath->DelPointAt(0));
    editor.movePath->points[1].ball->SetPosition({1.234f, 2, 3});
    Click({50, 80});
    // Saving rounds the moved point to two decimals, 1.234 to 1.23, and puts the callbacks in
    // order of time, 0.5 before 0.9.
    const std::string saved = titles +
                              "10,1000,0.00;8.00;0.00;1.23;2.00;3.00,1;1,40;60,5.00;0.00;9.00;5.00;0.00;9.00,11,100,0."
                              "5;SceneFX;Lamp|0.9;Other;a;b\r\n" +
                              others;
    EXPECT_EQ(ReadWholeFile(file), saved);

    for (const int32_t id : {12, 13}) {
        editor.PathID = id;
        editor.LoadScheme();
    }
    EXPECT_THAT(console, testing::AllOf(HasSubstr("line 8"), HasSubstr("没有找到对应的相机配置，ID为：13")));
    // A comma inside an argument would split the column of the file, so the save is refused and
    // the file stays as it was. Without that callback the save succeeds and, as no row has the id
    // 13, adds one at the end.
    editor.mCallbackList[0].args = "a,b";
    editor.SaveScheme();
    EXPECT_EQ(ReadWholeFile(file), saved);
    editor.DelCallbackAt(0);
    editor.SaveScheme();
    EXPECT_THAT(*ReadWholeFile(file), testing::StartsWith(saved + "13,1000,"));

    // Three positions but only two points to look at, (0,0,4) and (8,0,4). The save writes three,
    // with the missing one halfway between them at (4,0,4).
    WriteFileAside(file, titles + "14,100,0;1;0;5;1;0;9;1;0,1;1;1,50;50;50,0;0;4;8;0;4,0,0,");
    editor.PathID = 14;
    editor.LoadScheme();
    editor.SaveScheme();
    EXPECT_THAT(*ReadWholeFile(file), HasSubstr(",0.00;0.00;4.00;4.00;0.00;4.00;8.00;0.00;4.00,"));
    editor.movePath->AddPointAt(1);
    EXPECT_EQ(editor.movePath->points[1].ball->Position(), (Vector3{5, 1, 0}));
    EXPECT_EQ(editor.movePath->points[1].fieldOfView, 50);
}

TEST_F(Tools, TheBallRollsThereAndBack) {
    Open("MyAnimTest");
    Click(born);
    EXPECT_THAT(console, HasSubstr("c=15,d=25\n53\n"));
    // The second shot starts where the first one ended, so the same button sends the ball to 3 and
    // then back to -3.
    for (const float end : {3.f, -3.f}) {
        Click(shoot);
        Frames(70);
        EXPECT_NEAR(At("Test/Ball").Position().x, end, 0.01f);
    }
}

TEST_F(Tools, BothFormsOfTheRectangleAgree) {
    Open("RectTest");
    // With its components off, Move stays where the loop puts it.
    At("Test/Move").ForEach<Component>([](Component& component) { component.SetEnabled(false); });
    // The click on idle after each round changes the form; both must give the same answers at x =
    // 2 and x = 3.
    for (int form = 0; form < 2; ++form, Click(idle)) {
        for (const auto& [x, answer] : {std::pair(2.f, "1111"), std::pair(3.f, "0000")}) {
            At("Test/Move").SetPosition({x, 0, 0});
            Click(born);
            EXPECT_THAT(console, testing::EndsWith(std::string(answer) + "\n")) << form;
        }
    }
}

TEST_F(Tools, AShotStopsOnItsCircle) {
    Open("TestShootBall");
    Click({50, 20});
    Frames(90);
    EXPECT_NEAR(At("Test/Ball").Position().x, -6.75f, 0.05f);
    Stage::Photograph("tool_shot");
}

TEST_F(Tools, TheArcJoinsHeroAndBall) {
    Open("TmpTestMono");
    const Line& arc = *At("Test/Arc").Get<Line>();
    ASSERT_GT(arc.PointCount(), 2);
    EXPECT_LT(Distance(arc.Point(arc.PointCount() - 1), At("Test/Ball").Position()), 0.1f);
    Stage::Photograph("tool_arc");
    At("Test/Role").LookAt(At("Test/Ball").Position());
    Frames(1);
    // When the role faces the ball the arc becomes a straight piece with just its two ends.
    EXPECT_EQ(arc.PointCount(), 2);
}

TEST_F(Tools, AModelGoesBackToItsPoolOrIsDestroyed) {
    Open("TestUnload");
    // Counts renderers, not models, since one model may have several. The checks therefore compare
    // with the counts before and after loading.
    const auto shown = [] { return TheScene().GetAll<MeshRenderer>().size(); };
    const size_t before = shown();
    for (int load = 0; load < 2; ++load, Frames(10))
        Click({150, 115});
    const size_t both = shown();
    EXPECT_GT(both, before);
    Click({150, 155});
    // Holds when exactly half of what the two loads added is gone. If 4 were shown before and 10
    // after, 7 must be left.
    EXPECT_EQ(shown() * 2, both + before);
    Click({150, 195});
    Click({150, 195});
    EXPECT_EQ(shown(), before);
    // Only one of the two models waits in the cache; the other no longer exists.
    EXPECT_EQ(At("ResCache").ChildCount(), 1);
}

TEST(DebugOverlays, ShowTheLogAndWhatTakesTouches) {
    Stage stage;
    stage.Make("<Object><Canvas/><Object><Rectangle size='200'/><TouchArea/></Object></Object>")
        .Add<KyShowRaycastRect>();
    VoGUILogText::Show({"<color=#FF0000>first</color>"});
    // The log already shows its first text, so this call must change nothing. Thirty lines would
    // reach down to y = 600, which the check below finds uncovered.
    VoGUILogText::Show(std::vector<std::string>(30, "ignored"));
    const Picture picture = stage.Photograph("debug_overlays");
    // The area is 200 wide around the middle at 640, so its left edge is at 540. The line may fall
    // on the pixel to either side of that edge.
    EXPECT_GT(std::max(picture.At(539, 360).g, picture.At(540, 360).g), 100);
    EXPECT_TRUE(TheOverlay().Covers({100, 700}) && !TheOverlay().Covers({100, 600}));
    VoGUILogText::Hide();
    stage.Frames();
    EXPECT_FALSE(TheOverlay().Covers({100, 700}));
}

TEST(ScreenCode, RunsAndIsNotChangedByASecondRun) {
    Stage stage;
    stage.engine.AddComponentKinds(UIComponents());
    // The first child's name has quotes and a backslash, which the generated path has to escape
    // for Lua. "a b" can't become part of a Lua name, and Plain asks for a scroll view that it
    // doesn't have, so these two give the errors expected below.
    stage.Make(R"(<Object name="Shop"><UICodeNode writeType="Root"/>
        <Object name='Odd "one"\'><Object name="Ok"><Text text="Buy"/><UICodeNode flags="GO, Click, Text"/></Object></Object>
        <Object name="a b"><UICodeNode flags="GO"/></Object>
        <Object name="Plain"><UICodeNode flags="ScrollView"/></Object>
        <Object name="Cell"><UICodeNode writeType="Prefab" flags="RectTransform"/>
            <Object name="Wheel"><KyScrollRound/><UICodeNode flags="ScrollView"/></Object></Object></Object>)");
    const std::string module =
        "local Shop =\n{\n\tmName = \"Shop\",\n}\nfunction Shop:OnLoad(uiObj)\n\tself.__super.OnLoad(self, "
        "uiObj)\nend\nreturn Shop\n";
    const GeneratedCode code = GenerateScreenCode(*stage.scene.Find("Shop"), "Shop", module);
    EXPECT_THAT(code.errors, testing::ElementsAre(HasSubstr("a b"), HasSubstr("SV")));
    // The generator gets its own output as the module and must replace its part of the text, not
    // add it a second time.
    EXPECT_EQ(GenerateScreenCode(*stage.scene.Find("Shop"), "Shop", code.luaText).luaText, code.luaText);

    ScriptBench scripts;
    scripts.state.mLoader = [&](const std::string&) { return code.luaText; };
    // The module's OnLoad calls __super, so a small one is supplied that keeps the object, and
    // Find looks below it. Running the code proves that the generated paths lead to the objects.
    scripts.Run(R"(
        shop = require('Shop')
        shop.__super = {OnLoad = function(self, object) self.object = object end}
        function shop:Find(path) return self.object:Find(path) end
        shop:OnLoad(Scene.Find('Shop')))");
    EXPECT_EQ(scripts.Text("shop.mtxOk.text .. tostring(shop.mgoOk:Get('UIEventClick'))"), "BuyUIEventClick");
    EXPECT_EQ(scripts.Text("shop:InitCellInfo(shop.mtsCell).svWheel"), "KyScrollRound");
}

}  // namespace
