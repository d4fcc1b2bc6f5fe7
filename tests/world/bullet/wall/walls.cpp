/*
 * Builds walls directly from their init structs, without a skill, and checks whom they strike,
 * what breaks them and when they go. The tests share a fixture with one match, in which buff 901
 * marks a hit and role 1 doesn't recover, so that lost hit points are damage alone. Heroes and
 * balls are then moved against a wall, and the match has to tick before the effects are read.
 */
#include <gtest/gtest.h>

#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/wall/block.h"
#include "world/bullet/wall/circle.h"
#include "world/bullet/wall/electric_border.h"
#include "world/bullet/wall/square.h"
#include "world/object/movement.h"

namespace VoWorld {
namespace {

class Walls : public testing::Test {
protected:
    // Looks the ID up in the object manager, so a wall counts as gone once the manager has dropped
    // it.
    bool IsThere(const Obj* obj) const { return match.mObjManager->Get(obj->mID) == obj; }

    // The border's init points to this struct. It is declared before the match and so destroyed
    // after it, which keeps the pointer valid as long as a wall may use it.
    SkillComParam_Wall border;
    MatchBench match{{.rows = {"Buff nID=901 nExeType=3 nType=0", "Role nID=1 nHP=5000 nHPRecover=0"}}};
};

// The hit takes 30 off the 500, so the enemy loses 470. His teammate 1700 away is within the range
// of 2000 and loses as much, the one 8700 away nothing. A hero of the wall's own camp may lean on
// it unharmed.
TEST_F(Walls, AnElectricBorderStrikesEnemiesAndWhoStandsNear) {
    SObjComWallInit init;
    init.nCamp = camp1;
    init.nDamageType = SkillDamageType::Skill;
    init.nCreatorDamage = 500;
    border.nSubDamage = 30;
    border.nMinDamage = 100;
    border.bEffectTeam = true;
    border.nEffectRange = 2000;
    init.param = &border;
    Obj* wall = match.CreateBullet<ObjComWall>({}, {}, init, true);
    match.Client().nObjHitBorderInterval = 0;
    Obj& friendly = match.Hero(1, {18000, 300});
    Obj& enemy = match.Hero(2, {20000, 300});
    const Obj& near = match.Hero(2, {20000, 2000});
    const Obj& far = match.Hero(2, {20000, 9000});
    // One tick's movement presses the hero against the lower border, and the tick after it lets
    // the match deal with the contact.
    const auto lean = [this](Obj& hero) {
        hero.mComMove->Move(down, MatchBench::tickTime);
        match.Tick();
    };
    match.Tick();
    lean(friendly);
    lean(enemy);
    match.Tick();
    EXPECT_EQ(LostHP(friendly), 0);
    EXPECT_EQ(LostHP(enemy), 500 - 30);
    EXPECT_EQ(LostHP(near), 500 - 30);
    EXPECT_EQ(LostHP(far), 0);

    match.Tick(30);
    wall->GetCom<ObjComWall>()->AddDamage(300);
    const int32_t before = LostHP(enemy);
    lean(enemy);
    match.Tick();
    // By now the damage has sunk to its minimum of 100, and the added 300 come on top of that:
    // 400, and not 470 + 300.
    EXPECT_EQ(LostHP(enemy) - before, 400);
    EXPECT_TRUE(IsThere(wall));
}

TEST_F(Walls, ABlockHitsWhoStandsThereAndBreaksWhenItIsHit) {
    const Obj& friendly = match.Hero(1, centre);
    // The block faces right, so its 4000 run up and down, 2000 to either side, and the enemy at
    // 1000 stands in it.
    const Obj& enemy = match.Hero(2, centre + KyVector2{0, 1000});
    const Obj& far = match.Hero(2, centre + KyVector2{6000, 0});
    SObjComWallBlockInit init;
    init.nCamp = camp1;
    init.nWidth = 4000;
    init.nHeight = 1000;
    // 60000 ms are 1200 ticks, so the block can't simply run out during the test.
    init.nTimeLength = 60000;
    init.nEnemyBuffIDs = {901};
    init.bDestroyWhenBallHit = true;
    const Obj* wall = match.CreateBullet<ObjComWallBlock>(centre, right, init);
    // The buffs are there without a tick: the block gives them when it is raised.
    EXPECT_EQ(friendly.mComBuff->nBuffCount(), 0);
    EXPECT_EQ(enemy.mComBuff->nBuffCount(), 1);
    EXPECT_EQ(far.mComBuff->nBuffCount(), 0);
    match.Tick(10);
    EXPECT_TRUE(IsThere(wall));
    Obj& ball = match.Ball(centre - KyVector2{3000, 0});
    ball.mComBall->Shoot({.dir = right, .nSpeed = 10000});
    match.Tick(10);
    EXPECT_FALSE(IsThere(wall));
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ViewEnd, wall), 1u);

