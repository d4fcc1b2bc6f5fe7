/*
 * Checks rays against colliders and the flight of bodies, in scenes that a Stage builds from XML.
 * The ray tests ask ThePhysics() without running a frame in between, so a change to the scene has
 * to count at once. The body tests push with AddForce, let some simulated time pass and then look
 * at where the object is. The expected numbers follow from plain geometry and from the laws of a
 * throw.
 */
#include "engine/physics/physics.h"

#include <gmock/gmock.h>

#include "engine/physics/body.h"
#include "engine/physics/colliders.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;

TEST(Rays, MeetEachShapeWhereItStands) {
    const char* capsule = R"(<Object><CapsuleCollider radius="1" height="6" center="0 3 0"/></Object>)";
    const char* sphere = R"(<Object position="0 0 4" scale="2"><SphereCollider/></Object>)";
    const char* box = R"(<Object rotation="0 90 0"><BoxCollider size="6 2 1"/></Object>)";
    // The capsule's round ends are centred at heights 1 and 5. A ray at height 5.6 passes 0.6
    // above the upper centre, meets the surface 0.8 before the axis and so has gone 9.2. The
    // turned box reaches 3 along z and 0.5 along x; the slanting ray gets from x = 3.5 to 0.5
    // after 3 / 0.6 = 5. A start inside the capsule counts as a miss, as does a shape scaled to
    // nothing.
    const struct {
        const char* object;
        Ray ray;
        float distance;  // -1: it misses
    } cases[] = {
        {capsule, {{0, 3, -10}, Axis3::forward}, 9},
        {capsule, {{0, 5.6f, -10}, Axis3::forward}, 9.2f},
        {capsule, {{0, 0.4f, -10}, Axis3::forward}, 9.2f},
        {capsule, {{0.9f, 5.9f, -10}, Axis3::forward}, -1},
        {capsule, {{0.6f, 10, 0}, -Axis3::up}, 4.2f},
        {capsule, {{0, -2, 0}, Axis3::up}, 2},
        {capsule, {{0, 3, 0}, Axis3::up}, -1},
        {sphere, {{}, Axis3::forward}, 3},
        {sphere, {{}, -Axis3::forward}, -1},
        {box, {{0, 0, -10}, Axis3::forward}, 7},
        {box, {{0.6f, 0, -10}, Axis3::forward}, -1},
        {box, {{3.5f, 4, 0}, {-0.6f, -0.8f, 0}}, 5},
        {R"(<Object scale="0"><BoxCollider/><SphereCollider/></Object>)", {{0, 0, -1}, Axis3::forward}, -1},
    };
    for (const auto& each : cases) {
        Stage stage;
        stage.Make(each.object);
        const std::optional<RayHit> hit = ThePhysics().CastRay(each.ray);
        EXPECT_NEAR(hit ? hit->distance : -1, each.distance, 1e-3) << "case " << &each - cases;
    }
}

TEST(Rays, MeetTheNearestColliderThatRuns) {
    Stage stage;
    // Made first and very far away, so that neither the order of creation nor a short reach of the
    // ray gives the right answer by chance.
    SceneObject& far = stage.Make(R"(<Object position="0 0 9000"><SphereCollider/></Object>)");
    SceneObject& near = stage.Make(R"(<Object position="0 0 2"><BoxCollider/></Object>)");
    SceneObject& middle = stage.Make(R"(<Object position="0 0 5"><CapsuleCollider/></Object>)");
    const auto met = [] { return ThePhysics().CastRay({{}, Axis3::forward}).value_or(RayHit{}).object; };
    EXPECT_EQ(met(), &near);
    near.Get<Collider>()->SetEnabled(false);
    EXPECT_EQ(met(), &middle);
    middle.Destroy();
    EXPECT_EQ(met(), &far);
    far.SetActive(false);
    EXPECT_EQ(met(), nullptr);
}

