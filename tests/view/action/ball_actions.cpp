/*
 * Sends match commands to the view of the ball and checks where the ball is shown, how it glows,
 * which effects are in use and which actions still run. The fixture places a hero, an enemy and
 * the ball in thousandths, while the view is read in whole units, so 10000 there is 10 here. Send
 * leaves a command to be handled together with the next ones, and Order is used where the result
 * is read at once. Several tests let the shown ball and its object drift apart on purpose, because
 * the actions differ in which of the two they follow.
 */
#include <gmock/gmock.h>

#include "base/events/match_records.h"
#include "engine/render/drawable.h"
#include "support/engine/near.h"
#include "support/view/actor_stage.h"
#include "view/ball/ball.h"
#include "world/ball/ball.h"

namespace {

using namespace VoView;
using testing::UnorderedElementsAre;

struct BallActions : ActorTest {
    BallActions() {
        // These two numbers fix how far a kick carries the ball ahead of a runner: 3 * 3 / (2 * 9)
        // = 0.5.
        Client().fDribblingSpeed = 3;
        Client().fDribblingSpeedA = -9;
        Client().fDribblingForce = 40;
        Put(hero, {10000, 10000});
        Put(enemy, {30000, 10000}, {0, 1000});
        Put(ball, {20000, 5000});
    }
    // The direction has length 2 on purpose, since the flights below cover speed times time and
    // not twice that. The start at x 12 is also away from the ball's object at x 20, which shows
    // which of the two the view follows.
    static ObjCommandBallMove Flight(float speed, float acceleration, OCBallBeMoveType type = {}) {
        return {.mDir = {2, 0, 0},
                .mPosition = {12, 0, 5},
                .mSpeed = speed,
                .mAcceleration = acceleration,
                .mBeMoveType = type};
    }
    Vector3 Place() const { return ball.mViewComBase->mPosition(); }
    Color Glow() const { return model.mObjRota->Get<Renderer>()->SharedMaterial()->GetColor("_EmissionColor"); }
    bool Runs(ViewActionID nID) const { return ball.mActionManager.GetAction(nID); }
    // Reading the effects lets 0.25 s pass, so a moving ball is further on afterwards. Names
    // without the prefix belong to others on the stage and are dropped.
    std::vector<std::string> BallEffects() {
        Run(0.25);
        std::vector<std::string> names = InstancesInUse();
        std::erase_if(names, [](const std::string& name) { return !name.starts_with("Ball"); });
        return names;
    }

