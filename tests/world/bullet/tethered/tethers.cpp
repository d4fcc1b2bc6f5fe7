// The hook, the yo-yo and the swap of hit points, each in a whole cast.

#include <gmock/gmock.h>

#include <functional>
#include <tuple>

#include "base/events/view_records.h"
#include "support/area_bench.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/skill/skill_component.h"

namespace VoWorld {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Holds two skills: the block that the base bench casts through Fire, and skill 900, the tether
// under test, which Throw casts. The numbers in steps name the skill's steps in their order, so a
// second 6 throws a second bullet. A tick is 50 ms long, so a speed of 20000 makes 1000 in a tick.
class TetherBench : public AreaBench {
public:
    explicit TetherBench(const std::string& settings, const std::string& steps = "2;6;17")
        : AreaBench("[type:6;bullet:16][type:16;width:6000;height:0;time:9000]",
                    {"Role nID=1 nActorSkillID=900", "Role nID=2 nHP=2000 nHPRecover=0 nPassiveSkillID=0",
                     "Buff nID=907 nType=24 nExeType=3 Params=maxTime:800",
                     "Skill nID=900 nCastType=2 bCanMove=True bDefaultCool=True mOrderList=" + steps +
                         " mSkillParamList=" + settings}) {
        Tick();
    }

