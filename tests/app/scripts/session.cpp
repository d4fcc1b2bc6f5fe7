// The scripts between the login screen and the servers, whose part the test plays. Frames and links go by one clock.

#include <gmock/gmock.h>

#include "app/version/center.h"
#include "engine/ui/controls/drop_down.h"
#include "match/player_control.h"
#include "net/clients/login.h"
#include "support/app/whole_client.h"
#include "support/local_text.h"
#include "support/net/fake_network.h"
#include "ui/lists/grid_list.h"

namespace {

using namespace VoNet;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::SizeIs;

// Drives a whole client by its screens and feeds it hand-made server messages, so that each script
// decides what is answered, when, and what stays unanswered. The usual path is Play, a link to
// Login, the address of a game server, a link to Base, an answer there and then the lobby;
// EnterLobby walks it in one go. Time passes for client and network alike in Run, so a message or
// a changed value has its effect on timers and screens in the frames run after it. Scripts then
// read screens, bodies sent, link states and logged errors.
struct SessionScripts : testing::Test {
    static constexpr auto Login = NetClientID::Login;
    static constexpr auto Base = NetClientID::Base;
    using enum MSGID;

    // Members are built before this body runs, so network and client both exist when the login
    // screen is awaited.
    SessionScripts() { client.AwaitLoginScreen(); }

    // Any positive time gives at least one frame, while 0 gives none. The network's clock has to
    // turn before the frames, which then see the new time.
    void Run(double seconds) {
        for (; seconds > 0; seconds -= WholeClient::frameLength) {
            network.mClock.Turn(33);
            client.Frames();
        }
    }
    // Accepts a link, over which an answer takes that long.
    void Accept(NetClientID link, double roundTrip = 0) {
        // The handshake comes a round trip after the link is accepted. With the default of 0 no
        // frame lies between the two; the last tenth of a second lets the client act on the
        // handshake.
        network.Connected(link);
        Run(roundTrip);
        network.ShakeHands(link);
        Run(0.1);
    }
    // Both times are the present one. A script that runs for long on a link must send this again
    // and again, or the client takes the link for broken, as the reconnect script shows.
    void AnswerHeartbeat(NetClientID link) { network.Receive(link, Clt_A_Heartbeat, Body(Clock::Utc(), Clock::Utc())); }
    void PressPlay() {
        // The notices keep typed text from the form, so they have to be closed before the name is
        // entered.
        if (client.Shown("UILogin/Notices")) client.Click("UILogin/Notices/Message/Btn/Close");
        // A name is typed only when none is stored. That lets a script press Play repeatedly, or
        // after logging out, without adding a second "Ada" to the first.
        if (client.Lua("Util.GetData('LoginName')").empty()) {
            client.Click("UILogin/Form/Name");
            client.Type("Ada");
        }
        client.Click("UILogin/Form/Play");
    }
    void NameGameServer() {
        // The leading 0 means success; other results are refusals and come without an address. The
        // client opens its link to Base on this message, so Accept(Base) has to follow it.
        network.Receive(Login, Clt_L_LoginResult, Body(uint16_t{0}, U8String("1.2.3.4"), uint16_t{7}, U8String("42")));
    }
    // The same body answers a first login and a return after a lost link; the caller picks the
    // message. User 1001 must match the player in any list of a match sent later.
    void LetIn(MSGID login) { network.Receive(Base, login, Body(uint16_t{0}, 1001u, U8String("Ada"))); }
    void EnterLobby(uint64_t roundTrip = 0) {
        PressPlay();
        Accept(Login);
        NameGameServer();
        Accept(Base);
        LetIn(Clt_G_Login);
        // The round trip is overwritten after the login and before the lobby is awaited, so the
        // lobby already finds this value when it opens.
        NetClientManager::Instance().mRTT[Base] = roundTrip;
        client.AwaitShown("UILobby");
    }
    // Lets time pass on a link that works.
    void Wait(int seconds) {
        // One answer a second keeps Base from being given up, so that long waits test the timers
        // of requests and not those of the link.
        for (; seconds > 0; --seconds) {
            Run(1);
            AnswerHeartbeat(Base);
        }
    }
    // Lists matches without players, whose ids are 1 and so on. The highest is the latest.
    void ListRecords(uint64_t count) {
        // Each match takes a message of its own: a count of 3 sends ids 1, 2 and 3. Calling this
        // again repeats the same ids, which scripts use to deliver a known list once more.
        for (uint64_t id = 1; id <= count; ++id)
            network.Receive(Base, Clt_V_CombatRecordList,
                            Body(uint16_t{0}, uint8_t{1}, VoApp::VersionCenter::Instance().mVersion, id, uint8_t{1},
                                 uint8_t{1}, 1u, 1u, 64u, 16u, uint16_t{0}, uint16_t{0}, 0u, 0u, 1u,
                                 static_cast<uint32_t>(id), uint16_t{0}, uint8_t{0}));
    }
    std::string Status() const { return client.TextAt("UILogin/Status"); }

