/*
 * Runs skill steps that act on the hero's own side: reviving mates, throwing or steering his dogs,
 * and leaving stealth. Most tests skip the normal run of a cast: Cast starts an Attack with skill
 * 1000, whose row holds the block under test, and executes the step directly. The dog that takes
 * over the steering is tested in whole casts instead, because it needs a first and a second use of
 * the skill.
 */
#include <gtest/gtest.h>

#include "support/cast_bench.h"
#include "world/ball/ball.h"
#include "world/hero/followers.h"
#include "world/pitch/goal.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/revive_team.h"
#include "world/skill/steps/throw_dog.h"
#include "world/skill/steps/unstealth.h"

namespace VoWorld {
namespace {

template <class Com>
SkillComResult Cast(Obj& hero) {
    // The step works on the skill that is running, so one has to be started first. The input is
    // empty: these steps get no aim.
    hero.mComSkill->OnSkillStart(SkillType::Attack);
    return Com().Execute(*hero.mComSkill, {});
}

TEST(ReviveTeam, BringsBackTheFallenInReach) {
    // With maxCount 0 there is no limit, with 1 the first mate alone comes back. The two at
    // exactly 3000 are in reach, the one at 6000 isn't, and the last is near enough but belongs to
    // the other camp.
    for (const size_t most : {0, 1}) {
        MatchBench match(
            {.rows = {"Skill nID=1000 mSkillParamList=[type:46;range:3000;maxCount:" + std::to_string(most) + "]"}});
        Obj& hero = match.Hero(1, centre);
        const Obj* fallen[] = {&match.Hero(1, centre + KyVector2{3000, 0}), &match.Hero(1, centre + KyVector2{0, 3000}),
                               &match.Hero(1, centre + KyVector2{6000, 0}),
                               &match.Hero(2, centre + KyVector2{0, -3000})};
        for (const Obj* obj : fallen)
            obj->mComProp->OnDamage(1000000, 0);
        match.Tick(2);
        Cast<SkillComReviveTeam>(hero);
        match.Tick(2);
        std::string alive;
        for (const Obj* obj : fallen)
            alive += obj->mComProp->IsAlive() ? "+" : "-";
        EXPECT_EQ(alive, most == 0 ? "++--" : "+---");
    }
}

TEST(ThrowDog, GuardsTheGoalOrComesBack) {
    for (const uint32_t camp : {camp1, camp2}) {
        MatchBench match(
            {.rows = {"Skill nID=1000 mSkillParamList="
                      "[type:61;length:2000;range:1000;enemyBuff1:201;enemyBuff2:301;ownerBuff1:4;ownerBuff2:2]"}});
        match.Goals();
        Obj& hero = match.Hero(camp, centre);
        const Obj& atHome = match.Follower(hero);
        const Obj& out = match.Follower(hero);
        out.GetCom<ObjComFollow_Dog>()->mDogStatus = EDogStatus::FreeControl;
        Obj& ball = match.Ball(centre);
        ball.mComBall->PickUp(*match.mObjManager->Get(out.mID));
        const CollisionGoal& goal = *match.mGroundManager->GetGoal(camp, {}, false);
        // The guard's place is 2000 from the goal, the length in the block, towards +x for camp1
        // and -x for camp2.
        const KyVector2 before = goal.mPosition + KyVector2{camp == camp1 ? 2000 : -2000, 0};
        const KyVector2 behind = centre - hero.mComBase->mDirection * (hero.mComBase->mRadius + out.mComBase->mRadius);
        // 3 - camp is the other camp: 3 - 1 = 2, 3 - 2 = 1. Each enemy stands where one dog will
        // land, so his buff tells which dog reached him: 201 for the thrown one, 301 for the one
        // that returns.
        const Obj& attacker = match.Hero(3 - camp, before);
        const Obj& marker = match.Hero(3 - camp, behind);

        Cast<SkillComThrowDog>(hero);
        EXPECT_EQ(atHome.mComBase->mPosition, before);
        EXPECT_EQ(out.mComBase->mPosition, behind);
        EXPECT_FALSE(ball.mComBall->mHolder);
        EXPECT_EQ(BuffsOf(attacker), std::vector{201u});
        EXPECT_EQ(BuffsOf(marker), std::vector{301u});
        EXPECT_EQ(BuffsOf(hero), std::vector{2u}) << "the last dog decides";
        EXPECT_TRUE(atHome.mComProp->HasFlag(ObjFlagID::DogControl));
        hero.mComProp->DelFlag(ObjFlagID::DogControl);
        EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::DogControl)) << "once, however many dogs";
    }
}

TEST(ThrowDog, GivesTheHeroHisSteeringBackWithTheDog) {
    MatchBench match({.rows = {"Skill nID=1000 mSkillParamList=[type:61;length:6000]"}});
    match.Goals();
    Obj& hero = match.Hero(camp1, centre);
    match.Follower(hero);
    for (const bool isThrow : {true, false, true, false}) {
        match.Tick(3);
        Cast<SkillComThrowDog>(hero);
        EXPECT_EQ(hero.mComProp->HasFlag(ObjFlagID::DogControl), isThrow);
    }
}

TEST(FreeDog, HandsTheSteeringToTheDogAndTakesItBack) {
    CastBench match("60", "");
    const Obj& hero = match.hero;
    const Obj& dead = match.Follower(match.hero);
    const Obj& dog = match.Follower(match.hero);
    const Obj& other = match.Follower(match.hero);
    const Obj& ball = match.BallOf(match.hero);
    dead.mComProp->AddFlag(ObjFlagID::Dead);
    const auto steered = [&] {
        std::string flags;
        for (const Obj* obj : {&hero, &dead, &dog, &other})
            flags += obj->mComProp->HasFlag(ObjFlagID::DogControl) ? "+" : "-";
        return flags;
    };
    match.Begin();
    dog.mComBase->mPosition = {5000, 5000};
    match.Tick();
    // The order is hero, dead, dog, other: the dead follower is passed over, the next one takes
    // the steering, and the last stays as it was.
    EXPECT_EQ(steered(), "+-+-");
    EXPECT_LT(G::Distance(dog.mComBase->mPosition, centre), 500);
    EXPECT_EQ(ball.mComBall->mHolder, &dog);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::HaveBall));
    // The cooldown has to be open while the dog steers, or the second cast, which takes the
    // steering back, couldn't start.
    EXPECT_TRUE(hero.mComSkill->mCooldown.IsReady(1100)) << "ready again";

    match.Tick();
    match.Play();
    EXPECT_EQ(steered(), "----");
    EXPECT_FALSE(hero.mComSkill->mCooldown.IsReady(1100));
}

TEST(UnStealth, EndsTheSkillOnlyWithTheStealth) {
    MatchBench match({.rows = {"Skill nID=1000 mSkillParamList=[type:32;break:True]"}});
    Obj& hero = match.Hero(1, centre);
    // Error is what ends a cast. With break:True the step returns it if he was in stealth; without
    // stealth it returns OK and sends no event.
    EXPECT_EQ(Cast<SkillComUnStealth>(hero), SkillComResult::OK);
    hero.mComProp->AddFlag(ObjFlagID::Stealth);
    EXPECT_EQ(Cast<SkillComUnStealth>(hero), SkillComResult::Error);
    match.Tick();
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::ObjUnStealth, &hero), 1);
}

}  // namespace
}  // namespace VoWorld