    // Casts, and ticks until the bullet is there. Returns null if none comes.
    Obj* Throw(KyVector2 dir = right) {
        // A block may already stand in the match, so the new bullet is recognised by the growth of
        // the list and taken from its end.
        const size_t before = Bullets().size();
        Cast(mCaster, SkillType::ActorSkill, dir, 1000);
        return TickUntil([&] { return Bullets().size() > before; }, 5) ? Bullets().back() : nullptr;
    }
    // 60 ticks are 3 seconds. The result is false if the cast still runs after the limit, so a
    // test has to check it.
    bool TickUntilCastEnds(int limit = 60) {
        return TickUntil([this] { return !IsCasting(mCaster); }, limit);
    }
    // Nothing in the bench lowers this flag again, so it belongs after the last cast of a match.
    void Interrupt() { mCaster.mComProp->AddFlag(ObjFlagID::SkillForbidden); }
};

// Both flags are needed, since one alone may have another source: a test below raises
// MoveForbidden by hand, and a dead hero has SkillForbidden without any tether.
bool IsBoundByTether(const Obj& hero) {
    return hero.mComProp->HasFlag(ObjFlagID::MoveForbidden) && hero.mComProp->HasFlag(ObjFlagID::SkillForbidden);
}

// It flies 1000 in a tick, and catches a hero who is 1500 away.
std::string HookSkill(const std::string& keys = "offset:1200") {
    // In ticks, the pause after a hit is 4 long, a caught hero is reeled in by 500 at a time, and
    // a hook that missed comes back by 2000. Buff 901 tells that a ball was hooked, 902 that a
    // wall was.
    return "[type:2;rtype:1;range:10000;aiRange:1;targetType:1][type:6;bullet:29;param:7][type:7;dtype:1;damage:100]"
           "[type:29;forwardspeed:20000;missbackspeed:40000;hitbackspeed:10000;dragselfspeed:20000;HitPause:200;"
           "range:500;time:500;hookBallBuffIDs:901;hookWallBuffIDs:902;" +
           keys + "]";
}

const std::string yoyoRange = "[type:2;rtype:2;range:9000;aiRange:1;scan:3][type:6;bullet:42]";
// The yo-yo goes out by 1000 in a tick, waits 4 ticks at the ball and comes back by 500.
const std::string yoyoSkill =
    yoyoRange + "[type:42;fspeed:20000;bspeed:10000;delay:200;enemyBuffIDs:901;selfBuffIDs:902]";

// The delay of 500 is 10 ticks, during which the target is bound. The three buffs differ, so a
// test can tell from the number in which role a hero got his.
std::string SwapSkill(const std::string& keys = "swapPos:False") {
    return "[type:2;rtype:2;range:9000;aiRange:1;scan:1;targetType:0][type:6;bullet:47]"
           "[type:47;delay:500;selfBuffID:901;teamBuffID:902;enemyBuffID:903;" +
           keys + "]";
}

// What the hook told its view: whom it caught, whether it holds a wall, and whether it returns.
using HookPhase = std::tuple<uint32_t, bool, bool>;
// The phases keep the order of the events, so a test can compare the whole sequence. An ID of 0
// stands for a hook that holds no hero.
std::vector<HookPhase> HookPhases(const MatchBench& match, const Obj& hook) {
    std::vector<HookPhase> phases;
    for (const FireInfo* event : match.mViews.Find(VoEventID::ObjView, VoEventType::OnHit, &hook)) {
        const auto* phase = As<SBulletHookHitViewContext>(event->context.get());
        phases.emplace_back(phase->nID, phase->bSlipSelf, phase->bStartBack);
    }
    return phases;
}

TEST(Hook, CatchesAnEnemyPausesReelsHimInAndThenStrikes) {
    TetherBench match(HookSkill());
    // The mate and the invincible enemy are both 1200 from the line of flight, well within the
    // 1500 at which a hero is caught, so the hook must pass them over for what they are and not
    // for their distance.
    match.Mate({2000, 1200});
    match.Enemy({3000, -1200}).mComProp->AddFlag(ObjFlagID::Invincible);
    const Obj& enemy = match.Enemy({7500, 0});
    const Obj& hook = *match.Throw();
    // After 6 steps of 1000 the hook is at 6000 and the enemy is still free. The seventh takes it
    // to 7000 and he is bound.
    match.Tick(6);
    EXPECT_FALSE(IsBoundByTether(enemy));
    match.Tick();
    EXPECT_TRUE(IsBoundByTether(enemy));
    EXPECT_EQ(hook.mComBase->mPosition, centre + KyVector2(7000, 0));
    // The pause of 200 ms covers 4 ticks: he stands still for three of them and makes his first
    // step of 500, from 7500 to 7000, in the fourth.
    match.Tick(3);
    EXPECT_EQ(enemy.mComBase->mPosition, centre + KyVector2(7500, 0));
    match.Tick();
    EXPECT_EQ(enemy.mComBase->mPosition, centre + KyVector2(7000, 0));
    // The damage step waits until he has been reeled in, so nothing is lost yet although he is
    // already moving.
    EXPECT_EQ(LostHP(enemy), 0);
    EXPECT_TRUE(IsCasting(match.mCaster));

    ASSERT_TRUE(match.TickUntilCastEnds());
    match.Tick();
    EXPECT_EQ(enemy.mComBase->mPosition, centre + KyVector2(2000, 0));
    EXPECT_EQ(LostHP(enemy), 100);
    EXPECT_FALSE(IsBoundByTether(enemy));
    // The first phase is the catch and the second the start of the way back, which is why the same
    // ID comes twice.
    EXPECT_THAT(HookPhases(match, hook),
                ElementsAre(HookPhase{enemy.mID, false, false}, HookPhase{enemy.mID, false, true}));
    EXPECT_EQ(match.Shown(VoEventType::ViewEnd, hook), 1u);
}

TEST(Hook, ComesBackAfterAMissAndTakesBallsOnlyIfItMay) {
    TetherBench match(HookSkill());
    const Obj& ball = match.Ball(centre + KyVector2(0, 5000));
    const Obj& hook = *match.Throw(up);
    // The flight lasts 500 ms, which is 10 steps of 1000. The hook is at 10000 after 9 ticks
    // already, and the tenth brings it back by 2000 to 8000.
    match.Tick(9);
    EXPECT_EQ(hook.mComBase->mPosition, centre + KyVector2(0, 10000)) << "the last step is skipped";
    match.Tick();
    EXPECT_NEAR(hook.mComBase->mPosition.z, centre.z + 8000, 20);
    // The remaining 8000 take 4 ticks at 2000 each, so a limit of 5 also checks the speed of the
    // return.
    ASSERT_TRUE(match.TickUntilCastEnds(5));
    EXPECT_THAT(HookPhases(match, hook), ElementsAre(HookPhase{0, false, true}));
    // The ball lay right on the path, but hookBall isn't set in this skill.
    EXPECT_EQ(ball.mComBase->mPosition, centre + KyVector2(0, 5000));
}

TEST(Hook, TakesABallFromItsHolderAndBringsItToTheCaster) {
    TetherBench match(HookSkill("offset:600;hookBall:True"));
    Obj& holder = match.Enemy({7000, 0});
    const Obj& ball = match.Ball(centre + KyVector2(6000, 0));
    ball.mComBall->PickUp(holder);
    match.Throw();
    // CantPickUp is the sign that the hook has the ball: it keeps others from taking it on the
    // way.
    ASSERT_TRUE(match.TickUntil([&] { return ball.mComProp->HasFlag(ObjFlagID::CantPickUp); }, 10));
    EXPECT_FALSE(holder.mComProp->HasFlag(ObjFlagID::HaveBall));
    EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(901));
    EXPECT_TRUE(match.TickUntil([&] { return ball.mComBall->mHolder == &match.mCaster; }, 30));
    // The hook took the ball and not the hero behind it, so the holder isn't struck.
    EXPECT_EQ(LostHP(holder), 0);
}