    ObjView& hero = HeroView();
    ObjView& enemy = EnemyView();
    ObjView& ball = BallView();
    BallViewMono& model = *ball.mViewComBall->mBallMono;
};

TEST_F(BallActions, ALooseBallIsMarkedUnlessItLiesInAGoal) {
    // Starting without effects makes the empty list below prove that the order itself added
    // nothing.
    ball.mViewComFX->Clear();
    Order(ball, VoEventType::ObjFX, ObjCommandBallIdle{.bStart = true, .bInGoal = true});
    EXPECT_THAT(BallEffects(), testing::IsEmpty());
    Order(ball, VoEventType::ObjFX, ObjCommandBallIdle{.bStart = true});
    EXPECT_THAT(BallEffects(), UnorderedElementsAre("Ball0", "Ball10"));
    Order(ball, VoEventType::BallBorn, ObjCommandBallBorn{});
    EXPECT_THAT(BallEffects(), UnorderedElementsAre("Ball0"));
    EXPECT_FALSE(IsVisible(ball));
}

TEST_F(BallActions, AFlightSlowsDownAndEndsWhereItsObjectLies) {
    Tell(ball.mID, VoEventType::BallMove, Flight(4, -2));
    // The ball is shown at its object at x 20 until the flight begins at x 12, so falling below 13
    // marks the start.
    RunUntil([this] { return Place().x < 13; });
    Run(1);
    // In one second it covers 4 * 1 - 2 * 1 / 2 = 3, from 12 to 15, and has a speed of 2 left,
    // which sets the rolling speed below.
    EXPECT_THAT(Place(), IsAbout(Vector3{15, 0, 5}));
    EXPECT_NEAR(model.mMoveSpeed, 2 * Client().fBallRotaX, 0.1);

    Order(ball, VoEventType::BallChangeAffixAcceleration, ObjCommandBallAccelerationAffix{.speed = 6});
    const float x = Place().x;
    Run(0.5);
    // The new speed holds without slowing down: 6 * 0.5 = 3.
    EXPECT_NEAR(Place().x - x, 3, 1e-3);

    // Speed 1 with -10 lasts 0.1 s and 0.05 units, so the flight ends near x 18. The view then
    // goes to the object's place at x 20.
    Order(ball, VoEventType::BallChangeAffixAcceleration, ObjCommandBallAccelerationAffix{{}, {}, 1, -10});
    Settle();
    EXPECT_THAT(Place(), IsAbout(Vector3{20, 0, 5}));
    EXPECT_FALSE(Runs(ViewActionID::BallMove));
    EXPECT_TRUE(IsVisible(ball));
}

TEST_F(BallActions, ACurvedShotKeepsToItsArc) {
    ObjCommandBallMove shot = Flight(6, 0);
    shot.mParabola.emplace().Init({12000, 9000}, 4000);
    // The arc starts at 270 degrees, straight below the centre, which is the flight's own start: 9
    // - 4 = 5. The last number is the length of the half circle, 3.1416 * 4000 = 12566.
    shot.mParabola->SetInfo(270000, 1, 180000, 12566);
    Order(ball, VoEventType::BallMove, shot);
    Run(1);
    EXPECT_NEAR(Distance(Place(), Vector3{12, 0, 9}), 4, 0.01);
    // One second at speed 6 is an angle of 6 / 4 = 1.5 on this radius, almost a quarter turn, so z
    // is 9 - 4 * cos(1.5) = 8.72.
    EXPECT_NEAR(Place().z, 9, 0.3);
}

TEST_F(BallActions, AFlightShowsHowItBeganAndWhoseItIs) {
    struct Case {
        OCBallBeMoveType type;
        uint32_t nLastHolderID;
        std::vector<std::string> effects;
    };
    // The way the flight began chooses the first effect, and the side of the last holder chooses
    // Ball1 or Ball1E. A portal shows the same effect twice, which is why the lists are compared
    // with their duplicates.
    for (const Case& each : std::vector<Case>{{OCBallBeMoveType::None, 0, {}},
                                              {OCBallBeMoveType::Shoot, hero.mID, {"Ball3", "Ball1", "Ball11"}},
                                              {OCBallBeMoveType::HitWall, enemy.mID, {"Ball12", "Ball1E", "Ball11"}},
                                              {OCBallBeMoveType::Portal, 0, {"Ball13", "Ball13"}}}) {
        // Effects of the case before would otherwise be counted again.
        sceneView.mEffects.ClearFX();
        ball.LogicObj()->mComBall->mLastHolderID = each.nLastHolderID;
        Order(ball, VoEventType::BallMove, Flight(1, 0, each.type));
        EXPECT_THAT(BallEffects(), testing::UnorderedElementsAreArray(each.effects));
    }
}

TEST_F(BallActions, ABallThatStopsInAGoalVanishesUntilPlayRestarts) {
    // The foreign ball has to come first: once the shot names this ball it stays hidden until the
    // reset.
    for (const uint32_t nBallID : {7u, ball.mID}) {
        Tell(0, VoEventType::ObjMove, SBallShotContext{.nBallID = nBallID});
        Order(ball, VoEventType::BallMove, Flight(1, -20));
        Settle();
        EXPECT_EQ(IsVisible(ball), nBallID == 7);
    }
    ball.Reset();
    EXPECT_TRUE(IsVisible(ball));
    EXPECT_FALSE(ball.mViewComBall->bInGoal);
}

TEST_F(BallActions, TheNetKeepsABallWhoseObjectBouncesOutOfTheGoal) {
    Tell(0, VoEventType::ObjMove, SBallShotContext{.nBallID = ball.mID});
    ObjCommandBallMove flight = Flight(15, -4, OCBallBeMoveType::HitWall);
    const Vector3 net = flight.mPosition;
    Order(ball, VoEventType::BallMove, flight);
    // The object has bounced and starts its next flight 8 units away, but the shown ball must stay
    // near the first place and vanish there.
    flight.mPosition.x += 8;
    Order(ball, VoEventType::BallMove, flight);
    EXPECT_TRUE(IsVisible(ball));
    Run(1);
    EXPECT_LT(Distance(Place(), net), 1);
    EXPECT_FALSE(IsVisible(ball));
}

TEST_F(BallActions, AHeldBallLiesAtItsHoldersFeetInTheColourOfHisSide) {
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = hero.mID, .bStart = true});
    // The ball lies one unit ahead of its holder, in the direction he faces: the hero looks along
    // x, the enemy along z.
    EXPECT_THAT(Place(), IsAbout(Vector3{11, 0, 10}));
    EXPECT_EQ(Glow(), (Color{0, 2, 0, 1}));
    EXPECT_THAT(BallEffects(), UnorderedElementsAre("Ball8"));
    EXPECT_EQ(Playing(ball), "close");

    // The release and the next hold are handled together, so the new holder's colour and effect
    // must not be wiped by the end of the old hold.
    Send(ball, VoEventType::BallKeep, ObjCommandBallKeep{});
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = enemy.mID, .bStart = true});
    EXPECT_THAT(Place(), IsAbout(Vector3{30, 0, 11}));
    EXPECT_EQ(Glow(), (Color{2, 0, 0, 1}));
    EXPECT_THAT(BallEffects(), UnorderedElementsAre("Ball8E"));
    // Two holds have begun, but the device has vibrated for only one of them.
    EXPECT_EQ(vibrations, 1);

    // It is shot and caught within one frame.
    Send(ball, VoEventType::BallKeep, ObjCommandBallKeep{});
    // This flight must leave nothing behind: the later hold wins, even after everything has
    // settled.
    Send(ball, VoEventType::BallMove, Flight(9, 0));
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = hero.mID, .bStart = true});
    Settle();
    EXPECT_THAT(Place(), IsAbout(Vector3{11, 0, 10}));
    EXPECT_EQ(Glow(), (Color{0, 2, 0, 1}));
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{});
    EXPECT_EQ(Glow(), (Color{0, 0, 0, 1}));
}

