// A match that a battle server leads, from the login to its release, and the desync check.

#include "match/online/network_match.h"

#include "base/math/md5.h"
#include "match/online/battle_messages.h"
#include "match/online/online_client.h"
#include "match/result/result_record.h"
#include "match/result/scoring.h"
#include "net/wire/key_exchange.h"
#include "world/object/registry.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

// Adds to the lobby and battle setup of OnlineClient what the desync tests need: a match with a
// chosen report interval, the reports that were sent, and the body that a report should have.
class OnlineMatch : public OnlineClient {
protected:
    // Enters the combat with a report of the desync check after that many server frames.
    void PlayWithReportsEvery(uint32_t frames, uint32_t nFrameLength = 64) {
        // The interval is written straight into the shared scheme, through its const reference,
        // before Reach makes the match that is to use it.
        const_cast<SchemeGlobal&>(Scp<SchemeGlobal>()).mScpGlobal.nDataVerifyFrameInterval = frames;
        Reach(DungeonStatusID::Combat_LS, nFrameLength);
        // Login, hero choice and loading have sent messages of their own, which must not count as
        // part of the combat.
        network.mSent.clear();
    }
    // Gives the bodies of the reports sent since mSent was last cleared, so a test that compares
    // two matches has to copy the first list or clear between them.
    std::vector<Bytes> Reports() const { return network.Bodies(MSGID::Clt_B_CombatDataVerify); }
    // Builds the expected body: the index as four hex bytes, 2000 as the little-endian length 32,
    // then the 32 characters of the MD5 text. Index 3 is thus written as 03000000.
    static Bytes Report(const std::string& index, const std::string& text) {
        return Hex(index + " 2000 '" + MD5::GetMd5String(text));
    }
};

TEST_F(OnlineMatch, RunsFromTheBattleLoginToItsRelease) {
    constexpr uint64_t serverKey = 0x1234'5678'9abc;
    // This is the server's half of the exchange. Its private key and the client's public key give
    // the same secret that the client derives from the public key passed to OnMatchSuccess, so the
    // login can be compared byte for byte.
    const uint64_t secret = DH64::Secret(serverKey, std::stoull(client.mClientPublicKey()));
    client.OnMatchSuccess("7f", std::to_string(DH64::PublicKey(serverKey)), "battle.example", 7001);
    // A server frame of 64 and a tick of 16 give four ticks a frame. The last argument asks for
    // TCP, which the tuple below checks.
    client.SetLS(64, 16, true);
    ASSERT_TRUE(manager.CreateDungeon(1, 1, 1, 1, 1));
    EXPECT_EQ(Status(), DungeonStatusID::None);
    Frames();
    // The reference is kept to the end of the test, where the same link must have been closed by
    // the release.
    const FakeNetwork::End& link = network[NetClientID::Combat];
    EXPECT_EQ(std::tuple(link.ip, link.port, link.bTcp), std::tuple("battle.example", 7001, true));
    // A connection alone is not enough: the login may go out after the handshake, so the two steps
    // are driven apart with frames between them.
    network.Connected(NetClientID::Combat);
    Frames();
    EXPECT_THAT(network.mSent, IsEmpty()) << "the login waits for the handshake";
    network.ShakeHands(NetClientID::Combat);
    Frames();
    EXPECT_EQ(events.Count(VoEventID::Clients, VoEventType::MatchDone), 1u);
    // 02 is the length of the battle key 7f, which is sent as two characters. The shared secret
    // follows it as eight bytes.
    EXPECT_EQ(link.wire.back(), Hex("01 0a 0c00 02 '7f") + Body(secret));
    // Messages are reused through the pool, so one taken right after the login shows whether the
    // keys were wiped before it went back.
    const auto pooled = MessagePool::Instance().Get<Clt_B_Login>();
    EXPECT_TRUE(pooled->m_nBattleKey.empty() && pooled->m_nBattleLoginKey == 0) << "no key stays in the pool";

    LeadTo(DungeonStatusID::ChooseHero);
    EXPECT_EQ(Status(), DungeonStatusID::ChooseHero);
    LeadTo(DungeonStatusID::LoadScene);
    EXPECT_EQ(network.Bodies(MSGID::Clt_B_LoadProgress).back().at(1), 18);
    EXPECT_EQ(Status(), DungeonStatusID::LoadScene) << "until all have loaded";
    LeadTo(DungeonStatusID::Combat_LS);
    EXPECT_EQ(Current().mTickCount, 0u) << "until a frame comes";

    PlayLive(1, 160);
    EXPECT_THAT(network.Bodies(MSGID::Clt_B_CombatStart), SizeIs(1));
    // Frame 160 has sent Bob off with x = -800 and frame 170 says so again, so his x has to fall
    // while frames 161 to 170 are played.
    const KyVector2 before = Current().FindHero(1002)->mComBase->mPosition;
    PlayLive(161, 170);
    EXPECT_LT(Current().FindHero(1002)->mComBase->mPosition.x, before.x) << "Bob runs as the frames say";
    PlayLive(171);
    EXPECT_THAT(network.Bodies(MSGID::Clt_B_CombatEnd), SizeIs(2));
    // The winner comes from the input in frame 250, which names camp 2.
    EXPECT_EQ(client.mCurCombatRecord->nWinCamp, 2u);
    EXPECT_EQ(Status(), DungeonStatusID::Combat_LS) << "until the server has the result";

    FromLobby(MSGID::Clt_G_CombatEnd);
    // At about one tick of 16 a frame this is 19200, well beyond the 1000, 3500 and 3000 of the
    // fixture's Dungeon row together. A match that released itself after its celebration would be
    // gone by now.
    Frames(1200);
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatRelease), 1u);
    ASSERT_TRUE(manager.mCurDungeon) << "only the scripts release it";
    manager.Release();
    EXPECT_FALSE(link.isOpen);
    EXPECT_TRUE(network[NetClientID::Base].isOpen);
}