TEST(Hook, LeavesAnEnemyWhoDiesWhereHeIs) {
    TetherBench match(HookSkill());
    Obj& enemy = match.Enemy({7500, 0});
    match.Throw();
    ASSERT_TRUE(match.TickUntil([&] { return IsBoundByTether(enemy); }, 20));
    // He is killed as soon as he is bound, still within the pause. A hook that went on reeling
    // would move the body away from 7500.
    match.Kill(enemy);
    ASSERT_TRUE(match.TickUntilCastEnds());
    EXPECT_EQ(enemy.mComBase->mPosition, centre + KyVector2(7500, 0));
}

TEST(Hook, ABallThatNobodyTakesFromItReturnsToTheCentre) {
    TetherBench match(HookSkill("offset:1200;hookBall:True"));
    // 1000 ms are 20 ticks of lying idle, which the limit of 25 at the end of the test allows for.
    match.Client().nBallIdleResetTime = 1000;
    // The caster can't take the ball he has hooked, so it is left lying when the cast ends.
    match.mCaster.mComProp->AddFlag(ObjFlagID::CantHoldBall);
    const Obj& ball = match.Ball(centre + KyVector2(6000, 0));
    match.Throw();
    ASSERT_TRUE(match.TickUntilCastEnds());
    // The caster stands at the centre, and the offset of 1200 leaves the ball short of him.
    // Without this check, a ball dropped right at the centre would pass for one that had been
    // reset.
    EXPECT_NE(ball.mComBase->mPosition, centre);
    EXPECT_TRUE(match.TickUntil([&] { return ball.mComBase->mPosition == centre; }, 25));
}

TEST(Hook, DoesntCarryABallOverTheBorder) {
    TetherBench match(HookSkill("offset:1200;hookBall:True"));
    match.mCaster.mComBase->mPosition = {18000, 21400};
    match.mCaster.mComProp->AddFlag(ObjFlagID::CantHoldBall);
    const Obj& ball = match.Ball({19200, 21600});
    const Obj& hook = *match.Throw(up);
    // The hook makes one step of 1000, from 21400 to 22400, and is then held by the pause. The
    // pitch ends at 22000, so the ball takes over the x of the hook but stops at the border.
    match.Tick(3);
    EXPECT_EQ(hook.mComBase->mPosition, KyVector2(18000, 22400));
    EXPECT_EQ(ball.mComBase->mPosition, KyVector2(18000, 22000));
}

