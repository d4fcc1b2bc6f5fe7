// The real client from its first frame to its last.

#include <gmock/gmock.h>

#include "app/lua/host.h"
#include "app/version/center.h"
#include "app/version/version.h"
#include "base/settings.h"
#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/overlay/overlay.h"
#include "engine/ui/text/text.h"
#include "game_folder.h"
#include "net/clients/login.h"
#include "net/links/manager.h"
#include "platform/bundle.h"
#include "platform/console.h"
#include "support/app/recording_sdk.h"
#include "support/app/whole_client.h"
#include "support/engine/player_input.h"
#include "support/local_text.h"

using namespace VoEngine;
using testing::HasSubstr;

namespace {

// Clients of 32 and of 64 bits read a bundle of their own.
const std::string scriptBundle = sizeof(void*) == 8 ? "misc/internel_gc64.ab" : "misc/internel_x86.ab";

// A log that doesn't exist reads as an empty text, so a check for a line in it fails instead of
// the read.
std::string LogOf(const WholeClient& client) {
    return ReadWholeFile(client.folder.path + "/log.html").value_or("");
}

// A copy of the game's content, for a test to break.
struct OtherContent {
    // A real copy, not a link, because the tests delete and overwrite bundles in it. The members
    // below are built in their order, each from the one before, and all of them before this body
    // runs.
    OtherContent() {
        std::filesystem::copy(PackagedPrefix(), game + "!assets", std::filesystem::copy_options::recursive);
    }

