// The real client, its scripts and the stand-in, from the lobby on.

#include <gmock/gmock.h>

#include <atomic>
#include <filesystem>
#include <random>
#include <set>

#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "engine/ui/text/text.h"
#include "game_folder.h"
#include "match/manager.h"
#include "net/links/manager.h"
#include "packer/update_folder.h"
#include "platform/bundle.h"
#include "support/app/whole_client.h"
#include "support/engine/player_input.h"

using namespace VoEngine;
using testing::HasSubstr;

namespace {

// Version 1.0.1 of the game, in which the first goal ends a match of one a side.
struct GoldenGoalUpdate {
    GoldenGoalUpdate() {
        const TempFolder packaged;
        std::filesystem::copy(PackagedPrefix(), packaged.path, std::filesystem::copy_options::recursive);
        Bundle::Contents tables;
        const auto game = Bundle::Open(SchemeBundle());
        for (const std::string& path : game->Paths())
            tables[path] = *game->ReadText(path);
        std::string& rules = tables["Dungeon.csv"];
        const std::string goals = ",1;1;1;1;1,";
        rules.replace(rules.find(goals), goals.size(), ",3;3;3;3;3,");
        WriteFileAside(packaged.path + "/ddab/misc/scheme.ab", Bundle::Pack(tables));
        VoApp::PackVersion("1.0.1", packaged.path, folder.path);
    }

    TempFolder folder;
};

// The servers' clock follows the client's frames, so a match takes only as long as it needs to be computed. No time
// limit of theirs runs out, however far the client gets ahead of their thread.
struct WholeGame : testing::Test {
    void LogIn(const std::string& updateFolder = {}) {
        constexpr uint32_t never = 1'000'000'000;
        client.emplace(WholeClient::Setup{.servers = {.updateFolder = updateFolder,
                                                      .searchTime = 1000,
                                                      .chooseTime = never,
                                                      .loadTime = never,
                                                      .silenceTime = never,
                                                      .rejoinTime = never,
                                                      .clock = [this] { return serverTime.load(); }}});
        TheGraphics().SetScreenSize(640, 360);
        client->LogIn("Ada");
        client->AwaitShown("UILobby");
    }
    void TurnClocks() { serverTime = linkClock.mTick = static_cast<uint64_t>(FrameTime::realtimeSinceStartup * 1000); }
    void Await(const std::string& what, const std::function<bool()>& isReached) {
        const auto turnAndAsk = [&] {
            TurnClocks();
            return isReached();
        };
        client->Await(what, turnAndAsk, 3000);
    }
    void AwaitShown(const std::string& path) {
        Await(path, [&] { return client->Shown(path); });
    }
    // Gives a dialog the time to open.
    void Click(const std::string& path) {
        AwaitShown(path);
        client->Run(0.3);
        client->Click(path);
    }
    void FindDuel() {
        Click("UILobby/Menu/Online");
        Click("UILobby/Setup/Message/Size/1");
        Click("UILobby/Setup/Message/Btn/Start");
        AwaitShown("UIHeroChoice");
    }
    void AwaitTick(uint32_t tick) {
        Await("a tick of the match", [tick] { return Match() && Match()->mTickCount >= tick; });
    }
    // Returns what the result says about the match.
    std::string WatchToTheEnd() {
        AwaitShown("UIMatchResult");
        const std::string result = client->TextAt("UIMatchResult/Ours/Goals") + ":" +
                                   client->TextAt("UIMatchResult/Theirs/Goals") + " after " +
                                   client->Lua("Util.GetCombatUseTime()");
        Click("UIMatchResult/Continue");
        AwaitShown("UILobby");
        return result;
    }
    std::string ChatLines() const {
        std::string lines;
        for (const Text* line : client->Shown("UILobby/Chat/Lines/View")->GetAllBelow<Text>())
            lines += line->GetText() + "\n";
        return lines;
    }
    static VoWorld::Dungeon* Match() { return VoWorld::DungeonManager::Instance().mCurDungeon.get(); }