// The caster is pulled by 1000 in a tick. Seven steps leave 900 to a hook at 7900, which is within
// the offset of 1200, so he stops at 7000. After six steps it would still be 1900.
TEST(Hook, PullsTheCasterToAWall) {
    const struct {
        const char* keys;
        bool hasBlock;
        bool ignoresWalls;
        int32_t reached;
    } cases[] = {
        {"offset:1200", false, false, 7000},  // the hook holds on 7900 away
        {"offset:1200", true, false, 2000},
        {"offset:1200", true, true, 7000},
        {"offset:0", false, false, 7900},
    };
    for (const auto& c : cases) {
        TetherBench match(HookSkill(std::string("hookWall:True;") + c.keys));
        const KyVector2 start = centre + KyVector2(0, 2500);
        // The block is 5900 from the centre and the caster starts at 2500, so it is 3400 ahead of
        // him. His pull ends after two steps instead of seven, unless he ignores walls.
        if (c.hasBlock) match.Fire({0, 5900}, up);
        if (c.ignoresWalls) match.mCaster.mComProp->AddFlag(ObjFlagID::IgnoreWall);
        match.mCaster.mComBase->mPosition = start;
        const Obj& hook = *match.Throw(up);
        ASSERT_TRUE(match.TickUntilCastEnds()) << c.keys;
        EXPECT_EQ(match.mCaster.mComBase->mPosition, start + KyVector2(0, c.reached)) << c.keys;
        EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(902));
        // With a wall, both phases already carry the flag of the way back, unlike the catch of a
        // hero, whose first phase doesn't.
        EXPECT_THAT(HookPhases(match, hook), ElementsAre(HookPhase{0, true, true}, HookPhase{0, true, true}));
    }
}

TEST(Hook, APullThatPassesItsPointEnds) {
    std::string settings = HookSkill("hookWall:True;offset:0");
    // The 9 is the length of "range:500". The range of the cast, 10000, comes earlier in the
    // string but doesn't match the search.
    settings.replace(settings.find("range:500"), 9, "range:3000");
    TetherBench match(settings);
    match.Throw(up);
    EXPECT_TRUE(match.TickUntilCastEnds());
    // Steps of 1000 can't land on 7900: the eighth goes 100 too far. The cast must end there all
    // the same, and he isn't set back to the point.
    EXPECT_EQ(match.mCaster.mComBase->mPosition, centre + KyVector2(0, 8000)) << "the hook holds on at 7900";
}

TEST(Hook, TheCastEndsWhenAWaterWallEndsTheHook) {
    TetherBench match(HookSkill());
    // Marking the bullet invalid is how a water wall stops it. The cast waits for the hook, so it
    // has to notice this by itself.
    match.Throw()->mInvalid = true;
    EXPECT_TRUE(match.TickUntilCastEnds(2));
}

// Charging is a loop too, and a cast keeps its first loop handler.
TEST(Hook, FliesOnByItselfIfItWasCharged) {
    // The first 17 is the charging, which comes before the bullet, so Throw would find none in
    // time. The button is released after 5 ticks, 250 ms.
    TetherBench match(HookSkill() + "[type:17;buff:907]", "17;2;6;17");
    const Obj& enemy = match.Enemy({7500, 0});
    match.Cast(match.mCaster, SkillType::ActorSkill, right, 1000);
    match.Tick(5);
    match.mCaster.mComAI->UseSkill(SkillType::ActorSkill, {}, false);  // releases the button
    ASSERT_TRUE(match.TickUntil([&] { return IsBoundByTether(enemy); }, 15));
    // The cast is over while the hook still holds the enemy. From here on the hook must reel,
    // strike and free him without a loop that drives it.
    EXPECT_FALSE(IsCasting(match.mCaster));
    EXPECT_TRUE(match.TickUntil([&] { return !IsBoundByTether(enemy); }, 20));
    match.Tick();
    EXPECT_EQ(LostHP(enemy), 100);
}