    TempFolder folder;
    std::string game = folder.path + "/game";
    std::string bundles = game + "!assets/ddab/";
};

TEST(WholeStart, APlayerLogsInAndTheClientShutsDownInOrder) {
    WholeClient client;
    client.AwaitLoginScreen();
    EXPECT_EQ(client.client->GetEngine().mTargetFrameRate, 30);
    EXPECT_FALSE(client.Shown("UILoading"));
    EXPECT_FALSE(TheScene().FindFromRoot("Version"));
    EXPECT_THAT(client.TextAt("UILogin/Notices/Message/Text/View/Content"), HasSubstr("Welcome to the pitch"));
    client.Photograph("login_notices");

    // The notices lie over the form, so they are closed before a button of the form is clicked.
    client.Click("UILogin/Notices/Message/Btn/Close");
    client.Click("UILogin/Form/Play");
    EXPECT_EQ(client.TextAt("UILogin/Status"), LocalText("ui_login_needs_name"));
    client.Type("Ada");
    EXPECT_EQ(client.TextAt("UILogin/Status"), "");
    client.Photograph("login");
    client.Click("UILogin/Form/Play");
    client.Await("the login", [] { return VoNet::ClientLogin::Instance().mUserID != 0; }, 1);
    EXPECT_EQ(VoNet::ClientLogin::Instance().mNickname, "Ada");
    EXPECT_EQ(client.Lua("Util.GetData('LoginName')"), "Ada");
    // pcall returns false and the message; select(2, ...) keeps only the message.
    EXPECT_THAT(client.Lua("select(2, pcall(require, 'core/Late'))"), HasSubstr("not found"));
    client.Run(1.1);
    EXPECT_GT(GlobalConfig::Instance().FPS, 0);
    EXPECT_EQ(client.Errors(), "");

    // Looked up now, because the tables are gone once the client has quit.
    const std::string farewell = "farewell, " + LocalText("hero_1_name");
    std::string console;
    const ConsoleHook hook([&](std::string_view text, auto, auto) { console += std::string(text) + ";"; });
    // rawset stores the function without going through a metatable of _G. Its text needs a table
    // lookup, so the farewell in the log proves that the scripts hear of the quit while the tables
    // are still loaded.
    client.Lua(
        "rawset(_G, 'OnApplicationQuit', function() print('farewell, ' .. ScpUtil.GetLanguage('hero_1_name')) end)");
    TheInput().Take({.type = SDL_QUIT});
    client.Frames();
    EXPECT_THAT(console, testing::StartsWith("App Quit;App Quit Done.;"));
    EXPECT_THAT(LogOf(client), HasSubstr(farewell));
    EXPECT_FALSE(VoNet::NetClientManager::Instance().GetNetClient(NetClientID::Base));
}

TEST(WholeStart, ALoginThatFailsIsToldAndCanBeTriedAgain) {
    WholeClient client;
    client.AwaitLoginScreen();
    // The servers go only now, since the client needs them to get as far as the login screen.
    client.servers.reset();
    client.Click("UILogin/Notices/Message/Btn/Close");
    client.Click("UILogin/Form/Name");
    client.Type("Ada");
    client.Press("Return");
    client.Await(
        "the complaint", [&] { return client.TextAt("UILogin/Status") == LocalText("ui_login_unreachable"); }, 1);
    EXPECT_EQ(client.Lua("Scene.Find('UIRoot/UILogin/Form/Play'):Get('Button').usable"), "true");
    // The old complaint is wiped, so a text that appears afterwards can only come from the second
    // try.
    client.AwaitShown("UILogin/Status").Get<VoEngine::Text>()->SetText("");
    client.Press("Return");  // the name is there already, and isn't being typed
    EXPECT_NE(client.TextAt("UILogin/Status"), "");
}

TEST(WholeStart, ErrorsOfTheConsoleAndAResumeReachTheLog) {
    WholeClient client;
    client.LogIn("Ada");
    // Warnings stay out of the log; errors enter it together with their second text.
    Console::Write(ConsoleType::Warning, "a draught");
    Console::Write(ConsoleType::Error, "a flood", "in the cellar");
    VoHelper::CallLuaFunc("NoSuchFunction");
    // The order in which a window loses the focus, is minimized, comes back and gains the focus.
    // The first must reach the log as focus=False, and the return must start the check of the
    // links.
    for (const SDL_WindowEventID what : {SDL_WINDOWEVENT_FOCUS_LOST, SDL_WINDOWEVENT_MINIMIZED,
                                         SDL_WINDOWEVENT_RESTORED, SDL_WINDOWEVENT_FOCUS_GAINED})
        PlayerInput::TellOfWindow(what);
    client.Frames(2);
    // The client ends before its log is read, so that all of it has been written. The folder
    // belongs to the outer object and is still there.
    client.client.reset();

    const std::string log = LogOf(client);
    EXPECT_THAT(log, testing::Not(HasSubstr("a draught")));
    for (const char* line : {"Error:a flood", "in the cellar", "function is not exist, name=NoSuchFunction",
                             "OnApplicationFocus focus=False", "OnApplicationPause KyReconnect.Check()"})
        EXPECT_THAT(log, HasSubstr(line));
}

TEST(WholeStart, WithdrawsTheLastNotificationsAndAppliesTheStoredQuality) {
    const TempFolder data;
    // A setting is its name, a tab and its value. The file has to exist before the client starts,
    // which then takes over the 0 as low quality.
    WriteFileAside(data.path + "/settings.txt", "GameFXQualityGood\t0\n");
    // Created before the client, so that it also records the calls made during the start.
    VoApp::RecordingSDK sdk;
    WholeClient client({.dataFolder = data.path});
    TheScene().Create("Receiver").Add<VoApp::Vantrix_BindCallBack>();
    client.AwaitLoginScreen();
    EXPECT_THAT(sdk.TakeCalls(), testing::Contains("push deleteAllLocalNotifications"));
    EXPECT_FALSE(GlobalConfig::Instance().FXQualityGood);
}

TEST(WholeStart, ScriptsThatFailToLoadEndInAMessage) {
    // In order: no bundle, a script that doesn't compile, a script without Main, and an error in a
    // module that Main requires. The module a/b/c is stored as a.b.c.lua, yet the error names it
    // a/b/c.
    const std::pair<std::optional<Bundle::Contents>, const char*> cases[] = {
        {std::nullopt, "Load Lua AB Error, m_LuaAB == null ..."},
        {{{{"Main.lua", "function Main("}}}, "Main:1:"},
        {{{{"Main.lua", "-- nothing"}}}, "no function Main"},
        {{{{"Main.lua", "function Main() require('a/b/c') end"}, {"a.b.c.lua", "error('sour')"}}}, "a/b/c:1: sour"},
    };
    for (const auto& [scripts, complaint] : cases) {
        const OtherContent content;
        const std::string bundle = content.bundles + scriptBundle;
        scripts ? WriteFileAside(bundle, Bundle::Pack(*scripts)) : DeleteFile(bundle);
        WholeClient client({.game = content.game});
        // Points into the client's scene, so it may be used only until the client is reset below.
        const auto* version = TheScene().FindFromRoot("Version")->Get<VoApp::Version>();
        client.Await("the failure", [&] { return !version->mFailure.empty(); }, 0);
        // The player reads the failure on the loading screen, while the technical cause stands
        // only in the log.
        EXPECT_EQ(client.TextAt("UILoading/ProgressBar/Text"), version->mFailure);
        client.client.reset();
        EXPECT_THAT(LogOf(client), HasSubstr(complaint));
    }
}

TEST(WholeStart, ALateLoginScreenTakesOverFromTheMessage) {
    const OtherContent content;
    // All scripts are unpacked and packed again, so the new bundle differs from the real one only
    // in what is added to Main.lua.
    const auto packed = Bundle::Open(PackagedPrefix() + "ddab/" + scriptBundle);
    Bundle::Contents scripts;
    for (const std::string& script : packed->Paths())
        scripts[script] = *packed->ReadText(script);
    // Appended at the end of Main.lua, so Game.Start exists by then and can be wrapped. The
    // wrapper calls the real one 12 seconds later, long enough for the client to give up waiting
    // and show its message.
    scripts.at("Main.lua") += R"(
        local start = Game.Start
        function Game.Start(whenShown) Timer.After(12, function() start(whenShown) end) end)";
    WriteFileAside(content.bundles + scriptBundle, Bundle::Pack(scripts));

