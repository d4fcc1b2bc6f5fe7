/*
 * Checks four kinds of explosion: one at a spot, one that rides on a target, one that is thrown
 * and one tied to the ball. Each test builds a skill from text, fires it and ticks the match,
 * where a tick is 50 ms, so a delay of 100 is two ticks. What is then compared is lost health,
 * buffs and the events shown for the bullet. Bullets are still read after they have ended, through
 * references taken when they were fired.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

const std::string blastDamage = "[type:7;dtype:1;damage:100]";

// The enemy 1000 from the centre is still within smallRange and loses 100 + 30. With a radius of
// 2000 a hero is struck at a distance of 2501 and spared at 2502, so his own size counts too.
TEST(Explosion, StrikesTheEnemiesInItsRadiusOnceAndThoseNearItsCentreHarder) {
    AreaBench match("[type:6;bullet:18;param:7][type:18;radius:2000;delay:100;smallRange:1000;smallRangeDamage:30]" +
                    blastDamage);
    const Obj& near = match.Enemy({5000, 1000});
    const Obj& atRim = match.Enemy({7501, 0});
    const Obj& beyond = match.Enemy({5000, -2502});
    const Obj& mate = match.Mate({4000, 0});
    const Obj& bullet = *match.Fire({5000, 0});
    match.Tick();
    EXPECT_FALSE(bullet.mInvalid);
    match.Tick();
    EXPECT_TRUE(bullet.mInvalid);
    // Time for the damage to arrive, and for a second strike to show itself if there were one.
    match.Tick(5);
    EXPECT_THAT((std::vector{LostHP(near), LostHP(atRim), LostHP(beyond), LostHP(mate)}), ElementsAre(130, 100, 0, 0));
    EXPECT_EQ(match.Shown(VoEventType::OnHit, bullet), 2u);
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, bullet), 0u);
}

TEST(Explosion, LeavesAnAuraWithoutEndBuffsOnlyIfAskedTo) {
    for (const bool isAsked : {true, false}) {
        AreaBench match(
            std::string("[type:6;bullet:18][type:30;buff:901;targetype:1;life:500;range:2000;enemyBuff:902]") +
            (isAsked ? "[type:18;bullet:30]" : "[type:18;bullet:9]"));
        const Obj& enemy = match.Enemy({7000, 0});
        match.Fire({5000, 0});
        match.Tick(4);
        EXPECT_EQ(BuffsOf(enemy), isAsked ? std::vector{901u} : std::vector<uint32_t>{});
        // By now 16 ticks, or 800 ms, have passed, more than the aura's life of 500. Its 901 has
        // been taken back, and 902, the buff of its end, was not given.
        match.Tick(12);
        EXPECT_THAT(BuffsOf(enemy), IsEmpty());
    }
}

TEST(FollowingExplosion, RidesOnEachTargetAndStrikesOnlyEnemiesUnlessItsCarrierDies) {
    AreaBench match("[type:6;bullet:34;param:7][type:34;range:1500;targetType:2;delay:500]" + blastDamage);
    EXPECT_EQ(match.Fire(), nullptr) << "there is no target";
    Obj& carrier = match.Mate({3000, 0});
    Obj& doomed = match.Enemy({-5000, 0});
    const Obj& victim = match.Enemy({8000, 0});
    // Stands 1200 from the doomed enemy, so he would be struck if that explosion still went off
    // after its carrier's death.
    const Obj& spared = match.Enemy({-5000, 1200});
    match.mTargets = {&carrier, &doomed};
    match.Fire();
    const std::vector<Obj*> bullets = match.Bullets();
    ASSERT_EQ(bullets.size(), 2u);
    // Moved after firing, which brings the victim within 1500 of the carrier. The explosion
    // reaches him if it goes off where the carrier is now, and not where he was when it was fired.
    carrier.mComBase->mPosition = centre + KyVector2(6500, 0);
    match.Kill(doomed);
    match.Tick(12);
    EXPECT_THAT((std::vector{LostHP(carrier), LostHP(victim), LostHP(spared)}), ElementsAre(0, 100, 0));
    EXPECT_EQ(match.Shown(VoEventType::OnHit, *bullets[0]), 2u) << "the explosion and its victim";
    EXPECT_EQ(match.Shown(VoEventType::OnHit, *bullets[1]), 0u);
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, *bullets[1]), 1u);
}

// Flight takes one tick per 1000 and one more. The wait grows from delay to maxLengthDelay with
// the share of the range thrown: 4000 of 8000 gives 100 + 400 / 2 = 300 ms, or 6 ticks. The share
// stops at the whole, so 4000 with a range of 1000 waits 500 ms, and a range of 0 leaves the bare
// delay. A target takes precedence over the aim; with neither, the throw goes the full range.
TEST(ThrownExplosion, LandsWhereItWasThrownAndWaitsLongerAfterALongerThrow) {
    const struct {
        int32_t range;
        bool hasTarget;
        bool isAimed;
        KyVector2 landing;
        int ticks;  // of flight at 1000 a tick, and of waiting
    } cases[] = {
        {8000, true, true, {0, -2000}, 3 + 4},   {8000, false, true, {4000, 0}, 5 + 6},
        {8000, false, false, {0, 8000}, 9 + 10}, {1000, false, true, {4000, 0}, 5 + 10},
        {0, false, true, {4000, 0}, 5 + 2},
    };
    for (const auto& c : cases) {
        AreaBench match(
            "[type:2;rtype:5;aiRange:1;range:" + std::to_string(c.range) +
            "][type:6;bullet:35][type:35;speed:20000;range:1000;targetType:1;delay:100;maxLengthDelay:500]");
        if (c.hasTarget) match.mTargets = {&match.Enemy({0, -2000})};
        match.mIsAimed = c.isAimed;
        const Obj& bullet = *match.Fire({4000, 0}, up);
        match.Tick(c.ticks - 1);
        EXPECT_FALSE(bullet.mInvalid) << c.ticks;
        match.Tick();
        EXPECT_TRUE(bullet.mInvalid) << c.ticks;
        EXPECT_EQ(bullet.mComBase->mPosition, centre + c.landing);
    }
}

TEST(ThrownExplosion, RewardsItsCasterOnceIfItStrikesAnybody) {
    AreaBench match("[type:6;bullet:35;param:7][type:35;speed:90000;range:1000;targetType:1;hitBuff:901]" +
                    blastDamage);
    const Obj& first = match.Enemy({4000, 1000});
    const Obj& second = match.Enemy({4000, -1000});
    match.Fire({-4000, 0});
    match.Tick(5);
    // The first throw struck nobody, so it earns nothing. The second strikes two enemies and still
    // brings a single 901.
    EXPECT_THAT(BuffsOf(match.mCaster), IsEmpty());
    match.Fire({4000, 0});
    match.Tick(5);
    EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(901));
    EXPECT_THAT((std::vector{LostHP(first), LostHP(second)}), ElementsAre(100, 100));
}

// The ball slows by 9000 a second from a speed of 9000, so it rests after one second, or 20 ticks.
// Taking it at tick 4 is in time and at tick 40 too late. In all three cases the bullet is gone
// soon after the ball is taken.
TEST(BallExplosion, StrikesOnlyAnEnemyWhoTakesTheBallBeforeItRests) {
    const struct {
        uint32_t takerCamp;
        int ticks;  // until he takes it
        int32_t damage;
    } cases[] = {{camp2, 4, 100}, {camp1, 4, 0}, {camp2, 40, 0}};
    for (const auto& c : cases) {
        AreaBench match("[type:6;bullet:37;param:7;fid:1][type:37]" + blastDamage);
        Obj& taker = match.Hero(c.takerCamp, centre + KyVector2(0, 8000));
        Obj& ball = match.Ball(centre + KyVector2(-8000, 0));
        EXPECT_EQ(match.Fire(), nullptr) << "he has no ball";
        ball.mComBall->PickUp(match.mCaster);
        match.Tick(2);
        const Obj& bullet = *match.Fire();
        ball.mComBall->Shoot({.dir = right, .nSpeed = 9000, .nA = -9000});
        match.Tick(c.ticks);
        EXPECT_LT(G::Distance(bullet.mComBase->mPosition, ball.mComBase->mPosition), 50);
        ball.mComBall->PickUp(taker);
        match.Tick(4);
        EXPECT_EQ(LostHP(taker), c.damage);
        EXPECT_THAT(match.Bullets(), IsEmpty());
    }
}

// Whether the bullet is made depends on nFXID, even for a viewer of the other camp. If the
// viewer's camp decided it, the clients of one match would hold different objects.
TEST(BallExplosion, IsMadeOrNotAlikeOnEveryClient) {
    const struct {
        const char* effects;
        bool isMade;
    } cases[] = {{"nFXID=61001 nEFXID=0", true}, {"nFXID=0 nEFXID=61051", false}};
    for (const auto& c : cases) {
        for (const uint32_t nLocalCamp : {camp1, camp2}) {
            AreaBench match("[type:6;bullet:37;fid:1][type:37]", {std::string("SkinResInfo nID=10001 ") + c.effects},
                            nLocalCamp);
            match.Ball(centre).mComBall->PickUp(match.mCaster);
            EXPECT_EQ(match.Fire() != nullptr, c.isMade) << c.effects << ", seen by " << nLocalCamp;
        }
    }
}

}  // namespace
}  // namespace VoWorld