    // The network is declared first and so is built before the client and destroyed after it.
    FakeNetwork network;
    WholeClient client;
};

TEST_F(SessionScripts, APlayerFarAwayLogsIn) {
    PressPlay();
    // The link takes 0.4 seconds to shake hands, and that is still quick enough for the name to be
    // sent at once. At 2 seconds it is held back, as a later script shows.
    Accept(Login, 0.4);
    ASSERT_THAT(network.Bodies(Clt_L_Login), SizeIs(1));
    Run(0.4);
    NameGameServer();
    Accept(Base, 0.4);
    Run(0.4);
    LetIn(Clt_G_Login);
    client.AwaitShown("UILobby");
    EXPECT_EQ(client.Errors(), "");
}

TEST_F(SessionScripts, NothingIsTypedBehindTheNewsWhichTwoKeysClose) {
    for (const char* key : {"Escape", "Return"}) {
        // On the second round the first key has already closed the notices, so they are opened
        // again.
        if (!client.Shown("UILogin/Notices")) client.Click("UILogin/OpenNotices");
        ASSERT_TRUE(client.Shown("UILogin/Notices"));
        client.Type("Bob");
        client.Press(key);
        EXPECT_FALSE(client.Shown("UILogin/Notices"));
    }
    // Nobody clicks the field here. "Ada" alone proves both that the field has the keyboard once
    // the notices are gone and that "Bob" reached it neither time. The empty status below shows
    // that Return didn't start a login as well.
    client.Type("Ada");
    EXPECT_EQ(client.TextAt("UILogin/Form/Name/Text"), "Ada");
    EXPECT_EQ(Status(), "");
}

TEST_F(SessionScripts, WhoeverIsFasterThanTheListOfServersLogsInWhenItComes) {
    // This is a copy, because the rounds below empty the list and have to put it back before the
    // next EnterLobby needs a server.
    const auto known = ClientLogin::Instance().agentIP;
    // With the request silenced, the list comes exactly when hear() announces it, which leaves
    // room for what the player does in between.
    client.Lua("rawset(Util, 'OnRequestServerListXML', function() end)");
    const auto hear = [this](VoEventType news) {
        EventEngine::Instance().FireExecute(VoEventID::Login, news);
        client.Frames();
    };
    // Just the last case logs in. It has to stay last, since the checks after the loop go on with
    // the link that it opens.
    const struct {
        const char* name;
        std::function<void()> happen;
        bool logsIn = false;
    } cases[] = {
        {"he reads the news", [this] { client.Click("UILogin/OpenNotices"); }},
        {"he changes his name",
         [this] {
             client.Click("UILogin/Form/Name");
             client.Type("l");
         }},
        {"he cancels", [this] { client.Press("Escape"); }},
        {"he has read that there is no server", [&] { hear(VoEventType::Login_ServerListError); }},
        {"he waits", [] {}, true},
    };
    for (const auto& meanwhile : cases) {
        EnterLobby();
        client.Click("UILobby/OpenSettings");
        client.Click("UILobby/Settings/Message/Btn/LogOut");
        client.AwaitShown("UILogin");  // a new one, which knows no servers yet
        // The list is emptied before the news of it, so the new screen learns that there are no
        // servers and Play has to search.
        ClientLogin::Instance().agentIP.clear();
        hear(VoEventType::Login_ServerList);
        EXPECT_EQ(Status(), LocalText("ui_login_no_servers"));
        PressPlay();  // looks for them again
        client.Press("Return");
        EXPECT_EQ(Status(), LocalText("ui_login_searching"));
        meanwhile.happen();
        ClientLogin::Instance().agentIP = known;
        hear(VoEventType::Login_ServerList);
        // The list is back in every case, so a closed link means that the player's own act, or the
        // bad news, has ended his wish to log in.
        EXPECT_EQ(network[Login].isOpen, meanwhile.logsIn) << meanwhile.name;
    }
    // He has asked twice, so a second answer comes.
    hear(VoEventType::Login_ServerList);
    EXPECT_EQ(Status(), LocalText("ui_login_connecting"));
    network.Fail(Login);
    // A list that comes after the failure must neither start another attempt nor wipe out the
    // reason.
    hear(VoEventType::Login_ServerList);
    EXPECT_EQ(Status(), LocalText("ui_login_unreachable"));
}

// The name isn't sent after a slow handshake, until a heartbeat has found the link well.
TEST_F(SessionScripts, APlayerOnAWeakLinkGetsFurtherChances) {
    PressPlay();
    Accept(Login, 2);
    Run(2);
    EXPECT_THAT(network.Bodies(Clt_L_Login), SizeIs(0));
    // Two seconds after the handshake the name is still held back. One answered heartbeat is
    // enough to release it, and it goes out once.
    AnswerHeartbeat(Login);
    Run(1);
    EXPECT_THAT(network.Bodies(Clt_L_Login), SizeIs(1));
    EXPECT_EQ(client.Errors(), "");
}

TEST_F(SessionScripts, WhoeverCantLogInReadsWhyAndCanTryAgain) {
    // A refusal carries the result alone, without the address that follows a 0.
    const auto refuse = [this](uint16_t result) {
        Accept(Login);
        network.Receive(Login, Clt_L_LoginResult, Body(result));
    };
    // The cases run on one client, one after the other, so each must leave both links closed and
    // the form ready for the next Play.
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"ui_login_unreachable", [this] { Run(11); }},
        {"ui_login_unreachable", [this] { network.Fail(Login); }},
        {"ui_login_unreachable",
         [this] {
             // A message that nobody waits for mustn't count as an answer: the attempt still ends
             // within the 11 seconds. The error that it logs is expected at the end.
             Accept(Login);
             network.Receive(Login, Clt_L_Login, Body(uint16_t{0}));
             Run(11);
         }},
        {"ui_link_weak",
         [this] {
             // Here the handshake does come, but after 2 seconds, and no heartbeat shows the link
             // to be better. The player is told of a weak link, not of an unreachable server.
             Accept(Login, 2);
             Run(9);
         }},
        {"ui_login_refused", [&] { refuse(1); }},
        {"ui_login_full", [&] { refuse(2); }},
        {"ui_login_failed", [&] { refuse(3); }},
        {"ui_login_failed",
         [this] {
             Accept(Login);
             NameGameServer();
             Accept(Base);
             network.Receive(Base, Clt_G_Login, Body(uint16_t{1}));
         }},
        {"", [this] { client.Press("Escape"); }},
    };
    for (const auto& [reason, fail] : cases) {
        PressPlay();
        EXPECT_EQ(Status(), LocalText("ui_login_connecting"));
        fail();
        Run(0.1);
        // An empty reason stands for a player who cancelled himself and needs no explanation.
        EXPECT_EQ(Status(), *reason ? LocalText(reason) : "");
        EXPECT_FALSE(network[Login].isOpen || network[Base].isOpen) << reason;
    }
    EXPECT_THAT(client.Errors(), HasSubstr("Nobody waits for Clt_L_Login,"));
}

