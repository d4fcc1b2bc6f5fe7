// The real client, its scripts and the stand-in, from the lobby on.

#include <gmock/gmock.h>

#include <atomic>
#include <filesystem>
#include <random>
#include <set>
#include <thread>

#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "engine/ui/text/text.h"
#include "game_folder.h"
#include "match/manager.h"
#include "net/clients/login.h"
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
// limit of theirs runs out.
struct WholeGame : testing::Test {
    void LogIn() {
        client.emplace(WholeClient::Setup{.servers = servers});
        TheGraphics().SetScreenSize(640, 360);
        client->LogIn("Ada");
        client->AwaitShown("UILobby");
    }
    // Frames take next to no time, so the client would lose patience with servers whose thread has had no turn.
    void TurnClocks() {
        serverTime = linkClock.mTick = static_cast<uint64_t>(FrameTime::realtimeSinceStartup * 1000);
        while (serverTime > timeSeen + 250)
            std::this_thread::yield();
    }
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
    static bool HasBaseLink() {
        return VoNet::NetClientManager::Instance().GetNetClient(NetClientID::Base)->IsHandshakeDone();
    }
    static VoWorld::Dungeon* Match() { return VoWorld::DungeonManager::Instance().mCurDungeon.get(); }

    static constexpr uint32_t never = 1'000'000'000;
    StandIn::Settings servers{.searchTime = 1000,
                              .chooseTime = never,
                              .loadTime = never,
                              .silenceTime = never,
                              .rejoinTime = never,
                              .clock = [this] { return timeSeen = serverTime.load(); }};
    std::atomic<uint64_t> serverTime = 0;
    std::atomic<uint64_t> timeSeen = 0;  // by the servers
    TurnedClock linkClock;               // its time of day stands still, so no round trip counts as bad
    std::optional<WholeClient> client;
};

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

// The servers can fail at one message.
struct WayIntoMatch : WholeGame {
    WayIntoMatch() {
        servers.bTcp = true;  // so that the client hears of a closed link
        servers.fate = [this](VoNet::MSGID id) { return id == message ? fate.load() : Fate::Sent; };
    }
    void Search() {
        Click("UILobby/Menu/Online");
        Click("UILobby/Setup/Message/Size/1");
        Click("UILobby/Setup/Message/Btn/Start");
    }
    // Says that he is ready as soon as he can choose a hero.
    void AwaitWhenReady(const std::string& what, const std::function<bool()>& isReached) {
        Await(what, [&] {
            SceneObject* ready = client->Shown("UIHeroChoice/Ready");
            if (ready && ready->Get<Button>()->IsUsable()) PlayerInput::Click(PlayerInput::PointOn(*ready));
            return isReached();
        });
    }
    // Waits until the player is back in the lobby, reads that and can play again.
    void AwaitReason(const std::string& reason) {
        AwaitWhenReady("the lobby with: " + reason, [&] {
            return client->Shown("UILobby/Menu/Online") && !client->Shown("UIMessages/Link") && !Match() &&
                   client->TextAt("UIMessages/Box/Message/Text").find(reason) != reason.npos;
        });
        fate = Fate::Sent;
        Click("UIMessages/Box/Message/Btn/Close");
        EXPECT_FALSE(client->Shown("UILobby/Search"));
    }

    using Fate = StandIn::Fate;
    std::atomic<VoNet::MSGID> message = VoNet::MSGID::None;
    std::atomic<Fate> fate = Fate::Sent;
};

TEST_F(WayIntoMatch, EveryFailureLeadsBackToTheLobbyWithItsReason) {
    using enum VoNet::MSGID;
    using enum StandIn::Fate;
    const struct {
        VoNet::MSGID message;
        Fate fate;
        const char* reason;
    } mishaps[] = {
        {Clt_W_RequestMatch, CutShort, "can't be read"},
        {Clt_W_MatchSuccess, Withheld, "Nobody else"},
        {Clt_W_MatchSuccess, CutShort, "can't be read"},
        {Clt_B_Handshake, Withheld, "in time"},
        {Clt_B_Handshake, LinkClosed, "can't be reached"},
        {Clt_B_MatchList, Withheld, "can't be read"},
        {Clt_B_MatchList, CutShort, "can't be read"},
        {Clt_B_MatchList, LinkClosed, "can't be reached"},
        {Clt_B_StartChooseHero, Withheld, "in time"},
        {Clt_B_StartChooseHero, CutShort, "in time"},
        {Clt_B_StartChooseHero, LinkClosed, "can't be reached"},
        {Clt_B_ChooseHero, CutShort, "can't be read"},
        {Clt_B_StartLoad, Withheld, "in time"},
        {Clt_B_StartLoad, LinkClosed, "can't be reached"},
        {Clt_B_CombatReady, Withheld, "in time"},
        {Clt_B_CombatReady, LinkClosed, "can't be reached"},
        {Clt_B_KeyFrame, Withheld, "didn't go on"},
        {Clt_B_KeyFrame, CutShort, "can't be reached"},
        {Clt_B_KeyFrame, LinkClosed, "can't be reached"},
    };
    LogIn();
    for (const auto& mishap : mishaps) {
        SCOPED_TRACE(testing::Message() << "message " << static_cast<uint32_t>(mishap.message) << ", fate "
                                        << static_cast<int>(mishap.fate));
        message = mishap.message;
        fate = mishap.fate;
        Search();
        AwaitReason(mishap.reason);
    }
}

