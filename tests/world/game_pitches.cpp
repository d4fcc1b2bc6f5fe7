/*
 * Shoots at each goal of two pitches from a grid of starting points and fails as soon as the wall
 * stops a ball. PutGoal builds a goal from its scene row and adds it to the ground. The test then
 * moves a bare ball object by hand: GoalRecast has to accept the shot first, and after that each
 * step goes through the wall's OnObjCheck.
 */
#include <gtest/gtest.h>

#include "scheme/scenes.h"
#include "support/match_bench.h"
#include "world/goal.h"

namespace VoWorld {
namespace {

std::shared_ptr<CollisionGoal> PutGoal(MatchBench& match, uint32_t nID) {
    const SScpSceneObjects& row = *Scp<SchemeSceneObjects>().Get(nID);
    auto goal = std::make_shared<CollisionGoal>();
    // Any value but "1" becomes Camp2, and a row without the cell throws.
    const uint32_t camp = row.paramDic.at("camp") == "1" ? ObjCamp::Camp1 : ObjCamp::Camp2;
    goal->Init(row.mPos, row.mDir, row.nLength, row.nWidth, camp, {0, 1, 1, 1}, match.mGroundManager.get());
    match.mGroundManager->AddGoal(goal);
    return goal;
}

// A ball advances in steps. Wherever one ends, the border has to know by then that the ball is in the goal.
TEST(GamePitches, ABallBetweenThePostsGetsOverTheLine) {
    for (uint32_t nSceneID : {1, 2}) {
        MatchBench match({.nSceneID = nSceneID});
        const SScpScene& pitch = *match.mSceneScheme;
        const auto radius = static_cast<int32_t>(match.mDungeonScheme->nBallRadius);
        for (uint32_t nID : pitch.nGoals) {
            const auto goal = PutGoal(match, nID);
            Obj ball;
            ball.mType = ObjType::Ball;
            ball.mOwnerDungeon = &match;
            ObjComCamp camp;
            // The ball counts for the side that attacks this goal.
            camp.SetCamp(goal->nCamp == ObjCamp::Camp1 ? ObjCamp::Camp2 : ObjCamp::Camp1);
            const KyVector2 shot = KyVector2::zero - goal->mDir;
            // A step is 300 long, so starts from 4000 to 4280 in front of the goal shift where the
            // steps end by 20 at a time. Fifteen steps cover 4500, enough to cross the line from
            // the furthest start.
            for (int32_t z = pitch.nGoalDownZ + 100; z < pitch.nGoalUpZ; z += 100)
                for (int32_t before = 4000; before < 4300; before += 20) {
                    KyVector2 position{goal->mPosition.x + goal->mDir.x * before / G::UNIT, z};
                    ASSERT_TRUE(goal->GoalRecast(6000, shot, shot, position, radius, false)) << nID << ", z " << z;
                    for (int step = 0; step < 15; ++step) {
                        KyVector2 dir = shot;
                        Vector3 normal;
                        const KyVector2 prePos = position;
                        // The speed of 6000 given to GoalRecast makes 300 in a tick of 50 ms.
                        position = position + shot * 300;
                        ASSERT_FALSE(match.mGroundManager->mWall->OnObjCheck(ball, &camp, nullptr, radius, dir,
                                                                             position, normal, prePos))
                            << nID << ", stopped at " << position.x << ";" << z;
                    }
                }
        }
    }
}

}  // namespace
}  // namespace VoWorld
