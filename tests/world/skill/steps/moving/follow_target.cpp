/*
 * Runs casts whose step 28 sends the hero after a target at speed 10000, and checks where he
 * stops, which buffs he ends up with and how long the cast took. CastBench gets the order of the
 * steps and the blocks with their settings. Step 2 comes first wherever a target is wanted, since
 * step 28 chases what step 2 has found.
 */
#include <gmock/gmock.h>

#include "support/cast_bench.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;

// The closing bracket is left to each test, which can add keys such as hitStop before it.
const std::string chaseBlock = "[type:28;speed:10000;startBuffIDs:901;endBuffIDs:902-903";

TEST(FollowTargetStep, RunsUntilHeTouchesTheTarget) {
    CastBench match("2;28", "[type:2;range:6000;aiRange:0;scan:1;targetType:1]" + chaseBlock + "]");
    match.Begin();
    match.Tick(2);
    EXPECT_EQ(match.OffsetOf(match.hero), KyVector2(500, 0));
    match.enemy.mComBase->mPosition = centre + KyVector2(500, 2200);
    EXPECT_EQ(match.End(), 3);
    // A full step is 500. From z 0 he goes 500, 500 and 300 and stops 900 short of the enemy at
    // 2200; with the 500 from before, that makes the 1800 of mMoveLength.
    EXPECT_EQ(match.OffsetOf(match.hero), KyVector2(500, 1300)) << "he stops after a short step, within the tick";
    EXPECT_EQ(match.hero.mComBase->mDirection, up);
    EXPECT_EQ(match.hero.mComSkill->mMoveLength, 1800);
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(902, 903));
}

TEST(FollowTargetStep, TakesABall) {
    for (const bool isOurs : {false, true}) {
        // He has no chance to pick it up by himself.
        CastBench match("2;28", "[type:2;range:6000;aiRange:0;scan:3]" + chaseBlock + "]",
                        {"Role nID=1 nPickupInterval=100000 nInterceptInterval=100000"});
        const Obj& ball = match.Ball(centre + KyVector2(0, 4000));
        ball.mComBall->SetLastHolder(isOurs ? match.mate : match.enemy);
        match.Play();
        EXPECT_EQ(ball.mComBall->mHolder, &match.hero);
        EXPECT_EQ(BuffsOf(match.hero).front(), isOurs ? 901 : 902);
    }
}

TEST(FollowTargetStep, EndsWithoutATarget) {
    CastBench match("28", chaseBlock + "]");
    EXPECT_EQ(match.Play(), 1);
    EXPECT_THAT(BuffsOf(match.hero), ElementsAre(902, 903));
}

TEST(FollowTargetStep, AWallEndsItOnlyWithHitStop) {
    for (const bool stops : {false, true}) {
        CastBench match("2;28", "[type:2;range:20000;aiRange:0;scan:3]" + chaseBlock + (stops ? ";hitStop:True]" : "]"),
                        {"Role nID=1 nRadius=2000 nPickupRange=10 nPickupInterval=100000"});
        match.Ball({centre.x, 21000});
        match.Begin();
        match.Tick(40);
        // His radius of 2000 holds him at 19900, 1100 short of the ball, so the chase goes on
        // unless hitStop ends it.
        EXPECT_EQ(match.hero.mComBase->mPosition.z, 19900);
        EXPECT_EQ(IsCasting(match.hero), !stops);
    }
}

}  // namespace
}  // namespace VoWorld
