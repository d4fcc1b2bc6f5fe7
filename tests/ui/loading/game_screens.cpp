/*
 * Loads the game's loading and login screens from their bundles at three screen shapes and uses
 * them with simulated mouse and keyboard. The fixture first sets up paths, tables and managers;
 * Open then asks for a screen, and the load callback stores it and hangs it on the canvas while
 * frames run. The helpers that address parts by path need that stored screen, so Open comes first
 * in a test. Errors logged from the start of the fixture to its end make the test fail.
 */
#include "base/script_bridge.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/sliders.h"
#include "media/resource/path_finder.h"
#include "platform/files.h"
#include "scheme/manager.h"
#include "support/game_tables.h"
#include "support/temp_folder.h"
#include "support/ui/widget_bench.h"
#include "ui/loading/screen_loader.h"
#include "ui/text/localize.h"

namespace {

using namespace VoUI;
using namespace PlayerInput;

struct ScreenShape {
    const char* name;
    int width;
    int height;
};

// The game's own screens, from their packed bundles.
struct GameScreens : WidgetBench, IUILoadCallback, testing::WithParamInterface<ScreenShape> {
    // The order matters: the tables are read from the game's folder, so the data path and the path
    // finder are set up before they are created.
    GameScreens() {
        TheGraphics().SetScreenSize(GetParam().width, GetParam().height);
        canvas.Add<CanvasScaler>().mMatch = CanvasMatch::Both;
        KyCoroutineManager::Instance().Create();
        SetApplicationDataPath(GameFolder());
        VoMedia::VoResPathFinder::Instance().Init();
        tables.emplace();
        UILoadManager::Instance().mCallback = this;
        UILoadManager::Instance().DontDestroyOnLoad({80002, 80059, 80077});
    }
    ~GameScreens() override {
        // Checked while the managers still exist, before the releases below. The members, and with
        // them the tables, outlive this body.
        EXPECT_EQ(TRACE::ErrorCount(), errors) << log.Text();
        UIAssetsManager::Instance().Release();
        KyCoroutineManager::Instance().Release();
        EventEngine::Instance().Release();
        VoMedia::VoResPathFinder::Instance().Clear();
        VoScheme::SchemeManager::Instance().mResPathFinder = nullptr;
    }

    // Called by the load manager during the frames in Open. Keeps the local transform when the
    // parent changes, then moves the screen to the origin of the canvas.
    void OnUIAssetsLoadDone(const std::string& /*uiName*/, UINode& uiNode) override {
        screen = uiNode.mLoadDoneContext()->uiObj;
        screen->SetParent(&canvas, Keep::Local);
        screen->SetLocalPosition({});
    }
    void Open(const std::string& name, uint32_t id) {
        UILoadManager::Instance().LoadUI(name, id);
        stage.Frames(8);
        // Includes the labels of boxes that are still closed, so a key without a text is found
        // even if no test opens its box.
        for (const UILocalize* label : screen->GetAllBelow<UILocalize>(Inactive::Include))
            EXPECT_NE(KyUtil::GetLocalString(label->szKey), "") << label->szKey;
        Write("Version", "1.0.0");
    }
    // Throws if the screen has no such part.
    template <class T>
    T& Part(std::string_view path) {
        return *Handle<T>(screen->GetAt<T>(path));
    }
    void Write(std::string_view path, std::string_view text) { Part<Text>(path).SetText(text); }
    // Expects the part to be closed at first, so a screen that loads with an open box is noticed.
    void Show(std::string_view path) {
        SceneObject& part = Part<Rectangle>(path).Object();
        EXPECT_FALSE(part.IsActive()) << path;
        part.SetActive(true);
        // Frames are drawn by now, so two long ones stand for the opening animation.
        stage.engine.Frame(0.3);
        stage.engine.Frame(0.3);
    }
    // Clicks at the place of the button instead of calling its handler, so a button covered by
    // something else yields false.
    bool TakesClicks(std::string_view path) {
        // Shared with the handler, which stays on the button after this returns and may run again
        // on a later click.
        const auto isClicked = std::make_shared<bool>();
        Part<Button>(path).mOnClick.Add([isClicked] { *isClicked = true; });
        Click(PointOn(*screen->Find(path)));
        stage.Frames();
        return *isClicked;
    }
    Picture Photograph(const std::string& name) { return stage.Photograph(name + "_" + GetParam().name); }
    // The share is a fraction of the part's size: {0.5, 0.5} is its middle, {0.7, 0.5} lies
    // further right.
    Pixel ColorOn(const Picture& picture, std::string_view path, Vector2 share) {
        const Vector2 point = PointOn(*screen->Find(path), share);
        return picture.At(static_cast<int>(point.x), static_cast<int>(point.y));
    }

