/*
 * Casts a water wall, a pair of arcs that spreads to both sides of the caster, and checks its
 * movement, its buffs and the bullets it stops. The skill text comes from one helper with fixed
 * measures, and a test adds the switches it is about. The arcs start from the caster, take 3 ticks
 * to reach their place and stand for 20, so a test has to tick 3 times before it relies on their
 * position. The two arcs act as a pair: they give their buffs once and count stopped bullets
 * together.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

std::string WaterWallSkill(const std::string& switches) {
    return "[type:6;bullet:54][type:54;moveSpeed:20000;smallR:2000;bigR:4000;angle:90000;duration:1000;" + switches +
           "]";
}

// An InertBullet of the type CollisionBullet, which the arcs stop.
struct StoppableBullet : InertBullet {
    static constexpr BulletForm form{ObjType::CollisionBullet, BulletView::OfItsKind};
};

TEST(WaterWall, SpreadsToBothSidesPushingEnemiesAndThenFollowsAndTurns) {
    AreaBench match(WaterWallSkill("follow:True;isRotate:True;rotateSpeed:90000"));
    const Obj& enemy = match.Enemy({0, 2200});
    const Obj& mate = match.Mate({0, -2200});
    match.Fire();
    const std::vector<Obj*> arcs = match.Bullets();
    ASSERT_EQ(arcs.size(), 2u);
    // The position of an arc is the middle of its circle, and its band lies between 2000 and 4000
    // from there. Starting 3000 off on the opposite side puts both bands on the caster, and 3
    // steps of 1000 bring both middles to him.
    EXPECT_EQ(arcs[0]->mComBase->mPosition, centre + KyVector2(0, -3000));
    EXPECT_EQ(arcs[1]->mComBase->mPosition, centre + KyVector2(0, 3000));
    match.Tick(3);
    EXPECT_EQ(arcs[0]->mComBase->mPosition, centre);
    EXPECT_EQ(arcs[0]->mComBase->mDirection, up);
    // The band ends at 4000, and the enemy is pushed 500 beyond it. The mate has the same distance
    // on the other side and stays.
    EXPECT_EQ(enemy.mComBase->mPosition, centre + KyVector2(0, 4500));
    EXPECT_EQ(mate.mComBase->mPosition, centre + KyVector2(0, -2200));
    // The arcs follow the caster without delay, and the turning begins only now that they are in
    // place.
    match.mCaster.mComBase->mPosition.x += 700;
    match.Tick();
    EXPECT_EQ(arcs[0]->mComBase->mPosition, centre + KyVector2(700, 0));
    EXPECT_EQ(arcs[0]->mComBase->mDirection, right);
}

// One 901 each, although there are two arcs. 26 ticks are more than the 20 of the duration, so the
// buffs of the end replace it; if the caster dies, the wall goes early and gives none.
TEST(WaterWall, GivesItsBuffsOnceForBothArcsAndThoseOfItsEndOnlyWhenItsTimeIsUp) {
    for (const bool dies : {false, true}) {
        AreaBench match(WaterWallSkill("delWhenDie:True;teamBuff:901;selfBuff2:902;teamBuff2:903;enemyBuff2:904"));
        const Obj& mate = match.Mate({1500, 0});
        const Obj& enemy = match.Enemy({5500, 0});
        match.Fire();
        match.Tick(6);
        EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(901));
        EXPECT_THAT(BuffsOf(mate), ElementsAre(901));
        if (dies) match.Kill(match.mCaster);
        match.Tick(20);
        using IDs = std::vector<uint32_t>;
        EXPECT_EQ(BuffsOf(match.mCaster), dies ? IDs{} : IDs{902});
        EXPECT_EQ(BuffsOf(mate), dies ? IDs{} : IDs{903});
        EXPECT_EQ(BuffsOf(enemy), dies ? IDs{} : IDs{904});
    }
}

TEST(WaterWall, AnArcBreaksOnceThePairHasStoppedEnoughBullets) {
    // A limit of 0 works like 1: the first bullet breaks the arc it hits.
    for (const int nMaxCount : {3, 0}) {
        AreaBench match(
            WaterWallSkill("canHitFlyBullet:True;selfBuff2:901;maxHitFlyBullet:" + std::to_string(nMaxCount)));
        // Puts a bullet in the band of the upper arc, at 3000, or of the lower one, at -3000, and
        // checks that it is stopped.
        const auto stopBullet = [&](int32_t offset) {
            Obj* bullet = match.CreateBullet<StoppableBullet>(centre + KyVector2(0, offset), right, {});
            match.Tick();
            // A bullet takes several steps inside an arc, but counts once.
            MoveStep step = MoveStep::Of(*bullet, right);
            match.mGroundManager->OnObjCheck(step);
            match.mGroundManager->OnObjCheck(step);
            match.Tick(2);
            EXPECT_TRUE(bullet->mInvalid);
        };
        // The second pair counts from 0 again.
        for (int pair = 0; pair < 2; ++pair) {
            match.Fire();
            match.Tick(3);
            for (int count = 0; count < std::max(nMaxCount, 1); ++count) {
                EXPECT_EQ(match.Bullets().size(), 2u) << count;
                // With a limit of 3 the second bullet goes to the other arc. The third still
                // breaks the upper one, which has stopped just two itself, so the count belongs to
                // the pair.
                stopBullet(count == 1 ? -3000 : 3000);
            }
            ASSERT_EQ(match.Bullets().size(), 1u);
            EXPECT_EQ(match.Bullets()[0]->mComBase->mDirection, down);
            // The count stays at its limit, so the remaining arc breaks at its next bullet.
            stopBullet(-3000);
            EXPECT_THAT(match.Bullets(), IsEmpty());
        }
        // The pairs were broken before their time was up, after 15 ticks at most, so the buff of
        // the end isn't given.
        EXPECT_THAT(BuffsOf(match.mCaster), IsEmpty());
    }
}

}  // namespace
}  // namespace VoWorld
