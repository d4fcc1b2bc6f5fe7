// The way into an online match, with servers that fail at one message or another.

#include <gmock/gmock.h>

#include <atomic>
#include <set>

#include "engine/sound/mixer.h"
#include "engine/ui/controls/buttons.h"
#include "match/online/match_client.h"
#include "support/app/whole_game.h"
#include "support/engine/ears.h"
#include "support/engine/player_input.h"
#include "support/local_text.h"
#include "support/net/fake_network.h"

using namespace VoEngine;

namespace {

// The servers can fail at one message.
struct WayIntoMatch : WholeGame {
    WayIntoMatch() {
        servers.bTcp = true;  // so that the client hears of a closed link
        // The servers ask this for each message. With fate at Sent everything passes, whatever
        // message holds, so a script arms a failure by setting both and ends it by resetting fate.
        servers.fate = [this](VoNet::MSGID id) { return id == message ? fate.load() : Fate::Sent; };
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
            return client->Shown("UILobby/Menu/Online") && !client->Shown("UILobby/Link") && !Match() &&
                   client->TextAt("UIMessages/Box/Message/Text") == LocalText(reason);
        });
        fate = Fate::Sent;
        Click("UIMessages/Box/Message/Btn/Close");
        EXPECT_FALSE(client->Shown("UILobby/Search"));
    }

    using Fate = StandIn::Fate;
    // These are atomic so that the servers can read them on another thread while a script changes
    // them.
    std::atomic<VoNet::MSGID> message = VoNet::MSGID::None;
    std::atomic<Fate> fate = Fate::Sent;
};

TEST_F(WayIntoMatch, EveryFailureLeadsBackToTheLobbyWithItsReason) {
    using enum VoNet::MSGID;
    using enum StandIn::Fate;
    // The reason depends on the message as well as on the fate. A list of players cut short is
    // unreadable, a cut StartChooseHero counts as late just like a missing one, and a cut frame
    // makes the server unreachable.
    const struct {
        VoNet::MSGID message;
        Fate fate;
        const char* reason;
    } mishaps[] = {
        {Clt_W_RequestMatch, CutShort, "ui_match_unreadable"},
        {Clt_W_MatchSuccess, Withheld, "ui_search_late"},
        {Clt_W_MatchSuccess, CutShort, "ui_match_unreadable"},
        {Clt_B_Handshake, Withheld, "ui_match_late"},
        {Clt_B_Handshake, LinkClosed, "ui_match_unreachable"},
        {Clt_B_MatchList, CutShort, "ui_match_unreadable"},
        {Clt_B_MatchList, LinkClosed, "ui_match_unreachable"},
        {Clt_B_StartChooseHero, Withheld, "ui_match_late"},
        {Clt_B_StartChooseHero, CutShort, "ui_match_late"},
        {Clt_B_StartChooseHero, LinkClosed, "ui_match_unreachable"},
        {Clt_B_ChooseHero, CutShort, "ui_match_unreadable"},
        {Clt_B_StartLoad, Withheld, "ui_match_late"},
        {Clt_B_StartLoad, LinkClosed, "ui_match_unreachable"},
        {Clt_B_CombatReady, Withheld, "ui_match_late"},
        {Clt_B_CombatReady, LinkClosed, "ui_match_unreachable"},
        {Clt_B_KeyFrame, Withheld, "ui_match_silent"},
        {Clt_B_KeyFrame, CutShort, "ui_match_unreachable"},
        {Clt_B_KeyFrame, LinkClosed, "ui_match_unreachable"},
        {Clt_B_MatchList, Withheld, "ui_match_unreadable"},  // though the client has had other players before
    };
    LogIn();
    for (const auto& mishap : mishaps) {
        // The table has no names for its rows, so the numbers of both values identify the one that
        // failed.
        SCOPED_TRACE(testing::Message() << "message " << static_cast<uint32_t>(mishap.message) << ", fate "
                                        << static_cast<int>(mishap.fate));
        // Fate is still Sent from the last AwaitReason while message changes, so nothing fails
        // before both are set.
        message = mishap.message;
        fate = mishap.fate;
        SearchDuel();
        AwaitReason(mishap.reason);
    }
    // This error comes from the last row, where the list of players is withheld but the match goes
    // on without it.
    EXPECT_THAT(client->Errors(), testing::HasSubstr("Clt_B_MatchList lacks the player himself"));
}