TEST_F(WayIntoMatch, EscapeLeadsBackFromEveryStep) {
    LogIn();
    fate = Fate::Withheld;
    for (const auto& [missing, screen] : {std::pair(VoNet::MSGID::Clt_W_MatchSuccess, "UILobby/Search"),
                                          {VoNet::MSGID::Clt_B_StartChooseHero, "UILobby/Search"},
                                          {VoNet::MSGID::Clt_B_StartLoad, "UIHeroChoice"},
                                          {VoNet::MSGID::Clt_B_CombatReady, "UIMatchLoading"}}) {
        message = missing;
        Search();
        AwaitWhenReady(screen, [&] { return client->Shown(screen); });
        client->Run(5);
        ASSERT_TRUE(client->Shown(screen));
        client->Press("Escape");
        AwaitShown("UILobby/Menu/Online");
        EXPECT_FALSE(Match() || client->Shown("UILobby/Search") || client->Shown("UIMessages/Box")) << screen;
    }
    EXPECT_EQ(client->Errors(), "");
}

// The other player's client may have newer tables.
TEST_F(WayIntoMatch, AnUnknownHeroOrSkinEndsTheMatch) {
    LogIn();
    for (const char* words : {"{99, 0, 1, 0", "{1, 0, 1, 9999"}) {
        FindDuel();
        client->Lua(std::string("Util.UpdateMatchHero(1, ") + words + ", 0,0,0,0,0,0,0,0,0,0,0,0,0,0})");
        Click("UIHeroChoice/Ready");
        AwaitReason("doesn't know yet");
    }
    EXPECT_EQ(client->Errors(), "");
}

TEST_F(WayIntoMatch, WhatTheServerRepeatsIsIgnoredAndItsSilenceShown) {
    LogIn();
    FindDuel();
    Click("UIHeroChoice/Ready");
    AwaitTick(100);
    const VoWorld::Dungeon* match = Match();
    for (const VoEventType type : {VoEventType::StartChooseHero, VoEventType::WaitStartLoad})
        EventEngine::Instance().FireExecute(VoEventID::Clients, type);
    AwaitTick(200);
    EXPECT_TRUE(Match() == match && client->Shown("UIHud") && !client->Shown("UIHeroChoice"));

    message = VoNet::MSGID::Clt_B_KeyFrame;
    fate = Fate::Withheld;
    AwaitShown("UIHud/Standstill");
    fate = Fate::Sent;
    Await("the next frames", [&] { return !client->Shown("UIHud/Standstill"); });
    EXPECT_EQ(client->Errors(), "");
}

TEST_F(WayIntoMatch, TheResultNeedsNoServerAndAMatchThatIsOverNoPromise) {
    const GoldenGoalUpdate update;
    servers.updateFolder = update.folder.path;
    LogIn();
    message = VoNet::MSGID::Clt_B_CombatEnd;  // which comes together with Clt_G_CombatEnd
    fate = Fate::LinkClosed;
    FindDuel();
    Click("UIHeroChoice/Ready");
    EXPECT_THAT(WatchToTheEnd(), testing::StartsWith("0:3 after"));

    message = VoNet::MSGID::Clt_W_InCombat;
    fate = Fate::Withheld;
    FindDuel();
    VoNet::NetClientManager::Instance().GetNetClient(NetClientID::Base)->OnError(VoNet::NetErrorCode::Recv);
    AwaitReason("You rejoin your match");
    AwaitReason("is over");
}

// Somebody who taps about at random, on a phone that loses its links and falls asleep.
class RandomPlayer {
public:
    explicit RandomPlayer(WholeGame& game) : m_game(game) {}

    // Taps, drags or types something, or has a mishap.
    void Act() {
        constexpr SDL_Scancode keys[] = {SDL_SCANCODE_RETURN, SDL_SCANCODE_BACKSPACE, SDL_SCANCODE_SPACE,
                                         SDL_SCANCODE_TAB,    SDL_SCANCODE_W,         SDL_SCANCODE_D,
                                         SDL_SCANCODE_E,      SDL_SCANCODE_Q};
        constexpr const char* texts[] = {"a", " ", "<b>", "</color>", "%1{0}", "Größe", "球", "a few more words "};
        const size_t deed = Below(20);
        if (deed < 6) PlayerInput::Click(Target());
        if (deed == 6) PlayerInput::PressMouse(Target());
        if (deed >= 7 && deed < 11) PlayerInput::MoveMouse(Anywhere());
        if (deed == 11) PlayerInput::ReleaseMouse(Anywhere());
        if (deed == 12) PlayerInput::TurnWheel(static_cast<float>(Below(7)) - 3);
        if (deed == 13 || deed == 14) PlayerInput::Type(texts[Below(std::size(texts))]);
        if (deed == 15) PlayerInput::PressKey(keys[Below(std::size(keys))]);
        if (deed > 15) PlayerInput::ReleaseKey(keys[Below(std::size(keys))]);

        const size_t mishap = Below(2000);
        if (mishap < NetClientID::Max) FailLink(static_cast<NetClientID>(mishap));
        if (mishap == NetClientID::Max) SleepAMinute();
    }

