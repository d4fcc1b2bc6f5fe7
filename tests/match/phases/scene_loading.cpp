// Loading: its stages, and that each of them ends.

#include "match/phases/scene_loading.h"

#include <gmock/gmock.h>

#include "base/packet.h"
#include "base/settings.h"
#include "match/network_match.h"
#include "scheme/play/behaviour_tree.h"

namespace VoWorld {
namespace {

using testing::Contains;
using testing::ElementsAre;
using testing::Not;

// Runs the loading of matches and checks what it loads, what it reports and that it comes to an
// end whatever is missing. Load plays a network match for a hundred frames and turns its progress
// messages into a list of stages, which the first two tests compare. The others use local matches,
// where the calls recorded by the services, the match clock or the status show how far loading has
// come. Resources, tables and the behaviour tree centre are prepared before loading starts, since
// it is then that they are used.
struct Stage {
    int stage = 0;
    int percent = 0;
    uint32_t time = 0;
};

// What the battle server is told of a whole loading.
std::vector<Stage> Load(MatchServices& services, NetworkMatch& match) {
    match.GoTo(DungeonStatusID::LoadScene, services);
    for (int i = 0; i < 100; ++i)
        services.Frame();
    std::vector<Stage> stages;
    for (const auto& message : services.mNetwork.Bodies(MSGID::Clt_B_LoadProgress)) {
        uint8_t percent = 0;
        uint8_t stage = 0;
        uint32_t time = 0;
        PacketIn body(message);
        // The body is percent, stage and time, 1 + 1 + 4 bytes, and nothing may be left over. The
        // order differs from that of the members of Stage.
        EXPECT_TRUE(body.Read(percent) && body.Read(stage) && body.Read(time) && body.IsReadDone());
        stages.push_back({stage, percent, time});
    }
    return stages;
}

TEST(SceneLoading, TellsTheBattleServerOfEachStage) {
    MatchServices services;
    NetworkMatch& match = NetworkMatch::Start(services);
    std::vector<std::pair<int, int>> told;
    for (const Stage& each : Load(services, match))
        told.emplace_back(each.stage, each.percent);
    using P = std::pair<int, int>;
    // The percentage is the stage's share of 18, rounded down: stage 5 gives 500 / 18 = 27, stage
    // 11 gives 1100 / 18 = 61. Stages that have nothing to do aren't reported, here 4 and 6 to 10.
    EXPECT_THAT(told, ElementsAre(P{1, 5}, P{2, 11}, P{3, 16}, P{5, 27}, P{11, 61}, P{12, 66}, P{13, 72}, P{14, 77},
                                  P{15, 83}, P{16, 88}, P{17, 94}, P{18, 100}));
    EXPECT_EQ(match.mCurStatus->mID(), DungeonStatusID::LoadScene) << "until all players are ready";
}

TEST(SceneLoading, PausesAfterEachBehaviourTree) {
    // Claims to have a tree for any ID but builds none, so loading goes through its behaviour
    // stages without real trees.
    struct Trees : IBTCenter {
        void Create() override {}
        bool HasBT(uint32_t) const override { return true; }
        std::shared_ptr<IBTNode> CreateRootNode(uint32_t, BTNodeType) override { return nullptr; }
        IBTNode* AddNode(IBTNode&, uint32_t, BTNodeType, SBTNodeInit&) override { return nullptr; }
    } trees;
    MatchServices services;
    // The centre is held as a plain pointer to a local object, so it has to be reset below before
    // the test returns.
    SchemeManager::Instance().mBTCenter = &trees;
    NetworkMatch& match = NetworkMatch::Start(services);
    ClientMatch::Instance().mMatchPlayers.heros[1]->nAIID = 6;
    std::vector<int> stages;
    uint32_t time = 0;
    for (const Stage& each : Load(services, match)) {
        // Stages 5 to 11 are the ones that the trees can stretch. The 6, which the test above
        // doesn't see, appears because there are trees to load, and the pauses show in the sum of
        // the times.
        if (each.stage < 5 || each.stage > 11) continue;
        stages.push_back(each.stage);
        time += each.time;
    }
    SchemeManager::Instance().mBTCenter = nullptr;
    EXPECT_THAT(stages, ElementsAre(5, 6, 11));
    EXPECT_NEAR(time, 400, 50);
}

TEST(SceneLoading, LoadsEachThingOnce) {
    MatchServices services{{"PreLoadRes nID=1 nInfoIDs=1;11", "HeroSkin nID=100 nMaterialID=20100;20150"}};
    services.Practice(VersusType::_2VS2);
    services.KickOff();
    std::erase_if(services.mCalls, [](const std::string& call) { return !call.starts_with("Load"); });
    // Four heroes play, yet nothing is loaded twice. ElementsAre also fixes the order: the scene
    // first, then the music.
    EXPECT_THAT(services.mCalls,
                ElementsAre("LoadScene 50001", "Load 10003", "Load 40100", "Load 20100", "Load 20150", "Load 40030",
                            "Load 40031", "Load 61001", "Load 61051", "Load 61011", "Load 61061"));
}

TEST(SceneLoading, EndsWhateverIsMissing) {
    // Builds a list of 128 materials, 20100 to 20227.
    std::string manyMaterials = "HeroSkin nID=100 nMaterialID=20100";
    for (int i = 1; i < 128; ++i)
        manyMaterials += ";" + std::to_string(20100 + i);
    // The rows change the tables, while unknown and broken are resource IDs that the services are
    // to refuse or to fail on.
    struct Case {
        const char* what;
        std::vector<std::string> rows;
        std::set<uint32_t> unknown;
        std::set<uint32_t> broken;
    };
    for (const Case& each : {
             Case{"scene and music", {}, {}, {50001, 10003}},
             Case{"no music", {"Scene nID=1 nBGMResID=0"}, {}, {}},
             Case{"model unknown", {}, {40100}, {}},
             Case{"model broken", {}, {}, {40100}},
             Case{"materials", {"HeroSkin nID=100 nMaterialID=0;20150;20100"}, {20100}, {20150}},
             Case{"256 materials", {manyMaterials}, {}, {}},
             Case{"ball, goals, goalies", {}, {40020, 40010}, {40001, 40021}},
             Case{"nothing to show", {"Scene nID=1 nBallResID=0 nGoalieResID=0"}, {}, {}},
             Case{"pick-ups of a scene skill", {}, {40030}, {40031}},
             Case{"effects", {}, {61001}, {61051}},
             Case{"no behaviour", {"Role nID=1 nAIID="}, {}, {}},
             Case{"unknown behaviour", {"Role nID=1 nAIID=77"}, {}, {}},
             Case{"unknown skin", {"Role nID=1 nDefaultSkinItemID=77"}, {}, {}},
             Case{"no goals", {"Scene nID=1 nGoals="}, {}, {}},
             Case{"a goal and an object that are wrong", {"Scene nID=1 nGoals=1001;77 nSceneObjects=78"}, {}, {}},
         }) {
        MatchServices services(each.rows);
        // Has to be set before KickOff, which plays through the loading.
        services.mUnknown = each.unknown;
        services.mBroken = each.broken;
        services.Practice(VersusType::_1VS1);
        services.KickOff();
        // The clock moves only in play, so any time on it proves that loading has ended.
        EXPECT_GT(DungeonManager::Instance().mCurDungeon->nCurTime, 0u) << each.what;
    }
}

TEST(SceneLoading, TakesAFrameWhereNobodyWatches) {
    MatchServices services;
    // Both may be null. Loading then has nothing to wait for, and even with the players of a 3VS3
    // match local combat is reached three frames after StartLoad.
    DungeonManager::Instance().mSceneView = nullptr;
    DungeonManager::Instance().mResources = nullptr;
    SchemeManager::Instance().mBTCenter = nullptr;  // behaviour trees take frames of their own
    const Dungeon& match = *services.Practice(VersusType::_3VS3, 2);
    services.StartLoad();
    services.Frame();
    services.Frame();
    services.Frame();
    EXPECT_EQ(match.mCurStatus->mID(), DungeonStatusID::Combat_Local);
}

TEST(SceneLoading, LoadsSimplerEffectsForSlowDevices) {
    MatchServices services;
    GlobalConfig::Instance().FXQualityGood = false;
    services.Practice(VersusType::_1VS1);
    services.KickOff();
    // The settings are global and would otherwise stay as they are for the tests that follow.
    GlobalConfig::Instance().Release();
    // 60120 is loaded in place of 61003. An effect without a simpler form, such as 61001, is
    // loaded as it is.
    EXPECT_THAT(services.mCalls, Contains("Load 60120"));
    EXPECT_THAT(services.mCalls, Not(Contains("Load 61003")));
    EXPECT_THAT(services.mCalls, Contains("Load 61001")) << "there is no simpler one";
}

TEST(SceneLoading, StaysALittleLongerInTheTutorial) {
    struct Tutorial : Dungeon {
        Tutorial() : Dungeon(DungeonCombatType::Guide) { AddStatus<DungeonStatusLoadScene_Guide>(); }
    };
    MatchServices services;
    // Needed for the players it enters, whose progress is read below. Its match is released at
    // once and replaced by the tutorial.
    services.Practice(VersusType::_1VS1);
    DungeonManager::Instance().Release();
    DungeonManager::Instance().mCurDungeon = std::make_unique<Tutorial>();
    Dungeon& match = *DungeonManager::Instance().mCurDungeon;
    match.Create({.nGamePlayID = 1, .nSceneID = 1});
    match.mNextStatusID = DungeonStatusID::LoadScene;
    while (ClientMatch::Instance().mMatchPlayers.heros[0]->nProgress < 100)
        services.Frame();
    // The wait counts from the moment the progress reaches 100. After 1.9 s the next status is
    // unchanged, after 1.9 + 0.2 = 2.1 s it is combat, so the limit lies between the two.
    services.Frame(1.9);
    EXPECT_EQ(match.mNextStatusID, DungeonStatusID::LoadScene);
    services.Frame(0.2);
    EXPECT_EQ(match.mNextStatusID, DungeonStatusID::Combat_Guide);
}

}  // namespace
}  // namespace VoWorld
