#include "view/ball/ball.h"

#include <gmock/gmock.h>

#include "engine/physics/physics.h"
#include "engine/render/drawable.h"
#include "match/result/scoring.h"
#include "support/view/actor_stage.h"
#include "view/object/model_look.h"
#include "world/ball/ball.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace {

using namespace VoView;

struct BallLooks : ActorTest {
    BallLooks() : ActorTest({"Dungeon nID=1 nGoalScore=2;1;3;1;1"}) {}
    float Height() const { return model.mObjMove->LocalPosition().y; }
    // The heights at which it turns round in that time.
    std::vector<float> Turns(double seconds) {
        std::vector<float> turns;
        for (float lastWay = 0; seconds > 0; seconds -= frameLength) {
            const float before = Height();
            Frames();
            if ((Height() - before) * lastWay < 0) turns.push_back(before);
            lastWay = Height() - before;
        }
        return turns;
    }

    ObjView& ball = BallView();
    BallViewMono& model = *ball.mViewComBall->mBallMono;
};

TEST_F(BallLooks, ItDropsInBouncesAndFloats) {
    using testing::FloatNear;
    model.Show();
    model.Born();
    Run(0.4);
    model.Born();
    EXPECT_FALSE(IsVisible(ball));
    Run(0.15);
    EXPECT_TRUE(IsVisible(ball));
    // It lands at 12.3 a second, and its rise is that squared over twice the acceleration of the fall: 3.8, cut at 3.
    EXPECT_THAT(Turns(1.6), testing::ElementsAre(FloatNear(0.2f, 0.11f), FloatNear(3.1f, 0.11f), FloatNear(0.4f, 0.02f),
                                                 FloatNear(0.7f, 0.02f)));
    EXPECT_EQ(Playing(ball), "open");
}

TEST_F(BallLooks, ItSpinsWhileItHasSpeedAndOpensOnlyIfItMay) {
    model.Show();
    model.Close();
    model.mMoveSpeed = 60;
    model.Move(false);
    Frames(10);
    EXPECT_NEAR(model.mObjMove->LocalEuler().x, 20, 0.01);
    Tell(ball.mID, VoEventType::BulletTime, ObjCommandBulletTime{.bStart = true, .nTimeScale = 2});
    Frames();
    const float angle = model.mObjMove->LocalEuler().x;
    Frames(10);
    EXPECT_NEAR(model.mObjMove->LocalEuler().x - angle, 10, 0.01);
    model.mMoveSpeed = 0;
    Frames(3);
    EXPECT_LT(Height(), 0.5);
    EXPECT_EQ(Playing(ball), "close");
}

TEST_F(BallLooks, BulletTimeWeakensGravityAndKicksAlike) {
    const SceneObject& body = model.Object();
    const auto hop = [&](float fForce) {
        ball.mViewComBall->AddForce(fForce);
        float highest = 0;
        for (int frame = 0; frame < 60; ++frame, Frames())
            highest = std::max(highest, body.LocalPosition().y);
        return highest;
    };
    Client().fBallMass = 2;
    Client().fBallBounciness = 0;
    EXPECT_NEAR(hop(200), 0.204, 0.01);
    Order(ball, VoEventType::BulletTime, ObjCommandBulletTime{.bStart = true, .nTimeScale = 2});
    EXPECT_FLOAT_EQ(ThePhysics().mGravity.y, -2.45f);
    EXPECT_NEAR(hop(200), 0.204, 0.01);
    Order(ball, VoEventType::BulletTime, ObjCommandBulletTime{});
    EXPECT_FLOAT_EQ(ThePhysics().mGravity.y, -9.8f);
    EXPECT_EQ(model.nTimeScale, 1);
    ball.mViewComBase->SetPosition({0, 6, 0});
    EXPECT_EQ(hop(200), 0);

    Order(ball, VoEventType::BulletTime, ObjCommandBulletTime{.bStart = true, .nTimeScale = 2});
    EndMatch();
    EXPECT_FLOAT_EQ(ThePhysics().mGravity.y, -9.8f);
    EXPECT_EQ(model.nTimeScale, 1);
}

TEST_F(BallLooks, ItsMaterialTellsWhatTheNextGoalIsWorth) {
    const Renderer& renderer = *model.mObjRota->Get<Renderer>();
    EXPECT_EQ(renderer.SharedMaterial()->Queue(), 2002);
    auto& scoring = dynamic_cast<StatisticsCenter&>(*static_cast<MatchWorld&>(Match()).mStatisticsCenter);
    for (const auto& [nGoals, told] : {std::pair{1, "1"}, {99, "1"}, {2, "3"}}) {
        scoring.nInScoreIndex = nGoals;
        EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatReady);
        services.mCalls.clear();
        Frames();
        EXPECT_TRUE(services.Has(std::string("OnSendBallScore ") + told));
        EXPECT_NE(renderer.SharedMaterial()->Queue(), 2002);
    }
    EXPECT_THAT(log.Text(), testing::HasSubstr("BallScoreMaterial"));
}

// In a match that runs.
TEST(SeveralBalls, AreShownWhereTheyAre) {
    ViewStage stage({"Dungeon nID=1 nBallCount=2"});
    stage.KickOff();
    const auto& balls = stage.Match().mObjManager->mBallList;
    const auto start = [&](size_t index, KyVector2 place, KyVector2 dir, int32_t nSpeed, int32_t nA = 0) {
        balls[index]->mComBase->SetPosition(place);
        balls[index]->mComBall->Shoot({.dir = dir, .nSpeed = nSpeed, .nA = nA});
    };
    const auto farthestOff = [&] {
        float distance = 0;
        for (const Obj* ball : balls)
            distance = std::max(distance, Distance(stage.View(ball->mID).mViewComBase->mPosition(),
                                                   stage.Match().OnFloor(ball->mComBase->mPosition)));
        return distance;
    };
    start(0, {15000, 5000}, {1000, 0}, 5000);
    start(1, {18000, 2000}, {0, 1000}, 5000);
    stage.Run(0.9);
    EXPECT_LT(farthestOff(), 1) << "they have collided";

    start(0, {15000, 5000}, {1000, 0}, 1000, -10000);
    balls[0]->mComBall->OnGoal(TeamType::Home);
    const ObjIdentification& look = *stage.View(balls[0]->mID).mIdf();
    const auto isVisible = [&] { return look.Object().GetBelow<Renderer>(Inactive::Include)->IsEnabled(); };
    stage.Run(1);
    EXPECT_FALSE(isVisible());
    stage.RunUntil([&] { return !balls[0]->mComProp->HasFlag(ObjFlagID::OnGoal); });
    stage.Frames(3);
    EXPECT_TRUE(isVisible());
    EXPECT_LT(farthestOff(), 1);
}

}  // namespace