TEST(Yoyo, FetchesABallAndGivesBuffsByWhoHadIt) {
    // Camp 0 means that nobody holds the ball. The ball and the other hero are both 6000 from the
    // caster, so the way out is equally long in the three rounds.
    for (const uint32_t holderCamp : {0u, camp1, camp2}) {
        TetherBench match(yoyoSkill);
        const Obj& ball = match.Ball(centre + KyVector2(6000, 0));
        Obj& other = match.Hero(holderCamp == camp1 ? camp1 : camp2, centre + KyVector2(0, 6000));
        if (holderCamp != 0) ball.mComBall->PickUp(other);
        const Obj& yoyo = *match.Throw();
        // The yo-yo reports when it enters stage 2, the wait, and stage 3, the way back. Before
        // the first report it counts as 1, the way out.
        const auto stage = [&] {
            const auto* last =
                match.mViews.Last<SBulletYoyoBackContext>(VoEventID::ObjView, VoEventType::BulletYoyoBack, &yoyo);
            return last ? last->moveType : 1;
        };
        ASSERT_TRUE(match.TickUntil([&] { return stage() == 2; }, 8));
        EXPECT_FALSE(ball.mComBall->mHolder);
        // An enemy who loses the ball gets 901. In the other two cases, a free ball or a mate's,
        // the caster gets 902 instead.
        EXPECT_EQ(std::ranges::count(BuffsOf(other), 901), holderCamp == camp2);
        EXPECT_EQ(std::ranges::count(BuffsOf(match.mCaster), 902), holderCamp != camp2);
        // The wait of 200 ms is 4 ticks: three leave the stage as it is, the fourth changes it.
        match.Tick(3);
        EXPECT_EQ(stage(), 2);
        match.Tick();
        EXPECT_EQ(stage(), 3);
        const int32_t far = G::Distance(centre, yoyo.mComBase->mPosition);
        // Four ticks at 500 make 2000, and the ball has to keep to the yo-yo all the way.
        match.Tick(4);
        EXPECT_NEAR(G::Distance(centre, yoyo.mComBase->mPosition), far - 2000, 10);
        EXPECT_NEAR(G::Distance(centre, ball.mComBase->mPosition), far - 2000, 10);
        ASSERT_TRUE(match.TickUntilCastEnds());
        match.Tick(3);
        EXPECT_EQ(ball.mComBall->mHolder, &match.mCaster);
        EXPECT_TRUE(ball.mComAI->mActionManager.HasAction(AIActionID::BallKeep));
        // The flag protected the ball on its way. If it stayed up after the hand-over, nobody
        // could pick up this ball later.
        EXPECT_FALSE(ball.mComProp->HasFlag(ObjFlagID::CantPickUp));
    }
}

TEST(Yoyo, IsNotThrownUnlessTheCasterMayTakeTheBall) {
    using enum ObjFlagID;
    // The first two flags rule out the caster, who has a ball or may not hold one, the last two
    // the ball itself.
    for (const auto& [isOnBall, flag] :
         {std::pair{false, HaveBall}, {false, CantHoldBall}, {true, OnGoal}, {true, CantPickUp}}) {
        TetherBench match(yoyoSkill);
        const Obj& ball = match.Ball(centre + KyVector2(6000, 0));
        (isOnBall ? ball : match.mCaster).mComProp->AddFlag(flag);
        EXPECT_FALSE(match.Throw()) << static_cast<int>(flag);
        EXPECT_FALSE(IsCasting(match.mCaster));
    }
    // This scan is the one of SwapSkill, which finds heroes, so the cast gets a target and the
    // yo-yo itself must refuse it.
    TetherBench match("[type:2;rtype:2;range:9000;aiRange:1;scan:1][type:6;bullet:42][type:42;fspeed:20000]");
    match.Enemy({3000, 0});
    EXPECT_FALSE(match.Throw()) << "a hero is no ball";
}

TEST(Yoyo, LeavesABallAloneThatItHasntTakenOrNoLongerHas) {
    for (const bool hasTaken : {false, true}) {
        TetherBench match(yoyoSkill);
        const Obj& ball = match.Ball(centre + KyVector2(6000, 0));
        Obj& enemy = match.Enemy({0, 8000});
        match.Throw();
        // The ball is 6 steps away: after 8 ticks the yo-yo has it, after 1 it hasn't.
        match.Tick(hasTaken ? 8 : 1);
        ASSERT_EQ(ball.mComProp->HasFlag(ObjFlagID::CantPickUp), hasTaken);
        if (hasTaken)
            ball.mComBall->PickUp(enemy);
        else
            ball.mComBall->Shoot({.dir = down, .nSpeed = 1000});
        match.Interrupt();
        match.Tick(4);
        // The end of the yo-yo must not touch the ball now. Dropping it would set it to BallIdle
        // and take it from its new holder or stop the shot.
        EXPECT_TRUE(ball.mComAI->mActionManager.HasAction(hasTaken ? AIActionID::BallKeep : AIActionID::BallMove));
    }
}

