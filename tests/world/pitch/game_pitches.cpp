// The pitches of the game, with all that stands on them.

#include <gtest/gtest.h>

#include "game_folder.h"
#include "scheme/play/scenes.h"
#include "support/match_bench.h"
#include "world/object/movement.h"
#include "world/pitch/goal.h"
#include "world/pitch/path_finding.h"
#include "world/scene/scene_objects_creator.h"

namespace VoWorld {
namespace {

// Each test runs once for every pitch ID, with the game's own rows instead of the bench's. The
// constructor sets up the goals and scene objects listed for the pitch, then ticks twice before a
// test begins.
class GamePitches : public testing::TestWithParam<uint32_t> {
protected:
    GamePitches() {
        for (const auto* things : {&scene.nGoals, &scene.nSceneObjects})
            for (const uint32_t nID : *things)
                EXPECT_TRUE(SceneObjectsCreator::Create(nID, match, true)) << nID;
        match.Tick(2);
    }

    // Scene and pitch below refer into the match, so it has to come first.
    MatchBench match{{.nSceneID = GetParam(), .hasGameRows = true}};
    const SScpScene& scene = *match.mSceneScheme;
    GroundManager& pitch = *match.mGroundManager;
};
INSTANTIATE_TEST_SUITE_P(, GamePitches, testing::ValuesIn(PitchIDs()));

// A ball advances in steps. Wherever one ends, the border has to know by then that the ball is in the goal.
TEST_P(GamePitches, ABallBetweenThePostsGetsOverTheLine) {
    const auto radius = static_cast<int32_t>(match.mDungeonScheme->nBallRadius);
    ObjComCamp camp;
    // A bare object with a type and a camp is enough for the checks. Its camp is always the
    // opposite of the goal's, since a goal lets in only enemy balls.
    Obj ball;
    ball.mType = ObjType::Ball;
    ball.mComCamp = &camp;
    for (const auto& goal : pitch.mGoals) {
        camp.SetCamp(goal->nCamp == camp1 ? camp2 : camp1);
        const KyVector2 shot{goal->nCamp == camp1 ? -G::UNIT : G::UNIT, 0};
        for (int32_t z = scene.nGoalDownZ + 100; z < scene.nGoalUpZ; z += 100)
            for (int32_t before = 4000; before < 4300; before += 20) {
                const KyVector2 from{(goal->mPosition - shot * before).x, z};
                // The goal first has to agree that the shot goes in; after that the wall may not
                // stop it at any step.
                ASSERT_TRUE(goal->GoalRecast(6000, shot, shot, from, radius, false)) << "z " << z;
                MoveStep step{ball, radius, from, from, shot, {}};
                for (int i = 0; i < 15; ++i) {
                    step.position += shot * 300;
                    ASSERT_FALSE(pitch.mWall->OnObjCheck(step)) << "stopped at " << step.position.x << ";" << z;
                }
            }
    }
}

TEST_P(GamePitches, HeroesFindTheBallAndTheGoal) {
    const KyVector2 middle = G::V2JV(scene.ballCenterPos * 0.001f);
    for (const uint32_t camp : {camp1, camp2}) {
        const bool isHome = camp == camp1;
        const KyVector2 goal = pitch.GetGoal(camp, middle, true)->mPosition;
        // The point lies 6000 in front of the goal, on the side of the middle.
        const KyVector2 beforeGoal{goal.x + (isHome ? -6000 : 6000), goal.z};
        std::vector<Vector3> starts = isHome ? scene.camp1ReadyPos : scene.camp2ReadyPos;
        starts.push_back(isHome ? scene.camp1RevivePos : scene.camp2RevivePos);
        for (const Vector3& start : starts) {
            const KyVector2 from = G::V2JV(start * 0.001f);
            Obj& hero = match.Hero(camp, from);
            // The hero isn't put back in between, so the second walk begins where the first one
            // ended.
            for (const KyVector2 to : {middle, beforeGoal}) {
                // The path is asked for anew on every tick, and coming within 1000 of the target
                // counts as arriving.
                const auto walk = [&] {
                    auto* finder = hero.GetCom<ObjComPathFinder>();
                    hero.mComMove->Move(finder->FindPath(to), MatchBench::tickTime);
                    return G::Distance(hero.mComBase->mPosition, to) < 1000;
                };
                EXPECT_TRUE(match.TickUntil(walk, 400)) << from.ToString() << " to " << to.ToString() << ", ended at "
                                                        << hero.mComBase->mPosition.ToString();
            }
            // Parks the hero in a corner without pushing, so that he isn't in the way of the next
            // one.
            hero.mComBase->mPosition = {500, 500};
            hero.mComProp->AddFlag(ObjFlagID::NoRolePush);
        }
    }
}

}  // namespace
}  // namespace VoWorld