    // With Escape, and with the one button of a screen that leads on. From anywhere it takes 15 seconds at most.
    void ReturnToLobby() {
        int frame = 0;
        const auto stepBack = [&] {
            m_game.TurnClocks();
            if (++frame % 15 == 0) StepBack();
            return IsInLobby();
        };
        m_game.client->Await("the lobby", stepBack, 15);
    }

    bool Wants(size_t oneIn) { return Below(oneIn) == 0; }

    size_t mExpectedErrors = TRACE::ErrorCount();  // each failure of a link is logged as one

private:
    size_t Below(size_t count) { return m_chance() % count; }
    Vector2 Anywhere() {
        const auto x = static_cast<float>(Below(640));
        return {x, static_cast<float>(Below(360))};
    }
    // Mostly a control, or he would seldom get far. For the same reason he doesn't leave a match before he wants to.
    Vector2 Target() {
        auto controls = TheScene().Find("UIRoot")->GetAllBelow<Control>();
        std::erase_if(controls, [](const Control* each) { return each->Object().Name() == "Leave"; });
        if (controls.empty() || Below(5) == 0) return Anywhere();
        return PlayerInput::PointOn(controls[Below(controls.size())]->Object());
    }

    void FailLink(NetClientID id) {
        VoNet::NetClient* link = VoNet::NetClientManager::Instance().GetNetClient(id);
        if (!link || link->mStatus() != VoNet::NetStatus::OK) return;
        ++mExpectedErrors;
        link->OnError(VoNet::NetErrorCode::Recv);
    }
    void SleepAMinute() const {
        if (VoNet::ClientLogin::Instance().mUserID == 0) return;  // the log would count waking up as an error
        TheInput().Take({.type = SDL_APP_WILLENTERBACKGROUND});
        m_game.client->Frames();
        TheInput().Take({.type = SDL_APP_DIDENTERFOREGROUND});
        m_game.linkClock.mUtc += 60'000;
        m_game.client->client->GetEngine().Frame(60);
    }

    bool IsInLobby() const {
        for (const char* other :
             {"UILogin", "UIMessages/Box", "UIHeroChoice", "UIMatchLoading", "UIHud", "UIMatchResult", "UILobby/Setup",
              "UILobby/Search", "UILobby/Records", "UILobby/Settings"})
            if (m_game.client->Shown(other)) return false;
        return m_game.client->Shown("UILobby");
    }
    void StepBack() const {
        if (m_game.client->Shown("UILogin")) PlayerInput::Type("a");  // the field is selected if it lacks a name
        for (const char* path : {"UIMessages/Box/Message/Btn/Close", "UIHud/Menu/Message/Btn/Leave", "UIHud/Best/Skip",
                                 "UIMatchResult/Continue", "UILogin/Notices/Message/Btn/Close", "UILogin/Form/Play"})
            if (const SceneObject* button = m_game.client->Shown(path))
                return PlayerInput::Click(PlayerInput::PointOn(*button));
        PlayerInput::PressKey(SDL_SCANCODE_ESCAPE);
        PlayerInput::ReleaseKey(SDL_SCANCODE_ESCAPE);
    }

    WholeGame& m_game;
    std::mt19937 m_chance{1};
};

// It goes on until he has been everywhere. The servers' thread keeps two runs from being the same.
TEST_F(WholeGame, RandomTouchesAndKeysBreakNoScreen) {
    LogIn();
    std::set<std::string> unseen{"UILogin",          "UILobby/Setup", "UILobby/Search", "UILobby/Records",
                                 "UILobby/Settings", "UIHeroChoice",  "UIMatchLoading", "UIHud/Controls"};
    RandomPlayer player(*this);
    for (int frame = 0; frame < 6000 || (!unseen.empty() && frame < 200'000); ++frame) {
        player.Act();
        client->Frames();
        TurnClocks();
        std::erase_if(unseen, [&](const std::string& path) { return client->Shown(path); });
        if (player.Wants(1000)) player.ReturnToLobby();
        ASSERT_EQ(TRACE::ErrorCount(), player.mExpectedErrors) << "in frame " << frame << "\n" << client->Errors();
    }
    EXPECT_THAT(unseen, testing::IsEmpty());
}

}  // namespace
