/*
 * Calls the match functions of Util and ScpUtil from scripts and compares the answers with the
 * state that each test sets up. A fixture starts the client modules, logs user 100 in and gives
 * the scripts two helpers, Custom and Player. Scripts and C++ work on the same singletons, so a
 * match begun by one side can be driven or read by the other. Play moves on by hand: a test calls
 * KickOff, then Frame.
 */
#include "app/facade/custom_match.h"
#include "app/facade/facade_bench.h"
#include "app/facade/util.h"
#include "game_folder.h"
#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/result_record.h"
#include "net/links/manager.h"
#include "platform/files.h"
#include "support/match_services.h"

namespace VoWorld {
namespace {

// User 100, "Ann", is logged in.
class MatchFacade : public testing::Test {
protected:
    // The helpers are global, as a local would end with its chunk and later Run calls need them.
    // Custom takes one flag per slot: slot n gets hero 7 - n and AI n, so the first of six has
    // hero 6 and AI 1.
    MatchFacade() {
        CLT_MGR::Init(ClientMatch::Instance());
        scripts.Run(R"(
            Util.OnLoginDone(100, 'Ann')
            function Custom(sides)
                local custom, heroes = CustomDungeon(), {}
                for place, isTeam in ipairs(sides) do
                    heroes[place] = CustomDungeon.HeroData()
                    heroes[place].nHeroID, heroes[place].bIsTeam, heroes[place].HeroAiID = 7 - place, isTeam, place
                end
                custom.nDungeonID, custom.HeroDataList = 2, heroes
                return custom
            end
            function Player(id, camp)
                local player = VoNet.SMatchHero()
                player.nUserID, player.nCamp = id, camp
                return player
            end)");
    }
    // The modules are singletons and would carry the login into the next test. A test may have
    // released CLT_MGR already, so a second Release must do no harm.
    ~MatchFacade() override {
        CLT_MGR::Release();
        ClientLogin::Instance().Release();
    }