// Plays the match twice, once live and once with a lost link and a rejoin, and compares the state
// sum of every tick and the reports. Any difference in how frames are buffered or caught up shows
// as a different sum.
TEST_F(OnlineMatch, IsTheSameForAPlayerWhoRejoins) {
    std::vector<uint64_t> live;
    Reach(DungeonStatusID::Combat_LS);
    TraceInto(live);
    PlayLive();
    const std::vector<Bytes> reports = Reports();
    ASSERT_THAT(reports, SizeIs(8));

    Reach(DungeonStatusID::Combat_LS);
    PlayLive(1, 200);
    // 0x64 announces the 100 frames from 201 to 300. No service frame runs before the link fails,
    // so they are still waiting then.
    FromBattle(MSGID::Clt_B_KeyFrame, Hex("64") + ServerFrames(201, 300));  // these are never played
    network.Fail(NetClientID::Combat);
    network.Open(NetClientID::Base);

    std::vector<uint64_t> rejoined;
    Reach(DungeonStatusID::LoginBattle);
    // A rejoining player skips the hero choice, where LeadTo would have set the players, so the
    // test has to do it before the scene loads.
    SetPlayers();
    LeadTo(DungeonStatusID::LoadScene);
    TraceInto(rejoined);
    // Reports() at the end must hold the reports of the rejoined match alone.
    network.mSent.clear();
    FromBattle(MSGID::Clt_B_CombatReady);  // the frames follow before the match has entered the combat
    // The empty block must do no harm, and frames 190 to 200 come twice. Were they played twice,
    // there would be more than the 1600 sums expected below.
    for (const Bytes& block : {ServerFrames(1, 200), Bytes(), ServerFrames(190, 390)})
        FromBattle(MSGID::Clt_B_CombatData, Body(static_cast<uint16_t>(block.size())) + block);
    FromBattle(MSGID::Clt_B_KeyFrame, Hex("0a") + ServerFrames(391, frameCount));
    // One service frame normally goes with one tick, so 400 of them for 1600 ticks force the match
    // to catch up at several ticks a frame.
    Frames(frameCount);  // a quarter of the match's time
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatReconnection), 3u);
    EXPECT_THAT(rejoined, SizeIs(frameCount * 4));
    EXPECT_TRUE(std::ranges::equal(rejoined, live));
    EXPECT_EQ(Reports(), reports);
}