// The login screen can stay open for days.
TEST_F(SessionScripts, AServerThatHasMovedIsFoundAtTheSecondTry) {
    client.Lua(
        "rawset(Util, 'OnRequestServerListXML', "
        "function() Util.FireExecute(VoEventID.Login, VoEventType.Login_ServerList, 0) end)");
    const std::pair<const char*, std::function<void()>> cases[] = {
        {"ui_login_unreachable", [this] { network.Fail(Login); }},
        {"", [this] { client.Press("Escape"); }},
    };
    for (int32_t port = 1; const auto& [reason, end] : cases) {
        PressPlay();
        // The address changes while the old one is being tried, to port 2 in the first round and 3
        // in the second. The client must take it over when the attempt ends, since the list is
        // emptied right afterwards.
        ClientLogin::Instance().agentIP = {{"1.2.3.4", ++port}};
        end();
        Run(0.1);
        // A web server that has just started may not know any yet.
        ClientLogin::Instance().agentIP.clear();
        client.Lua("Util.OnRequestServerListXML()");
        EXPECT_EQ(Status(), *reason ? LocalText(reason) : "");
        PressPlay();
        // The empty list that came last must not replace the servers already known, so the new
        // port is still the one tried.
        EXPECT_EQ(network[Login].port, port) << reason;
        client.Press("Escape");
    }
}

