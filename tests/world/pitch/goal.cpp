// Goals and the goalies in front of them.

#include "world/pitch/goal.h"

#include <gtest/gtest.h>

#include "base/events/match_records.h"
#include "base/events/scene_records.h"
#include "scheme/play/scenes.h"
#include "support/match_bench.h"
#include "world/ball/ball.h"
#include "world/ball/shot_curve.h"
#include "world/hero/skin.h"

namespace VoWorld {
namespace {

// The right goal: 6000 wide and 1000 deep, its middle 2750 behind the end line. Its mouth faces the pitch.
class Goal : public testing::Test {
protected:
    // The goal is created at x 38750, but its mPosition comes out at 38000, and the tests below
    // aim at the latter.
    Goal() {
        SObjComSceneGoalInit init;
        init.nCamp = camp2;
        init.nWidth = 6000;
        init.nHeight = 1000;
        init.bOpen = {0, 1, 1, 1};
        match.CreateBullet<ObjComGoal>({38750, 11000}, left, init, true);
    }
    // Checks the object as if it stood at `to`, since the place before and after the step are the
    // same. The outcome is left in position and dir; only the step is changed here, not the
    // object's own place, so calls can follow each other freely.
    bool Move(Obj& obj, KyVector2 to, KyVector2 along) {
        MoveStep step{obj, 350, to, to, along, {}};
        const bool isHit = pitch.OnObjCheck(step);
        position = step.position;
        dir = step.dir;
        return isHit;
    }

