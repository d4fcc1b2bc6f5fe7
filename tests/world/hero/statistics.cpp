// What heroes are counted for.

#include "world/hero/statistics.h"

#include <gtest/gtest.h>

#include "base/events/match_records.h"
#include "base/events/object_records.h"
#include "support/match_bench.h"

namespace VoWorld {
namespace {

class Statistics : public testing::Test {
protected:
    // Fixed limits that the tests count on: 8000 ms for kills in a row, 5000 ms for an assist, two
    // deaths by the same hand for a further revenge, and a row of three kills that is worth
    // stopping.
    Statistics() {
        match.Client().mkillMultiTime = 8000;
        match.Client().mKillAssistTime = match.Client().mScoreAssistTime = 5000;
        match.Client().mRevengeKillNum = 2;
        match.Client().mStopKillContinuityNum = 3;
    }

    static ObjComStatistics& Of(const Obj& hero) { return *hero.GetCom<ObjComStatistics>(); }
    static int32_t Count(const Obj& hero, EStatisticsType type) { return Of(hero).GetValue(type); }
    // The ten ticks let the components receive the event, and they count towards the time limits.
    template <class Record>
    void Fire(VoEventType type, const Obj& source, const Record& record) {
        match.mEventEngine->FireExecute(VoEventID::Obj, type, source.mID, record);
        match.Tick(10);
    }
    // Only reports a death; nobody loses HP, so the same hero can be killed again at once.
    void Kill(const Obj& killer, const Obj& dead) {
        ObjCommandDeath death;
        death.bStart = death.bRole = true;
        death.nKillerID = killer.mID;
        death.nDeadID = dead.mID;
        Fire(VoEventType::ObjDeath, dead, death);
    }
    void Goal(const Obj& scorer, TeamType goal) {
        SBallShotContext shot;
        shot.nShoterID = scorer.mID;
        shot.mGoalTeam = goal;
        Fire(VoEventType::BallShot, scorer, shot);
    }