    LogCapture log;
    // Taken before the constructor's body runs, so errors during the setup count too.
    const size_t errors = TRACE::ErrorCount();
    // Optional because members are built before the constructor's body, when the paths aren't set
    // yet.
    std::optional<VoScheme::GameTables> tables;
    Handle<SceneObject> screen;
};

TEST_P(GameScreens, LoadingShowsProgressAndABoxThatLeavesRepairInReach) {
    Open("UILoading", 80004);
    Part<Slider>("ProgressBar/ProgressBar").SetValue(0.6f);
    Write("ProgressBar/Text", "Downloading the update: 1.2 MB of 2.0 MB – 60%");
    Show("UpdateWidget/BlueBtn");
    const Picture picture = Photograph("loading");
    // The bar stands at 0.6, so its colour at 0.5 must be that of the filled part and at 0.7 that
    // of the empty one.
    EXPECT_THAT(ColorOn(picture, "ProgressBar/ProgressBar", {0.5f, 0.5f}), Looks(0xffc531));
    EXPECT_THAT(ColorOn(picture, "ProgressBar/ProgressBar", {0.7f, 0.5f}), Looks(0x141836));
    EXPECT_TRUE(TakesClicks("UpdateWidget/BlueBtn"));

    Write("MsgBox/Message/Title", "Hinweis");
    Write("MsgBox/Message/Text", "Die Suche nach Updates ist fehlgeschlagen. Besteht eine Verbindung?");
    Write("MsgBox/Message/Btn/YellowBtn/Text", "Noch einmal");
    Write("MsgBox/Message/Btn/BlueBtn/Text", "Abbrechen");
    Show("MsgBox");
    Photograph("loading_box");
    // The repair button lies outside the box and must still take clicks while the box is open.
    for (const char* button : {"MsgBox/Message/Btn/YellowBtn", "MsgBox/Message/Btn/BlueBtn", "FixClientBtn"})
        EXPECT_TRUE(TakesClicks(button)) << button;
}

TEST_P(GameScreens, LoginTakesANameAndAServerAndShowsNotices) {
    Open("UILogin", 80005);
    DropDown& server = Part<DropDown>("Form/Server");
    server.SetOptions({{"This machine"}, {"Harbour"}, {"Old Town"}});
    Photograph("login");
    Click(PointOn(*screen->Find("Form/Name")));
    Type("Bruno");
    Click(PointOn(server.Object()));
    stage.Frames(2);
    Write("Status", "Connecting …");
    Photograph("login_servers");
    // The rows of the open list are looked up from the canvas. Index 2 is the third option, "Old
    // Town"; at() throws if the list didn't open.
    Click(PointOn(canvas.GetAllBelow<DropDownRow>().at(2)->Object()));
    stage.Frames(2);
    EXPECT_EQ(Part<InputField>("Form/Name").GetText(), "Bruno");
    EXPECT_EQ(Part<Text>("Form/Server/Text").GetText(), "Old Town");
    EXPECT_TRUE(TakesClicks("Form/Play") && TakesClicks("OpenNotices"));

    std::string notices;
    for (int count = 0; count < 4; ++count)
        notices +=
            "<b><color=#ffc531>Welcome</color></b>\nThese servers run on your own machine. Log in with any name.\n\n";
    Write("Notices/Message/Text/View/Content", notices);
    Show("Notices");
    Photograph("login_notices");
    // This button took a click before the notices were shown. Now they must keep clicks from
    // reaching it, while their own close button works.
    EXPECT_FALSE(TakesClicks("OpenNotices"));
    EXPECT_TRUE(TakesClicks("Notices/Message/Btn/Close"));
}

// The name of the shape becomes part of the test's name, where GoogleTest accepts just letters,
// digits and underscores, hence "16_9". The photographs carry it too, so the shapes don't
// overwrite each other's pictures.
INSTANTIATE_TEST_SUITE_P(, GameScreens,
                         testing::Values(ScreenShape{"16_9", 1280, 720}, ScreenShape{"4_3", 1024, 768},
                                         ScreenShape{"2_1", 1440, 720}),
                         [](const auto& shape) { return shape.param.name; });

}  // namespace
