// The servers without sockets, on a turned clock.

#include "standin/lobby.h"

#include <gmock/gmock.h>

#include <algorithm>
#include <map>
#include <random>
#include <string>
#include <utility>

#include "net/wire/key_exchange.h"
#include "support/net/bytes.h"
#include "support/net/fake_network.h"

namespace StandIn {
namespace {

using namespace testing;

// Both ends of a link that has shaken hands. The client's private key is 1, so each secret is the server's public key.
class BenchLink final : public Peer {
public:
    // A battle link gets no cipher. Say and Transmit follow the same rule by asking IsBattleLink.
    BenchLink(Lobby& lobby, bool isBattle)
        : Peer(isBattle ? std::nullopt : std::optional(LinkCipher())), m_lobby(lobby) {}

    static std::shared_ptr<BenchLink> Open(Lobby& lobby, bool isBattle = false) {
        auto link = std::make_shared<BenchLink>(lobby, isBattle);
        lobby.Add(link);
        const MSGID handshake = isBattle ? MSGID::Clt_B_Handshake : MSGID::Clt_A_Handshake;
        // The public key for a private key of 1 is the generator itself.
        link->Say(handshake, Body(DH64::g));
        uint64_t serverKey = 0;
        PacketIn(link->Take(handshake).at(0)).Read(serverKey);
        // The key may be set only now: the handshake and its answer have gone through
        // m_clientCipher before it had one. On a battle link the key is set as well, but nothing
        // there uses it.
        link->m_clientCipher.SetKey(serverKey);
        return link;
    }

    void Say(MSGID id, const Bytes& body = {}) {
        // The header goes in front of the body, and both are enciphered together.
        Bytes message = Body(MSG_EP::Client, DestinationOf(id), id);
        message.insert(message.end(), body.begin(), body.end());
        if (!IsBattleLink()) m_clientCipher.Apply(message);
        // Receive works at once, so a direct answer can be taken as soon as Say returns. What
        // depends on time needs Pass first.
        m_lobby.Receive(*this, message);
    }
    std::vector<Bytes> Take(MSGID id) { return std::exchange(m_heard[id], {}); }  // the bodies since the last call
    bool HasRoom() const override { return mHasRoom; }

    std::vector<MSGID> mOrder;  // of all that was heard
    // A test sets this to false to play a link whose client doesn't keep up.
    bool mHasRoom = true;

private:
    void Transmit(RawBytes bytes) override {
        // Whatever the lobby sends comes through here, so every test also checks the size limit
        // for the kind of link.
        EXPECT_LE(bytes.size(), IsBattleLink() ? 8187u : 16382u);
        // The cipher works in place and therefore gets a copy.
        Bytes message(bytes.begin(), bytes.end());
        if (!IsBattleLink()) m_clientCipher.Apply(message);
        PacketIn packet(message);
        MessageHeader header;
        header.Read(packet);
        mOrder.push_back(header.id);
        m_heard[header.id].emplace_back(packet.Rest().begin(), packet.Rest().end());
    }

    Lobby& m_lobby;
    LinkCipher m_clientCipher;
    std::map<MSGID, std::vector<Bytes>> m_heard;
};

// battle is null until Join has run. Copies of a user share the links, so the loops over {ann,
// bob} take from the same queues as the originals.
struct BenchUser {
    std::shared_ptr<BenchLink> base;
    Bytes token;
    std::shared_ptr<BenchLink> battle;
    Bytes battleLogin;
    uint64_t battleID = 0;
};

class StandInLobby : public Test {
protected:
    using enum MSGID;

    BenchUser LogIn(const char* name) {
        const auto agent = BenchLink::Open(lobby);
        agent->Say(Clt_L_Login, Body(U8String(name)));
        const Bytes answer = agent->Take(Clt_L_LoginResult).at(0);
        // In Hex a quote begins plain text up to the next space, and *n repeats the group before
        // it. These 14 bytes are the result (2), the length of the address (1), the address (9)
        // and the port (2): 581b with the low byte first is 7000, the first port of the lobby. The
        // token follows.
        const Bytes start = Hex("0000 09 '127.0.0.1 581b");
        EXPECT_EQ(Bytes(answer.begin(), answer.begin() + 14), start);
        BenchUser user{BenchLink::Open(lobby), {answer.begin() + 14, answer.end()}};
        // The token carries the login from the first link over to a second one, which stays as the
        // user's base link.
        user.base->Say(Clt_G_Login, user.token);
        return user;
    }

