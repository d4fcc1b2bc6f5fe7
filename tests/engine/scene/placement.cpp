/*
 * Pins down the conventions for placing things: the sense of Euler angles, smooth movement towards
 * a goal, positions below turned and scaled parents, and rectangles that follow their parent's
 * size. The first two tests call plain functions; the others build a tree on a Stage, change it
 * step by step and compare after each step. Their later numbers therefore depend on the earlier
 * changes, and the order of the statements matters.
 */
#include <gmock/gmock.h>

#include "engine/scene/rectangle.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"

namespace {

using namespace VoEngine;

TEST(Rotations, TurnAsTheAxesSay) {
    const float sin50 = std::sin(Radians(50));
    const float cos50 = std::cos(Radians(50));
    const std::pair<Vector3, Vector3> forwards[] = {
        {{0, 90, 0}, {1, 0, 0}},
        {{90, 0, 0}, {0, -1, 0}},
        {{50, 180, 0}, {0, -sin50, -cos50}},
        {{50, 270, 33}, {-cos50, -sin50, 0}},
        {{310, 0, 200}, {0, sin50, cos50}},
    };
    for (const auto& [euler, forward] : forwards) {
        EXPECT_THAT(FromEuler(euler) * Axis3::forward, IsAbout(forward));
        EXPECT_THAT(ToEuler(FromEuler(euler)), IsAbout(euler));
        EXPECT_THAT(LookRotation(forward * 3) * Axis3::forward, IsAbout(forward));
    }
    // Zero vectors have no direction, so the answer has to be a plain default and not NaN.
    EXPECT_EQ(LookRotation({}), Quaternion{});
    EXPECT_EQ(Angle(Vector3{}, Axis3::up), 0);
    EXPECT_FLOAT_EQ(Heading({-1, 5, 0}), 270);
}

TEST(SmoothDamp, ArrivesWithoutOvershooting) {
    float value = 0;
    float velocity = 0;
    // No time passes, so the value must stay, without a division by zero.
    EXPECT_EQ(SmoothDamp(value, 10, velocity, 0.2f, 0), 0);
    for (int frame = 0; frame < 60; ++frame) {
        // The velocity carries over from call to call; resetting it would make each frame start
        // from rest.
        const float before = std::exchange(value, SmoothDamp(value, 10, velocity, 0.2f, 1 / 60.f));
        ASSERT_TRUE(before < value && value <= 10);
    }
    EXPECT_NEAR(value, 10, 0.01);
}

TEST(Placement, FollowsTheParents) {
    Stage stage;
    SceneObject& arm = stage.Make(R"(<Object position="1 0 0" rotation="0 90 0" scale="2">
                                         <Object name="Hand" position="0 0 3"/>
                                     </Object>)");
    SceneObject& hand = *arm.Find("Hand");
    // The scale counts for the offset too: 3 * 2 = 6 along the arm's forward, which is x after the
    // turn, plus 1.
    EXPECT_THAT(hand.Position(), IsAbout(Vector3{7, 0, 0}));
    arm.Rotate({0, 90, 0});
    EXPECT_THAT(hand.Position(), IsAbout(Vector3{1, 0, -6}));

    SceneObject& ball = stage.Make(R"(<Object position="1 4 -6"/>)");
    ball.SetParent(&hand, Keep::World);
    // The ball is 4 above the hand, which is 2 in the hand's doubled units.
    EXPECT_THAT(ball.LocalPosition(), IsAbout(Vector3{0, 2, 0}));
    EXPECT_THAT(ball.Forward(), IsAbout(Axis3::forward));
    EXPECT_THAT(ball.Scale(), IsAbout(Vector3{1, 1, 1}));
    ball.SetParent(nullptr, Keep::Local);
    EXPECT_THAT(ball.Position(), IsAbout(Vector3{0, 2, 0}));

    EXPECT_THROW(arm.SetParent(&hand, Keep::Local), std::invalid_argument);
    // Keeping the world place below a parent of scale zero would divide by zero, and NaN would
    // spread to whatever hangs below.
    arm.SetLocalScale({});
    hand.SetPosition({NAN, 0, 0});
    ball.SetParent(&hand, Keep::World);
    EXPECT_TRUE(IsFinite(ball.Position()) && IsFinite(ball.Scale()) && IsFinite(hand.LocalPosition()));
}

TEST(Rectangles, FollowTheirParentsSize) {
    Stage stage;
    SceneObject& screen = stage.Make(R"(<Object><Rectangle size="800 600"/>
        <Object name="Panel"><Rectangle margins="10 20 30 40"/>
            <Object name="Close"><Rectangle anchor="1 1" position="-5 -5" size="50"/></Object>
        </Object></Object>)");
    Rectangle& panel = *screen.GetAt<Rectangle>("Panel");
    Rectangle& close = *screen.GetAt<Rectangle>("Panel/Close");
    // Corner 0 is the lower left one: -400 + 10 and -300 + 20. Corner 2 is the upper right one.
    EXPECT_THAT(panel.WorldCorners()[0], IsAbout(Vector3{-390, -280, 0}));
    EXPECT_THAT(close.WorldCorners()[2], IsAbout(Vector3{365, 255, 0}));

    screen.GetRectangle()->SetSize({1000, 600});
    EXPECT_THAT(panel.Size(), IsAbout(Vector2{960, 540}));
    // The panel's right and top edges are now at 470 and 260; 5 for the offset and 25 for half the
    // size lead to 440 and 230.
    EXPECT_THAT(close.BoundsIn(screen).center, IsAbout(Vector3{440, 230, 0}));
    close.Object().SetLocalPosition({480, 0, 0});
    EXPECT_THAT(close.AnchoredPosition(), IsAbout(Vector2{0, -270}));

    // The panel stretches with its parent, so its size is kept as a difference: 100 - 1000 = -900.
    panel.SetSize(Horizontal, 100);
    EXPECT_THAT(panel.SizeDelta(), IsAbout(Vector2{-900, -60}));
    panel.PlaceAgainst(Edge::Top, 10, 80);
    // The top edge is at 300 - 10 = 290, so the bottom is at 210, while the middle stays at x =
    // -10.
    EXPECT_THAT(panel.WorldCorners()[0], IsAbout(Vector3{-60, 210, 0}));
    EXPECT_THAT(panel.Meet({{-10, 260, -5}, Axis3::forward}), testing::Optional(IsAbout(Vector2{0, 10})));
    // Starts behind the panel's plane and leads away from it.
    EXPECT_FALSE(panel.Meet({{0, 0, 5}, Axis3::forward}));
}

}  // namespace