// The heights of a body's hops, from now until it rests.
std::vector<float> HopsOf(Stage& stage, const SceneObject& ball, double frameLength) {
    std::vector<float> tops;
    bool wasRising = false;
    for (int frame = 0; frame * frameLength < 8; ++frame) {
        const float before = ball.LocalPosition().y;
        stage.engine.Frame(frameLength);
        const bool isRising = ball.LocalPosition().y > before;
        // The top is the height before the first frame that no longer rises. A ball at rest does
        // not rise and so adds nothing.
        if (std::exchange(wasRising, isRising) && !isRising) tops.push_back(before);
    }
    return tops;
}

TEST(Bodies, HopAsHighAtAnyFrameRateAndComeToRestWhereTheyLay) {
    for (const double frameLength : {1.0 / 30, 1.0 / 144}) {
        Stage stage;
        SceneObject& carrier = stage.Make(R"(<Object position="3 7 0" rotation="0 40 0"/>)");
        SceneObject& ball = stage.Make(
            R"(<Object position="0 1 0"><Body mass="0.5"/><CapsuleCollider bounciness="0.5"/></Object>)", &carrier);
        ThePhysics().mGravity = {0, -8, 0};
        ball.Get<Body>()->AddForce({0, 200, 0});  // 8 units a second
        // HopsOf reads local heights, so moving the carrier under the flying ball must not change
        // the hops.
        carrier.SetPosition({5, 0, 0});
        const std::vector<float> tops = HopsOf(stage, ball, frameLength);
        ASSERT_GE(tops.size(), 3u);
        // A throw at speed v rises v * v / 2g: 8 * 8 / 16 = 4. The bounce leaves half the speed,
        // and 4 * 4 / 16 = 1.
        EXPECT_NEAR(tops[0], 1 + 4, 0.01);
        EXPECT_NEAR(tops[1], 1 + 1, 0.01);
        EXPECT_THAT(ball.Position(), IsAbout(Vector3{5, 1, 0}));
    }
}

TEST(Bodies, OneThatIsPutAwayInTheAirComesBackAtRest) {
    Stage stage;
    SceneObject& ball = stage.Make("<Object><Body/></Object>");
    ball.Get<Body>()->AddForce({0, 500, 0});
    stage.Run(0.2);
    EXPECT_GT(ball.Position().y, 1);
    ball.SetActive(false);
    ball.SetActive(true);
    // Speed kept from before would lift the ball again here.
    stage.Run(0.2);
    EXPECT_EQ(ball.Position(), Vector3{});
}

TEST(Bodies, ADollFallsAlongItsPushAndStandsUpAgain) {
    Stage stage;
    SceneObject& trunk = *stage
                              .Make(R"(<Object rotation="0 90 0">
        <Object position="0 1 0"><Body kinematic="true" lyingHeight="0.25"/></Object></Object>)")
                              .Child(0);
    Body& body = *trunk.Get<Body>();
    body.AddForce({0, 500, 0});
    stage.Run(0.2);
    EXPECT_THAT(trunk.Position(), IsAbout(Vector3{0, 1, 0}));

    body.SetKinematic(false);
    // The push is in world axes: the parent's own forward is x, yet the doll must travel and point
    // along z.
    body.AddForce({0, 150, 200});
    stage.Run(2);
    const Vector3 lying = trunk.Position();
    EXPECT_FLOAT_EQ(lying.y, 0.25f);
    EXPECT_GT(lying.z, 3);
    EXPECT_THAT(trunk.Up(), IsAbout(Axis3::forward));
    stage.Run(1);
    EXPECT_EQ(trunk.Position(), lying);

    body.SetKinematic(true);
    EXPECT_THAT(trunk.Position(), IsAbout(Vector3{0, 1, 0}));
    EXPECT_THAT(trunk.Up(), IsAbout(Axis3::up));

    body.SetKinematic(false);  // without a push it falls on its back
    stage.Run(1);
    EXPECT_THAT(trunk.Up(), IsAbout(-trunk.Parent()->Forward()));
}

}  // namespace
