// What a ball brings to who takes it, and balls that aren't any.

#include "world/ball/effects.h"

#include <gtest/gtest.h>

#include <algorithm>

#include "support/match_bench.h"
#include "world/buff/buff_holder.h"
#include "world/hero/statistics.h"

namespace VoWorld {
namespace {

// The load has two lists of buffs. A picker from the loader's camp gets the shorter one, with a
// single buff, and an opponent gets both buffs. Whoever takes the ball first uses the load up.
TEST(BallEffects, TheNextPickerGetsWhatTheBallIsLoadedWith) {
    constexpr uint32_t fists = 7, dazed = 8;
    const struct {
        uint32_t camp;
        int64_t buffs;
    } cases[] = {{camp1, 1}, {camp2, 2}};
    const auto loadOf = [](const Obj& hero) {
        // Counts just the two buffs of the load, so others that a hero may have don't disturb the
        // result.
        return std::ranges::count_if(BuffsOf(hero), [](uint32_t id) { return id == fists || id == dazed; });
    };
    for (const auto& c : cases) {
        MatchBench match({.rows = {"Buff nID=8 nType=5 Params=damage:1"}});
        Obj& loader = match.Hero(1, {5000, 5000});
        Obj& picker = match.Hero(c.camp, {5000, 15000});
        Obj& ball = match.Ball(centre);
        auto& effects = *ball.GetCom<ObjComBallEffect>();
        effects.AddEffect(loader.mID, camp1, {fists, dazed}, {fists}, 60001);
        ball.mComBall->PickUp(picker);
        EXPECT_EQ(loadOf(picker), c.buffs);
        ball.mComBall->PickUp(loader);
        // Even the one who loaded the ball gets nothing from it after the first pick-up.
        EXPECT_EQ(loadOf(loader), 0) << "it is spent";
        EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::ObjFX, &ball), 2u) << "shown and ended";

        effects.AddEffect(loader.mID, camp1, {fists, dazed}, {fists}, 0);
        // Resting ends the new load before anybody takes it. The picker still has the buffs of his
        // first time, so his count must stay as it was and not grow.
        effects.BallIdle();
        ball.mComBall->PickUp(picker);
        EXPECT_EQ(loadOf(picker), c.buffs) << "it came to rest";
    }
}

// A real ball and a decoy lie equally far above and below the centre, away from both heroes. The
// tests hand them over by calling PickUp, which works at any distance.
class Decoys : public testing::Test {
protected:
    static void PickUp(Obj& ball, Obj& hero) { ball.mComBall->PickUp(hero); }

    MatchBench match;
    Obj& hero = match.Hero(1, {10000, 11000});
    Obj& enemy = match.Hero(2, {30000, 11000});
    Obj& ball = match.Ball({18000, 18000});
    Obj& decoy = match.FakeBall({18000, 3000});
};

TEST_F(Decoys, AreCarriedByTheirSideAndVanishInEnemyHands) {
    match.Tick();
    PickUp(decoy, hero);
    EXPECT_EQ(HeldBall(hero), &decoy);
    // The flag tells a hero with a decoy from one with a real ball, and it must go when the decoy
    // leaves him.
    EXPECT_TRUE(hero.mComProp->HasFlag(ObjFlagID::IsFakeBall));
    PickUp(decoy, enemy);
    EXPECT_EQ(HeldBall(hero), nullptr);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::IsFakeBall));
    EXPECT_EQ(HeldBall(enemy), nullptr);
    // The decoy is marked as gone within the call, so for the rest of the tick it is still in the
    // manager's list. The next tick removes it there.
    EXPECT_TRUE(decoy.mInvalid);
    EXPECT_TRUE(match.mPickUps.empty()) << "decoys don't count";
    match.Tick();
    EXPECT_TRUE(match.mObjManager->GetFakeBallList().empty());
}

TEST_F(Decoys, NobodyHoldsTwoBalls) {
    Obj& other = match.FakeBall({18000, 3000});
    match.Tick();
    PickUp(decoy, hero);
    PickUp(other, hero);
    // The newer decoy wins over the older one.
    EXPECT_EQ(HeldBall(hero), &other);
    EXPECT_TRUE(decoy.mInvalid) << "one decoy ends another";

    // A real ball pushes a decoy out of his hands without ending it. The decoy rolls away and can
    // be taken again.
    PickUp(ball, hero);
    EXPECT_EQ(HeldBall(hero), &ball);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::IsFakeBall));
    EXPECT_FALSE(other.mInvalid);
    EXPECT_GT(other.mComBall->mSpeed, 0) << "dropped, but in play";

    // The other way round the decoy loses: it is ended by the attempt, and the holder keeps the
    // real ball.
    PickUp(other, hero);
    EXPECT_EQ(HeldBall(hero), &ball) << "the real one stays";
    EXPECT_TRUE(other.mInvalid);
}

TEST_F(Decoys, GiveNobodyAnAssistOnceTheyAreGone) {
    Obj& scorer = match.Hero(2, {30000, 15000});
    match.Tick();
    PickUp(decoy, hero);
    match.Tick(2);
    // The enemy touched nothing but a decoy, and he is of the scorer's side. If that counted as a
    // touch of the ball, he would be given the assist below.
    PickUp(decoy, enemy);
    hero.mComProp->OnDamage(100000, 0);
    match.Tick(5);
    // Names the scorer directly, so that no pick-up of the real ball adds to the statistics.
    ball.mComBall->SetLastHolder(scorer);
    ball.mComBall->OnGoal(TeamType::Home);
    match.Tick();
    EXPECT_EQ(scorer.GetCom<ObjComStatistics>()->GetValue(EStatisticsType::Score), 1);
    EXPECT_EQ(enemy.GetCom<ObjComStatistics>()->GetValue(EStatisticsType::ScoreAssist), 0);
}

TEST_F(Decoys, NeverScore) {
    match.Tick();
    PickUp(decoy, hero);
    // A goal is refused and ends the decoy even while a hero carries it, and no shot is reported.
    EXPECT_FALSE(decoy.mComBall->OnGoal(TeamType::Away));
    EXPECT_TRUE(decoy.mInvalid);
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::BallShot), 0u);
}

TEST_F(Decoys, AreStillDecoysWhenTheyHaveBeenPutBack) {
    match.Client().nBallIdleResetTime = 1000;
    // The decoy stops almost at once, which starts the time of rest after which it is put back.
    decoy.mComBall->Shoot({.dir = {G::UNIT, 0}, .nSpeed = 1000, .nA = -20000});
    const KyVector2 centre{18000, 11000};
    ASSERT_TRUE(match.TickUntil([&] { return decoy.mComBase->mPosition == centre; }));
    // Putting a ball back resets much of its state, but a decoy must stay one, or it could score
    // from then on.
    EXPECT_FALSE(decoy.mComBall->OnGoal(TeamType::Away));
}

}  // namespace
}  // namespace VoWorld