// Its rows lie over the Play button, which would get the player's click if the box closed under it.
TEST_F(SessionScripts, TheBoxOfServersStaysOpenWhenTheSameListComesAgain) {
    client.Click("UILogin/Notices/Message/Btn/Close");
    client.Click("UILogin/Form/Server");
    // The list itself is unchanged; the event merely announces it again while the box is open.
    EventEngine::Instance().FireExecute(VoEventID::Login, VoEventType::Login_ServerList);
    client.Frames();
    EXPECT_TRUE(client.Shown("UILogin/Form/Server")->Get<VoEngine::DropDown>()->IsOpen());
}

TEST_F(SessionScripts, APlayerWaitsInTheServersQueueOrLeavesIt) {
    PressPlay();
    Accept(Login);
    // Three times 50 seconds is far longer than the 11 after which an unanswered login has failed.
    // Each word from the queue must therefore renew the player's patience.
    for (int minute = 0; minute < 3; ++minute) {
        network.Receive(Login, Clt_L_LoginQueue, Body(5u));
        Run(50);
        EXPECT_EQ(Status(), LocalText("ui_login_queue"));
    }
    EXPECT_EQ(client.TextAt("UILogin/Form/Play/Text"), LocalText("ui_cancel"));
    client.Click("UILogin/Form/Play");
    EXPECT_EQ(Status(), "");
    EXPECT_EQ(client.TextAt("UILogin/Form/Play/Text"), LocalText("ui_login_play"));
    EXPECT_FALSE(network[Login].isOpen);

    // A player in the queue must also get on: the address that follows the queue's message opens
    // the link to Base.
    PressPlay();
    Accept(Login);
    network.Receive(Login, Clt_L_LoginQueue, Body(5u));
    NameGameServer();
    EXPECT_TRUE(network[Base].isOpen);
    EXPECT_EQ(client.Errors(), "");
}