    MatchBench match;
    GroundManager& pitch = *match.mGroundManager;
    KyVector2 position;
    KyVector2 dir;
};

TEST_F(Goal, KnowsItsPlaces) {
    const CollisionGoal& goal = *pitch.mGoals.at(0);
    EXPECT_EQ(goal.mPosition, (KyVector2{38000, 11000}));
    EXPECT_EQ(goal.mDoorLeftPoint, (KyVector2{36000, 7500}));
    EXPECT_EQ(goal.mDoorRightPoint, (KyVector2{36000, 14500}));
    EXPECT_EQ(goal.mShootLeftPoint, (KyVector2{38000, 9500}));
    EXPECT_EQ(goal.mShootRightPoint, (KyVector2{38000, 12500}));
}

TEST_F(Goal, LetsOnlyEnemyBallsIntoItsMouth) {
    // With its radius of 350 a ball here reaches x 36150, past the end line at 36000. An enemy
    // ball is left alone, the goal's own ball is turned back, and a hero is pushed out even if he
    // is an enemy.
    const KyVector2 mouth{35800, 11000};
    EXPECT_FALSE(Move(match.Ball(centre, camp1), mouth, right));
    EXPECT_EQ(position, mouth);
    EXPECT_TRUE(Move(match.Ball(centre, camp2), mouth, right));
    EXPECT_EQ(dir, left);
    EXPECT_TRUE(Move(match.Ball(centre, camp1), {35800, 16000}, right)) << "beside the mouth";
    EXPECT_TRUE(Move(match.Hero(1, {}), mouth, right));
    EXPECT_LT(position.x, mouth.x);
}

// Five moves into the goal make one shot. The second move of the same ball, the ball of the goal's
// own camp and the fake ball add nothing.
TEST_F(Goal, CountsABallOnce) {
    const KyVector2 inside{38000, 11000};
    Obj& ball = match.Ball(centre, camp1);
    ball.mComBall->mLastHolderID = match.Hero(1, {}).mID;
    Move(ball, inside, right);
    Move(ball, inside, right);
    Move(match.Ball(centre, camp2), inside, right);
    Obj& decoy = match.FakeBall(centre);
    decoy.mComCamp->SetCamp(camp1);
    Move(decoy, inside, right);
    match.Tick();
    EXPECT_EQ(match.mEvents.Count(VoEventID::Obj, VoEventType::BallShot), 1u);
    const auto* goal = match.mEvents.Last<SBallShotContext>(VoEventID::Obj, VoEventType::BallShot);
    EXPECT_EQ(goal->mGoalTeam, TeamType::Away) << "whose goal it went into";
    EXPECT_EQ(goal->nShoterID, 1u);
    EXPECT_EQ(match.mViews.Count(VoEventID::SceneView, VoEventType::BallShotFX), 1u);
}

TEST_F(Goal, LooksLikeTheScorersShotItem) {
    Obj& scorer = match.Hero(1, {});
    SObjComSkinInit skin;
    skin.nShootFXItemID = 7001;
    // The goal gets to the skin through the ball's last holder, so both have to be set before the
    // ball goes in.
    scorer.AddCom<ObjComSkin>(skin);
    Obj& ball = match.Ball(centre, camp1);
    ball.mComBall->SetLastHolder(scorer);
    Move(ball, {38000, 11000}, right);
    const auto* effect = match.mViews.Last<SSceneViewBallShotFXContext>(VoEventID::SceneView, VoEventType::BallShotFX);
    ASSERT_TRUE(effect);
    EXPECT_EQ(effect->nFXID, 60092u);
    EXPECT_EQ(effect->nAudioID, 14u);
    EXPECT_EQ(match.mBulletTimes, 1);
}

TEST_F(Goal, TellsWhetherAShotGetsIn) {
    // From x 30000 a reach of 7300 ends at 37300 and is in, while 7200 ends at 37200 and is not. A
    // ball that starts at 37400 is in without moving at all. Each case is repeated for the goal's
    // own camp, which never scores here.
    struct {
        KyVector2 from;
        KyVector2 dir;
        int32_t nMaxDis;
        bool getsIn;
    } cases[] = {
        {{30000, 11000}, right, 7300, true},   {{30000, 11000}, right, 7200, false},
        {{30000, 15500}, right, 20000, false}, {{38750, 20000}, down, 20000, false},  // through a side
        {{37400, 11000}, right, 0, true},                                             // in already
    };
    for (const auto& c : cases) {
        EXPECT_EQ(pitch.GoalRecast(c.nMaxDis, c.dir, c.dir, c.from, 350, camp1, false), c.getsIn) << c.from.ToString();
        EXPECT_FALSE(pitch.GoalRecast(c.nMaxDis, c.dir, c.dir, c.from, 350, camp2, false)) << c.from.ToString();
    }
}

TEST_F(Goal, ShotsBendTowardTheFacing) {
    // The limits are set here so that the test doesn't hang on the table's values. A facing of
    // 7000 or 110000 gives no curve, while 60000 bends the shot to the side the hero faces.
    SScpClient& client = match.Client();
    client.nShootBallAngleDivide = 2;
    client.nShootBallMaxAngle = 40000;
    client.nShootBallMaxAngle2 = 50000;
    const KyVector2 from{20000, 11000};
    const KyVector2 to{30000, 11000};
    const auto facing = [](int32_t angle) { return G::PointOnCircle(G::UNIT, angle); };
    EXPECT_FALSE(ShotCurve(client, from, to, facing(7000), 6000));
    EXPECT_FALSE(ShotCurve(client, from, to, facing(110000), 6000));
    for (const int side : {1, -1}) {
        auto curve = ShotCurve(client, from, to, facing(side * 60000), 6000);
        ASSERT_TRUE(curve);
        const KyVector2 half = curve->MoveAlong(curve->length / 2);
        EXPECT_GT((half.z - from.z) * side, 1000);
        // MoveAlong goes on from where the last call stopped. Taking the rest instead of a second
        // half keeps an odd length whole: 10001 is walked as 5000 and 5001. The 20 allows for
        // rounding.
        const KyVector2 end = curve->MoveAlong(curve->length - curve->length / 2);
        EXPECT_LT(G::Distance(end, to), 20);
    }
}

TEST_F(Goal, MarksItsPenaltyArea) {
    Obj& hero = match.Hero(1, centre);
    // The penalty radius is measured from the goal's x of 38000 to the hero's rim, hence the 350
    // that Move gives him as radius.
    const int32_t edge = 38000 - pitch.mPenaltyRadius - 350;
    hero.mComProp->AddFlag(ObjFlagID::HaveBall);
    Move(hero, {edge - 1, 11000}, right);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::InPenalty));
    Move(hero, {edge, 11000}, right);
    // The move further in must not announce the holder again, as one entry and one exit are
    // expected below.
    Move(hero, {edge + 1, 11000}, right);
    EXPECT_TRUE(hero.mComProp->HasFlag(ObjFlagID::InPenalty));
    Move(hero, {edge - 1, 11000}, right);
    EXPECT_FALSE(hero.mComProp->HasFlag(ObjFlagID::InPenalty));
    match.Tick();
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::OnBallHolderInPenalty, &hero), 1u);
    EXPECT_EQ(match.mViews.Count(VoEventID::ObjView, VoEventType::OnBallHolderOutPenalty, &hero), 1u);

    Move(match.Hero(2, {}), {edge, 11000}, right);
    EXPECT_FALSE(match.mObjManager->Get(2)->mComProp->HasFlag(ObjFlagID::InPenalty)) << "at home";
}

