// Recorded matches, played again.

#include "match/modes/replay.h"

#include <gmock/gmock.h>

#include "match/modes/local_match.h"
#include "match/modes/record_file.h"
#include "match/online/match_client.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/object/registry.h"

namespace VoWorld {
namespace {

using testing::HasSubstr;

// A record is text: the header of a match, then its frames line by line. The tests take the header
// from a practice match, release that match, add frames and play the result through Start.
class Replay : public testing::Test {
protected:
    Dungeon& Match() { return *manager.mCurDungeon; }
    // Returns a replay that is already running. It uses EXPECT because gtest's ASSERT macros only
    // work in functions that return void.
    DungeonReplay& Start(const std::string& record) {
        manager.CreateDungeonReplay(record);
        services.StartLoad();
        EXPECT_TRUE(services.Reaches(DungeonStatusID::Combat_Replay));
        return static_cast<DungeonReplay&>(Match());
    }
    // One tick adds 16 to the counter, so a frame of 0.064 s gives 64 / 16 = 4 ticks at normal
    // speed.
    uint32_t Ticks() { return Match().mBulletTimeCD / 16; }

    // The players of the current match, without a frame.
    std::string Header() {
        SCRDungeon dungeon{Match().mPlayModel, Match().mVersusType, Match().mGamePlayID, 1, 64, 16, {}};
        for (const auto& hero : ClientMatch::Instance().mMatchPlayers.heros)
            dungeon.heros.push_back({.nUserID = hero->nUserID,
                                     .nCamp = hero->nCamp,
                                     .bAI = hero->bAI,
                                     .nAIID = hero->nAIID,
                                     .HeroInfo = {hero->HeroInfo.begin(), hero->HeroInfo.end()},
                                     .ChipInfo = hero->ChipAry});
        std::string text;
        dungeon.GetString(text);
        return text;
    }

    MatchServices services;
    DungeonManager& manager = DungeonManager::Instance();
};

TEST_F(Replay, IsTheMatchThatWasPlayed) {
    services.Practice(VersusType::_2VS2);
    services.StartLoad();
    ASSERT_TRUE(services.Reaches(DungeonStatusID::Combat_Local));
    std::string record = Header();
    std::vector<uint64_t> played;
    // Each input goes both into the record and into the live match before the frame runs, so both
    // see it at the same point. Frames in the record count from 1, hence frame + 1.
    for (uint32_t frame = 0; frame < 300; ++frame) {
        std::vector<LSOpData> inputs;
        if (frame % 10 == 0) inputs.push_back(LSOpDataUserMove{100, frame % 20 == 0 ? 1000 : -600, 400});
        if (frame % 23 == 22) inputs.push_back(LSOpDataUserSkill{100, SkillType::Attack, 1000, 0, 0, 100});
        LockStepServerFrame{frame + 1, inputs}.GetString(record);
        for (const LSOpData& input : inputs)
            static_cast<DungeonLocal&>(Match()).AddFrame(input);
        services.Frame(0.064);
        played.push_back(Match().StateSum());
    }
    // The live match has to go before the replay is made, as the manager holds one current match.
    // Only the sums in played outlive it.
    manager.Release();

    Start(record);
    for (size_t frame = 0; frame < played.size(); ++frame) {
        services.Frame(0.064);
        // ASSERT stops at the first frame that differs, which is the one to look into.
        ASSERT_EQ(Match().StateSum(), played[frame]) << "frame " << frame;
    }
}

TEST_F(Replay, RunsAsFastAsToldAndEndsWithItsRecord) {
    services.Practice(VersusType::_1VS1);
    std::string record = Header();
    manager.Release();
    services.mCalls.clear();
    // Ten frames without input, at 4 ticks each, make a record of 40 ticks.
    for (int i = 1; i <= 10; ++i)
        record += std::to_string(i) + '\n';

    DungeonReplay& match = Start(record);
    EXPECT_EQ(match.mDungeonCombatType, DungeonCombatType::Replay);
    services.Frame(0.064);
    EXPECT_EQ(Ticks(), 4u);
    match.SetReplayScale(2);
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 2);
    // At scale 2 the same 0.064 s gives 8 ticks, so 4 becomes 12.
    services.Frame(0.064);
    EXPECT_EQ(Ticks(), 12u);
    manager.OnPause(true);
    services.Frame(0.064);
    EXPECT_EQ(Ticks(), 12u);
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 0);
    manager.OnPause(false);
    // A frame of no length lets the resumed match set its scale again without playing a tick. The
    // scale is the 2 from before the pause.
    services.Frame(0);
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 2);
    match.SetReplayScale(-1);
    services.Frame(0.064);
    EXPECT_EQ(Ticks(), 12u);
    match.SetReplayScale(4);
    // Although the scale is 4, a frame of 600 s adds just 3 ticks, from 12 to 15.
    services.Frame(600);
    EXPECT_EQ(Ticks(), 15u) << "a halted process is a pause";
    // One second at scale 4 would be 4000 / 16 = 250 ticks, but the record has only 25 left, so
    // the count stops at 40.
    services.Frame(1);
    EXPECT_EQ(Ticks(), 40u);
    EXPECT_TRUE(services.Reaches(DungeonStatusID::CombatEnd));

    manager.ExitReplay();
    EXPECT_EQ(LockStepMgr::Instance().EngineTimeScale(), 1);
}

TEST_F(Replay, KeepsTheBallOnThePitchAfterAPassWithAHugeAim) {
    services.HaltComputerHeroes();
    services.Practice(VersusType::_1VS1);
    const std::string record = Header() + "0\n";
    manager.Release();
    // 2000000000 still fits a signed 32-bit integer, whose maximum is 2147483647, but twice that
    // value doesn't. Each pass gets a new match from the same record.
    for (const LSOpData pass : {LSOpDataUserSkill{100, SkillType::Shoot, -995000, 7996000, -91000, 100},
                                LSOpDataUserSkill{100, SkillType::Shoot, 2000000000, 5000, 2000000000, 0}}) {
        DungeonReplay& match = Start(record);
        const Obj& ball = *match.mObjManager->mBallList.at(0);
        // The record holds a single frame, so the test appends one frame with one input before it
        // renders each 64 ms.
        const auto play = [&](const LSOpData& input) {
            match.mLSFrameList.push_back({0, {input}});
            services.Frame(0.064);  // throws when the ball has left the pitch
        };
        for (int frame = 0; frame < 300 && !ball.mComBall->mHolder; ++frame)
            play(LSOpDataUserMove{100, 1000, 0});
        ASSERT_TRUE(ball.mComBall->mHolder);
        play(pass);
        // These 50 frames give the ball 3.2 s to travel, and the check for leaving the pitch can
        // throw in each of them.
        for (int frame = 0; frame < 50; ++frame)
            play(LSOpDataUserStopMove{100});
        EXPECT_FALSE(ball.mComBall->mHolder);
        manager.ExitReplay();
    }
}

TEST_F(Replay, NeedsAWholeRecord) {
    LogCapture log;
    manager.CreateDungeonReplay("1:1:1:1\n");
    EXPECT_FALSE(manager.mCurDungeon);
    EXPECT_THAT(log.Text(), HasSubstr("DungeonManager::CreateDungeonReplay Create return false ..."));
}

}  // namespace
}  // namespace VoWorld