// Phones that change their network meet servers that accept a link and say nothing more.
TEST_F(SessionScripts, AReconnectIsTriedUntilTheServerAnswers) {
    EnterLobby();

    // No heartbeat is answered. Then the first attempt isn't accepted, and the next two are forgotten at some point.
    for (int attempt = 1; attempt <= 4; ++attempt) {
        const size_t before = network[Base].connects;
        // The wait ends with the first new attempt or after 20 seconds. Demanding exactly one more
        // also catches a client that tries twice within a second.
        for (int second = 0; second < 20 && network[Base].connects == before; ++second)
            Run(1);
        ASSERT_EQ(network[Base].connects, before + 1) << "attempt " << attempt;
        EXPECT_TRUE(client.Shown("UILobby/Link"));
        // Attempt 1 gets nothing, 2 is accepted without a handshake, and 3 shakes hands but gets
        // no answer to its login. Attempt 4 goes as far as 3, and the login is answered after the
        // loop.
        if (attempt > 1) network.Connected(Base);
        if (attempt > 2) network.ShakeHands(Base);
    }
    LetIn(Clt_G_Relogin);
    AnswerHeartbeat(Base);
    Run(1);
    EXPECT_FALSE(client.Shown("UILobby/Link"));
    EXPECT_TRUE(client.Shown("UILobby"));
}

TEST_F(SessionScripts, TheLobbyAsksForNoReplaysOnAWeakLink) {
    EnterLobby(/*roundTrip=*/1000);
    Run(1);
    // Asking for records on a weak link brings up a message box, so its absence shows that the
    // lobby didn't ask.
    EXPECT_FALSE(client.Shown("UIMessages/Box"));
}

TEST_F(SessionScripts, AReplayThatNeverComesHoldsUpNoOtherAndIsToldToWhoeverWaitsForIt) {
    EnterLobby();
    ListRecords(3);
    network.Receive(Base, Clt_V_CombatDatas, Body(uint16_t{1}));  // the server has lost the first
    Wait(31);                                                     // and says nothing about the second
    // The two fives fit the data behind them: 1u takes four bytes and the last value one.
    network.Receive(Base, Clt_V_CombatDatas, Body(uint16_t{0}, true, uint64_t{3}, 5u, uint16_t{5}, 1u, uint8_t{0}));
    EXPECT_THAT(network.Bodies(Clt_V_CombatDatas),
                ElementsAre(Body(uint64_t{1}), Body(uint64_t{2}), Body(uint64_t{3})));
    EXPECT_EQ(client.Lua("Util.IsCombatRecordFileExist('3')"), "true");

    client.Click("UILobby/OpenRecords");
    // The latest match stands first, so of ids 3, 2 and 1 the row with index 1 is id 2, the one
    // that the server kept silent about.
    client.Click("UILobby/Records/Message/List/Content/1");
    // The player's own wait is bounded on both sides: no complaint after 25 seconds, but one after
    // 35.
    Wait(25);
    EXPECT_FALSE(client.Shown("UIMessages/Box"));
    Wait(10);
    EXPECT_EQ(client.TextAt("UIMessages/Box/Message/Text"), LocalText("ui_records_failed"));

    ListRecords(30);
    Run(1);
    EXPECT_EQ(client.Lua("Util.IsCombatRecordFileExist('3')"), "true") << "it only gives way to data that have come";
}

TEST_F(SessionScripts, WhatAServerHasOnlyInPiecesIsNotFetchedAtEachReturnToTheLobby) {
    EnterLobby();
    for (int stay = 0; stay < 5; ++stay) {
        ListRecords(1);
        // This piece has four bytes, one fewer than the replays that other scripts deliver whole,
        // so the replay remains unfinished.
        network.Receive(Base, Clt_V_CombatDatas, Body(uint16_t{0}, true, uint64_t{1}, 4u, uint16_t{4}, 1u));
        for (const char* button : {"Menu/Practice", "Setup/Message/Btn/Start"})
            client.Click(std::string("UILobby/") + button);
        client.Click("UIHud/OpenMenu");
        client.Click("UIHud/Menu/Message/Btn/Leave");
        client.AwaitShown("UILobby");
    }
    // Five stays list the same match, yet just three requests go out; the client then gives up on
    // it.
    EXPECT_THAT(network.Bodies(Clt_V_CombatDatas), SizeIs(3));
}