// The length and the six bytes in front of the frames add up to more than 16 bits hold.
TEST_F(OnlineMatch, TakesTheLongestBlockOfFrames) {
    Reach(DungeonStatusID::Combat_LS);
    // faff is 65530: 13105 empty frames of five bytes with id 0 make 65525, and frame 1 adds the
    // last five. Frames with id 0 are not played, so the four ticks below are those of frame 1,
    // which proves that the block was read to its end.
    FromBattle(MSGID::Clt_B_CombatData, Hex("faff 0000000000*13105 01000000 00 ffffff"));
    Frames(10);
    EXPECT_EQ(Current().mTickCount, 4u);
    EXPECT_TRUE(network[NetClientID::Combat].isOpen) << "what follows the block is not read";
}

TEST_F(OnlineMatch, LosesItsLinkWithAFrameThatCantBeRead) {
    // Each body starts with a good frame 1, which is still played and gives the four ticks checked
    // at the end. The fault comes after it: in the last case the length says ten bytes and five
    // follow.
    for (const auto& [id, body] : {
             std::pair{MSGID::Clt_B_KeyFrame, "02 01000000 00 02000000 01 06 00000000"},  // no such input
             std::pair{MSGID::Clt_B_KeyFrame, "02 01000000 00 02000000 01 01 e9030000"},  // half an input
             std::pair{MSGID::Clt_B_KeyFrame, "02 01000000 00"},                          // a frame too few
             std::pair{MSGID::Clt_B_CombatData, "0a00 01000000 00"},
         }) {
        Reach(DungeonStatusID::Combat_LS);
        events.mEvents.clear();
        FromBattle(id, Hex(body));
        EXPECT_FALSE(network[NetClientID::Combat].isOpen) << body;
        ASSERT_EQ(events.Count(VoEventID::Net, VoEventType::NetError), 1u) << body;
        EXPECT_EQ(events.Find(VoEventID::Net, VoEventType::NetError)[0]->key.nSrcID, NetClientID::Combat);
        // The fake network still delivers on the closed link. Frame 2 is missing, so frames 3 to 5
        // must stay unplayed.
        PlayLive(3, 5);
        EXPECT_EQ(Current().mTickCount, 4u) << "it never plays on with a hole: " << body;
    }
}

// A lobby's link that fails closes the battle link, whose last frames are still played.
TEST_F(OnlineMatch, PlaysNoFrameAfterABrokenOneOnAClosedLinkEither) {
    Reach(DungeonStatusID::Combat_LS);
    network.Fail(NetClientID::Base);
    // The link is already closed here, so closing it cannot be what stops the later frames. The
    // match itself has to remember that frame 2 was broken.
    FromBattle(MSGID::Clt_B_KeyFrame, Hex("02 01000000 00 02000000 01 06 00000000"));
    PlayLive(3, 5);
    EXPECT_EQ(Current().mTickCount, 4u);
}

TEST_F(OnlineMatch, StandsStillInAPauseAndCatchesUpAfterIt) {
    Reach(DungeonStatusID::Combat_LS);
    manager.OnPause(true);
    PlayLive(1, 20);
    EXPECT_LE(Current().mTickCount, 3u) << "the time that was saved before";
    manager.OnPause(false);
    // The 20 frames that came during the pause are worth 80 ticks, more than one for each of these
    // 50 service frames, so the match has to run faster until it has caught up.
    Frames(50);
    EXPECT_EQ(Current().mTickCount, 80u);
}

TEST_F(OnlineMatch, NeverGoesBackToAnEarlierStatus) {
    Reach(DungeonStatusID::LoginBattle);
    SetPlayers();
    LeadTo(DungeonStatusID::LoadScene);
    LeadTo(DungeonStatusID::Combat_LS);
    // Both messages belong to statuses that the match has left. A late or repeated one must not
    // start the hero choice or the loading again.
    FromBattle(MSGID::Clt_B_StartChooseHero, Hex("1e000000 00000000"));
    FromBattle(MSGID::Clt_B_StartLoad);
    Frames();
    EXPECT_EQ(Status(), DungeonStatusID::Combat_LS);
}