TEST_F(BallActions, ADecoyThatIsHeldBeforeItsModelComesLooksLikeTheBall) {
    ObjView& decoy = sceneView.AddView({.nID = 7, .nType = ObjType::Ball});
    decoy.AddCom<ObjViewComBase>(SObjViewComBaseInit{});
    decoy.AddCom<ObjViewComBall>();
    // There is no model yet, so the colour and the animation have to be applied when the resource
    // arrives below.
    Order(decoy, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = enemy.mID, .bStart = true});
    decoy.mViewComBase->ChangeRes(globe);
    Settle();
    const SceneObject& rota = *decoy.mViewComBall->mBallMono->mObjRota;
    EXPECT_EQ(rota.Get<Renderer>()->SharedMaterial()->GetColor("_EmissionColor"), (Color{2, 0, 0, 1}));
    EXPECT_EQ(Playing(decoy), "close");
}

TEST_F(BallActions, ARunnerKicksTheBallAheadAgainAndAgain) {
    const auto lead = [this] { return Place().x - hero.mViewComBase->mPosition().x; };
    const auto keepRunning = [this] {
        // The object is put 0.9 ahead of wherever he is shown, so he never arrives and keeps
        // running.
        MoveObject(hero, {static_cast<int32_t>(hero.mViewComBase->mPosition().x * 1000) + 900, 10000});
    };
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = hero.mID, .bStart = true});
    keepRunning();
    Order(hero, VoEventType::ObjMove, ObjCommandMove{.mSpeed = 4.5f});
    int kicks = 0, turns = 0;
    float farthest = 0, highest = 0;
    for (int frame = 0; frame < 120; ++frame) {
        const float before = lead(), angle = model.mObjMove->LocalEuler().x;
        keepRunning();
        Frames();
        turns += model.mObjMove->LocalEuler().x != angle;
        // A kick is counted when the lead falls back through 1.2, so each trip of the ball out and
        // back counts once.
        kicks += before > 1.2f && lead() <= 1.2f;
        farthest = std::max(farthest, lead());
        highest = std::max(highest, ball.mViewComBase->mInnerObject()->Position().y);
        ASSERT_GE(lead(), 0.9);
    }
    EXPECT_EQ(kicks, 4);
    EXPECT_GT(turns, 60) << "it rolls";
    // The ball starts 1 unit ahead and gains 3 * 3 / (2 * 9) = 0.5 before it falls back.
    EXPECT_NEAR(farthest, 1.5, 0.02);
    EXPECT_NEAR(highest, 0.25, 0.2);

    // The teleport has to come while the ball is well ahead, or the short lead afterwards would
    // prove nothing.
    RunUntil([&] {
        keepRunning();
        return lead() > 1.3;
    });
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::ObjTeleport, hero.mID);
    Frames();
    EXPECT_LT(lead(), 1.1);
}