TEST_F(WayIntoMatch, EscapeLeadsBackFromEveryStep) {
    LogIn();
    TheMixer().Record(0);
    // Fate stays at Withheld throughout, and each step moves message further along the way. What
    // stopped the step before now passes, so the player gets one screen further.
    fate = Fate::Withheld;
    const struct {
        VoNet::MSGID missing;
        const char* path;
        std::string text;
    } steps[] = {
        {VoNet::MSGID::Clt_W_MatchSuccess, "UILobby/Search/Message/Text", LocalText("ui_search_count", 1, 2)},
        {VoNet::MSGID::Clt_B_StartChooseHero, "UILobby/Search/Message/Text", LocalText("ui_match_found")},
        {VoNet::MSGID::Clt_B_StartLoad, "UIHeroChoice/Ready/Text", LocalText("ui_choice_waiting")},
        {VoNet::MSGID::Clt_B_CombatReady, "UIMatchLoading/Status", LocalText("ui_loading")},
    };
    for (const auto& step : steps) {
        // The same check is used twice: to reach the step and, 5 seconds later, to see that the
        // client is still waiting there and hasn't given up by itself.
        const auto isThere = [&] { return client->TextAt(step.path) == step.text; };
        message = step.missing;
        SearchDuel();
        AwaitWhenReady(step.text, isThere);
        client->Run(5);
        EXPECT_TRUE(isThere()) << step.text;
        client->Press("Escape");
        AwaitShown("UILobby/Menu/Online");
        // A player who leaves by himself gets no message box, unlike one whom a failure sends
        // back.
        EXPECT_FALSE(Match() || client->Shown("UILobby/Search") || client->Shown("UIMessages/Box")) << step.text;
        client->Run(1);
        TheMixer().Record(5);  // until all but music has ended
        EXPECT_GT(SoundPeak(TheMixer().Record(0.5)), 1000) << "there is no music after " << step.text;
    }
    EXPECT_EQ(client->Errors(), "");
}

TEST_F(WayIntoMatch, AnInvitationThatCrossesTheEndOfTheSearchIsIgnored) {
    message = VoNet::MSGID::Clt_W_MatchSuccess;
    fate = Fate::Withheld;
    LogIn();
    SearchDuel();
    AwaitShown("UILobby/Search");
    client->Press("Escape");
    // The servers withhold the invitation, so its handler is called by hand after the search has
    // ended. In Lua a decimal escape takes up to three digits; one that a digit follows must be
    // written with all three, as in \009 before the address.
    client->Lua(R"(Execute_Clt_W_MatchSuccess("head\0019\0015\009127.0.0.1\1\0\64\0\0\0\16\0\0\0\0\1\1" ..
                                              "\1\0\0\0\1\0\0\0\1\0\0\0") or true)");
    EXPECT_FALSE(Match() || client->Shown("UILobby/Search"));
    EXPECT_EQ(client->Errors(), "");
}

// The other player's client may have newer tables.
TEST_F(WayIntoMatch, AnUnknownHeroOrSkinEndsTheMatch) {
    LogIn();
    // The errors below show that the first word is the hero and the fourth the skin. Each text
    // holds four words, and the 14 zeros added to it make 18, as many as a player has in the list
    // of a match.
    for (const char* words : {"{99, 0, 1, 0", "{1, 0, 1, 9999"}) {
        FindDuel();
        client->Lua(std::string("Util.UpdateMatchHero(1, ") + words + ", 0,0,0,0,0,0,0,0,0,0,0,0,0,0})");
        Click("UIHeroChoice/Ready");
        AwaitReason("ui_match_unknown_hero");
    }
    EXPECT_THAT(client->Errors(), testing::AllOf(testing::HasSubstr("User 1 plays hero 99 with skin 0"),
                                                 testing::HasSubstr("User 1 plays hero 1 with skin 9999")));
}