    // The version has to agree for two users to meet; one test seeks with 8 to keep a user apart.
    static void Seek(const BenchUser& user, uint8_t versus = 1, uint32_t nVersion = 9) {
        user.base->Say(Clt_W_RequestMatch, Body(uint8_t{1}, versus, 3u, 2u, nVersion, U8String("5")));
    }

    void Join(BenchUser& user) {
        const Bytes success = user.base->Take(Clt_W_MatchSuccess).at(0);
        PacketIn packet(success);
        uint64_t serverKey = 0;
        // A failed ASSERT leaves this helper but not the test that called it.
        ASSERT_TRUE(ReadDecimal(packet, user.battleID) && ReadDecimal(packet, serverKey));
        // The key came as decimal text and goes back as a plain number, while the battle's id
        // stays text.
        user.battleLogin = Body(Decimal(user.battleID), serverKey);
        user.battle = BenchLink::Open(lobby, true);
        user.battle->Say(Clt_B_Login, user.battleLogin);
    }

    static void Choose(const BenchUser& user) {
        user.battle->Say(Clt_B_ChooseHero, Hex("01 04000000 00000000 01000000 00000000*15"));
    }
    static void Load(const BenchUser& user) { user.battle->Say(Clt_B_LoadProgress, Hex("64 12 00000000")); }
    // The result comes in two parts, as a long one would: Ann's entry without statistics in the
    // first, Bob's in the second. The lobby has to join them, which the list of videos shows
    // later.
    static void Upload(const BenchUser& user) {
        // Bob's side has won 3 : 1, and he has one statistic.
        user.battle->Say(Clt_B_CombatEnd, Hex("01 02000000 5b01065d 0300 0100 905f0100 0200 e4358a10 0000"));
        user.battle->Say(Clt_B_CombatEnd, Hex("00 0200 5b01065d 0100 0800 03000000"));
    }

    // Ann and Bob meet, and go on until the server has told them to choose, to load or to play.
    void Reach(MSGID step, uint8_t versus = 1) {
        Seek(ann, versus);
        Seek(bob, versus);
        // Two users can't fill a match of two against two, so the computer's seats have to be
        // waited for.
        if (versus > 1) Pass(settings.searchTime);
        Join(ann);
        Join(bob);
        // Each pair holds a stage and what both must do to get beyond it. Clt_B_StartLoad, for
        // instance, returns after Choose and before Load; Clt_B_CombatReady matches no stage and
        // runs through both.
        for (const auto& [before, act] : {std::pair(Clt_B_StartChooseHero, &Choose), {Clt_B_StartLoad, &Load}}) {
            if (step == before) return;
            act(ann);
            act(bob);
            // An update without any time passing lets the lobby go on to the next stage.
            Pass(0);
        }
    }

    // The clock turns in one go and the lobby is updated once, so a long pass also tests that it
    // catches up: 3 * 64 milliseconds bring three frames.
    void Pass(uint64_t milliseconds) {
        clock.Turn(milliseconds);
        lobby.Update();
    }