    MatchBench match;
    Obj& bruno = match.Hero(1, {8000, 4000});
    Obj& iris = match.Hero(1, {8000, 18000}, 2);
    Obj& otto = match.Hero(2, {28000, 11000}, 3);
};

TEST_F(Statistics, CountKillsInARow) {
    for (int i = 0; i < 4; ++i)
        Kill(bruno, otto);
    EXPECT_EQ(Count(bruno, EStatisticsType::KillNum), 4);
    EXPECT_EQ(Count(bruno, EStatisticsType::killMulti), 4);
    EXPECT_EQ(Count(bruno, EStatisticsType::DoubleKill), 1);
    // The second kill is the double one; the third and the fourth each count as a triple one.
    EXPECT_EQ(Count(bruno, EStatisticsType::TripleKill), 2);
    EXPECT_EQ(Count(otto, EStatisticsType::Dead), 4);

    // The ten ticks of the last kill have passed already, so the limit is exceeded even if the
    // division rounds down. The next kill starts a new row and leaves DoubleKill at 1, while
    // killContinuity goes on to 5 until bruno dies.
    match.Tick(8000 / MatchBench::tickTime);
    EXPECT_EQ(Count(bruno, EStatisticsType::killMulti), 0);
    Kill(bruno, otto);
    EXPECT_EQ(Count(bruno, EStatisticsType::DoubleKill), 1);
    Kill(otto, bruno);
    EXPECT_EQ(Count(bruno, EStatisticsType::killContinuity), 0);
    EXPECT_EQ(Count(bruno, EStatisticsType::KillContinuityMax), 5);
}

TEST_F(Statistics, CountRevenge) {
    Kill(bruno, otto);
    Kill(otto, bruno);
    EXPECT_EQ(Count(otto, EStatisticsType::Revenge), 1) << "on who killed him last";
    // The revenge for bruno's kill is taken, so this one doesn't count. Nor does it stop a row, as
    // bruno had killed once, not three times.
    Kill(otto, bruno);
    EXPECT_EQ(Count(otto, EStatisticsType::Revenge), 1) << "once";
    EXPECT_EQ(Count(otto, EStatisticsType::StopKillContinuity), 0);

    // Otto's third kill in a row. Bruno's answer then counts twice as revenge, once on his last
    // killer and once on one who killed him at least twice, and it ends a row of three.
    Kill(otto, bruno);
    Kill(bruno, otto);
    EXPECT_EQ(Count(bruno, EStatisticsType::Revenge), 2) << "also on who killed him time and again";
    EXPECT_EQ(Count(bruno, EStatisticsType::StopKillContinuity), 1);
}

TEST_F(Statistics, CountNoKillForWhoKillsHimself) {
    Kill(bruno, bruno);
    EXPECT_EQ(Count(bruno, EStatisticsType::Dead), 1);
    EXPECT_EQ(Count(bruno, EStatisticsType::KillNum), 0);
}

TEST_F(Statistics, CountDamageAndTheHelpItWas) {
    otto.mComProp->OnDamage(40, iris.mID);
    match.Tick(10);
    EXPECT_EQ(Count(iris, EStatisticsType::OutputDmg), 40);
    EXPECT_EQ(Count(otto, EStatisticsType::InputDmg), 40);
    Kill(bruno, otto);
    EXPECT_EQ(Count(iris, EStatisticsType::KillAssist), 1);
    match.Tick(5000 / MatchBench::tickTime);
    Kill(bruno, otto);
    EXPECT_EQ(Count(iris, EStatisticsType::KillAssist), 1) << "too long ago";
}

TEST_F(Statistics, CountGoalsAndWhoPrepared) {
    // Treats both alike, so that only their side can decide who prepared the goal.
    for (Obj* hero : {&iris, &otto})
        Of(*hero).ResetShootBallTime(true, false);
    match.Tick();
    Goal(bruno, TeamType::Away);
    EXPECT_EQ(Count(bruno, EStatisticsType::Score), 1);
    EXPECT_EQ(Count(bruno, EStatisticsType::LastShoot), 1);
    EXPECT_EQ(Count(iris, EStatisticsType::ScoreAssist), 1);
    EXPECT_EQ(Count(otto, EStatisticsType::ScoreAssist), 0) << "his own goal was hit";
    // Clears what she did before the restart, so bruno's next goal brings her no assist.
    iris.Reset();
    // Otto's goal takes LastShoot from bruno, and bruno's next one takes it back: only the latest
    // scorer has it, and as 1, not 2.
    Goal(otto, TeamType::Home);
    Goal(bruno, TeamType::Away);
    EXPECT_EQ(Count(bruno, EStatisticsType::LastShoot), 1);
    EXPECT_EQ(Count(otto, EStatisticsType::LastShoot), 0);
    EXPECT_EQ(Count(iris, EStatisticsType::ScoreAssist), 1) << "not since play restarted";
}

TEST_F(Statistics, CountWhoGotTheBall) {
    const auto pickUp = [this](const Obj& taker, const Obj& last, bool isShootDoor = false, bool isFakeBall = false) {
        SPickUpBallContext context;
        context.nID = taker.mID;
        context.nCamp = taker.mComCamp->mCamp;
        context.nLastKeeperID = last.mID;
        context.isShootDoor = isShootDoor;
        context.isFakeBall = isFakeBall;
        Fire(VoEventType::ObjPickUpBall, taker, context);
    };
    pickUp(otto, bruno, false, true);
    EXPECT_EQ(Count(otto, EStatisticsType::KeepBallCount), 0) << "a decoy";
    // What bruno loses to otto is a failed pass. Taken by iris or by himself it is a successful
    // one, which makes two. PassSelf goes to otto, who took the ball from the other side.
    pickUp(otto, bruno);
    pickUp(iris, bruno);
    pickUp(bruno, bruno);
    EXPECT_EQ(Count(bruno, EStatisticsType::PassFail), 1);
    EXPECT_EQ(Count(bruno, EStatisticsType::PassSuccess), 2);
    EXPECT_EQ(Count(bruno, EStatisticsType::PassSelf), 0);
    EXPECT_EQ(Count(otto, EStatisticsType::PassSelf), 1);
    EXPECT_EQ(Count(iris, EStatisticsType::KeepBallCount), 1);
    // After a shot at the goal the same catches aren't passes: the enemy's counts as ShootBeGrab,
    // the team-mate's doesn't, and PassFail stays at 1.
    pickUp(otto, bruno, true);
    pickUp(iris, bruno, true);
    EXPECT_EQ(Count(bruno, EStatisticsType::ShootBeGrab), 1);
    EXPECT_EQ(Count(bruno, EStatisticsType::PassFail), 1);
}

TEST_F(Statistics, CountSkillsByTheirType) {
    match.Ball(bruno.mComBase->mPosition);
    match.TickUntil([&] { return bruno.mComProp->HasFlag(ObjFlagID::HaveBall); });
    match.Cast(bruno, SkillType::Shoot, up, 5000);
    match.Cast(otto, SkillType::Attack);
    match.Tick(20);
    // Either kind of pass will do, but only one may be counted.
    EXPECT_EQ(Count(bruno, EStatisticsType::ClickPass) + Count(bruno, EStatisticsType::DragPass), 1);
    EXPECT_EQ(Count(otto, EStatisticsType::DoSkill0), 1);
    EXPECT_EQ(Count(iris, EStatisticsType::DoSkill0), 0);
}

TEST_F(Statistics, AreToldWithThePlayers) {
    Kill(bruno, otto);
    // The kill must be the first thing reported for bruno in both logs, with the players' records
    // and not just a number.
    for (const EventLog* bus : {&match.mEvents, &match.mViews}) {
        const FireInfo& first = *bus->Find(VoEventID::Combat, VoEventType::StatisticsEvent, &bruno).at(0);
        const auto& kill = *As<SStatisticsEventArgsContext>(first.context.get());
        EXPECT_EQ(kill.mType, EStatisticsType::KillNum);
        EXPECT_EQ(kill.mValue, 1);
        EXPECT_EQ(kill.mFrom->nUserID, bruno.mID);
        EXPECT_EQ(kill.mTo->nUserID, otto.mID);
    }
    const Obj& dog = match.Follower(iris);
    // The event has the dog as its source but names its owner's player, and the owner's own count
    // stays as it was.
    Of(dog).OnRescue();
    const auto& rescue =
        *match.mViews.Last<SStatisticsEventArgsContext>(VoEventID::Combat, VoEventType::StatisticsEvent, &dog);
    EXPECT_EQ(rescue.mFrom->nUserID, iris.mID) << "whose it is";
    EXPECT_EQ(Count(iris, EStatisticsType::Rescue), 0);
}

}  // namespace
}  // namespace VoWorld
