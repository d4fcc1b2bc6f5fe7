// How skills raise walls and mazes. walls.cpp has what the walls do once they stand.

#include <gmock/gmock.h>

#include <set>

#include "support/area_bench.h"
#include "world/ball/ball.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// The second cast finds the first border still standing and adds its 300 to the damage of 100, so
// a strike costs 400. It makes no new bullet, hence the null.
TEST(WallSkills, ASecondCastStrengthensTheElectricBorder) {
    AreaBench match(
        "[type:6;bullet:11;param:7][type:7;dtype:1;damage:100]"
        "[type:11;time:1000;addDmg:300;effectTeam:True;effectRange:2000]");
    match.Client().nObjHitBorderInterval = 0;
    const Obj& enemy = match.Enemy({0, -10700});
    // He is 1700 from the enemy who leans on the border, within the range of 2000, and so is
    // struck as well without touching it.
    const Obj& near = match.Enemy({0, -9000});
    ASSERT_TRUE(match.Fire());
    EXPECT_FALSE(match.Fire());
    enemy.mComMove->Move(down, MatchBench::tickTime);
    match.Tick(3);
    EXPECT_EQ(LostHP(enemy), 400);
    EXPECT_EQ(LostHP(near), 400);
    // 3 and 20 ticks are more than the 20 that the border stands, so the next cast raises a new
    // one.
    match.Tick(20);
    EXPECT_TRUE(match.Fire()) << "the first one is over";
}

TEST(WallSkills, OnlyAnEndlessBorderOutlastsAGoal) {
    // A time of 0 means without end. Reset is what a goal does to the match.
    for (const int time : {0, 9000}) {
        AreaBench match(Format("[type:6;bullet:11][type:11;time:{0}]", time));
        match.Fire();
        match.mObjManager->Reset();
        EXPECT_EQ(match.Bullets().size(), time == 0 ? 1u : 0u);
    }
}

// The block is 6000 wide across the aim, so it reaches from -3000 to 3000 and covers the enemy at
// 2000. If its width ran along the aim, it would miss both him and the ball at -2500.
TEST(WallSkills, ABlockStandsAcrossTheAimAndBreaksWhenABallHitsIt) {
    AreaBench match("[type:6;bullet:16][type:16;width:6000;height:1000;time:9000;destroy:True;enemyBuffIDs:901]");
    const Obj& enemy = match.Enemy({2000, 5000});
    const Obj& mate = match.Mate({0, 5000});
    const Obj& wall = *match.Fire({0, 5000}, up);
    EXPECT_THAT(BuffsOf(enemy), ElementsAre(901));
    EXPECT_THAT(BuffsOf(mate), IsEmpty());
    const Obj& ball = match.Ball(centre + KyVector2(-2500, 1000));
    ball.mComBall->Shoot({.dir = up, .nSpeed = 10000});
    // At 500 in a tick the ball needs 7 ticks for the 3500 to the near side at 4500. It bounces
    // off even though the block breaks.
    match.Tick(8);
    EXPECT_EQ(ball.mComBase->mDirection, down);
    EXPECT_TRUE(wall.mInvalid);
}

TEST(WallSkills, ARoundWallStopsItsOwnCasterForItsTime) {
    AreaBench match("[type:6;bullet:39][type:39;radius:1500;time:1000]");
    match.Fire({4000, 0});
    match.Walk(match.mCaster, right);
    // The wall stands for 20 ticks, so after 18 it still holds him. Its edge is at 2500 and he
    // stops 500 before it. After 26 ticks the way is free.
    match.Tick(18);
    EXPECT_EQ(match.mCaster.mComBase->mPosition, centre + KyVector2(2000, 0));
    match.Tick(8);
    EXPECT_GT(match.mCaster.mComBase->mPosition.x, centre.x + 3000);
}

TEST(WallSkills, AWallPushesNobodyOverTheBorder) {
    for (const std::string wall : {"bullet:39][type:39;radius:2000", "bullet:16][type:16;width:6000;height:2000"}) {
        AreaBench match("[type:6;" + wall + ";time:9000]");
        // He stands inside the new wall, close to the upper border at 22000. The way out of the
        // wall leads upwards, so he is kept at 21500 and has to get free sideways.
        Obj& enemy = match.Enemy({0, 10300});
        match.Fire({0, 10000}, up);
        match.Walk(enemy, right);
        match.Tick(3);
        EXPECT_EQ(enemy.mComBase->mPosition.z, 21500) << wall;
        match.Tick(25);
        EXPECT_GT(enemy.mComBase->mPosition.x, centre.x + 4000) << "he gets out along the border";
    }
}