    // Starting afresh clears the camp, the buffs for those inside and the breaking by balls, so
    // the second block can only react to the runner's touch.
    init = {};
    init.nWidth = 4000;
    init.nHeight = 1000;
    init.nTimeLength = 60000;
    init.nEnemyHitBuffIDs = {901};
    init.bDestroyWhenRoleHit = true;
    wall = match.CreateBullet<ObjComWallBlock>(centre - KyVector2{8000, 0}, right, init);
    Obj& runner = match.Hero(1, centre - KyVector2{11000, 0});
    for (int i = 0; i < 10; ++i) {
        runner.mComMove->Move(right, MatchBench::tickTime);
        match.Tick();
    }
    EXPECT_GT(runner.mComBuff->nBuffCount(), 0);
    EXPECT_FALSE(IsThere(wall));
}

// bDestroyWhenRoleHit has no effect here because there are no hit buffs: the block stays, though
// the runner is still stopped by it. The second block of the test above differs in having them,
// and breaks.
TEST_F(Walls, ABlockWithoutHitBuffsDoesntNoticeHeroes) {
    SObjComWallBlockInit init;
    init.nWidth = 4000;
    init.nHeight = 1000;
    init.nTimeLength = 60000;
    init.bDestroyWhenRoleHit = true;
    const Obj* wall = match.CreateBullet<ObjComWallBlock>(centre, right, init);
    Obj& runner = match.Hero(1, centre - KyVector2{3000, 0});
    match.Walk(runner, right);
    match.Tick(20);
    EXPECT_TRUE(IsThere(wall));
    EXPECT_LT(runner.mComBase->mPosition.x, centre.x);
}

TEST_F(Walls, RoundAndSquareWallsStandForTheirTime) {
    SObjComWallCircleInit circle;
    circle.nRadius = 1000;
    circle.nTimeLength = 2 * MatchBench::tickTime;
    SObjComWallSquareInit square;
    square.nWidth = 4000;
    square.nHeight = 500;
    square.nTimeLength = circle.nTimeLength;
    const Obj* walls[] = {match.CreateBullet<ObjComWallCircle>(centre, {}, circle),
                          match.CreateBullet<ObjComWallSquare>({8000, 11000}, {}, square)};
    for (const Obj* wall : walls) {
        Obj& hero = match.Hero(1, wall->mComBase->mPosition + KyVector2{2100, 0});
        MoveStep step = MoveStep::Of(hero, left);
        // The step goes from 2100 to 1400 from the middle of the wall. That is outside the circle
        // of 1000 itself, so the check has to allow for the size of the hero.
        step.position -= {700, 0};
        EXPECT_TRUE(match.mGroundManager->OnObjCheck(step));
    }
    // The walls are to stand for 2 ticks: they are still there after the second and gone by the
    // fourth.
    match.Tick(2);
    EXPECT_TRUE(IsThere(walls[0]) && IsThere(walls[1]));
    match.Tick(2);
    EXPECT_FALSE(IsThere(walls[0]) || IsThere(walls[1]));
    // The round wall stood on this cell, at 18000, 11000. A wall that goes must also free the
    // grid, or heroes would walk around nothing.
    EXPECT_TRUE(match.mGroundManager->GetGrid(TeamType::Home).IsWalkableAt({18, 11}));
}

}  // namespace
}  // namespace VoWorld
