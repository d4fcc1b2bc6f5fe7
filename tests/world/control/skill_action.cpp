/*
 * Checks how a cast runs, what starts or stops it, and where it aims. CastTest uses a skill of
 * five idle steps, so the number of steps tells how far a cast got, and Start builds a fresh match
 * for each set of cells. The aim test makes one match for each kind of range and compares the
 * place and heading shown to the view. PassTest begins with the ball in the hero's hands and
 * follows what becomes of it.
 */
#include "world/control/skill_action.h"

#include <gtest/gtest.h>

#include "base/events/object_records.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/control/hero_actions.h"

namespace VoWorld {
namespace {

// A hero whose ball skill does nothing but take five ticks.
struct CastTest : ::testing::Test {
    static std::string Row(const std::string& cells) {
        return "Skill nID=1100 mOrderList=38;38;38;38;38 mSkillParamList=[type:38] bDefaultCool=True nCoolTime=300" +
               cells;
    }
    void Start(const std::string& cells) {
        // The old match has to go first. With the assignment alone, the new one would be built
        // while the old one still lives.
        match.reset();
        match = std::make_unique<MatchBench>(MatchBenchSetup{.rows = {Row(cells)}});
        hero = &match->Hero(1, centre);
        match->Tick();
    }
    void Press(SkillType type = SkillType::ActorSkill, KyVector2 dir = {}) { match->Cast(*hero, type, dir, 1000); }
    void Release() { hero->mComAI->UseSkill(SkillType::ActorSkill, {}, false); }
    int Steps() const { return match->mBulletTimes; }

    std::unique_ptr<MatchBench> match;
    Obj* hero = nullptr;
};

TEST_F(CastTest, RunsToItsEndUnlessTheButtonEndsIt) {
    const struct {
        const char* cells;
        int steps;
    } cases[] = {{" nCastType=0", 5}, {" nCastType=1", 2}};
    for (const auto& c : cases) {
        Start(c.cells);
        Press();
        match->Tick(3);
        // Three ticks are one to enter and two steps. A skill that the button ends therefore stops
        // at 2, while the other goes on to 5.
        Release();
        match->Tick(10);
        EXPECT_EQ(Steps(), c.steps) << c.cells;
        EXPECT_FALSE(IsCasting(*hero));
        EXPECT_EQ(match->mEvents.Count(VoEventID::Obj, VoEventType::ObjDoSkill, hero), 2u) << "start and end";
    }
}

TEST_F(CastTest, MayHoldTheHeroOnTheSpot) {
    Start(" bCanMove=False");
    match->Walk(*hero, up);
    match->Tick(2);
    const KyVector2 place = hero->mComBase->mPosition;
    Press();
    match->Tick(2);
    match->Walk(*hero, up);
    match->Tick(3);
    EXPECT_LT(G::Distance(hero->mComBase->mPosition, place), 300) << "one step, until the cast had begun";
    // Five ticks have passed since the press, one to enter and four of the five steps, so the cast
    // is still running.
    EXPECT_TRUE(IsCasting(*hero));
    hero->mComProp->OnDamage(100000, 0);
    match->Tick();
    EXPECT_FALSE(IsCasting(*hero));
    // A cast that holds the hero must let him go however it ends, here by his death.
    EXPECT_FALSE(hero->mComProp->HasFlag(ObjFlagID::MoveForbidden));
}

TEST_F(CastTest, IsInterruptedByWhatForbidsIt) {
    Start("");
    Press();
    match->Tick(3);
    hero->mComProp->SetSkillFlag(SkillType::ActorSkill, true);
    match->Tick();
    EXPECT_FALSE(IsCasting(*hero));
    Press();
    EXPECT_FALSE(IsCasting(*hero));
}

TEST_F(CastTest, NeedsWhatTheSkillAsksFor) {
    Start("");
    Press();
    // One tick to enter, five for the steps and one over make 350 ms, just past the cooldown of
    // 300.
    match->Tick(7);
    EXPECT_EQ(Steps(), 5);
    Press();
    EXPECT_TRUE(IsCasting(*hero)) << "after 300 ms";
    match->Tick();
    // Cuts the cast off soon after its start. The cooldown counts all the same.
    hero->mComAI->mActionManager.Reset();
    Press();
    EXPECT_FALSE(IsCasting(*hero)) << "it cools down";

    Press(SkillType::Ultimate);
    EXPECT_FALSE(IsCasting(*hero)) << "no energy";
    hero->mComProp->Add(ObjPropID::Energy, 1000);
    Press(SkillType::Ultimate);
    EXPECT_TRUE(IsCasting(*hero));
    // No tick has passed since the press, so the energy is taken when the cast is accepted and not
    // while it runs.
    EXPECT_EQ(hero->mComProp->Get(ObjPropID::Energy), 0);
    // Without this the checks below would still find the ultimate running.
    hero->mComAI->mActionManager.Reset();

    Press(SkillType::Shoot);
    EXPECT_FALSE(IsCasting(*hero)) << "no ball";
    Press(SkillType::Passive);
    EXPECT_FALSE(IsCasting(*hero)) << "no such skill";
}

// Where the skill goes, by the kind of its range. The hero stands at the top right, and his reach is 4000 and his
// radius.
TEST(Aim, GoesAsTheRangeSays) {
    constexpr KyVector2 place{34000, 20000};
    constexpr KyVector2 none{};
    constexpr int reach = 4550;
    // Asked for 9000, rtype:10 stops at the reach, z 24550, but rtype:5 and rtype:11 stop after
    // 2000, at z 22000 and x 36000. In the rows with a dirType the heading differs from the
    // direction of the cast: up heads right, and right heads up.
    const struct {
        const char* range;
        KyVector2 dir;
        int32_t distance;
        KyVector2 goesTo;  // relative to the hero
        KyVector2 heads;
    } cases[] = {
        {"rtype:3", none, 0, none - place, right},         {"rtype:3", up, 9000, none - place, up},
        {"rtype:9", none, 0, right * reach, right},        {"rtype:10", up, 9000, up * reach, up},
        {"rtype:10", down, 1500, down * 1500, down},       {"rtype:5", up, 9000, up * 2000, up},
        {"rtype:7;dirType:2", up, 1000, up * 1000, right}, {"rtype:11;dirType:1", right, 9000, right * 2000, up},
    };
    for (const auto& c : cases) {
        MatchBench match({.rows = {std::string("Skill nID=1100 bDefaultCool=True mOrderList=38 "
                                               "mSkillParamList=[type:38][type:2;aiRange:0;range:4000;") +
                                   c.range + "]"}});
        Obj& hero = match.Hero(1, place);
        match.Cast(hero, SkillType::ActorSkill, c.dir, c.distance);
        match.Tick(3);
        const auto* shown = match.mViews.Last<ObjCommandSkill>(VoEventID::ObjView, VoEventType::ObjSkill, &hero);
        ASSERT_TRUE(shown) << c.range;
        EXPECT_EQ(G::V2JV(shown->mSkillPos), place + c.goesTo) << c.range;
        EXPECT_EQ(G::V2JV(shown->mSkillDir), c.heads) << c.range;
    }
}

struct PassTest : ::testing::Test {
    // The members are ready before this body runs, so it can tick until the hero has picked up the
    // ball beside him.
    PassTest() {
        match.Goals();
        match.TickUntil([&] { return ball.mComBall->mHolder == &hero; });
    }
    const SObjDoSkillContext* Told() {
        return match.mEvents.Last<SObjDoSkillContext>(VoEventID::Obj, VoEventType::ObjDoSkill, &hero);
    }

