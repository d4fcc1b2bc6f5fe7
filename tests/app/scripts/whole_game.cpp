// The real client, its scripts and the stand-in, from the lobby on.

#include "support/app/whole_game.h"

#include <gmock/gmock.h>

#include <random>
#include <set>

#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "net/clients/login.h"
#include "net/links/manager.h"
#include "support/engine/player_input.h"

using namespace VoEngine;
using testing::HasSubstr;

namespace {

TEST_F(WholeGame, APlayerUpdatesChatsPlaysOnlineWatchesItAgainAndQuits) {
    const GoldenGoalUpdate update;
    servers.updateFolder = update.folder.path;
    LogIn();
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
        AwaitShown("UILobby/Link");
        EXPECT_THAT(client->TextAt("UIMessages/Box/Message/Text"), HasSubstr("You rejoin your match"));
        EXPECT_FALSE(Match());

        AwaitTick(tick + 400);
        EXPECT_TRUE(client->Shown("UIHud"));
        EXPECT_FALSE(client->Shown("UIMessages/Box") || client->Shown("UILobby"));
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
    EXPECT_FALSE(HasBaseLink());
    Await("the link", HasBaseLink);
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

// Between his touches links fail and the client is halted, as on a phone. Now and then he has had enough, and wants to
// be in the lobby within 15 seconds.
struct AnyTime : WholeGame {
    // Each failure of a link is logged as one error.
    void FailALink(NetClientID id) {
        VoNet::NetClient* link = VoNet::NetClientManager::Instance().GetNetClient(id);
        if (!link || link->mStatus() != VoNet::NetStatus::OK) return;
        link->OnError(VoNet::NetErrorCode::Recv);
        ++expectedErrors;
    }
    void Halt(double seconds) {
        const bool isLoggedIn = VoNet::ClientLogin::Instance().mUserID != 0;  // else a resume is logged as an error
        if (isLoggedIn) TheInput().Take({.type = SDL_APP_WILLENTERBACKGROUND});
        client->Frames();
        if (isLoggedIn) TheInput().Take({.type = SDL_APP_DIDENTERFOREGROUND});
        linkClock.mUtc += static_cast<uint64_t>(seconds * 1000);
        client->client->GetEngine().Frame(seconds);
    }
    bool IsInLobby() const {
        for (const char* other :
             {"UILogin", "UIMessages/Box", "UIHeroChoice", "UIMatchLoading", "UIHud", "UIMatchResult", "UILobby/Setup",
              "UILobby/Search", "UILobby/Records", "UILobby/Settings"})
            if (client->Shown(other)) return false;
        return client->Shown("UILobby");
    }
    // Presses the one button that leads on, or else Escape.
    void StepBack() const {
        for (const char* path : {"UIMessages/Box/Message/Btn/Close", "UIHud/Menu/Message/Btn/Leave", "UIHud/Best/Skip",
                                 "UIMatchResult/Continue", "UILogin/Notices/Message/Btn/Close", "UILogin/Form/Play"})
            if (const SceneObject* button = client->Shown(path))
                return PlayerInput::Click(PlayerInput::PointOn(*button));
        PlayerInput::PressKey(SDL_SCANCODE_ESCAPE);
        PlayerInput::ReleaseKey(SDL_SCANCODE_ESCAPE);
    }
    void ReturnToLobby() {
        int frame = 0;
        const auto tryAgain = [&] {
            TurnClocks();
            if (++frame % 15 == 0) StepBack();
            return IsInLobby();
        };
        client->Await("the lobby", tryAgain, 15);
    }

    size_t expectedErrors = TRACE::ErrorCount();
};

// It goes on until it has been everywhere. The servers' thread keeps two runs from being the same.
TEST_F(AnyTime, RandomTouchesAndKeysBreakNoScreen) {
    LogIn();
    std::set<std::string> unseen{"UILogin",          "UILobby/Setup", "UILobby/Search", "UILobby/Records",
                                 "UILobby/Settings", "UIHeroChoice",  "UIMatchLoading", "UIHud"};
    RandomPlayer player;
    std::mt19937 chance{2};
    for (int frame = 0; frame < 6000 || (!unseen.empty() && frame < 200'000); ++frame) {
        player.Act(*TheScene().Find("UIRoot"));
        client->Frames();
        TurnClocks();
        std::erase_if(unseen, [&](const std::string& path) { return client->Shown(path); });

        const auto event = chance() % 2000;
        if (event < NetClientID::Max) FailALink(static_cast<NetClientID>(event));
        if (event == 3) Halt(60);
        if (event == 4) ReturnToLobby();
        ASSERT_EQ(TRACE::ErrorCount(), expectedErrors) << "in frame " << frame << "\n" << client->Errors();
    }
    EXPECT_THAT(unseen, testing::IsEmpty());
}

}  // namespace
