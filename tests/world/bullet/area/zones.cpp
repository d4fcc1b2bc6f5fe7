/*
 * Checks the areas that lie on the field for a while and give buffs: auras, rectangles and water.
 * The skill's range settings decide their shape and place, and heroes are put just inside and
 * outside to find the edges. Buffs of the zone are taken back when a hero leaves or the zone ends,
 * while those of an end or a landing stay on. Taking back needs some ticks, so the tests tick a
 * few times more after an end before they look.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Types 0 and 2 lie around the caster and ignore the aim, type 5 lies where he aims, and type 4
// stretches ahead of him. A hero counts as inside until about 500 past the edge: with a range of
// 2000 he is in at 2400 and out at 2600. For the rectangle, half the width of 1000 and those 500
// put the limit at 1000 aside.
TEST(Aura, TakesItsShapeAndPlaceFromTheSkillsRange) {
    const struct {
        const char* range;
        KyVector2 inside;
        KyVector2 outside;
    } cases[] = {
        {"rtype:0;range:2000", {-2400, 0}, {0, 2600}},
        {"rtype:2;range:2000", {-2400, 0}, {0, 2600}},
        {"rtype:5;range:2000", {0, 8400}, {0, 2000}},
        {"rtype:4;range:8000;width:1000", {7500, 1000}, {4000, 1600}},
    };
    for (const auto& c : cases) {
        AreaBench match(std::string("[type:6;bullet:30][type:30;buff:901;targetype:1;life:500][type:2;aiRange:1;") +
                        c.range + "]");
        const Obj& inside = match.Enemy(c.inside);
        const Obj& outside = match.Enemy(c.outside);
        match.Fire({0, 6000});
        match.Tick(2);
        EXPECT_THAT(BuffsOf(inside), ElementsAre(901)) << c.range;
        EXPECT_THAT(BuffsOf(outside), IsEmpty()) << c.range;
        EXPECT_THAT(BuffsOf(match.mCaster), IsEmpty()) << c.range;
    }
    // A range of type 3 gives an aura no shape, so firing makes no bullet.
    EXPECT_EQ(AreaBench("[type:6;bullet:30][type:30;buff:901][type:2;aiRange:1;rtype:3]").Fire(), nullptr);
}

TEST(Aura, TakesItsBuffsBackAndGivesThoseOfItsEndBySide) {
    AreaBench match(
        "[type:2;rtype:2;range:2000;aiRange:1][type:6;bullet:30]"
        "[type:30;buff:901;life:500;BallAffixAcceleration:700;selfBuff:902;teamBuff:903;enemyBuff:904]");
    const Obj& mate = match.Mate({0, 2000});
    const Obj& enemy = match.Enemy({0, -3500});  // outside the zone, but in reach of its end
    const Obj& ball = match.Ball(centre + KyVector2(-2000, 0));
    const Obj& aura = *match.Fire();
    // A life of 500 is ten ticks, after which the zone still holds; the next tick ends it.
    match.Tick(10);
    EXPECT_THAT(BuffsOf(mate), ElementsAre(901));
    EXPECT_THAT(BuffsOf(enemy), IsEmpty());
    EXPECT_EQ(ball.mComBall->mAcceleration(), 700);
    match.Tick();
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, aura), 1u);
    match.Tick(4);
    // Each hero is left with exactly one buff, so 901 was taken back before or while that of the
    // end was given.
    EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(902));
    EXPECT_THAT(BuffsOf(mate), ElementsAre(903));
    EXPECT_THAT(BuffsOf(enemy), ElementsAre(904));
    EXPECT_EQ(ball.mComBall->mAcceleration(), 0);
}

TEST(Aura, GivesTheEndBuffsOfARectangleToThoseInside) {
    // The second direction is slanted, to show that the rectangle turns with the shot. Its length
    // is exactly 1000, so no rounding blurs the edges.
    for (const KyVector2 dir : {right, KyVector2{-600, 800}}) {
        AreaBench match(
            "[type:2;rtype:4;range:8000;width:2000;aiRange:1][type:6;bullet:30]"
            "[type:30;buff:901;life:100;enemyBuff:902]");
        // The return type has to be spelled out: without it the lambda would return a copy of the
        // hero, and the buffs would be looked for on that copy.
        const auto enemyAt = [&](int32_t ahead, int32_t aside) -> const Obj& {
            return match.Enemy(dir * ahead + dir.left() * aside);
        };
        const Obj& behindItsCentre = enemyAt(500, -1500);
        const Obj& aheadOfIt = enemyAt(7500, 1500);
        // The rectangle ends at 8000 ahead and 1000 to each side, so 9500 and 2500 are out even
        // with a hero's own size added.
        const Obj& beyond = enemyAt(9500, 0);
        const Obj& aside = enemyAt(4000, 2500);
        match.Fire({}, dir);
        match.Tick(6);
        for (const Obj* inside : {&behindItsCentre, &aheadOfIt})
            EXPECT_THAT(BuffsOf(*inside), ElementsAre(902));
        for (const Obj* outside : {&beyond, &aside})
            EXPECT_THAT(BuffsOf(*outside), IsEmpty());
    }
}

// Eight ticks are far less than a life of 9000, so it is the caster's death that ends that aura
// and brings 902. With a negative life it outlives him, and the enemy keeps 901.
TEST(Aura, FollowsItsCreatorAndEndsWithHimUnlessItIsEndless) {
    for (const std::string life : {"9000", "-1", "-100"}) {
        AreaBench match("[type:2;rtype:2;range:2000;aiRange:1][type:6;bullet:30]" +
                        ("[type:30;buff:901;targetype:1;followCreator:True;enemyBuff:902;life:" + life + "]"));
        const Obj& enemy = match.Enemy({8000, 0});
        match.Fire();
        // The enemy at 8000 comes into reach by this move alone, so his buff proves that the aura
        // went along.
        match.mCaster.mComBase->mPosition = centre + KyVector2(6000, 0);
        match.Tick(3);
        EXPECT_THAT(BuffsOf(enemy), ElementsAre(901)) << life;
        match.Kill(match.mCaster);
        match.Tick(5);
        EXPECT_THAT(BuffsOf(enemy), ElementsAre(life == "9000" ? 902 : 901)) << life;
    }
}

TEST(RectArea, GivesEachSideItsBuffsWhileItLasts) {
    for (const bool isAhead : {true, false}) {
        AreaBench match(std::string("[type:2;range:6000;width:2000;aiRange:1;rtype:") + (isAhead ? "4]" : "11]") +
                        "[type:6;bullet:59][type:59;duration:500;selfBuff:901;teamBuff:902;enemyBuff:903]");
        const Obj& mate = match.Mate({3000, 1500});
        const Obj& enemy = match.Enemy({6000, 0});
        const Obj& zone = *match.Fire({2900, 0});
        // Type 4 reaches from the caster 6000 ahead, so its middle is at 3000 whatever the aim;
        // type 11 is centred on the aim itself.
        EXPECT_EQ(zone.mComBase->mPosition, centre + KyVector2(isAhead ? 3000 : 2900, 0));
        match.Tick(9);
        EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(901));
        EXPECT_THAT(BuffsOf(mate), ElementsAre(902));
        EXPECT_THAT(BuffsOf(enemy), ElementsAre(903));
        match.Tick();
        EXPECT_TRUE(zone.mInvalid);
        match.Tick(4);
        EXPECT_THAT(BuffsOf(enemy), IsEmpty());
    }
}

// At 1000 a tick the water needs four ticks for 3500, and its duration of 500 adds ten, so it ends
// at the fourteenth. The buffs 904 to 906 come with the landing and stay; 901 to 903 belong to the
// zone.
TEST(WaterArea, GivesItsLandingBuffsOnceAndThoseOfItsZoneWhileHeroesStandInIt) {
    AreaBench match(
        "[type:2;rtype:5;range:8000;range2:2000;aiRange:1][type:6;bullet:53][type:53;moveSpeed:20000;duration:500;"
        "selfBuff:901;teamBuff:902;enemyBuff:903;selfBuff2:904;teamBuff2:905;enemyBuff2:906]");
    Obj& mate = match.Mate({3500, 2000});
    const Obj& enemy = match.Enemy({5000, 0});
    const Obj& water = *match.Fire({3500, 0});
    match.Tick(3);
    EXPECT_THAT(BuffsOf(enemy), IsEmpty());
    match.Tick(3);
    EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(904)) << "the landing reaches a metre further than the zone";
    // The order matters to ElementsAre: the landing gives its buff before the zone does.
    EXPECT_THAT(BuffsOf(mate), ElementsAre(905, 902));
    // Now 3000 from the middle, he is out of the zone and loses 902, but keeps what the landing
    // gave him.
    mate.mComBase->mPosition.z += 1000;
    match.Tick(7);
    EXPECT_THAT(BuffsOf(mate), ElementsAre(905));
    EXPECT_THAT(BuffsOf(enemy), ElementsAre(906, 903));
    EXPECT_FALSE(water.mInvalid);
    match.Tick();
    EXPECT_TRUE(water.mInvalid);
    match.Tick(4);
    EXPECT_THAT(BuffsOf(enemy), ElementsAre(906));
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, water), 1u);
}

}  // namespace
}  // namespace VoWorld
