/*
 * Lays a belt across the field and checks whom it carries, whose speed it changes, who gets its
 * buffs, and that no change outlasts it. Its strength grows from the min values at its start to
 * the max values at its end, so the expected numbers follow from where a hero stands. The tests
 * place heroes and balls, fire, and then advance the match in ticks of 50 ms.
 */
#include <gmock/gmock.h>

#include "support/area_bench.h"
#include "world/ball/ball.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Fired upward at the centre, the belt runs to the right, from -2000 to 2000.
std::string BeltSkill(const std::string& switches = "") {
    return "[type:2;rtype:11;range:8000;range2:4000;width:2000;aiRange:1][type:6;bullet:43][type:43;duration:1000;"
           "minSpeed:10;maxSpeed:50;minMoveSpeed:2000;maxMoveSpeed:6000;ballSpeed:3000" +
           switches + "]";
}

// The hero is a quarter of the way along, so he is carried at 2000 + 4000 / 4 = 3000 a second,
// which is 150 in a tick. The resting ball is three quarters along and moves 150 as well, since
// ballSpeed does not grow with the place. A ball that still rolls keeps its x.
TEST(ConveyorBelt, CarriesStandingHeroesAndRestingBalls) {
    for (const uint32_t camp : {camp1, camp2}) {
        AreaBench match(BeltSkill());
        // Fired by camp2, the belt runs the other way, so places and expected moves are mirrored.
        const int32_t sign = camp == camp1 ? 1 : -1;
        const Obj& hero = match.Mate({-1000 * sign, 6000});
        const Obj& resting = match.Ball(centre + KyVector2(1000 * sign, 7000));
        const Obj& rolling = match.Ball(centre + KyVector2(1000 * sign, 5000));
        rolling.mComBall->Shoot({.dir = up, .nSpeed = 100});
        match.FireAs(match.Hero(camp, centre - KyVector2(0, 5000)), 1100, {0, 6000}, up);
        match.Tick();
        EXPECT_EQ(hero.mComBase->mPosition, centre + KyVector2(-850 * sign, 6000));
        EXPECT_EQ(resting.mComBase->mPosition, centre + KyVector2(1150 * sign, 7000));
        EXPECT_EQ(rolling.mComBase->mPosition.x, centre.x + 1000 * sign);
    }
}

// The hero stands three quarters along: facing right he gains 10 + 40 * 3 / 4 = 40 percent. Facing
// left he is measured from the far end and loses 10 + 40 / 4 = 20. Buffs do not hang on the speed
// switches: a teammate gets 901 even with addSpeedForEnemy, but an enemy facing along the belt
// gets no 902.
TEST(ConveyorBelt, ChangesSpeedsAndGivesBuffsBySideAndFacing) {
    const struct {
        const char* switches;
        uint32_t camp;
        KyVector2 facing;
        int32_t percent;
        std::vector<uint32_t> buffs;
    } cases[] = {
        {";addSpeedForTeam:True", camp1, right, 40, {901}}, {";subSpeedForTeam:True", camp1, left, -20, {901}},
        {";addSpeedForEnemy:True", camp2, right, 40, {}},   {";subSpeedForEnemy:True", camp2, left, -20, {902}},
        {";addSpeedForEnemy:True", camp1, right, 0, {901}}, {";subSpeedForTeam:True", camp2, left, 0, {902}},
        {";addSpeedForTeam:True", camp1, up, 0, {901}},     {";addSpeedForTeam:True;targetype:1", camp1, right, 0, {}},
    };
    for (const auto& c : cases) {
        AreaBench match(BeltSkill(std::string(";teamBuffIDs:901;enemyBuffIDs:902") + c.switches));
        const Obj& hero = match.Hero(c.camp, centre + KyVector2(1000, 6000));
        hero.mComBase->mDirection = c.facing;
        match.Fire({0, 6000}, up);
        match.Tick();
        EXPECT_EQ(hero.mComProp->GetMoveSpeedAddPercent(), c.percent) << c.switches;
        EXPECT_EQ(BuffsOf(hero), c.buffs) << c.switches;
    }
}

TEST(ConveyorBelt, CarriesAWalkerOnlyIfHeCrossesIt) {
    AreaBench match(BeltSkill());
    Obj& along = match.Mate({-1500, 7000});
    Obj& across = match.Mate({0, 4000});
    match.Walk(along, right);
    match.Walk(across, up);
    // Both are in motion before the belt appears. A walker makes 250 a tick by himself, which is
    // all that the one going along it gains; the other is halfway along and is carried sideways at
    // 4000 a second, so by 200.
    match.Tick(2);
    match.Fire({0, 6000}, up);
    const int32_t before = along.mComBase->mPosition.x;
    match.Tick();
    EXPECT_EQ(along.mComBase->mPosition.x, before + 250);
    EXPECT_EQ(across.mComBase->mPosition.x, centre.x + 200);
}

TEST(ConveyorBelt, LeavesNoChangeOfSpeedBehind) {
    const std::function<void(AreaBench&, Obj&)> endings[] = {
        [](AreaBench&, Obj& hero) { hero.mComBase->mPosition.z += 4000; },
        [](AreaBench& match, Obj& hero) { match.Kill(hero); },
        [](AreaBench& match, Obj&) { match.mObjManager->Reset(); },
        [](AreaBench& match, Obj& hero) {
            // Putting him back in the middle at every check lets the belt run out under him.
            // Otherwise it would carry him off its end first, and this would repeat the case of
            // leaving it.
            match.TickUntil([&] {
                hero.mComBase->mPosition.x = centre.x;
                return match.Bullets().empty();
            });
        },
    };
    for (const auto& end : endings) {
        AreaBench match(BeltSkill(";addSpeedForTeam:True"));
        Obj& hero = match.Mate({-1000, 6000});
        match.Fire({0, 6000}, up);
        match.Tick(3);
        // Shows that the change was there, or a belt that did nothing would pass the check below.
        EXPECT_GT(hero.mComProp->Get(ObjPropID::MoveSpeed), 5000);
        end(match, hero);
        match.Tick();
        EXPECT_EQ(hero.mComProp->Get(ObjPropID::MoveSpeed), 5000) << &end - endings;
    }
}

TEST(ConveyorBelt, WithoutLengthIsRefusedWhenTheTableLoads) {
    std::string settings = BeltSkill();
    // 11 is the length of the text sought. If BeltSkill no longer contains it, find returns npos
    // and replace throws, rather than testing an unchanged belt.
    settings.replace(settings.find("range2:4000"), 11, "range2:0");
    AreaBench match(settings);
    EXPECT_EQ(match.Fire(), nullptr);
    EXPECT_THAT(match.Bullets(), IsEmpty());
}

}  // namespace
}  // namespace VoWorld