    MatchServices services;
    FacadeBench scripts;
};

TEST_F(MatchFacade, AnswersWithDefaultsOrFailsWithoutAMatch) {
    scripts.Expect({
        {"Util.IsInDungeon()", "false"},
        {"Util.GetDungeonStatusID()", "0"},
        {"Util.GetDungeonSceneID()", "0"},
        {"Util.GetScpSceneWinScore()", "0"},
        {"Util.GerCurDungeonTime()", "-1"},
        {"Util.GetObjCamp(100)", "0"},
        {"Util.IsEnemy(100)", "false"},
        {"Util.GetObjViewPos(100).x", "0"},
        {"Util.GetAllBallIDs()", "nil"},
        {"Util.GetMatchPlayer(100)", "nil"},
        {"Util.GetCurCombatInfos()", "nil"},
        {"Util.SetReplayPlaySpeed(2)", "nil"},
    });
    scripts.ExpectErrors({
        {"Util.GetFollowObjList()", "there is no match"},
        {"Util.GetMVPPlayerID()", "there is no result"},
        {"ScpUtil.GetRoleScpWithUserID(100)", "there is no player"},
    });
    CLT_MGR::Release();
    scripts.ExpectErrors({{"Util.ShowNotice()", "login module"}, {"Util.GetMatchPlayerCount()", "match module"}});
}

TEST_F(MatchFacade, ScriptsSetAndReadThePlayers) {
    scripts.Run("Util.SetMatchHeroList({Player(7, 1), Player(100, 2), Player(8, 2)}) kept = Util.GetMatchPlayer(8)");
    // kept was fetched before this call, so it reads true afterwards only if the script holds the
    // listed player itself and not a copy.
    scripts.Run("Util.SetMatchPlayerReady(8)");
    // The index counts from 0, unlike a Lua list. User 100 is in camp 2, so his group is 100 and
    // 8, without user 7 of camp 1.
    scripts.Expect({
        {"kept.bIsReady", "true"},
        {"Util.GetMatchPlayerCount()", "3"},
        {"Util.GetMatchPlayerWithIndex(0).nUserID", "7"},
        {"Each(Util.GetMyGroupMatchPlayers(), 'nUserID')", "100 8"},
    });
    scripts.ExpectErrors(
        {{"Util.GetMatchPlayerWithIndex(3)", "index 3"}, {"Util.GetMatchPlayerWithIndex(-1)", "index -1"}});

    // There is no group, and so nil instead of a list, if user 100 is not among the players or has
    // the camp 0xFFFFFFFF.
    for (const char* players : {"Player(7, 1)", "Player(100, 0xFFFFFFFF)"}) {
        scripts.Run(std::string("Util.SetMatchHeroList({") + players + "})");
        scripts.Expect({{"Util.GetMyGroupMatchPlayers()", "nil"}});
    }
}

TEST_F(MatchFacade, AScriptFillsAPlayerAndAsksForHisSkills) {
    scripts.Run(
        "hero, role, words = VoNet.SMatchHero(), ScpUtil.GetRoleData(1), {}\n"
        "for place = 1, 20 do words[place] = place end\n"
        "hero:SetHeroInfo(words)");
    scripts.Expect({
        {"hero.HeroInfo", "1 2 3 4 5 6 7 8 9 10 11 12 13 14 15 16 17 18"},
        {"#hero:SetSkillID(role)", "5"},
        {"hero:SetSkillID(role)[4] == role.nShootID", "true"},
    });
    scripts.ExpectErrors({{"hero:SetHeroInfo({1, 2})", "expected a list of 18, got one of 2"}});
}

TEST_F(MatchFacade, ACustomMatchIsPlayedFromItsFirstSlot) {
    const size_t errorsBefore = TRACE::ErrorCount();
    scripts.Run("Util.CreateLocalDungeon(Custom({false, true, true, true, false, false}))");
    EXPECT_TRUE(services.Has("OnCreateLocalDungeon"));
    // The first slot goes to the logged-in user and the rest become AI players with user IDs 1 to
    // 5. A flag of true means camp 1 and false camp 2. User 1 sits in slot 2 with hero 7 - 2 = 5,
    // hence the name of role 5.
    scripts.Expect({
        {"Each(Util.GetAllMatchPlayer(), 'nUserID')", "100 1 2 3 4 5"},
        {"Each(Util.GetAllMatchPlayer(), 'nHeroID')", "6 5 4 3 2 1"},
        {"Each(Util.GetAllMatchPlayer(), 'nCamp')", "2 1 1 1 2 2"},
        {"Each(Util.GetAllMatchPlayer(), 'nAIID')", "1 2 3 4 5 6"},
        {"Each(Util.GetAllMatchPlayer(), 'bAI')", "false true true true true true"},
        {"Each(Util.GetAllMatchPlayer(), 'nProgress')", "0 100 100 100 100 100"},
        {"Util.GetSelfMatchPlayer().szName", "Ann"},
        {"Util.GetMatchPlayer(1).szName == ScpUtil.GetRoleData(5).szName", "true"},
    });

    MatchServices::KickOff();
    EXPECT_EQ(TRACE::ErrorCount(), errorsBefore);
    scripts.Run("control = VoWorld.PlayerControl.Instance start = control.mLocalPosition");
    // User 100 is in camp 2 here: user 1 of camp 1 is an enemy, user 4 in slot 5 shares his camp,
    // and an unknown user counts as no enemy.
    scripts.Expect({
        {"Util.GetDungeonStatusID() == VoWorld.DungeonStatusID.Combat_Local", "true"},
        {"Util.GetDungeonSceneID()", "2"},
        {"Util.GerCurDungeonTime() == ScpUtil.GetDungeonInfo(3).nDungeonTime", "true"},
        {"Util.GetScpSceneWinScore() == ScpUtil.GetDungeonInfo(3).nWinScore", "true"},
        {"Util.GetObjCamp(1)", "1"},
        {"Util.IsEnemy(1)", "true"},
        {"Util.IsEnemy(4)", "false"},
        {"Util.IsEnemy(999)", "false"},
        {"control.mLocalTeam == VoWorld.TeamType.Away", "true"},
        {"control:GetSkillRangeInfo(VoWorld.SkillType.Attack).nNormalRange > 0", "true"},
        {"control:Move({x = 1, y = 0, z = 0})", "true"},
    });
    for (int frame = 0; frame < 20; ++frame)
        MatchServices::Frame();
    // Move was given x = 1, yet x must fall, because directions are turned round for the Away
    // team. Max reads as the number 5 but is no valid argument, as it marks the end of the skill
    // types.
    scripts.Expect({{"control.mLocalPosition.x < start.x", "true"}, {"VoWorld.SkillType.Max", "5"}});
    scripts.ExpectErrors(
        {{"control:GetSkillRangeInfo(VoWorld.SkillType.Max)", "expected a value of VoWorld.SkillType"}});
}

TEST_F(MatchFacade, ACustomMatchOfFewerThanSixIsRefusedButAnnounced) {
    // Clears the user ID that the singleton may still hold, so the 100 read below can come from
    // nothing but the refused call.
    PlayerControl::Instance().SetLocalUserID(0, false, false, false);
    scripts.Run("Util.CreateLocalDungeon(Custom({true, true, true, false, false}))");
    EXPECT_FALSE(VoApp::Util::IsInDungeon());
    EXPECT_TRUE(services.Has("OnCreateLocalDungeon"));
    EXPECT_EQ(PlayerControl::Instance().mLocalID, 100u);
}

TEST_F(MatchFacade, StartsAPracticeMatchOnAPitchOfTheTables) {
    scripts.Run(
        "local offered = ScpUtil.GetLocalDungeonSceneNodes()[1]\n"
        "node = VoScheme.SScpGameSceneNode()\n"
        "node.nGamePlayID, node.nSceneID = offered.nGamePlayID, offered.nSceneID\n"
        "Util.CreateLocalDungeonWithHero(2, 5, VoWorld.PlayModel.Local, VoWorld.VersusType._2VS2, nil, {13001}, true, "
        "node)");
    // A 2VS2 match has four players, and all of them get the hero asked for. HeroPubProp counts
    // from 0 and Lua lists from 1, hence Level + 1.
    scripts.Expect({
        {"Util.GetDungeonSceneID() == node.nSceneID", "true"},
        {"Each(Util.GetAllMatchPlayer(), 'nHeroID')", "2 2 2 2"},
        {"Util.GetSelfMatchPlayer().nHeadID", "5"},
        {"Util.GetSelfMatchPlayer().HeroInfo[HeroPubProp.Level + 1]", "1"},
        {"Util.GetSelfMatchPlayer().ChipAry", "13001"},
    });
}

TEST_F(MatchFacade, SetsTheSpeedOfAReplay) {
    DungeonManager::Instance().CreateDungeonReplay(ReadWholeFile(RecordedMatch()).value());
    scripts.Run("Util.SetReplayPlaySpeed(2)");
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 2);
    scripts.Run("Util.ExitReplay()");
    scripts.Expect({{"Util.IsInDungeon()", "false"}});
}

TEST_F(MatchFacade, APlayersResultOutlivesTheLogout) {
    ClientMatch::Instance().SaveCombatInfos(std::make_shared<CombatRecord>(
        CombatRecord{.m_AllPlayerDungeonInfos = {{.nUserID = 7, .nTopIndex = 2},
                                                 {.nUserID = 8, .szName = "Bob", .mStatisticsList = {{8, 3}}}},
                     .nMVPPlayerID = 8,
                     .nSelfScore = 3,
                     .nEnemyScore = 1}));
    // The index is matched with nTopIndex, not with the place in the list: user 7 is found under
    // 2, and nobody has 1. The pair {8, 3} is a count of 3 for statistic 8, which is Score; a
    // statistic without an entry counts 0.
    scripts.Expect({
        {"Util.GetPraisePlyerWithIndex(2).nUserID", "7"},
        {"Util.GetPraisePlyerWithIndex(1)", "nil"},
        {"Util.GetCurCombatSelfScore() - Util.GetCurCombatEnemyScore()", "2"},
        {"Util.GetCurCombatInfos():GetStatisticsCount(8, EStatisticsType.Score)", "3"},
        {"Util.GetCurCombatInfos():GetStatisticsCount(8, 19)", "0"},
        {"Each(Util.GetCurCombatInfos():GetAllPlayerInfo(), 'nUserID')", "7 8"},
    });
    services.mNetwork.Open(NetClientID::Base);
    scripts.Run("best = Util.GetCombatMVPPlayer() Util.OnLogout()");
    // Collecting after the logout frees what nobody holds any more, so best must keep its player
    // alive by itself.
    scripts.state.CollectGarbage();
    EXPECT_FALSE(services.mNetwork[NetClientID::Base].isOpen);
    scripts.Expect({{"Util.GetCurCombatInfos()", "nil"}, {"best.szName", "Bob"}});
}

TEST_F(MatchFacade, VideosAreNamedByDecimalTexts) {
    // A Lua number is a double and exact only up to 2^53, so a 64-bit ID such as UINT64_MAX
    // travels as decimal text. A nil ID is sent as 0.
    const auto video =
        std::make_shared<SCombatVideo>(SCombatVideo{.nDungeonID = UINT64_MAX, .Users = {{.szName = "Bob"}}});
    ClientMatch::Instance().AddCombatVideo(video, true);
    services.mNetwork.Open(NetClientID::Base);
    scripts.Run("video = Util.GetPublicCombatVideoWithIndex(0) Util.WatchTV(video.DungeonID) Util.WatchTV(nil)");
    EXPECT_THAT(services.mNetwork.Bodies(MSGID::Clt_V_GMVideo),
                testing::ElementsAre(Body(UINT64_MAX), Body(uint64_t{0})));
    scripts.Expect({{"video.Users[1].szName", "Bob"}, {"Util.GetPublicCombatVideoWithIndex(1)", "nil"}});
    scripts.ExpectErrors(
        {{"Util.PlayCombatRecord('../1')", "../1"}, {"Util.WatchTV('18446744073709551616')", "18446744073709551616"}});
}

TEST_F(MatchFacade, TellsTheRoundTripOfEitherLink) {
    // false reads the second entry and true the third. 0xFFFFFFFD is -3 as a signed 32-bit number,
    // and the script gets 3, its size without the sign.
    NetClientManager::Instance().mRTT = {1, 20, 0xFFFFFFFD};
    scripts.Expect({{"Util.GetNetRtt(false)", "20"}, {"Util.GetNetRtt(true)", "3"}});
    NetClientManager::Instance().mRTT = {};
}

TEST_F(MatchFacade, EventsCarryTheirRecordsToScripts) {
    // tostring is needed since the target -1 arrives as nil, which Lua cannot join to a text.
    scripts.Run(R"(
        seen = {}
        local function Note(id, type, describe)
            Util.AddEvent(id, type, 0, function(_, _, _, context) table.insert(seen, describe(context)) return true end)
        end
        Note(VoEventID.ObjView, VoEventType.WayPoint, function(c) return tostring(c.bShow) .. tostring(c.nTargetID) end)
        Note(VoEventID.Broadcast, BroadcastOptionType.Face, function(c) return c.nUserID .. ':' .. c.nData1 end)
        Note(200, 201, function(c) return ScpUtil.GetCombatTipsScp(c)[1].sContext end)

        Util.ShowWaypoint(true, 0)
        Util.ShowWaypoint(false, -1)
        Util.BroadcastCombatEmojiWithAI(4, 9)
        local ready = SStatisticsEventArgsContext()
        ready.mType = EStatisticsType.Ready
        Util.FireEvent(200, 201, 5, ready, true)
        Util.FireEvent(200, 201, 5, ready, false))");
    MatchServices::Frame();
    scripts.Expect({{"seen", "true0 falsenil 4:9 tip_ready"}});
}

}  // namespace
}  // namespace VoWorld