class Goalie : public testing::Test {
protected:
    // Walks 1000 to each side of its place, 100 a tick.
    Goalie() {
        // Works on a copy, so the table's own scene stays as it is. The match has to point to the
        // copy before the goalie is created.
        scene = *match.mSceneScheme;
        scene.nGoalieWidth = 400;
        scene.nGoalieLength = 1200;
        scene.nPatrolLength = 2000;
        scene.nPatrolSpeed = 2000;
        scene.nGoalieDizzTime = 2 * MatchBench::tickTime;
        match.mSceneScheme = &scene;
        match.Client().nStopGoalieSpeed = 9000;
        goalie = match.mObjManager->CreateGoalie(place, place + KyVector2{0, 5000}, camp2);
    }
    size_t Starts() const { return match.mViews.Count(VoEventID::ObjView, VoEventType::GoalieMove, goalie); }

    const KyVector2 place{33000, 11000};
    MatchBench match{{.rows = {"Buff nID=7 Params=damage:250"}}};  // the goalie's fists
    SScpScene scene;
    Obj* goalie = nullptr;
};

// way[i] is the offset after i + 1 ticks. At 100 a tick it is 1000 at index 9, which is not yet
// past the end, so it turns at 1100. From there 22 steps lead to -1100 at index 32.
TEST_F(Goalie, PatrolsAroundItsPlace) {
    std::vector<int32_t> way;
    for (int i = 0; i < 40; ++i) {
        match.Tick();
        way.push_back(goalie->mComBase->mPosition.z - place.z);
    }
    EXPECT_EQ(way[0], 100);
    EXPECT_EQ(way[10], 1100) << "it turns after it has passed the end";
    EXPECT_EQ(way[11], 1000);
    EXPECT_EQ(way[32], -1100);
    EXPECT_EQ(way[33], -1000);
    EXPECT_EQ(Starts(), 1u) << "the view walks by itself";
}

// The hero is of the goalie's own camp, so pushing isn't kept for enemies. He is moved along x
// only.
TEST_F(Goalie, PushesWhoIsInItsWay) {
    Obj& hero = match.Hero(2, place + KyVector2{1100, 0});
    match.Tick();
    EXPECT_EQ(hero.mComBase->mPosition, (place + KyVector2{1210, 0}));
}

// The limit is 9000 and has to be exceeded: that speed only bounces the ball back, and 9001 stuns.
// The stun is set to two ticks, so the goalie stands still for two and moves on the third.
TEST_F(Goalie, IsStunnedByAFastBall) {
    const auto weak = [this] { return match.mViews.Count(VoEventID::ObjView, VoEventType::GoalieWeak, goalie); };
    Obj& ball = match.Ball(place - KyVector2{3000, 0});
    ball.mComBall->Shoot({.dir = right, .nSpeed = 9000});
    match.Tick(5);
    EXPECT_LT(ball.mComBase->mDirection.x, 0);
    EXPECT_EQ(weak(), 0u) << "just too slow";

    ball.mComBase->mPosition = place - KyVector2{1500, 0};
    ball.mComBall->Shoot({.dir = right, .nSpeed = 9001});
    // Stops at the tick in which the stun is announced, so that the ticks of the stun can be
    // counted from there.
    for (int i = 0; i < 5 && weak() == 0; ++i)
        match.Tick();
    EXPECT_EQ(weak(), 1u);
    const KyVector2 stopped = goalie->mComBase->mPosition;
    match.Tick(2);
    EXPECT_EQ(goalie->mComBase->mPosition, stopped);
    match.Tick();
    EXPECT_NE(goalie->mComBase->mPosition, stopped);
    // The end of the stun is announced by the same event as its beginning.
    EXPECT_EQ(weak(), 2u);
    EXPECT_EQ(Starts(), 3u) << "start, stop and start";
}

TEST_F(Goalie, PunchesOnlyEnemies) {
    Obj& enemy = match.Hero(1, place);
    Obj& mate = match.Hero(2, place);
    match.Tick(2);
    // Two ticks may bring more than one punch, so 250, the damage in the row of buff 7, is only
    // the least he loses.
    EXPECT_GE(LostHP(enemy), 250);
    EXPECT_EQ(LostHP(mate), 0);
}

}  // namespace
}  // namespace VoWorld