TEST(Yoyo, FailsAndDropsTheBallWhenTheCasterGetsAnother) {
    TetherBench match(yoyoSkill);
    const Obj& ball = match.Ball(centre + KyVector2(6000, 0));
    match.Throw();
    match.Tick(8);
    match.Ball(centre).mComBall->PickUp(match.mCaster);
    // The caster can't receive a second ball, so the cast fails within a tick, and the ball on the
    // yo-yo is left idle and free to be picked up.
    EXPECT_TRUE(match.TickUntilCastEnds(1));
    match.Tick(3);
    EXPECT_TRUE(ball.mComAI->mActionManager.HasAction(AIActionID::BallIdle));
    EXPECT_FALSE(ball.mComProp->HasFlag(ObjFlagID::CantPickUp));
}

TEST(Yoyo, DoesntSwingAroundItsGoal) {
    TetherBench match(yoyoRange + "[type:42;fspeed:4000;bspeed:4000]");  // 200 in a tick
    // 2100 is no multiple of 200: the yo-yo is at 2000 after 10 steps and would be at 2200 after
    // 11. If it waited for an exact hit, it would go to and fro over the ball and the cast would
    // never end.
    const Obj& ball = match.Ball(centre + KyVector2(-2100, 0));
    match.Throw();
    EXPECT_TRUE(match.TickUntilCastEnds());
    EXPECT_EQ(ball.mComBall->mHolder, &match.mCaster);
}

TEST(HPSwap, BindsItsTargetAndThenSwapsPercentagesAndPlaces) {
    for (const bool isEnemy : {true, false}) {
        TetherBench match(SwapSkill(isEnemy ? "swapPos:True" : "swapPos:False"));
        const KyVector2 there = centre + KyVector2(4000, 0);
        const Obj& target = match.Hero(isEnemy ? camp2 : camp1, there, 2);
        // The target has 1600 of 2000 left, 80 percent, and the caster 1210 of 4000, which counts
        // as 30. So the caster gets 3200 and the target 600; with the fraction of a percent it
        // would be 605.
        match.mCaster.mComProp->Add(ObjPropID::HP, -2790);  // 30 percent and a little
        target.mComProp->Add(ObjPropID::HP, -400);
        match.Throw();
        // The delay of 500 ms is 10 ticks. The target is still bound after the tenth, and the next
        // one swaps and frees him.
        match.Tick(10);
        EXPECT_TRUE(IsBoundByTether(target));
        EXPECT_EQ(LostHP(target), 400);
        match.Tick();
        EXPECT_EQ(target.mComProp->Get(ObjPropID::HP), 600);
        EXPECT_EQ(match.mCaster.mComProp->Get(ObjPropID::HP), 3200);
        EXPECT_FALSE(IsBoundByTether(target) || IsCasting(match.mCaster));
        EXPECT_THAT(BuffsOf(match.mCaster), ElementsAre(901));
        EXPECT_THAT(BuffsOf(target), ElementsAre(isEnemy ? 903 : 902));
        EXPECT_EQ(match.mCaster.mComBase->mPosition, isEnemy ? there : centre);
        EXPECT_EQ(target.mComBase->mPosition, isEnemy ? centre : there);
    }
}

TEST(HPSwap, NeedsAHero) {
    TetherBench match("[type:2;rtype:2;range:9000;aiRange:1;scan:3][type:6;bullet:47][type:47]");
    // The scan is the one that finds balls for the yo-yo, so a target exists, but it has no hit
    // points to swap.
    match.Ball(centre + KyVector2(6000, 0));
    EXPECT_FALSE(match.Throw());
    EXPECT_EQ(LostHP(match.mCaster), 0);
}

