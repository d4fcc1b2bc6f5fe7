// Matches from their creation to their release.

#include "match/manager.h"

#include <gmock/gmock.h>

#include "game_folder.h"
#include "match/modes/local_match.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/result_record.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/object/registry.h"

namespace VoWorld {
namespace {

using testing::Contains;
using testing::HasSubstr;

// Takes matches through their whole life: creation, loading, play, pause, end and release, with
// the refusals on the way. The tests start practice matches through MatchServices, push time
// forward with Frame and watch the one current match in DungeonManager. Much of the state sits in
// singletons that outlive a match, so several tests check what is left behind for the next one.
// Match() needs a current match and one that is a DungeonLocal, since its cast is unchecked.
class Manager : public testing::Test {
protected:
    DungeonLocal& Match() { return static_cast<DungeonLocal&>(*manager.mCurDungeon); }

    // Plays a practice match, from the kick-off to the server's decision, and hands back the digest of each tick.
    std::vector<uint64_t> Play(VersusType nVersusType, int frames) {
        services.Practice(nVersusType);
        services.KickOff();
        std::vector<uint64_t> digests;
        for (int i = 0; i < frames; ++i) {
            // The direction changes every 40 frames: (600, -800), (-600, 800), (600, 800), (-600,
            // -800) and so on. Each has the length 1000. The inputs depend on the frame number
            // alone, so two plays get the same ones.
            if (i % 40 == 0)
                Match().AddFrame(LSOpDataUserMove{100, i % 80 == 0 ? 600 : -600, i % 120 == 0 ? -800 : 800});
            // At frames 89, 179 and so on, away from the changes of direction.
            if (i % 90 == 89) Match().AddFrame(LSOpDataUserSkill{100, SkillType::Attack, 1000, 0, 0, 100});
            services.Frame();
            // Taken after each frame, so that a difference shows up where it begins and not just
            // in the final state.
            digests.push_back(Match().StateSum());
        }
        Match().AddFrame(LSOpDataWin{1});
        EXPECT_TRUE(services.Reaches(DungeonStatusID::CombatEnd));
        manager.Release();
        services.Frame();
        EXPECT_EQ(manager.mCurDungeon, nullptr);
        return digests;
    }

