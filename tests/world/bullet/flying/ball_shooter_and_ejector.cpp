/*
 * Checks two bullets whose arrival does something other than strike: one shoots a free ball onward
 * for its caster, the other leaves an aura where it was aimed. Each test writes the skill as a
 * chain of typed blocks, fires it from the centre and ticks until the arrival has had its effect.
 * The last test takes away or spoils one needed block at a time and expects no bullet, but a
 * complaint in the log.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"
#include "support/temp_folder.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

// The damage block is there to show that neither the ball nor a hero loses anything by it. The
// shot's other half is kept apart, so that a test can leave it out.
const std::string ballShooterSkill =
    "[type:6;bullet:25;param:7][type:7;dtype:1;damage:100][type:25;speed:20000;shootSpeed:9000;shootA:3000]";
const std::string ballShooterShot = "[type:24;speedchange:-20;maxchange:3;speedaffix:500]";

TEST(BallShooter, ShootsAFreeBallOnAsTheCasters) {
    AreaBench match(ballShooterSkill + ballShooterShot);
    Obj& ball = match.Ball(centre + KyVector2(0, 3500), camp2);
    match.mTargets = {&ball};
    const Obj& bullet = *match.Fire();
    match.Tick(4);
    EXPECT_TRUE(bullet.mInvalid);
    const ObjComBall& shot = *ball.mComBall;
    // shootA is written as a positive number and slows the ball down, hence -3000.
    EXPECT_EQ(
        (std::vector{shot.mSpeed, shot.mAcceleration(), shot.m_nSpeedChange, shot.m_nMaxChangeCount, shot.mSpeedAffix}),
        (std::vector{9000, -3000, -20, 3, 500}));
    EXPECT_EQ(shot.mLastHolderID, match.mCaster.mID);
    EXPECT_EQ(ball.mComCamp->mCamp, camp1);
    match.Tick(3);
    // The ball flies on in the direction in which the bullet came, from the caster up to it.
    EXPECT_EQ(ball.mComBase->mDirection, up);
}

TEST(BallShooter, EndsWithoutAShotUnlessItsTargetIsAFreeBall) {
    AreaBench match(ballShooterSkill + ballShooterShot);
    Obj& ball = match.Ball(centre + KyVector2(6000, 0));
    Obj& enemy = match.Enemy({0, 6000});
    match.mTargets = {&ball};
    const Obj* bullet = match.Fire();
    match.Tick(2);
    // The ball is free when the bullet starts and held before it arrives, so its state has to be
    // looked at during the flight as well.
    ball.mComBall->PickUp(enemy);
    match.Tick();
    EXPECT_TRUE(bullet->mInvalid);
    EXPECT_EQ(ball.mComBall->mHolder, &enemy);

    match.mTargets = {&enemy};
    bullet = match.Fire();
    match.Tick(10);
    EXPECT_TRUE(bullet->mInvalid);
    EXPECT_EQ(LostHP(enemy), 0);
}

TEST(Ejector, LeavesAnAuraAtTheAimedPoint) {
    AreaBench match(
        "[type:6;bullet:26;param:7][type:7;dtype:1;damage:100][type:26;bType:30;speed:20000]"
        "[type:30;buff:901;targetype:1;life:500;range:2000;enemyBuff:902]");
    // He stands on the line of flight, but 4500 from the aimed point, so neither the ejector nor
    // the aura with its range of 2000 may touch him.
    const Obj& onTheWay = match.Enemy({2000, 0});
    const Obj& there = match.Enemy({7000, 1000});
    // As far from the aimed point as the enemy, about 1118, so only his camp can keep the buff
    // from him.
    const Obj& mate = match.Mate({7000, -1000});
    match.Fire({6500, 0});
    match.Tick(6);
    EXPECT_THAT(BuffsOf(there), IsEmpty());
    match.Tick(4);
    ASSERT_EQ(match.Bullets().size(), 1u);
    EXPECT_EQ(match.Bullets()[0]->mComBase->mPosition, centre + KyVector2(6500, 0));
    EXPECT_THAT(BuffsOf(there), ElementsAre(901));
    EXPECT_THAT(BuffsOf(mate), IsEmpty());
    // The aura's life of 500 is over after ten ticks; then 901 is taken back too.
    match.Tick(15);
    EXPECT_THAT(match.Bullets(), IsEmpty());
    EXPECT_THAT(BuffsOf(there), IsEmpty()) << "the aura of an ejector gives nothing as it ends";
    EXPECT_EQ(LostHP(onTheWay) + LostHP(there), 0);
}

TEST(Bullets, AreNotFiredWithoutTheBlocksThatTheyNeed) {
    // A bType that names block 9 is refused even though that block is present, while a missing
    // bType already fails as the keys are read.
    const struct {
        std::string settings;
        const char* complaint;
    } cases[] = {
        {ballShooterSkill, "Shoot2"},
        {"[type:6;bullet:26][type:26;bType:30;speed:1]", "BulletAura"},
        {"[type:6;bullet:26][type:26;bType:9;speed:1][type:9][type:30;buff:901]", "bType"},
        {"[type:6;bullet:26][type:26;speed:1][type:30;buff:901]", "Param Init return false"},
        {"[type:6;bullet:29][type:29;time:100]", "Range"},
        {"[type:6;bullet:36][type:36;duration:100]", "Range"},
        {"[type:6;bullet:43][type:43;duration:1;minSpeed:0;maxSpeed:0;minMoveSpeed:0;maxMoveSpeed:0]", "Range"},
        {"[type:6;bullet:53][type:53]", "Range"},
        {"[type:6;bullet:56][type:56]", "Range"},
        {"[type:6;bullet:59][type:59]", "Range"},
    };
    for (const auto& c : cases) {
        // Has to live before the bench, so that it also catches what is logged while the skill is
        // being set up.
        LogCapture log;
        AreaBench match(c.settings);
        EXPECT_FALSE(match.Fire()) << c.settings;
        EXPECT_THAT(log.Text(), HasSubstr(c.complaint)) << c.settings;
    }
}

}  // namespace
}  // namespace VoWorld