// The target is also stunned by somebody else, which must outlast the tether.
TEST(Tethers, LowerOnlyTheFlagsThatTheyRaisedHoweverTheyEnd) {
    const struct {
        const char* how;
        int ticks;
        std::function<void(TetherBench&, Obj&)> end;
    } ends[] = {
        {"done", 6, [](TetherBench&, Obj&) {}},
        {"interrupted at once", 0, [](TetherBench& match, Obj&) { match.Interrupt(); }},
        {"interrupted", 6, [](TetherBench& match, Obj&) { match.Interrupt(); }},
        {"caster dies", 6, [](TetherBench& match, Obj&) { match.Kill(match.mCaster); }},
        {"target dies", 6, [](TetherBench& match, Obj& target) { match.Kill(target); }},
        {"goal", 6, [](TetherBench& match, Obj&) { match.mObjManager->Reset(); }},
    };
    for (const std::string& settings : {HookSkill(), SwapSkill()}) {
        for (const auto& c : ends) {
            TetherBench match(settings);
            Obj& target = match.Enemy({5000, 0});
            const Obj& bullet = *match.Throw();
            match.Tick(c.ticks);
            // The hook needs about 5 ticks for 5000 and the swap binds for 10, so after 6 ticks
            // both hold him. With 0 ticks the tether ends before it has raised a flag.
            ASSERT_EQ(IsBoundByTether(target), c.ticks > 0) << c.how;
            c.end(match, target);
            target.mComProp->AddFlag(ObjFlagID::MoveForbidden);
            match.Tick(25);
            // Flags are counted. A tether that forgot to lower its own would leave 2 here, and one
            // that lowered it twice, or without having raised it, would leave 0 and free him from
            // the other stun.
            EXPECT_EQ(target.mComProp->FlagCounts()[static_cast<size_t>(ObjFlagID::MoveForbidden)], 1) << c.how;
            // Death raises SkillForbidden by itself, so a dead target keeps it and a living one
            // must not.
            EXPECT_EQ(target.mComProp->HasFlag(ObjFlagID::SkillForbidden), target.mComProp->IsDead()) << c.how;
            EXPECT_EQ(match.Shown(VoEventType::ViewEnd, bullet), 1u) << c.how;
            EXPECT_FALSE(IsCasting(match.mCaster)) << c.how;
        }
    }
}

TEST(Tethers, ASecondOneOfACastEndsAtOnceUnlessItIsAHook) {
    for (const std::string& settings : {yoyoSkill, SwapSkill()}) {
        TetherBench match(settings, "2;6;6;17");
        // There is a hero for the swap and a ball for the yo-yo, so both skills find a target.
        match.Enemy({8000, 0});
        match.Ball(centre + KyVector2(0, 8000));
        Obj* first = match.Throw();
        match.Tick(2);
        EXPECT_THAT(match.Bullets(), ElementsAre(first)) << settings;
        match.Tick();
        // The one view that has ended is that of the second bullet. The first goes on and brings
        // the cast to its end.
        EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ViewEnd), 1u) << settings;
        EXPECT_TRUE(match.TickUntilCastEnds()) << settings;
    }
}

TEST(Tethers, DontOutliveACastThatNeverReachedItsLoop) {
    for (const std::string& settings : {yoyoSkill, SwapSkill()}) {
        // The step of type 1 waits 500 ms, 10 ticks, between the throw and the loop of step 17.
        // The interruption comes during this wait, when no loop handler can clear the bullet away.
        TetherBench match(settings + "[type:1;time:500]", "2;6;1;17");
        match.Enemy({8000, 0});
        match.Ball(centre + KyVector2(0, 8000));
        ASSERT_TRUE(match.Throw());
        match.Tick(3);
        EXPECT_EQ(match.Bullets().size(), 1u);
        match.Interrupt();
        match.Tick(2);
        EXPECT_THAT(match.Bullets(), IsEmpty()) << settings;
    }
}

}  // namespace
}  // namespace VoWorld
