#pragma once

#include "base/math/curves.h"
#include "engine/effects/lines.h"
#include "ui/hud/range_shapes.h"
#include "view/ball/ball_model.h"

// Each of these shows one piece of the game's motion or geometry by itself, in a scene of content/builtin/Tools. They
// write to the console.

namespace VoUI {

// The ball model's motions. "Shoot" rolls it to the right and the left in turn; "Born" tells the angle at P1 between P2
// and P3, in integers. Settings: mBall, mBV, mSpeedStart, mSpeedA (the deceleration), P1, P2, P3.
class MyAnimTest final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnFrame() override;
    void OnOverlay(Overlay& overlay) override;
    void TellAngle() const;
    void Shoot();

    Handle<SceneObject> mBall, P1, P2, P3;
    Handle<VoView::BallViewMono> mBV;
    float mSpeedStart = 0;
    float mSpeedA = 1;
    bool m_bIsMove = false;
    float m_BallSpeed = 0;
    Vector3 m_ShootDir = -Axis3::right;
};

// Whether Move lies in the rectangle that reaches forward from Center, whose corners G1 to G4 mark. "Idle" switches
// between integers and floats, and "Born" tells the result. Settings: those objects, and Length, Width, Radius.
class RectTest final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnFrame() override;
    void OnOverlay(Overlay& overlay) override;

    Handle<SceneObject> Center, Move;
    std::array<Handle<SceneObject>, 4> m_corners;
    int32_t Length = 0;
    int32_t Width = 0;
    int32_t Radius = 0;
    Quaternion Q2;
    Quaternion m_Q;
    bool Result = false;
    bool bFloat = false;
};

// A ball that hops, and rolls to a stop in fixed ticks as the rules would have it. A circle shows how far it will get.
// Settings: Ball, CircleRange, Speed, Acceleration, ShootForce, BallMass, BallBounciness, mBallRotaX, mRadius,
// nDeltaTime.
class TestShootBall final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnFrame() override;
    void OnOverlay(Overlay& overlay) override;
    void Shoot();
    void Tick();

    Handle<VoView::BallViewMono> Ball;
    Handle<AlertCircle> CircleRange;
    float BallMass = 0.03f;
    float BallBounciness = 0.6f;
    int32_t Acceleration = 1;
    int32_t Speed = 0;
    int32_t ShootForce = 0;
    float mBallRotaX = 2;
    int32_t mRadius = 375;
    int32_t nDeltaTime = 30;

    KyVector2 MoveDir{-1000, 0};
    int32_t m_Speed = 0;
    bool m_Shoot = false;
    float m_fUpdateTimePass = 0;
};

// The arc of a shot from Role to Ball, by the rules' own function; it needs the tables. TmpObj marks the point that
// bends it, `percent` of the distance away. With BallMove the ball goes round once. Settings: Role, Ball, TmpObj, Line,
// LineDir1, LineDir2 (the two radii), BallMove, percent.
class TmpTestMono final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnWake() override;
    void OnFrame() override;

    Handle<SceneObject> Role, Ball, TmpObj;
    Handle<Line> m_line, LineDir1, LineDir2;
    bool BallMove = false;
    int32_t percent = 10;
    KyCircle m_curCircle;
    int32_t CurAngle = 0;
    std::string m_told;
};

}  // namespace VoUI
