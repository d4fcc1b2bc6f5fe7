// Somebody who taps about at random, on a phone that loses its links and falls asleep.

#include <gmock/gmock.h>

#include <random>
#include <set>

#include "engine/input/input.h"
#include "engine/scene/scene.h"
#include "engine/ui/controls/buttons.h"
#include "net/clients/login.h"
#include "support/app/whole_game.h"
#include "support/engine/player_input.h"

using namespace VoEngine;

namespace {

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
        for (const char* path : {"UIMessages/Box/Message/Btn/Close", "UIHud/Menu/Message/Btn/Leave",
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

// After the last whistle there is no menu, and Escape skips the show as soon as the rules let it.
TEST_F(WholeGame, TheEndOfAMatchKeepsNobodyForLong) {
    const GoldenGoalUpdate update(servers);
    LogIn();
    for (const char* button : {"Menu/Practice", "Setup/Message/Size/1", "Setup/Message/Btn/Start"})
        Click(std::string("UILobby/") + button);
    AwaitShown("UIHud/OpenMenu");
    Await("the end", [this] { return !client->Shown("UIHud/OpenMenu"); });
    RandomPlayer(*this).ReturnToLobby();
    EXPECT_EQ(client->Errors(), "");
}

}  // namespace
