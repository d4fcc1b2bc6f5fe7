/*
 * Checks when the player is shown the circle in which he can get the ball, and how large it is.
 * Each test plays a list of scenes in one match, and a scene builds on the state that the one
 * before it left, so their order matters. After a scene the match ticks and the last PickupRange
 * view event is read; if there is none yet, the circle counts as hidden.
 */
#include "world/hero/pickup_range.h"

#include <gtest/gtest.h>

#include <functional>

#include "base/events/view_records.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

TEST(PickupRange, ShowsThePlayerHowNearTheBallMustCome) {
    // The three ranges differ, so that the radius tells which one was used: 300 when the ball
    // lies, 200 in flight and 100 when an enemy holds it, each on top of the radii 500 and 350.
    MatchBench match({.rows = {"Role nID=1 nRadius=500 nRobRange=100 nInterceptRange=200 nPickupRange=300",
                               "Dungeon nID=1 nBallRadius=350"},
                      .nLocalID = 1});
    // The ball starts 10000 from the hero, beyond this limit, and then comes to 3000, within it.
    match.Client().nShowPickupRange = 5000;
    Obj& hero = match.Hero(1, {10000, 11000});
    Obj& mate = match.Hero(1, {30000, 3000});
    Obj& enemy = match.Hero(2, {30000, 20000});
    Obj& ball = match.Ball({20000, 11000});
    ObjComBall& com = *ball.mComBall;

    const struct {
        const char* what;
        std::function<void()> happens;
        int32_t radius;  // 0: hidden
    } scenes[] = {
        {"the ball is far away", [] {}, 0},
        {"it lies near", [&] { ball.mComBase->mPosition = {13000, 11000}; }, 500 + 350 + 300},
        {"it flies", [&] { com.Shoot({.dir = up, .nSpeed = 100}); }, 500 + 350 + 200},
        {"an enemy has it", [&] { com.mHolder = &enemy, ball.mComCamp->SetCamp(2); }, 500 + 350 + 100},
        {"a team-mate has it", [&] { com.mHolder = &mate, ball.mComCamp->SetCamp(1); }, 0},
        {"it is free again", [&] { com.mHolder = nullptr; }, 500 + 350 + 200},
        {"the hero is dead", [&] { hero.mComProp->AddFlag(ObjFlagID::Dead); }, 0},
    };
    for (const auto& scene : scenes) {
        scene.happens();
        match.Tick(3);
        const auto* shown = match.mViews.Last<SPickupRangeContext>(VoEventID::ObjView, VoEventType::PickupRange);
        EXPECT_EQ(shown && shown->bShow, scene.radius > 0) << scene.what;
        EXPECT_EQ(shown ? shown->nBigR : 0, scene.radius) << scene.what;
    }
    // There are seven scenes, but the first shows nothing, and each of the other six changes the
    // radius once.
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::PickupRange), 6u) << "only what changes";
}

TEST(PickupRange, IsThatOfTheOneWhomThePlayerSteers) {
    // The pick-up ranges are equal, so only the body's radius tells whose circle is shown: 1150
    // for the hero, 850 for the dog.
    MatchBench match({.rows = {"Role nID=5 nRadius=500 nPickupRange=300", "Role nID=101 nRadius=200 nPickupRange=300",
                               "Dungeon nID=1 nBallRadius=350 nDeathTime=1000"},
                      .nLocalID = 1});
    match.Client().nShowPickupRange = 5000;
    constexpr KyVector2 nearBall{10000, 11000};
    Obj& hero = match.Hero(1, nearBall, 5);
    Obj& dog = match.Follower(hero);
    match.Ball(nearBall + KyVector2{0, 4000});
    const auto useSkill = [&] {
        // Shortens the cooldown, since the scenes cast the same skill over and over, by turns to
        // send the dog out and to call it back.
        hero.mComSkill->ReduceCD(SkillType::ActorSkill, 100000);
        match.Cast(hero, SkillType::ActorSkill, left, 4000);
        match.Tick(20);  // a dog that is sent out pounces first
    };
    const auto sendOut = [&] {
        useSkill();
        dog.mComBase->mPosition = nearBall;
    };
    const auto knockOut = [&match](const Obj& obj) {
        obj.mComProp->OnDamage(100000, 0);
        match.Tick(3);
    };
    const auto awaitRevival = [&match](const Obj& obj) {
        match.TickUntil([&obj] { return obj.mComProp->IsAlive(); });
        match.Tick(20);  // the dog comes to heel
    };

    // When the hero is knocked out, the dog must be alive again first, and it is moved near the
    // ball last, as it has come to heel in the meantime. The player then steers it without having
    // sent it out.
    const struct {
        const char* what;
        std::function<void()> happens;
        int32_t radius;  // 0: hidden
    } scenes[] = {
        {"he steers his dog", sendOut, 200 + 350 + 300},
        {"he has called it back", useSkill, 500 + 350 + 300},
        {"he steers it from afar", [&] { hero.mComBase->mPosition = {30000, 3000}, sendOut(); }, 200 + 350 + 300},
        {"he has called it back from there", useSkill, 0},
        {"he steers it again", sendOut, 200 + 350 + 300},
        {"it is knocked out", [&] { knockOut(dog); }, 0},
        {"he is knocked out", [&] { awaitRevival(dog), knockOut(hero), dog.mComBase->mPosition = nearBall; },
         200 + 350 + 300},
        {"he is back", [&] { awaitRevival(hero); }, 0},
    };
    for (const auto& scene : scenes) {
        scene.happens();
        match.Tick();
        const auto* shown = match.mViews.Last<SPickupRangeContext>(VoEventID::ObjView, VoEventType::PickupRange);
        EXPECT_EQ(shown ? shown->nBigR : 0, scene.radius) << scene.what;
    }
}

}  // namespace
}  // namespace VoWorld