    MatchBench match{{.rows = {"Skill nID=1300 mOrderList=24;24;24;5 nCastType=1 nEnemyRota=0",
                               "Skill nID=1310 nCastType=1", "Skill nID=1100 bDefaultCool=True"}}};
    Obj& hero = match.Hero(1, {28000, 11000});
    Obj& ball = match.Ball({28900, 11000});
};

TEST_F(PassTest, TowardsTheGoalIsAShot) {
    match.Cast(hero, SkillType::Shoot, up, 5000);
    match.Tick();
    EXPECT_FALSE(Told()->bShoot);
    match.Tick(10);
    // The pass has sent the ball off, so it is put back into his hands for the second try.
    ball.mComBall->PickUp(hero);
    match.Tick();
    match.Cast(hero, SkillType::Shoot, right, 10000);
    match.Tick();
    EXPECT_TRUE(Told()->bShoot);
    EXPECT_TRUE(match.TickUntil([&] { return ball.mComProp->HasFlag(ObjFlagID::OnGoal); }));
}

TEST_F(PassTest, TurnsWithTheStickAndGivesWayToOtherSkills) {
    const auto running = [&] { return hero.mComAI->mActionManager.GetAction<AIActionSkill>()->mSkillType; };
    match.Cast(hero, SkillType::Shoot, right, 1000);
    match.Tick(2);
    // While the first cast runs, a second Shoot turns the hero, and at once, as no tick comes
    // between.
    match.Cast(hero, SkillType::Shoot, up, 1000);
    EXPECT_EQ(hero.mComBase->mDirection, up);

    match.Cast(hero, SkillType::ActorSkill);
    EXPECT_EQ(running(), SkillType::ActorSkill);
    match.Cast(hero, SkillType::Shoot);
    EXPECT_EQ(running(), SkillType::ActorSkill);
    match.Tick(20);
    // The pass was broken off before it let go of the ball.
    EXPECT_EQ(ball.mComBall->mHolder, &hero);
}

}  // namespace
}  // namespace VoWorld