TEST_F(SessionScripts, LateDataOfOneReplayDontEndTheWaitForAnother) {
    EnterLobby();
    ListRecords(2);
    Wait(31);
    client.Click("UILobby/OpenRecords");
    // Row 0 is id 2, whose data are still missing. Those of id 1 arrive after their 31 seconds
    // have run out; they are kept, but say nothing about id 2.
    client.Click("UILobby/Records/Message/List/Content/0");
    network.Receive(Base, Clt_V_CombatDatas, Body(uint16_t{0}, true, uint64_t{1}, 5u, uint16_t{5}, 1u, uint8_t{0}));
    Run(1);
    EXPECT_EQ(client.Lua("Util.IsCombatRecordFileExist('1')"), "true");
    EXPECT_FALSE(client.Shown("UIMessages/Box"));
}

TEST_F(SessionScripts, TheListOfReplaysSurvivesASpoiltLineAndKeepsItsPlace) {
    EnterLobby();
    // The first number is too large for 64 bits, whose highest value is 18446744073709551615. The
    // file belongs to the player's name and has to be there before the records are opened.
    client.Lua(
        "Util.SavaFile('99999999999999999999 1 1 1 1 1 1 1 1', KyFileHelper.KyFileType.CombatRecord, "
        "Util.GetMd5Lower('Ada')) or true");
    client.Await("the file", [this] {
        return client.Lua("Util.LoadFile(KyFileHelper.KyFileType.CombatRecord, Util.GetMd5Lower('Ada'))") != "nil";
    });
    client.Click("UILobby/OpenRecords");
    ListRecords(20);
    Run(0.1);
    auto* list = client.AwaitShown("UILobby/Records/Message/List").Get<VoUI::KyScrollView>();
    list->TopIndex(8, 10);
    Run(1);
    const float place = list->NormalizedPosition(VoEngine::Vertical);
    ListRecords(20);
    Run(0.1);
    // The list must really have been scrolled, or the comparison below would also hold for one
    // that jumps back to its start.
    EXPECT_GT(place, 0.1F);
    EXPECT_EQ(list->NormalizedPosition(VoEngine::Vertical), place);
    EXPECT_EQ(client.Errors(), "");
}

// On a slow link he would be late with each but the first.
TEST_F(SessionScripts, ACastIsSentBeforeTheOneBeforeItHasComeBack) {
    constexpr auto Combat = NetClientID::Combat;
    EnterLobby();
    network.Receive(Base, Clt_W_MatchSuccess,
                    Body(U8String("7f"), U8String("25"), U8String("1.2.3.4"), uint16_t{7}, 64u, 16u, false, uint8_t{1},
                         uint8_t{1}, 1u, 1u, 1u));
    Run(0.1);
    Accept(Combat);
    // The remaining 15 words are zero.
    const std::array<uint32_t, 18> words{1, 0, 1};
    network.Receive(Combat, Clt_B_MatchList,
                    Body(uint8_t{1}, 1001u, U8String("Ada"), 1u, 1u, false, true, uint8_t{0}, words));
    network.Receive(Combat, Clt_B_StartLoad);
    client.Await("the pitch", [this] {
        const auto progress = network.Bodies(Clt_B_LoadProgress);
        return !progress.empty() && progress.back().at(1) == 18;
    });
    network.Receive(Combat, Clt_B_CombatReady);
    const auto isReady = [this] {
        return !network.Bodies(Clt_B_CombatStart).empty() &&
               VoWorld::PlayerControl::Instance().IsCooldDown(VoWorld::SkillType::ActorSkill);
    };
    // The match moves on by these frames, so they are sent until the hero may act. The limit keeps
    // a hero who is never ready from hanging the script; the last check then fails.
    for (uint32_t id = 1; !isReady() && id < 1000; ++id) {
        network.Receive(Combat, Clt_B_KeyFrame, Body(uint8_t{1}, id, uint8_t{0}));
        Run(0.064);
    }
    // No frame is sent after these keys, so neither cast can have come back. Two messages prove
    // that the second didn't wait for the first.
    client.Press("K");
    client.Press("J");
    Run(0.2);
    EXPECT_THAT(network.Bodies(Clt_B_ObjSkill), SizeIs(2));
}

}  // namespace