    WholeClient client({.game = content.game});
    client.AwaitShown("UILoading");
    client.Await("the scripts", [] { return VoApp::LuaSvr::Instance().MainState(); }, 0);
    const auto isTold = [] { return TheOverlay().Covers({640, 360}); };
    client.Await("the message", isTold, 30);
    client.AwaitShown("UILogin/Notices", 30);
    // The message must not stay over the late screen; the login that follows proves that the form
    // can be used.
    EXPECT_FALSE(isTold());
    client.Click("UILogin/Notices/Message/Btn/Close");
    client.Click("UILogin/Form/Name");
    client.Type("Ada");
    client.Press("Return");
    client.Await("the login", [] { return VoNet::ClientLogin::Instance().mUserID != 0; }, 1);
}

TEST(WholeStart, AScreenThatCantBeLoadedEndsInAMessage) {
    // Without the login screen the start itself fails, and the message covers the middle of the
    // screen. Without the lobby the login still succeeds, and the failure is told in an ordinary
    // message box.
    for (const std::string missing : {"login", "lobby"}) {
        const OtherContent content;
        DeleteFile(content.bundles + "ui/" + missing + ".ab");
        WholeClient client({.game = content.game});
        if (missing == "login") {
            const auto* version = TheScene().FindFromRoot("Version")->Get<VoApp::Version>();
            client.AwaitShown("UILoading");
            client.Await("the scripts", [] { return VoApp::LuaSvr::Instance().MainState(); }, 0);
            client.Await("the failure", [&] { return !version->mFailure.empty(); }, 30);
            EXPECT_EQ(version->mFailure, LocalText("version_failed"));
            EXPECT_TRUE(TheOverlay().Covers({640, 360}));
        } else {
            client.LogIn("Ada");
            client.AwaitShown("UIMessages/Box", 30);
            EXPECT_EQ(client.TextAt("UIMessages/Box/Message/Text"), LocalText("ui_screen_missing"));
        }
    }
}

}  // namespace