TEST_F(BallActions, ARunnerWhoIsPushedToAndFroKeepsTheBallLow) {
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = hero.mID, .bStart = true});
    Order(hero, VoEventType::ObjMove, ObjCommandMove{.mSpeed = 0});
    int32_t x = 10000;
    float highest = 0;
    for (int frame = 0; frame < 120; ++frame) {
        // One step of 300 forward and two of 50 back make a net 200 in three frames. The runner's
        // direction keeps changing, and the hops of the ball must not add up.
        x += frame % 3 == 0 ? 300 : -50;
        Put(hero, {x, 10000});
        Frames();
        highest = std::max(highest, ball.mViewComBase->mInnerObject()->Position().y);
    }
    EXPECT_LT(highest, 0.3);
}

TEST_F(BallActions, ASlowPhoneShowsTheBallBeforeAFastRunner) {
    Order(ball, VoEventType::BallKeep, ObjCommandBallKeep{.mHolerID = hero.mID, .bStart = true});
    Order(hero, VoEventType::ObjMove, ObjCommandMove{.mSpeed = 0});
    for (int32_t x = 10000; x < 25000; x += 570) {
        Put(hero, {x, 10000});
        // He covers 0.57 in each long frame. A ball placed from last frame's position would lag by
        // that much and miss the 0.7.
        engine.Frame(0.1);
        EXPECT_GT(Place().x, hero.mViewComBase->mPosition().x + 0.7f);
    }
}

TEST_F(BallActions, ASteeredBallFollowsItsObjectTheSlowerTheFartherItIs) {
    Send(ball, VoEventType::BallControl, ObjCommandBallControl{.nControlID = enemy.mID});
    MoveObject(ball, {20000, 20000});
    // The shown ball is 10 behind its object. Range 40 gives 6 * (1 - 10 / 40) = 4.5. Range 5
    // would give a negative speed, so a tenth of 6 remains, and range 0 ends at the same floor.
    for (const auto& [fRange, speed] : {std::pair{40.f, 4.5f}, {5.f, 0.6f}, {0.f, 0.6f}}) {
        Order(ball, VoEventType::BallControl, ObjCommandBallControl{{}, BCType::Move, 0, 6, fRange, {0, 0, 1}});
        // The gap is set back to 10, since the frames of the order have already moved the ball.
        ball.mViewComBase->SetPosition({20, 0, 10});
        Frames();
        EXPECT_NEAR((Place().z - 10) / frameLength, speed, 0.01) << fRange;
    }
    // He stands at x 30 and the ball at x 20, so he has turned towards it, along negative x.
    EXPECT_NEAR(enemy.mViewComBase->mAngle(), 270, 0.1);
    EXPECT_EQ(Glow(), (Color{2, 0, 0, 1}));

    Order(ball, VoEventType::BallControl, ObjCommandBallControl{{}, BCType::StopMove, 0, 6, 40});
    const Vector3 stop = Place();
    Order(ball, VoEventType::BallControl, ObjCommandBallControl{.nType = BCType::End});
    EXPECT_THAT(BallEffects(), UnorderedElementsAre("Ball0"));
    // The end of the control leaves the ball where it stopped, although its object lies at z 20.
    EXPECT_EQ(Place(), stop);
    EXPECT_EQ(Glow(), (Color{0, 0, 0, 1}));
}

TEST_F(BallActions, ACarriedBallGoesWithItsCarrierWhileThatIsThere) {
    ObjView& carrier = AddView(7, {.nResID = crate, .pos = {3000, 1000, 4000}});
    Order(ball, VoEventType::BallFollow, ObjCommandBallFollow{.followTargetID = 7, .bStart = true});
    EXPECT_THAT(BallEffects(), testing::IsEmpty());
    EXPECT_THAT(model.mObjMove->Position(), IsAbout(Vector3{3, 1, 4}));

    for (const uint32_t nHolderID : {hero.mID, carrier.mID}) {
        Order(ball, VoEventType::BallWithAnim, ObjCommandBallWithAnim{.mHolerID = nHolderID, .bStart = true});
        Frames();
        EXPECT_THAT(Place(), IsAbout(Vector3{10, 1.5f, 10}));
        // The hero carries the ball at his mount. The crate cannot, so the action does not stay,
        // and the ball keeps the place it had with the hero.
        EXPECT_EQ(Runs(ViewActionID::BallWithAnim), nHolderID == hero.mID);
    }
    Order(ball, VoEventType::BallFollow, ObjCommandBallFollow{.followTargetID = 7, .bStart = true});
    // The carrier goes away without any stop command, so the action has to notice it by itself.
    carrier.mInvalid = true;
    Frames(2);
    EXPECT_FALSE(Runs(ViewActionID::BallFollow));
}

}  // namespace