TEST_F(WayIntoMatch, WhatTheServerRepeatsIsIgnoredAndItsSilenceShown) {
    LogIn();
    EnterDuel();
    AwaitTick(100);
    // The pointer serves to recognise the match: another one in its place would mean that the
    // repeated events had started it anew.
    const VoWorld::Dungeon* match = Match();
    for (const VoEventType type : {VoEventType::StartChooseHero, VoEventType::WaitStartLoad})
        EventEngine::Instance().FireExecute(VoEventID::Clients, type);
    AwaitTick(200);
    EXPECT_TRUE(Match() == match && client->Shown("UIHud") && !client->Shown("UIHeroChoice"));

    // Frames stop in the middle of a running match. The player is shown the standstill at once
    // rather than sent back, and it must vanish when frames come again.
    message = VoNet::MSGID::Clt_B_KeyFrame;
    fate = Fate::Withheld;
    AwaitShown("UIHud/Standstill");
    fate = Fate::Sent;
    Await("the next frames", [&] { return !client->Shown("UIHud/Standstill"); });
    EXPECT_EQ(client->Errors(), "");
}

// His match stands still meanwhile, before the decision and after it.
TEST_F(WayIntoMatch, WhoHidesTheWindowForAMinuteKeepsHisMatchAndItsRecord) {
    const GoldenGoalUpdate update(servers);
    LogIn();
    EnterDuel();
    AwaitTick(100);
    const VoWorld::Dungeon* match = Match();
    const auto hideForAMinute = [&] {
        PlayerInput::TellOfWindow(SDL_WINDOWEVENT_MINIMIZED);
        // The end is fixed once, by the client's own clock, so the minute is measured from the
        // moment the window is hidden.
        const double end = FrameTime::realtimeSinceStartup + 60;
        Await("a minute", [end] { return FrameTime::realtimeSinceStartup > end; });
        PlayerInput::TellOfWindow(SDL_WINDOWEVENT_RESTORED);
        client->Frames();
        EXPECT_EQ(Match(), match);
    };
    hideForAMinute();
    // The record exists from the decision on. The second minute therefore falls between the
    // decision and the result, where the record could still be lost.
    Await("the decision", [] { return VoWorld::ClientMatch::Instance().mCurCombatRecord != nullptr; });
    hideForAMinute();
    WatchToTheEnd();
    Click("UILobby/OpenRecords");
    AwaitShown("UILobby/Records/Message/List/Content/0");
}

TEST_F(WayIntoMatch, TheResultIsShownThoughTheServerSaysLittleAndEndsBadly) {
    using enum VoNet::MSGID;
    const GoldenGoalUpdate update(servers);
    // This replaces the fixture's rule before the login. The chosen message is looked at first and
    // follows fate; the six that the client can do without are withheld, and the rest is sent.
    servers.fate = [this](VoNet::MSGID id) {
        const std::set<VoNet::MSGID> needless{Clt_W_RequestMatch, Clt_W_MatchCount,      Clt_B_Login,
                                              Clt_B_LoadProgress, Clt_B_BroadcastOption, Clt_B_CombatDataVerify};
        return id == message ? fate.load() : needless.contains(id) ? Fate::Withheld : Fate::Sent;
    };
    LogIn();
    // The first element has to name its type, because the type of the whole list is taken from it;
    // bare braces wouldn't be enough.
    for (const auto& [last, mishap] : {std::pair(Clt_B_CombatEnd, Fate::LinkClosed),  // together with Clt_G_CombatEnd
                                       {Clt_G_CombatEnd, Fate::Withheld}}) {
        message = last;
        fate = mishap;
        EnterDuel();
        EXPECT_THAT(WatchToTheEnd(), testing::MatchesRegex("[0-9]:[0-9] after [0-9]+"));
        // The link may still be coming back after it was closed, and the next duel needs it.
        Await("the link", [&] { return !client->Shown("UILobby/Link"); });
    }
}