    MatchServices services;
    DungeonManager& manager = DungeonManager::Instance();
};

TEST_F(Manager, PlaysEqualMatchesOneAfterTheOther) {
    // The match in between is broken off at a different stage each time: while loading, in play
    // and after its end.
    for (const auto& [nVersusType, lastStatus] : {std::pair{VersusType::_1VS1, DungeonStatusID::LoadScene},
                                                  std::pair{VersusType::_2VS2, DungeonStatusID::Combat_Local},
                                                  std::pair{VersusType::_3VS3, DungeonStatusID::CombatEnd}}) {
        const std::vector<uint64_t> first = Play(nVersusType, 600);
        services.Practice(VersusType::_2VS2, 2);
        services.StartLoad();
        // Queued before the match has loaded, so in the first round the match is released early
        // with this input already handed over. It must not end the next match.
        Match().AddFrame(LSOpDataWin{1});
        EXPECT_TRUE(services.Reaches(lastStatus));
        services.Frame(1);
        manager.Release();
        // Equal digests for all 600 frames mean that neither the first match nor the broken-off
        // one left anything that changes the play.
        EXPECT_EQ(Play(nVersusType, 600), first) << "after one that was broken off";
    }
}

TEST_F(Manager, LetsAMatchEndItselfInsideATick) {
    struct Leaver : IEventSink {
        bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override {
            // Runs while the tick that raised the event is still on the stack, so the match must
            // not be destroyed under its callers.
            DungeonManager::Instance().Release();
            return true;
        }
    } leaver;
    services.Practice(VersusType::_1VS1);
    // Between Practice and KickOff: the event engine belongs to the match, and the event comes
    // only once play begins.
    Match().mEventEngine->Subscribe(&leaver, VoEventID::Combat, VoEventType::CombatPlaying, 0);
    services.KickOff();
    // Half a second is time for about 31 ticks, so many would still be due after the one that ends
    // the match.
    services.Frame(0.5);
    EXPECT_EQ(manager.mCurDungeon, nullptr);
    EXPECT_TRUE(services.Practice(VersusType::_1VS1));
}

TEST_F(Manager, TellsTheScriptsOfTheEndWhileTheyCanStillAsk) {
    services.Practice(VersusType::_1VS1);
    services.KickOff();
    // Drops the calls made so far, so that the count below covers the release alone.
    services.mCalls.clear();
    services.mNetwork.Open(NetClientID::Combat);
    services.mOnScript = [this](std::string_view function) {
        if (function != "OnCombatStateExit") return;
        EXPECT_EQ(PlayerControl::Instance().mLocal().mLocalTeam, TeamType::Home);
        // A release from inside the release must not start over: the script would be called a
        // second time, and the count below would not be 1.
        manager.Release();
        // Until the script returns, the old match is still the current one, so Practice hands it
        // back with its ball instead of making a new one.
        EXPECT_FALSE(services.Practice(VersusType::_1VS1)->mObjManager->mBallList.empty()) << "the old one still";
    };
    manager.Release();
    EXPECT_EQ(services.Count("OnCombatStateExit"), 1u);
    EXPECT_FALSE(services.mNetwork[NetClientID::Combat].isOpen);
    EXPECT_EQ(manager.mCurDungeon, nullptr);
}

TEST_F(Manager, SharesOutTheHeroes) {
    services.Practice(VersusType::_3VS3);
    std::string camps;
    for (const auto& hero : ClientMatch::Instance().mMatchPlayers.heros)
        camps += std::to_string(hero->nUserID) + (hero->bAI ? "AI" : "") + ":" + std::to_string(hero->nCamp) + " ";
    // The user comes first, and computer heroes numbered from 1 fill the places: three in camp 1,
    // then three in camp 2.
    EXPECT_EQ(camps, "100:1 1AI:1 2AI:1 3AI:2 4AI:2 5AI:2 ");
    EXPECT_THAT(services.mCalls, Contains("MatchPlayers"));
}

TEST_F(Manager, ForgetsTheLastResult) {
    ClientMatch::Instance().mCurCombatRecord = std::make_shared<CombatRecord>();
    services.Practice(VersusType::_1VS1);
    EXPECT_EQ(ClientMatch::Instance().mCurCombatRecord, nullptr);
}

TEST_F(Manager, PlaysOneMatchAtATime) {
    Dungeon* first = services.Practice(VersusType::_1VS1);
    LogCapture log;
    // The request for a second match is answered with the running one, whatever mode it asks for.
    EXPECT_EQ(services.Practice(VersusType::_2VS2), first);
    EXPECT_THAT(log.Text(), HasSubstr("DungeonManager::CreateDungeonLocalWitHero 创建了重复的战斗！！！！"));
    EXPECT_TRUE(services.bInCombat);
    manager.Release();
    EXPECT_FALSE(services.bInCombat);
    // Opened after the match is gone, to show that a release without a match leaves the connection
    // alone.
    services.mNetwork.Open(NetClientID::Combat);
    manager.Release();
    EXPECT_TRUE(services.mNetwork[NetClientID::Combat].isOpen) << "without a match there is nothing to release";
}

TEST_F(Manager, RefusesAPracticeMatchThatLacksSomething) {
    const SScpGameSceneNode scene{.nGamePlayID = 1, .nSceneID = 1};
    const SScpGameSceneNode noScene{.nGamePlayID = 1, .nSceneID = 99};
    const SLocalHero bruno{.nHeroID = 1};
    const SLocalHero tooFewWords{.nHeroID = 1, .nProp = {1, 2, 3}};
    const SLocalHero nobody{.nHeroID = 77};
    const auto isRefused = [this](const SLocalHero& player, VersusType nVersusType, const SScpGameSceneNode* node) {
        LogCapture log;
        manager.CreateDungeonLocalWithHero(player, PlayModel::Local, nVersusType, false, node);
        // Both must hold: no match was made, and the log names the reason's origin. The text is a
        // common beginning, so it also matches longer function names.
        return !manager.mCurDungeon && log.Text().find("DungeonManager::CreateDungeonLocal") != std::string::npos;
    };
    EXPECT_TRUE(isRefused(bruno, VersusType::_1VS1, nullptr));
    EXPECT_TRUE(isRefused(bruno, VersusType::_1VS1, &noScene));
    EXPECT_TRUE(isRefused(bruno, VersusType::None, &scene));
    EXPECT_TRUE(isRefused(tooFewWords, VersusType::_1VS1, &scene));
    EXPECT_TRUE(isRefused(nobody, VersusType::_1VS1, &scene));
    // Has to stay last: it leaves a match behind, after which isRefused would be false for any
    // arguments.
    EXPECT_FALSE(isRefused(bruno, VersusType::_3VS3, &scene)) << "there are just enough heroes";
}

TEST(ManagerHeroes, MustBeEnoughForAllPlaces) {
    // Leaves at most the heroes 1 to 5. A 3VS3 match needs six and fails, a 2VS2 match needs four
    // and works, even right after the failure.
    std::vector<std::string> withheld;
    for (const uint32_t nID : HeroIDs())
        if (nID > 5) withheld.push_back(Format("Role nID={0} bInvalid=True", nID));
    // Built here and not by the fixture, since the withheld heroes must be known when the tables
    // are loaded.
    MatchServices services(withheld);
    EXPECT_FALSE(services.Practice(VersusType::_3VS3));
    EXPECT_TRUE(services.Practice(VersusType::_2VS2));
}

TEST_F(Manager, CapsTheTimeOfAPause) {
    services.Practice(VersusType::_1VS1);
    manager.OnPause(true);
    services.StartLoad();
    ASSERT_TRUE(services.Reaches(DungeonStatusID::Combat_Local));
    const auto ticksOf = [this](double seconds) {
        const uint32_t before = Match().mBulletTimeCD;
        services.Frame(seconds);
        // The counter grows by 16 with each tick, so the difference divided by 16 is the number of
        // ticks.
        return (Match().mBulletTimeCD - before) / 16;
    };
    EXPECT_EQ(ticksOf(0.5), 0u) << "a hidden window still has frames";
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 0);
    manager.OnPause(false);
    // Uses up the first frame after the pause, whose time is capped. Without it the next half
    // second would give 3 ticks, as it does further down, and not 31.
    services.Frame();
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 1);
    EXPECT_EQ(ticksOf(0.5), 31u);
    manager.OnPause(true);
    manager.OnPause(false);
    // 500 ms would be 31 ticks; after a pause a frame brings just 3, however long it took.
    EXPECT_EQ(ticksOf(0.5), 3u);
    EXPECT_EQ(ticksOf(600), 3u) << "of a process that was halted and not told";
}

}  // namespace
}  // namespace VoWorld