// Half of 6001 is rounded down to 3000, the distance of each block from the middle. They are
// raised in the order left, right, down, up, and each faces outwards.
TEST(WallSkills, APenIsFourBlocksThatBreakOneByOne) {
    AreaBench match(
        "[type:2;rtype:5;width:6001;aiRange:1][type:6;bullet:36]"
        "[type:36;duration:9000;enemyBuffIDs:901;hitDestroy:True]");
    Obj& enemy = match.Enemy({-8000, 0});
    match.Fire({-8000, 0});
    std::vector<std::pair<KyVector2, KyVector2>> blocks;
    for (const Obj* block : match.Bullets())
        blocks.emplace_back(block->mComBase->mPosition - enemy.mComBase->mPosition, block->mComBase->mDirection);
    EXPECT_THAT(blocks, ElementsAre(std::pair{left * 3000, left}, std::pair{right * 3000, right},
                                    std::pair{down * 3000, down}, std::pair{up * 3000, up}));
    const Obj& ball = match.Ball(centre + KyVector2(-8000, -2500));
    // Ball and hero go for opposite sides, so the one block that is gone can be put down to the
    // hero alone.
    ball.mComBall->Shoot({.dir = down, .nSpeed = 10000});
    match.Walk(enemy, up);
    match.Tick(12);
    EXPECT_THAT(BuffsOf(enemy), testing::Contains(901));
    EXPECT_EQ(match.Bullets().size(), 3u);
    EXPECT_LT(ball.mComBase->mPosition.z, centre.z - 6000) << "balls pass";
}

// The centre is at 18000, 11000. A maze of five cells of 1000 reaches 2500 from its middle and
// stays 2000 off the border, so x is at least 4500 and z at most 17500. With cells of 5000 it is
// 25000 high, more than the pitch, and is put at half the height; x becomes 36000 - 12500 - 2000 =
// 21500.
TEST(WallSkills, AMazeIsKeptInsideThePitch) {
    const struct {
        int32_t side;  // of each of its five cells
        KyVector2 aim;
        KyVector2 place;
    } cases[] = {
        {1000, {1000, 500}, {19000, 11500}},
        {1000, {-18000, 11000}, {4500, 17500}},
        {5000, {18000, 9000}, {21500, 11000}},  // it is too high for the pitch
    };
    for (const auto& c : cases) {
        AreaBench match("[type:6;bullet:27][type:27;maps:1]", {Format("MazeMap nID=1 nSide={0}", c.side)});
        EXPECT_EQ(match.Fire(c.aim)->mComBase->mPosition, c.place);
    }
}

// The aim is at the left border, where the place depends on the size of the maze: 4500 and 5500
// show that both rows of the list get drawn.
TEST(WallSkills, AMazeIsDrawnFromItsListAndHoldsOnlyEnemies) {
    AreaBench match("[type:6;bullet:27][type:27;maps:1-2;time:300;enemyBuffIDs:901]");
    std::set<int32_t> places;
    for (int i = 0; i < 12; ++i)
        places.insert(match.Fire({-18000, 0})->mComBase->mPosition.x);
    EXPECT_THAT(places, ElementsAre(4500, 5500));

    const Obj& enemy = match.Enemy({1000, 0});
    const Obj& maze = *match.Fire();
    match.Tick(3);
    EXPECT_THAT(BuffsOf(enemy), ElementsAre(901));
    EXPECT_THAT(BuffsOf(match.mCaster), IsEmpty());
    // The maze blocks the grid of the enemy's team and leaves that of the caster's alone.
    EXPECT_TRUE(match.mGroundManager->EffectMapGrid(TeamType::Away));
    EXPECT_FALSE(match.mGroundManager->EffectMapGrid(TeamType::Home));
    // 3 and 8 ticks are more than the 6 that it stands. Its buffs go with it.
    match.Tick(8);
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, maze), 1u);
    EXPECT_THAT(BuffsOf(enemy), IsEmpty());
}

TEST(WallSkills, NoMazeIsRaisedWithoutARow) {
    for (const std::string keys : {"time:1", "maps:", "maps:99"}) {
        AreaBench match("[type:6;bullet:27][type:27;" + keys + "]");
        // A copy of the generator shows whether the failed cast drew a number. If it did, later
        // draws in the match would shift.
        MT19937 untouched = match.mMT;
        EXPECT_FALSE(match.Fire()) << keys;
        EXPECT_EQ(match.mMT.UInt64(), untouched.UInt64()) << keys;
    }
}

}  // namespace
}  // namespace VoWorld