    // The order of the members matters. The report function writes to reports, the lobby needs
    // settings, and the logins of Ann and Bob need the lobby. Tests change settings after the
    // lobby is built and rely on it to notice.
    TurnedClock clock;
    std::vector<std::string> reports;
    Settings settings{.heroes = {1, 2, 3, 4, 5, 6},
                      .silenceTime = UINT32_MAX,
                      .report = [this](const std::string& line) { reports.push_back(line); }};
    Lobby lobby{settings, {7000, 7001}};
    BenchUser ann = LogIn("Ann");
    BenchUser bob = LogIn("Bob");
};

TEST_F(StandInLobby, ANameKeepsItsUserAndPushesItsOlderLoginOut) {
    EXPECT_THAT(bob.base->Take(Clt_G_Login), ElementsAre(Hex("0000 5b01065d 03 'Bob")));
    const BenchUser again = LogIn("Ann");
    // The id is the same as at her first login, as it belongs to the name.
    EXPECT_THAT(again.base->Take(Clt_G_Login), ElementsAre(Hex("0000 e4358a10 03 'Ann")));
    EXPECT_THAT(ann.base->Take(Clt_A_Logout), ElementsAre(Hex("02 00")));
    ann.base->Say(Clt_Cht_Chat, Hex("0200 'hi"));
    EXPECT_THAT(bob.base->Take(Clt_Cht_ChatMsg), IsEmpty());
    ann.base->Say(Clt_G_Relogin, ann.token);
    EXPECT_THAT(ann.base->Take(Clt_G_Relogin), ElementsAre(Hex("0100"))) << "she would push the new login out";
}

TEST_F(StandInLobby, TwoNamesNeverShareAnId) {
    // Aixb comes first and keeps the id that both names lead to, so Cbvi has to give way.
    EXPECT_THAT(LogIn("Aixb").base->Take(Clt_G_Login), ElementsAre(Hex("0000 d5321333 04 'Aixb")));
    // Alone this name would have the same.
    EXPECT_THAT(LogIn("Cbvi").base->Take(Clt_G_Login), ElementsAre(Hex("0000 a46a814e 04 'Cbvi")));
}

TEST_F(StandInLobby, RefusesBadNamesTokensAndBattleKeysAndTooManyUsers) {
    const auto stranger = BenchLink::Open(lobby);
    // An empty name, one with a line break, one of 65 letters, and one that claims five bytes but
    // brings three.
    for (const char* name : {"00", "02 410a", "41 41*65", "05 'Ann"})
        stranger->Say(Clt_L_Login, Hex(name));
    EXPECT_THAT(stranger->Take(Clt_L_LoginResult), AllOf(SizeIs(4), Each(Hex("0100"))));
    stranger->Say(Clt_G_Relogin, Hex("01 '7"));
    EXPECT_THAT(stranger->Take(Clt_G_Relogin), ElementsAre(Hex("0100")));

    Reach(Clt_B_StartChooseHero);
    const auto listener = BenchLink::Open(lobby, true);
    // Ann's link has already used this login, so a second link can't take her seat with it.
    listener->Say(Clt_B_Login, ann.battleLogin);
    listener->Say(Clt_B_Login, Body(Decimal(ann.battleID), uint64_t{0}));
    EXPECT_THAT(listener->Take(Clt_B_Login), ElementsAre(Hex("0100"), Hex("0100")));

    // Ann and Bob count as well, so this many new names are more than fit. The answer 0200 tells a
    // full lobby from a bad name.
    for (size_t user = 0; user < Lobby::MAX_USERS; ++user)
        stranger->Say(Clt_L_Login, Body(Decimal(user)));
    EXPECT_EQ(stranger->Take(Clt_L_LoginResult).back(), Hex("0200"));
}

TEST_F(StandInLobby, AnswersHeartbeatsAndPassesChatToAll) {
    ann.base->Say(Clt_A_Heartbeat, Hex("0102030405060708"));
    // The client's eight bytes come back, followed by the lobby's time: 10^12 milliseconds, where
    // the clock stands before any pass.
    EXPECT_THAT(ann.base->Take(Clt_A_Heartbeat), ElementsAre(Hex("0102030405060708 0010a5d4e8000000")));
    ann.base->Say(Clt_Cht_Chat, Hex("0200 'hi"));
    // The length is two bytes with the low one first, so 0104 is 1025. A text that long is
    // dropped, and the single message expected below is the short one.
    ann.base->Say(Clt_Cht_Chat, Hex("0104 41*1025"));
    for (const BenchUser& user : {ann, bob})
        EXPECT_THAT(user.base->Take(Clt_Cht_ChatMsg), ElementsAre(Hex("e4358a10 03 'Ann 0200 'hi")));
}

TEST_F(StandInLobby, TheComputerTakesTheSeatsThatAreEmptyAfterTheWait) {
    Seek(ann);
    Seek(bob, 2);
    // A request without a body withdraws the search, so Bob gets no match although his wait runs
    // out too.
    bob.base->Say(Clt_W_RequestMatch);
    Seek(LogIn("Cleo"), 1, 8);  // who has older tables
    // One millisecond short of the wait nothing may happen yet; the next Pass completes it.
    Pass(settings.searchTime - 1);
    EXPECT_THAT(ann.base->Take(Clt_W_MatchCount), ElementsAre(Hex("02 01")));
    EXPECT_THAT(ann.base->mOrder, Not(Contains(Clt_W_MatchSuccess)));
    Pass(1);
    Join(ann);
    // A quoted text ends at a space, so the space inside the computer's name is written as 20.
    EXPECT_THAT(ann.battle->Take(Clt_B_MatchList),
                ElementsAre(Hex("02 e4358a10 03 'Ann 01000000 01000000 00 00 00 01000000 00000000 01000000 00000000*15"
                                " 01000000 0a 'Computer 20 '1 01000000 02000000 01 01 64"
                                " 02000000 00000000 01000000 00000000*15")));
    EXPECT_THAT(bob.base->mOrder, Not(Contains(Clt_W_MatchSuccess)));
}

TEST_F(StandInLobby, FramesHoldSoundInputsInFairShares) {
    Reach(Clt_B_CombatReady);
    ann.battle->Say(Clt_B_ObjMove, Hex("01000000 ffffffff"));
    // One byte is missing, so this move must not show up in the frame.
    ann.battle->Say(Clt_B_ObjMove, Hex("01000000 ffffff"));
    ann.battle->Say(Clt_B_ObjSkill, Hex("02 01*16"));
    ann.battle->Say(Clt_B_StopSkill, Hex("02"));
    for (int i = 0; i < 10; ++i)
        bob.battle->Say(Clt_B_StopMove);
    Pass(3 * 64);
    // A message holds the number of frames, then for each its own number, the count of inputs and
    // the inputs. The first frame has 0b, that is 11: three of Ann's and eight of Bob's ten. His
    // other two come in the second frame, and the third is empty.
    EXPECT_THAT(bob.battle->Take(Clt_B_KeyFrame),
                ElementsAre(Hex("01 01000000 0b 01 e4358a10 01000000 ffffffff 03 e4358a10 02 01*16 04 e4358a10 02"
                                " 025b01065d*8"),
                            Hex("01 02000000 02 025b01065d*2"), Hex("01 03000000 00")));

    // A hero takes up one cast in a frame.
    for (int i = 0; i < 2; ++i) {
        ann.battle->Say(Clt_B_ObjSkill, Hex("00*17"));
        ann.battle->Say(Clt_B_StopMove);
    }
    Pass(2 * 64);
    // The stop behind the second cast waits along with it. If it overtook the cast, the order of
    // her inputs would change.
    EXPECT_THAT(bob.battle->Take(Clt_B_KeyFrame), ElementsAre(Hex("01 04000000 02 03 e4358a10 00*17 02 e4358a10"),
                                                              Hex("01 05000000 02 03 e4358a10 00*17 02 e4358a10")));

    // More than can wait come at once after a link was silent.
    for (int i = 0; i < 100; ++i)
        ann.battle->Say(Clt_B_ObjMove, Hex("01000000 ffffffff"));
    ann.battle->Say(Clt_B_StopMove);
    Pass(4 * 64);
    // Four more frames end with number 9, which has 16 inputs (10): 15 moves and the stop. The
    // stop must get through however many moves came before it, or the hero would run on.
    EXPECT_EQ(bob.battle->Take(Clt_B_KeyFrame).back(), Hex("01 09000000 10 01e4358a1001000000ffffffff*15 02 e4358a10"));
}

TEST_F(StandInLobby, FramesWaitForRoomOnALinkAndThenGoTogether) {
    Reach(Clt_B_CombatReady);
    ann.battle->mHasRoom = false;
    Pass(3 * 64);
    EXPECT_THAT(ann.battle->Take(Clt_B_KeyFrame), IsEmpty());
    EXPECT_THAT(bob.battle->Take(Clt_B_KeyFrame), SizeIs(3));
    ann.battle->mHasRoom = true;
    Pass(1);
    // The three frames that waited arrive in one message, in order and without a gap.
    EXPECT_THAT(ann.battle->Take(Clt_B_KeyFrame), ElementsAre(Hex("03 01000000 00 02000000 00 03000000 00")));

    ann.battle->mHasRoom = false;
    Pass(300 * 64);
    ann.battle->mHasRoom = true;
    Pass(1);
    Pass(1);
    // The number of frames is a single byte, so 300 need two messages, of 255 and 45. An empty
    // frame is five bytes: four for its number and one for its count.
    EXPECT_THAT(ann.battle->Take(Clt_B_KeyFrame), ElementsAre(SizeIs(1 + 255 * 5), SizeIs(1 + 45 * 5)));
}

TEST_F(StandInLobby, OneWhoDoesNothingHoldsTheOthersUpOnlyForAWhile) {
    Reach(Clt_B_StartChooseHero);
    Choose(ann);
    Pass(settings.chooseTime - 1);
    EXPECT_THAT(ann.battle->Take(Clt_B_StartLoad), IsEmpty());
    Pass(1);
    Load(ann);
    Pass(settings.loadTime - 1);
    EXPECT_THAT(ann.battle->Take(Clt_B_CombatReady), IsEmpty());
    Pass(1);
    Pass(2000 * 64);
    // The load time ran out one update earlier, so the frames began without Bob.
    EXPECT_THAT(ann.battle->Take(Clt_B_KeyFrame), SizeIs(2000));

    // When he has loaded after all, he gets the earlier frames before any live one.
    bob.battle->mOrder.clear();
    Load(bob);
    Pass(64);
    EXPECT_THAT(bob.battle->mOrder,
                ElementsAre(Clt_B_LoadProgress, Clt_B_CombatReady, Clt_B_CombatData, Clt_B_CombatData, Clt_B_KeyFrame));
    const std::vector<Bytes> blocks = bob.battle->Take(Clt_B_CombatData);
    // Each block has two bytes of its own in front of the frames, and 2000 empty frames make 10000
    // bytes.
    EXPECT_EQ(blocks.at(0).size() + blocks.at(1).size(), 2 * 2 + 2000 * 5u);
}

TEST_F(StandInLobby, CanWaitForAllBeforeTheChoice) {
    // Set after the lobby was built but before the match exists.
    settings.waitsForAll = true;
    Seek(ann);
    Seek(bob);
    Join(ann);
    EXPECT_THAT(ann.battle->Take(Clt_B_StartChooseHero), IsEmpty());
    Join(bob);
    for (const BenchUser& user : {ann, bob})
        EXPECT_THAT(user.battle->Take(Clt_B_StartChooseHero), SizeIs(1));
}

TEST_F(StandInLobby, NobodyWaitsForOneWhoHasLeft) {
    Reach(Clt_B_StartChooseHero);
    Choose(ann);
    bob.battle->Say(Clt_B_DungeonExit);
    // No time passes here or below, so Ann gets on because Bob is out of the count and not because
    // a limit ran out.
    Pass(0);
    Load(ann);
    Pass(0);
    EXPECT_THAT(ann.battle->Take(Clt_B_CombatReady), SizeIs(1));
    EXPECT_THAT(LogIn("Bob").base->Take(Clt_W_InCombat), IsEmpty());
}

TEST_F(StandInLobby, ASilentPlayerStopsAndHisMatchIsKeptForAWhile) {
    Reach(Clt_B_CombatReady);
    settings.silenceTime = 64;
    bob.battle->Say(Clt_B_ObjMove, Hex("00*8"));
    // The clock turns without an update, so that Ann's heartbeat at 63 milliseconds comes before
    // the lobby looks. At 64 Bob has been silent for the full time, and Ann for one millisecond.
    clock.Turn(63);
    ann.battle->Say(Clt_B_Heartbeat, Hex("00*8"));
    Pass(1);
    EXPECT_FALSE(bob.battle->IsOpen());
    // The second input, 02, is a stop that Bob never sent. The lobby adds it because his hero was
    // moving when the link was closed.
    EXPECT_THAT(ann.battle->Take(Clt_B_KeyFrame), ElementsAre(Hex("01 01000000 02 01 5b01065d 00*8 02 5b01065d")));

    // The long pass below must not count as silence for the links that are opened or kept.
    settings.silenceTime = UINT32_MAX;
    ann.battle->Close();
    Pass(settings.rejoinTime - 1);
    bob = LogIn("Bob");
    EXPECT_THAT(bob.base->Take(Clt_W_InCombat), SizeIs(1));
    Pass(1);
    EXPECT_THAT(bob.base->Take(Clt_G_CombatClose), SizeIs(1));
    EXPECT_THAT(LogIn("Ann").base->Take(Clt_W_InCombat), IsEmpty());
}

// The computer may play for him by now, and an input would end that.
TEST_F(StandInLobby, WhoStandsWhenHisLinkIsLostGetsNoInput) {
    Reach(Clt_B_CombatReady);
    bob.battle->Close();
    Pass(64);
    EXPECT_THAT(ann.battle->Take(Clt_B_KeyFrame), ElementsAre(Hex("01 01000000 00")));
}

TEST_F(StandInLobby, AFaceIsPassedOnOnceAndAnInstructionToTheTeamOnly) {
    Reach(Clt_B_CombatReady, 2);
    const Bytes computersFace = Hex("02000000 01 07000000");
    const Bytes bobsFace = Hex("5b01065d 01 08000000");
    const Bytes annsInstruction = Hex("e4358a10 02 09000000");
    // Both clients send all three, as each sees them in its own copy of the match, so a repeated
    // one must be recognised. The second byte tells a face (01) from an instruction (02).
    for (const Bytes& body : {computersFace, bobsFace, annsInstruction})
        for (const BenchUser& sender : {ann, bob})
            sender.battle->Say(Clt_B_BroadcastOption, body);
    EXPECT_THAT(ann.battle->Take(Clt_B_BroadcastOption), ElementsAre(computersFace, bobsFace, annsInstruction));
    EXPECT_THAT(bob.battle->Take(Clt_B_BroadcastOption), ElementsAre(computersFace, bobsFace));
}

TEST_F(StandInLobby, TwoWhoDifferAreBothReportedAndLeaveNoRecord) {
    Reach(Clt_B_CombatReady);
    Pass(64);
    // Frame 1 with a check value of 32 bytes (2000). With a single value there is nothing to
    // compare, so no report may come yet.
    ann.battle->Say(Clt_B_CombatDataVerify, Hex("01000000 2000 61*32"));
    EXPECT_THAT(reports, Not(Contains(HasSubstr("out of step"))));
    bob.battle->Say(Clt_B_CombatDataVerify, Hex("01000000 2000 62*32"));
    // Between two, neither value has a majority, so both names are reported.
    EXPECT_THAT(reports, IsSupersetOf({HasSubstr("Ann is out of step"), HasSubstr("Bob is out of step")}));
    Upload(ann);
    ann.base->Say(Clt_V_CombatRecordList);
    EXPECT_THAT(ann.base->Take(Clt_V_CombatRecordList), ElementsAre(Hex("0000 00")));
}

TEST_F(StandInLobby, EachIsReleasedAfterHisOwnUploadAndMayThenPraise) {
    Reach(Clt_B_CombatReady);
    Upload(ann);
    Pass(64);
    EXPECT_THAT(ann.base->Take(Clt_G_CombatEnd), SizeIs(1));
    EXPECT_THAT(bob.base->Take(Clt_G_CombatEnd), IsEmpty());
    // Bob hasn't uploaded yet, so the frames go on for him after Ann's release.
    EXPECT_THAT(bob.battle->Take(Clt_B_KeyFrame), SizeIs(1));
    Upload(bob);
    Pass(64);
    EXPECT_THAT(bob.base->Take(Clt_G_CombatEnd), SizeIs(1));
    for (const char* praised : {"5b01065d", "5b01065d", "e4358a10"})
        ann.battle->Say(Clt_B_Praise, Hex(praised));
    // Bob has one praise and Ann none: the second praise for the same player and the one for
    // herself change nothing and send no new list.
    EXPECT_THAT(bob.battle->Take(Clt_B_PraiseList), ElementsAre(Hex("02 e4358a10 00 5b01065d 01")));
}

TEST_F(StandInLobby, ARecordIsListedDownloadedWatchedAndLiked) {
    Reach(Clt_B_CombatReady);
    Pass(2000 * 64);
    Upload(ann);
    const auto cleo = LogIn("Cleo").base;
    const Bytes id = Body(ann.battleID);
    cleo->Say(Clt_V_CombatRecordList);
    // Cleo took no part, so her own records are empty, while Clt_V_VideoList below shows her the
    // match.
    EXPECT_THAT(cleo->Take(Clt_V_CombatRecordList), ElementsAre(Hex("0000 00")));

    cleo->Say(Clt_V_VideoDatas, id);
    cleo->Say(Clt_V_VideoDatas, Hex("00*8"));
    // The 2000 empty frames are 10000 bytes, cut into blocks of 6144 and 3856. The unknown id gets
    // a refusal instead of data.
    EXPECT_THAT(cleo->Take(Clt_V_VideoDatas), ElementsAre(SizeIs(17 + 6144), SizeIs(17 + 3856), Hex("0100")));
    cleo->Say(Clt_V_GMVideo, id);
    EXPECT_THAT(cleo->Take(Clt_V_GMVideo), ElementsAre(_, SizeIs(5 + 6144), SizeIs(5 + 3856)));
    cleo->Say(Clt_V_VideoLike, id);
    cleo->Say(Clt_V_VideoLike, id);
    // The second like from the same user is refused, and the count stays at 1 in the list below as
    // well.
    EXPECT_THAT(cleo->Take(Clt_V_VideoLike),
                ElementsAre(Body(uint16_t{0}, uint8_t{1}, ann.battleID, 1u, 2u), Hex("0100 00")));

    cleo->Say(Clt_V_VideoList);
    const std::string hero = " 04000000 00000000 01000000 00000000*45";
    // Two times are in the record: 0010a5d4e8000000 is the 10^12 milliseconds at which the match
    // began, and 80ca9a3b is 1000000128 seconds, the moment of the upload, 2000 * 64 milliseconds
    // later. Bob's statistic from the second part of the upload stands at the end.
    EXPECT_THAT(cleo->Take(Clt_V_VideoList),
                ElementsAre(Hex("0000 01 09000000 0010a5d4e8000000 01 01 03000000 02000000 40000000 10000000"
                                " 0100 0300 905f0100 5b01065d 02000000 80ca9a3b 01000000 02000000 0000 02"
                                " e4358a10 03 'Ann 01000000 00*8 01000000 00 00000000 01" +
                                hero + " 0000 5b01065d 03 'Bob 01000000 00*8 02000000 00 00000000 00" + hero +
                                " 0100 0800 03000000")));
}

// The sanitisers judge this one. Small bytes make counts, flags and ids that get past the first checks.
TEST_F(StandInLobby, SurvivesAnyMessageAtAnyStep) {
    // The fixed seed sends the same messages in every run, so a failure can be repeated.
    std::mt19937 chance(1);
    for (const MSGID step : {Clt_B_StartChooseHero, Clt_B_StartLoad, Clt_B_CombatReady}) {
        for (int round = 0; round < 20; ++round) {
            // New logins give the round fresh links, whatever the last one did to the old ones.
            ann = LogIn("Ann");
            bob = LogIn("Bob");
            Reach(step);
            for (int i = 0; i < 500; ++i) {
                // Every eighth body may have up to 99 bytes, the others up to 19.
                Bytes body(chance() % (i % 8 == 0 ? 100 : 20));
                std::ranges::generate(body, [&chance] { return chance() % 8 == 0 ? chance() : chance() % 3; });
                const auto id = static_cast<MSGID>(chance() % 100);
                (DestinationOf(id) == MSG_EP::Battle ? ann.battle : ann.base)->Say(id, body);
                Pass(1);
            }
            ann.base->Say(Clt_Cht_Chat, Hex("0200 'hi"));
            // Bob sent none of the random messages, so Ann's chat reaching him shows that the
            // lobby still serves both.
            ASSERT_THAT(bob.base->Take(Clt_Cht_ChatMsg), Not(IsEmpty()));
        }
    }
}

}  // namespace
}  // namespace StandIn