TEST_F(OnlineMatch, LeavesAnEndWithoutAResultToTheScripts) {
    LogCapture log;
    for (const auto status : {DungeonStatusID::LoadScene, DungeonStatusID::Combat_LS}) {
        Reach(status);
        // Reaching the status calls scripts too, so the calls are cleared to count those that
        // follow the lobby's message.
        services.mCalls.clear();
        FromLobby(MSGID::Clt_G_CombatEnd);
        Frames();
        EXPECT_EQ(Status(), status);
        EXPECT_EQ(services.Count("OnEnterMainUI"), 1u);
    }
    EXPECT_THAT(log.Text(), HasSubstr("战斗状态异常"));

    Reach(DungeonStatusID::Combat_LS);
    // Clean takes the players away, and that decides the outcome: with players the match stays and
    // the scripts are called, without them it is released.
    client.Clean();
    FromLobby(MSGID::Clt_G_CombatEnd);
    Frames();
    EXPECT_FALSE(manager.mCurDungeon) << "without players it is released at once";
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatRelease), 1u);
}

TEST_F(OnlineMatch, HearsNothingOnceItIsReleased) {
    for (const DungeonStatusID status : allStatuses) {
        Reach(status);
        // Reach does nothing for this status beyond making the match, so one frame is needed
        // before opening the link could set off a login.
        if (status == DungeonStatusID::None) services.Frame();  // it now waits for the handshake
        // The reference is used after Release, which works because the match is freed at the end
        // of the frame. No service frame may run before the last check that reads it.
        Dungeon& match = Current();
        const DungeonStatusID next = match.mNextStatusID;
        manager.Release();
        // What the release itself sends or calls is dropped here, so the lists show just the
        // reactions to the events below.
        network.mSent.clear();
        services.mCalls.clear();
        network.Open(NetClientID::Combat);
        Fire(VoEventID::Clients, VoEventType::StartChooseHero);
        Fire(VoEventID::Clients, VoEventType::StartLoad);
        Fire(VoEventID::Combat, VoEventType::CombatReadyFromBattleServer);
        Fire(VoEventID::Combat, VoEventType::CombatReleaseFromServer);
        EventEngine::Instance().Update();  // the match is freed only at the end of the frame
        EXPECT_EQ(match.mNextStatusID, next);
        EXPECT_THAT(network.mSent, IsEmpty());
        EXPECT_THAT(services.mCalls, IsEmpty());
    }
}

TEST_F(OnlineMatch, IsMadeOnlyOfKnownRulesAndOnlyOnce) {
    LogCapture log;
    // The first two arguments are the dungeon type and the match type, as the logged text for 5
    // and 3 shows. A refused match must not connect either.
    EXPECT_FALSE(manager.CreateDungeon(0, 1, 1, 1, 1));
    EXPECT_FALSE(manager.CreateDungeon(5, 3, 1, 1, 1));
    EXPECT_FALSE(manager.CreateDungeon(1, 1, 1, 99, 1));
    Frames();
    EXPECT_EQ(network[NetClientID::Combat].connects, 0u);
    const Dungeon* first = manager.CreateDungeon(4, 1, 1, 1, 1);
    // A second match is refused while the first exists, and the first stays the current one.
    EXPECT_FALSE(manager.CreateDungeon(1, 1, 1, 1, 1));
    EXPECT_TRUE(first && manager.mCurDungeon.get() == first);
    const std::string text = log.Text();
    EXPECT_THAT(text, HasSubstr("DungeonManager::CreateDungeon Type Unkown, Dungeon Type=5, Match Type=3"));
    EXPECT_THAT(text, HasSubstr("DungeonManager::CreateDungeon 创建了重复的战斗！！！！"));
}