    std::atomic<uint64_t> serverTime = 0;
    TurnedClock linkClock;  // its time of day stands still, so no round trip counts as bad
    std::optional<WholeClient> client;
};

TEST_F(WholeGame, APlayerUpdatesChatsPlaysOnlineWatchesItAgainAndQuits) {
    const GoldenGoalUpdate update;
    LogIn(update.folder.path);
    EXPECT_EQ(client->Lua("Application.version"), "v1.0.1");

    Click("UILobby/Chat/Input");
    client->Type("Who plays? <b>");
    client->Press("Return");
    Await("the chat's line", [&] { return !ChatLines().empty(); });
    EXPECT_EQ(ChatLines(), "<b>Ada</b>  Who plays? ‹b›\n");

    FindDuel();
    Click("UIHeroChoice/Wheel/Offset/Content/6/Hero");
    EXPECT_EQ(client->TextAt("UIHeroChoice/Card/Name"), "Iris");
    Click("UIHeroChoice/Ready");
    AwaitTick(1);
    EXPECT_EQ(client->Lua("Util.GetSelfMatchPlayer().nHeroID"), "2");
    const std::string result = WatchToTheEnd();
    EXPECT_THAT(result, testing::StartsWith("0:3 after"));
    EXPECT_EQ(client->TextAt("UILobby/Card/Name"), "Iris");
    EXPECT_THAT(ChatLines(), HasSubstr("Who plays?"));

    Click("UILobby/OpenRecords");
    AwaitShown("UILobby/Records/Message/List/Content/0");
    EXPECT_EQ(client->TextAt("UILobby/Records/Message/List/Content/0/Score"), "0 : 3");
    Click("UILobby/Records/Message/List/Content/0");
    EXPECT_EQ(WatchToTheEnd(), result);

    TheInput().Take({.type = SDL_QUIT});
    client->Frames();
    EXPECT_EQ(client->Errors(), "");
}

TEST_F(WholeGame, ADroppedLinkIsToldAndTheMatchRejoined) {
    LogIn();
    FindDuel();
    Click("UIHeroChoice/Ready");
    for (const NetClientID link : {NetClientID::Combat, NetClientID::Base}) {
        AwaitTick(200);
        const uint32_t tick = Match()->mTickCount;
        const size_t errors = TRACE::ErrorCount();
        VoNet::NetClientManager::Instance().GetNetClient(link)->OnError(VoNet::NetErrorCode::Recv);
        AwaitShown("UIMessages/Link");
        EXPECT_THAT(client->TextAt("UIMessages/Box/Message/Text"), HasSubstr("You rejoin your match"));
        EXPECT_FALSE(Match());

        AwaitTick(tick + 400);
        EXPECT_TRUE(client->Shown("UIHud"));
        EXPECT_FALSE(client->Shown("UIMessages/Link") || client->Shown("UIMessages/Box") || client->Shown("UILobby"));
        EXPECT_EQ(TRACE::ErrorCount(), errors + 1) << client->Errors();  // the link's own
    }
}

TEST_F(WholeGame, PracticeIsPlayedAsItWasSetUpAndEndsWithALogout) {
    LogIn();
    Click("UILobby/Stage/Previous");
    for (const char* button :
         {"Menu/Practice", "Setup/Message/Size/2", "Setup/Message/Pitch/3", "Setup/Message/Btn/Start"})
        Click(std::string("UILobby/") + button);
    AwaitTick(1);
    EXPECT_EQ(client->Lua("Util.GetMatchPlayerCount()"), "4");
    EXPECT_EQ(client->Lua("Util.GetDungeonSceneID()"), "3");
    EXPECT_EQ(client->Lua("Util.GetSelfMatchPlayer().nHeroID"), "6");

    // This match needs no server.
    const VoWorld::Dungeon* match = Match();
    client->Lua("OnApplicationPause() or true");
    AwaitShown("UIMessages/Link");
    Await("the link", [&] { return !client->Shown("UIMessages/Link"); });
    EXPECT_EQ(Match(), match);

    client->Lua("OnClt_A_Logout(2) or true");
    AwaitShown("UILogin");
    EXPECT_THAT(client->TextAt("UIMessages/Box/Message/Text"), HasSubstr("elsewhere"));
    EXPECT_FALSE(Match() || client->Shown("UIHud"));
    Click("UIMessages/Box/Message/Btn/Close");
    // The login loses patience, so its clock must not run far ahead of the servers.
    const auto canLogIn = [&] { return client->Shown("UILogin/Form/Play")->Get<Button>()->IsUsable(); };
    client->Await("the servers", canLogIn, 1);
    Click("UILogin/Form/Play");
    client->AwaitShown("UILobby", 1);
    EXPECT_EQ(client->Errors(), "");
}

TEST_F(WholeGame, SettingsTakeEffect) {
    LogIn();
    Click("UILobby/OpenSettings");
    const std::string effects = client->Lua("Util.FXQualityGood");
    for (const char* control : {"Music/Slider", "Sounds/Slider", "Effects/Touch", "FrameRate/Touch", "Btn/Log"})
        Click(std::string("UILobby/Settings/Message/") + control);
    EXPECT_NEAR(std::stod(client->Lua("Util.GetMusiceAudioVolume()")), 0.5, 0.02);
    EXPECT_NEAR(std::stod(client->Lua("Util.GetSoundAudioVolume()")), 0.5, 0.02);
    EXPECT_NE(client->Lua("Util.FXQualityGood"), effects);
    EXPECT_EQ(client->client->GetEngine().mTargetFrameRate, 60);
    EXPECT_TRUE(TheScene().Find("ShowLog"));
    client->Frames();
    PlayerInput::Click({550, 325});  // its button "Close"
    client->Frames(2);
    EXPECT_FALSE(TheScene().Find("ShowLog"));
    EXPECT_EQ(client->Errors(), "");
}

// Taps, drags and types at random. Most of its touches aim at a control, or it would seldom get far.
class RandomPlayer {
public:
    void Act(SceneObject& screens) {
        constexpr SDL_Scancode keys[] = {SDL_SCANCODE_RETURN, SDL_SCANCODE_ESCAPE, SDL_SCANCODE_BACKSPACE,
                                         SDL_SCANCODE_SPACE,  SDL_SCANCODE_TAB,    SDL_SCANCODE_W,
                                         SDL_SCANCODE_D,      SDL_SCANCODE_E,      SDL_SCANCODE_Q};
        constexpr const char* texts[] = {"a", " ", "<b>", "</color>", "%1{0}", "Größe", "球", "a few more words "};
        const size_t deed = Below(20);
        if (deed < 6) PlayerInput::Click(Target(screens));
        if (deed == 6) PlayerInput::PressMouse(Target(screens));
        if (deed >= 7 && deed < 11) PlayerInput::MoveMouse(Anywhere());
        if (deed == 11) PlayerInput::ReleaseMouse(Anywhere());
        if (deed == 12) PlayerInput::TurnWheel(static_cast<float>(Below(7)) - 3);
        if (deed == 13 || deed == 14) PlayerInput::Type(texts[Below(std::size(texts))]);
        if (deed == 15) PlayerInput::PressKey(keys[Below(std::size(keys))]);
        if (deed > 15) PlayerInput::ReleaseKey(keys[Below(std::size(keys))]);
    }

private:
    size_t Below(size_t count) { return m_chance() % count; }
    Vector2 Anywhere() {
        const auto x = static_cast<float>(Below(640));
        return {x, static_cast<float>(Below(360))};
    }
    Vector2 Target(SceneObject& screens) {
        const auto controls = screens.GetAllBelow<Control>();
        if (controls.empty() || Below(5) == 0) return Anywhere();
        return PlayerInput::PointOn(controls[Below(controls.size())]->Object());
    }

    std::mt19937 m_chance{1};
};

// It goes on until it has been everywhere. The servers' thread keeps two runs from being the same.
TEST_F(WholeGame, RandomTouchesAndKeysBreakNoScreen) {
    LogIn();
    std::set<std::string> unseen{"UILogin",          "UILobby/Setup", "UILobby/Search", "UILobby/Records",
                                 "UILobby/Settings", "UIHeroChoice",  "UIMatchLoading", "UIHud"};
    RandomPlayer player;
    for (int frame = 0; frame < 6000 || (!unseen.empty() && frame < 200'000); ++frame) {
        player.Act(*TheScene().Find("UIRoot"));
        client->Frames();
        TurnClocks();
        std::erase_if(unseen, [&](const std::string& path) { return client->Shown(path); });
        ASSERT_EQ(client->Errors(), "") << "in frame " << frame;
    }
    EXPECT_THAT(unseen, testing::IsEmpty());
}

}  // namespace
