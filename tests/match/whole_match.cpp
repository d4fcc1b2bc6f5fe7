// Whole matches, from the loading to the end, played by the controls.

#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "game_folder.h"
#include "match/online/match_client.h"
#include "match/player_control.h"
#include "match/result/result_record.h"
#include "match/result/scoring.h"
#include "scheme/play/scenes.h"
#include "support/computer_match.h"
#include "support/match_bench.h"
#include "support/match_services.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"
#include "world/pitch/path_finding.h"

namespace VoWorld {
namespace {

// What is left of a match once its dungeon is gone. The digests hold one state sum for each frame
// of play, so equal lists mean that two matches ran alike from frame to frame.
struct Played {
    std::vector<TeamType> goals;
    std::array<uint16_t, TeamType::Max> score{};
    uint16_t nWinScore = 0;
    uint32_t time = 0;
    std::vector<uint64_t> digests;
};

// The player runs for the ball, takes it before the goal and shoots past the goalie, sooner or later. All others stand
// aside, and leave alone a ball that bounces their way.
void Control(const Dungeon& match) {
    PlayerControl& player = PlayerControl::Instance();
    const Obj& hero = *player.mControlled();
    // Flags are counted, so adding one in each frame would pile it up; it is only given to those
    // who don't have it at the moment.
    for (const Obj* other : match.Heroes())
        if (other != &hero && !other->mComProp->HasFlag(ObjFlagID::CantHoldBall))
            other->mComProp->AddFlag(ObjFlagID::CantHoldBall);
    const KyVector2 own = hero.mComBase->mPosition;
    // Without the ball he runs to the ball, with it to the goal he attacks.
    KyVector2 target = match.mObjManager->mBallList[0]->mComBase->mPosition;
    if (player.HoldBoll()) {
        target = match.mGroundManager->GetGoal(player.mLocal().mLocalCamp, own, true)->mPosition;
        // The aim moves by one step each second, from -2000 to 2000 beside the middle: at 7300 the
        // rest of 7 / 5 is 2 and he aims straight, at 10000 it is 0 and he aims 2000 to one side.
        // The cast comes before the subtraction, which would wrap around below 0 in unsigned
        // numbers. The clock of the match is used and not chance, so that a second match repeats
        // the first.
        target.z += (static_cast<int32_t>(match.nCurTime / 1000 % 5) - 2) * 1000;
        Vector3 way = G::JV2V(G::GetDir(own, target));
        // A direction on the ground leaves y free, and here it carries the distance to the target.
        way.y = G::Int2Float(G::Distance(own, target));
        // He shoots only from less than 12 away. If the skill isn't accepted he keeps running and
        // tries again in the next frame.
        if (way.y < 12 && player.Skill(SkillType::Shoot, way, 0)) return;
    }
    player.Move(G::JV2V(hero.GetCom<ObjComPathFinder>()->FindPath(target)));
}

Played Play(MatchServices& services, VersusType nVersusType, uint32_t nSceneID = 1) {
    Played played;
    services.HaltComputerHeroes();
    // The log listens before the match is made, so that no event of its start is missed.
    EventLog events;
    events.Listen(EventEngine::Instance());
    const Dungeon& match = *services.Practice(nVersusType, nSceneID);
    played.nWinScore = match.mDungeonScheme->nWinScore;
    services.KickOff();
    // The number of frames is a limit for matches that never end; the check for exactly one
    // CombatRelease below then reports them.
    for (int i = 0; i < 20000 && events.Count(VoEventID::Combat, VoEventType::CombatRelease) == 0; ++i) {
        if (match.mCurStatus->mID() == DungeonStatusID::Combat_Local) {
            Control(match);
            // Taken after the controls and before the frame that carries them out. The time is
            // noted at the same place, so it ends up as the clock of the last frame of play.
            played.digests.push_back(match.StateSum());
            played.time = match.nCurTime;
        }
        services.Frame();
    }
    for (const FireInfo* celebration : events.Find(VoEventID::Combat, VoEventType::CombatCelebrate))
        if (const auto* goal = As<SBallShotContext>(celebration->context.get()))
            played.goals.push_back(goal->mGoalTeam);
    // Has to be read before the release below, since match refers to the dungeon that ends there.
    played.score = match.Statistics().mScore;
    EXPECT_EQ(events.Count(VoEventID::Combat, VoEventType::CombatRelease), 1u) << "it came to its end";
    DungeonManager::Instance().Release();
    services.Frame();
    return played;
}

// Where the others stand.
std::vector<std::string> Aside() {
    // The tables are loaded just to learn how wide each pitch is. The three places lie 8000, 5000
    // and 2000 before the right end: with an nRightX of 40000 that is 32000, 35000 and 38000.
    const GameTables tables;
    std::vector<std::string> rows;
    for (const SScpScene& pitch : Scp<SchemeScene>().GetAll())
        rows.push_back(Format("Scene nID={0} camp2ReadyPos={1};270000;2000;{2};270000;2000;{3};270000;2000", pitch.nID,
                              pitch.nRightX - 8000, pitch.nRightX - 5000, pitch.nRightX - 2000));
    return rows;
}

TEST(WholeMatch, EndsWithTheWinningGoal) {
    LogCapture log;
    MatchServices services(Aside());
    // Every pitch is played with every size of team, and all matches share the same services. The
    // second Play of each pair must repeat the first in every frame, which it can't if an earlier
    // match leaves something behind.
    for (const uint32_t nSceneID : PitchIDs()) {
        for (const VersusType nVersusType : {VersusType::_1VS1, VersusType::_2VS2, VersusType::_3VS3}) {
            SCOPED_TRACE(Format("pitch {0}, {1} a side", nSceneID, nVersusType));
            const Played played = Play(services, nVersusType, nSceneID);
            EXPECT_THAT(played.goals, testing::AllOf(testing::SizeIs(played.nWinScore), testing::Each(TeamType::Away)));
            EXPECT_THAT(played.score, testing::ElementsAre(played.nWinScore, 0));
            // These checks stand before the second Play, which brings a result of its own.
            const CombatRecord& result = *ClientMatch::Instance().mCurCombatRecord;
            EXPECT_EQ(result.nMVPPlayerID, 100u);
            EXPECT_EQ(result.GetStatisticsCount(100, EStatisticsType::Score), played.nWinScore);
            EXPECT_EQ(result.GetPlayerInfos(100)->nTopType, EStatisticsType::Score);
            EXPECT_EQ(Play(services, nVersusType, nSceneID).digests, played.digests) << "another one after it";
        }
    }
    EXPECT_THAT(log.Text(), testing::Not(testing::HasSubstr("color:#FF0000"))) << "that is an error in the log";
}

TEST(WholeMatch, RunsAndResetsThePitchsSceneSkills) {
    MatchServices services{{"SceneSkill nID=11 nExcuteStart=0 nCombatTime=500"}};
    Dungeon& match = *services.Practice(VersusType::_1VS1);
    services.KickOff();
    // Lets the frames go by and then looks for a crate anywhere near the first hero; with 0 frames
    // it only looks.
    const auto cratesAfter = [&](int frames) {
        for (; frames > 0; --frames)
            services.Frame();
        return match.mObjManager->GetNearestSceneProp(*match.Heroes()[0], 100000) != nullptr;
    };
    EXPECT_FALSE(cratesAfter(10));
    EXPECT_TRUE(cratesAfter(80));
    match.Reset();
    // The reset itself must clear the crates away, without a frame in between.
    EXPECT_FALSE(cratesAfter(0));
    EXPECT_TRUE(cratesAfter(60)) << "long before the interval has passed";
}

// The first hero of each side stands nearest to the ball, and his team-mates must not leave it to him for ever.
TEST(WholeMatch, ComputerHeroesFetchTheBallThatIdlePlayersLeave) {
    for (const uint32_t nSeed : {6, 12, 18}) {  // three a side on each pitch
        ComputerMatch plan = PlanComputerMatch(nSeed);
        // These two are no longer led by the computer, and nobody else steers them, so they stay
        // where they are.
        plan.match.heros[0].bAI = plan.match.heros[1].bAI = false;
        const MatchServices services;
        uint32_t fetchedAt = 0;
        PlayComputerMatch(plan, 10000, [&fetchedAt](Dungeon& match) {
            // Looks in every tick, as the ball might be taken and lost again within one frame.
            // Only the first time is kept, and 0 means that nobody ever had it.
            match.mTickWatcher = [&] {
                if (fetchedAt == 0 && match.mObjManager->mBallList[0]->mComBall->mHolder) fetchedAt = match.nCurTime;
            };
        });
        EXPECT_GT(fetchedAt, 0u) << plan.ToString();
    }
}

TEST(WholeMatch, EndsWhenTimeIsUp) {
    // In the first match 99 points are out of reach, so only the clock can end it. In the second
    // the time is over after one second, before anybody can have scored, and the draw goes on to
    // the next goal.
    MatchServices services{
        {Aside()[0], "Dungeon nID=1 nDungeonTime=40000 nWinScore=99", "Dungeon nID=2 nDungeonTime=1000"}};
    const Played decided = Play(services, VersusType::_1VS1);
    EXPECT_THAT(decided.score, testing::ElementsAre(testing::Gt(0), 0));
    // The time is noted once a frame and not at the very end, hence the margin.
    EXPECT_NEAR(decided.time, 40000, 48);

    const Played drawn = Play(services, VersusType::_2VS2);
    EXPECT_THAT(drawn.score, testing::ElementsAre(1, 0)) << "the next goal wins";
    EXPECT_GT(drawn.time, 2000u);
}

}  // namespace
}  // namespace VoWorld