// The server goes on with frames while it waits for somebody else's result.
TEST_F(WayIntoMatch, TheWinnerWaitsHalfAMinuteAtMostForHisResult) {
    const GoldenGoalUpdate update(servers);
    message = VoNet::MSGID::Clt_G_CombatEnd;
    fate = Fate::Withheld;
    LogIn();
    EnterDuel();
    Await("the decision", [] { return VoWorld::ClientMatch::Instance().mCurCombatRecord != nullptr; });
    const double decision = FrameTime::realtimeSinceStartup;
    const auto passed = [decision] { return FrameTime::realtimeSinceStartup - decision; };
    Await("the celebration", [&] {
        // Numbers start at a million, far above those of the match so far, and rise with the time
        // passed. With a frame length of 64, for example, 6.4 seconds give 1,000,100. The client
        // thus keeps hearing from the server, and only its wait for the result can end.
        const auto frame = static_cast<uint32_t>(1'000'000 + passed() * 1000 / servers.frameLength);
        VoNet::NetClientManager::Instance()
            .GetNetClient(NetClientID::Combat)
            ->OnRecv(VoNet::Body(VoNet::MSG_EP::Battle, VoNet::MSG_EP::Client, VoNet::MSGID::Clt_B_KeyFrame, uint8_t{1},
                                 frame, uint8_t{0}));
        // The second condition ends the loop if no celebration comes, and the check for about 30
        // seconds then fails.
        return client->Shown("UIHud/Skip") || passed() > 60;
    });
    EXPECT_NEAR(passed(), 30, 1);
}

// Heartbeats may be late on a link that has just come back.
TEST_F(WayIntoMatch, AMatchThatGoesOnIsNotTakenForSilent) {
    LogIn();
    message = VoNet::MSGID::Clt_B_Heartbeat;
    fate = Fate::Withheld;
    EnterDuel();
    AwaitTick(100);
    const VoWorld::Dungeon* match = Match();
    // The clock waits for each tick, because the frames may be late on a busy machine.
    while (Match() == match && match->mTickCount < 100 + 12'000 / 16) {
        const auto goesOn = [this, match, last = match->mTickCount] {
            TurnClocks();
            // The value is set again at each check, so that it holds however long the match goes
            // on.
            VoNet::NetClientManager::Instance().mRTT[NetClientID::Combat] = 12'000;
            // The order matters: the old match may be gone, and its ticks may be read only while
            // it is still the current one.
            return Match() != match || match->mTickCount > last;
        };
        client->Await("the next tick", goesOn, 1);
    }
    EXPECT_EQ(Match(), match);
}

// He would play it to the end a second time.
TEST_F(WayIntoMatch, WhoSeesHisResultIsNotCalledBack) {
    const GoldenGoalUpdate update(servers);
    LogIn();
    EnterDuel();
    Await("the decision", [] { return VoWorld::ClientMatch::Instance().mCurCombatRecord != nullptr; });
    const VoWorld::Dungeon* match = Match();
    // The link breaks after the decision, when a client in the middle of a match would try to
    // return to it.
    VoNet::NetClientManager::Instance().GetNetClient(NetClientID::Combat)->OnError(VoNet::NetErrorCode::Recv);
    Await("the end of the celebration", [match] { return Match() != match; });
    // Being a different match isn't enough: a client that had been called back would have a new
    // one here, and there must be none.
    EXPECT_FALSE(Match());
    AwaitShown("UIMatchResult");
}

TEST_F(WayIntoMatch, ALinkThatIsTooWeakEndsNoSearchThatHasBegun) {
    LogIn();
    message = VoNet::MSGID::Clt_W_MatchSuccess;
    fate = Fate::Withheld;
    SearchDuel();
    Await("the search",
          [&] { return client->TextAt("UILobby/Search/Message/Text") == LocalText("ui_search_count", 1, 2); });
    VoNet::NetClientManager::Instance().mRTT[NetClientID::Base] = 10'000;
    // The weak link makes this request fail with a message box, and that failure must not spread
    // to the search under way.
    client->Lua("Util.GetCombatRecordList() or true");
    client->Frames(2);
    EXPECT_TRUE(client->Shown("UIMessages/Box") && client->Shown("UILobby/Search"));
    // Escape also cancels a search, but the box lies above it and takes the key first.
    client->Press("Escape");
    EXPECT_TRUE(!client->Shown("UIMessages/Box") && client->Shown("UILobby/Search"));
}

TEST_F(WayIntoMatch, AMatchThatIsOverIsNotPromised) {
    LogIn();
    message = VoNet::MSGID::Clt_W_InCombat;
    fate = Fate::Withheld;
    FindDuel();
    VoNet::NetClientManager::Instance().GetNetClient(NetClientID::Base)->OnError(VoNet::NetErrorCode::Recv);
    // This call also ends the withholding and closes its box, so the second reason can be read
    // after it. The player first hears that the link to his match is lost and then that the match
    // is over.
    AwaitReason("ui_link_match_lost");
    AwaitReason("ui_match_over");
}

}  // namespace