TEST_F(OnlineMatch, AsksTheScriptsForTheItemInTheBox) {
    struct Case {
        ScriptValue list, row, column, loop;
        uint32_t nItemID;
    };
    // A list from the scripts decides alone; without one, row, column and loop choose the item.
    // The answers may be text, integers or floating-point numbers. 65537 would become 1 if it were
    // cut to 16 bits and would then find item 12001, so 0 shows that the range is checked on the
    // full number.
    for (const Case& each : {
             Case{"77;78", "1", "1", "1", 77},
             Case{"", "1", "1", "1", 12001},
             Case{"", int64_t{2}, 3.0, "1", 12002},
             Case{"", "1", "0", "1", 0},  // an empty box
             Case{"", "1", "5", "1", 0},
             Case{"", "1", "-1", "1", 0},
             Case{"", "9", "1", "1", 0},
             Case{"", "1", "1", "65537", 0},
             Case{{}, {}, {}, {}, 0},
         }) {
        // The answers have to be in place before Reach, because the match asks for the item on its
        // way into the combat.
        services.mAnswers = {{"LuaClientLogin_CombatGetBoxItemList", each.list},
                             {"LuaClientLogin_CombatGetBoxCurRowFlag", each.row},
                             {"LuaClientLogin_CombatGetBoxColIndex", each.column},
                             {"LuaClientLogin_CombatGetBoxLoopIndex", each.loop}};
        services.mCalls.clear();
        Reach(DungeonStatusID::Combat_LS);
        EXPECT_EQ(Current().mLocal.m_nItemID, each.nItemID);
        EXPECT_EQ(Current().mLocal.m_nScore, each.nItemID != 0 ? 2u : 0u);
        // The name is the common start of the four functions. A given list needs one call, while
        // an empty one leads to the other three as well.
        EXPECT_EQ(services.Count("LuaClientLogin_CombatGetBox"), each.nItemID == 77 ? 1u : 4u);
    }
}

TEST_F(OnlineMatch, ReportsItsStateAtFixedTicks) {
    // 66 is no multiple of 16, but a frame still has four whole ticks, so five frames put the
    // reports at ticks 20, 40 and 60.
    PlayWithReportsEvery(5, 66);
    std::vector<std::pair<uint32_t, int>> reports;
    // Notes the tick at the moment of sending, and the low byte of the report's index.
    network.mOnSent = [&](const SentMessage& sent) { reports.emplace_back(Current().mTickCount, sent.body.at(0)); };
    PlayLive(1, 16);
    // Checked before the next match is made, since the hook stays set and would add the messages
    // of its login.
    EXPECT_THAT(reports, ElementsAre(std::pair(20u, 1), std::pair(40u, 2), std::pair(60u, 3)));

    // An interval of 0 turns the reports off.
    PlayWithReportsEvery(0);
    PlayLive(1, 16);
    EXPECT_THAT(Reports(), IsEmpty());
}

TEST_F(OnlineMatch, ReportsHeroesBallAndScore) {
    PlayWithReportsEvery(50);
    Dungeon& match = Current();
    const auto put = [](const Obj* obj, KyVector2 place, KyVector2 direction) {
        obj->mComBase->mPosition = place;
        obj->mComBase->mDirection = direction;
    };
    put(match.FindHero(1001), {15, -20}, {0, 1000});
    put(match.FindHero(1002), {-7, 8}, {-600, 800});
    put(match.mObjManager->mBallList[0], {500, 500}, {0, 1000});
    // A second ball is added because the report holds one ball: this one is expected in it, and
    // the first at 500, 500 is not.
    put(match.CreateBall({}, {}, ObjComType::Ball, 0), {4, -5}, {1000, 0});
    match.Statistics().mScore = {1, 2};
    // The heroes are reported in the order of the client's player list, so turning it round puts
    // 1002 before 1001.
    std::ranges::reverse(client.mMatchPlayers.heros);
    client.mMatchPlayers.heros.push_back(std::make_shared<SMatchHero>(SMatchHero{.nUserID = 1003}));  // has no hero
    match.OnSendDataVerify(3);
    match.mObjManager->mBallList.clear();
    match.OnSendDataVerify(4);
    // The text is joined without separators. The index 3 stands before each hero and the ball: 3,
    // 1002, -7, 8, -600, 800, then 3, 1001, 15, -20, 0, 1000, then 3, 4, -5, 1000, 0. The scores 2
    // and 1 close it, the second camp's first. Without a ball the index still stands in its place,
    // hence the 421 at the end. User 1003 has no hero and leaves no trace.
    EXPECT_THAT(Reports(), ElementsAre(Report("03000000", "31002-78-6008003100115-200100034-51000021"),
                                       Report("04000000", "41002-78-6008004100115-2001000421")));
}

}  // namespace
}  // namespace VoWorld
