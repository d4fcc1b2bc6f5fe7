/*
 * Small test scenes that run a piece of motion or geometry from settings, buttons and a per-frame
 * update. Each component declares its settings, reacts to clicks in OnOverlay and does its work in
 * OnFrame, sharing state between them through its members. Several do the same sums in whole
 * numbers, in thousandths of a scene unit, and convert with the G helpers only to read or place
 * objects. The helpers at the top serve more than one of the scenes or keep the geometry apart
 * from the drawing.
 */
#include "ui/devtools/test_scenes.h"

#include <fmt/format.h>

#include "base/math/geometry.h"
#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/physics/body.h"
#include "engine/physics/colliders.h"
#include "engine/render/graphics.h"
#include "engine/ui/overlay/overlay.h"
#include "platform/console.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "world/ball/shot_curve.h"

namespace VoUI {

namespace {

enum class TestButton { None, Born, Idle, Shoot };

TestButton ClickedTestButton(Overlay& overlay) {
    const Vector2 screen = TheGraphics().ScreenSize(), size = Scaled(screen, {0.06f, 0.05f});
    TestButton clicked = TestButton::None;
    // Stacks the buttons downwards: exchange yields the current top and moves it on by the height
    // plus 5, so a screen 1000 high gives tops of 0, 55 and 110. The loop doesn't stop at a click,
    // because the remaining buttons must still be drawn.
    for (float top = 0; const TestButton button : {TestButton::Born, TestButton::Idle, TestButton::Shoot})
        if (overlay.Button({{screen.x * 0.82f, std::exchange(top, top + size.y + 5)}, size}, EnumName<0, 4>(button)))
            clicked = button;
    return clicked;
}

template <class T>
void AddRequired(Settings& settings, std::string_view name, Handle<T>& field) {
    // The methods below use handles registered this way without a null test. An optional one, like
    // CircleRange, is added plainly and tested before use.
    settings.Add(name, field);
    settings.Require(name);
}

std::string TextOfTurn(const Quaternion& q) {
    return fmt::format("({:.8f}, {:.8f}, {:.8f}, {:.8f})", q.x, q.y, q.z, q.w);
}

float CutToHundredths(float value) {
    return G::Int2Float2(ToInt(value * 100));
}

Quaternion CutToHundredths(const Quaternion& q) {
    // Each part is cut by itself, so the result is in general no longer exactly of unit length.
    return {CutToHundredths(q.x), CutToHundredths(q.y), CutToHundredths(q.z), CutToHundredths(q.w)};
}

// For Vector3 and KyVector2. The products of the latter are cut to 32 bits.
template <class Point>
bool IsInRectangle(const Point& p, const std::array<Point, 4>& e) {
    // Gives the sign of the cross product: which side of the line from o to b the point is on, or
    // 0 if it is on the line.
    const auto side = [&p](const Point& b, const Point& o) {
        const auto cross = (p.x - o.x) * (b.z - o.z) - (p.z - o.z) * (b.x - o.x);
        return (cross > 0) - (cross < 0);
    };
    // The corners must go round in order. The point is inside if it lies between both pairs of
    // opposite edges, that is, if the signs differ; a 0 counts, so the edges belong to the
    // rectangle. With corners (0,0), (0,2), (2,2), (2,0), the point (1,1) gives 1 and -1 for the
    // first pair, while (1,3) gives -1 twice and is outside.
    return side(e[2], e[1]) * side(e[3], e[0]) <= 0 && side(e[0], e[1]) * side(e[3], e[2]) <= 0;
}

void DrawThrough(Line& line, const std::vector<KyVector2>& points) {
    // An empty list leaves the line without points, which is how the radii are hidden when there
    // is no arc.
    line.SetPointCount(static_cast<int>(points.size()));
    for (int index = 0; index < line.PointCount(); ++index)
        line.SetPoint(index, G::JV2V(points[index]));
}

}  // namespace

// ---- MyAnimTest

void MyAnimTest::Declare(Settings& settings) {
    AddRequired(settings, "mBall", mBall);
    AddRequired(settings, "mBV", mBV);
    AddRequired(settings, "P1", P1);
    AddRequired(settings, "P2", P2);
    AddRequired(settings, "P3", P3);
    settings.Add("mSpeedStart", mSpeedStart);
    // The lower bound keeps mSpeedA above zero, since OnFrame divides by it.
    settings.Add("mSpeedA", mSpeedA, Within{0.001, 1e6});
}

void MyAnimTest::OnOverlay(Overlay& overlay) {
    const TestButton clicked = ClickedTestButton(overlay);
    if (clicked == TestButton::Born) TellAngle();
    if (clicked == TestButton::Idle) mBV->Idle();
    if (clicked == TestButton::Shoot) Shoot();
}

void MyAnimTest::TellAngle() const {
    // Height is dropped, so the angle is the one seen from above.
    const Vector3 u = Scaled(P2->Position() - P1->Position(), {1, 0, 1}),
                  v = Scaled(P3->Position() - P1->Position(), {1, 0, 1});
    const int64_t c = MathUtil::dot({ToInt(u.x), ToInt(u.z)}, {ToInt(v.x), ToInt(v.z)});
    const int64_t d = int64_t{ToInt(Length(u))} * ToInt(Length(v));
    Console::Write(ConsoleType::Log, Format("c={0},d={1}", c, d));
    // Happens when P2 or P3 is so close to P1 that its length becomes 0 as an integer; the
    // division below needs a divisor.
    if (d == 0) return;
    // Whole lengths can push the ratio past 1, where acos has no result: twice (3, 3) gives 18 /
    // (4 * 4) = 1.125, which is clamped to 1.
    const float radians = std::acos(Clamp(static_cast<float>(c) / static_cast<float>(d), -1.f, 1.f));
    // Converts to whole degrees with 3.14 for pi: a right angle gives 28274 / 314 = 90.
    Console::Write(ConsoleType::Log, std::to_string(ToInt(radians * 100 * 180) / 314));
}

void MyAnimTest::Shoot() {
    m_bIsMove = true;
    // Flipped before use, so the initial value of minus right makes the first shot go right.
    m_ShootDir = -m_ShootDir;
    m_BallSpeed = mSpeedStart;
    mBall->SetRotation(LookRotation(m_ShootDir));
    mBV->Move(true);

    // Shows what cutting a direction to hundredths does to a point five metres aside.
    const Vector3 direction{473, 0, 880}, unit = Normalized(direction);
    // The unit vector is about (0.473, 0.881) and becomes (0.47, 0.88), which turns it by roughly
    // 0.15 degrees.
    const Quaternion cut = LookRotation({CutToHundredths(unit.x), 0, CutToHundredths(unit.z)});
    const Vector3 aside = Vector3{1021, 0, 0} + cut * Axis3::right * 5;
    for (const std::string& line :
         {TextOfTurn(LookRotation(direction)), TextOfTurn(cut), Format("({0}, {1}, {2})", aside.x, aside.y, aside.z)})
        Console::Write(ConsoleType::Log, line);
}

void MyAnimTest::OnFrame() {
    if (!m_bIsMove) return;
    const float before = m_BallSpeed;
    mBV->mMoveSpeed = m_BallSpeed -= mSpeedA * FrameTime::deltaTime;
    // The distance under constant deceleration, from the speeds before and after the frame. From 5
    // to 4 at a deceleration of 2 it is (25 - 16) / 4 = 2.25, the mean speed of 4.5 over half a
    // second.
    mBall->SetPosition(mBall->Position() +
                       m_ShootDir * ((before * before - m_BallSpeed * m_BallSpeed) / (2 * mSpeedA)));
    m_bIsMove = m_BallSpeed > 0;
}

// ---- RectTest

void RectTest::Declare(Settings& settings) {
    AddRequired(settings, "Center", Center);
    AddRequired(settings, "Move", Move);
    // The names follow the order in which OnFrame fills the corners: near left, far left, far
    // right, near right.
    for (size_t index = 0; const char* name : {"G1", "G2", "G3", "G4"})
        AddRequired(settings, name, m_corners[index++]);
    settings.Add("Length", Length);
    settings.Add("Width", Width);
    settings.Add("Radius", Radius);
}

void RectTest::OnOverlay(Overlay& overlay) {
    const TestButton clicked = ClickedTestButton(overlay);
    if (clicked == TestButton::Idle) bFloat = !bFloat;
    if (clicked != TestButton::Born) return;
    Console::Write(ConsoleType::Log, Format("m_Q={0}, Q2={1}", TextOfTurn(m_Q), TextOfTurn(Q2)));
    // The console type only tells the two outcomes apart: an error means that Move is inside, a
    // warning that it is outside.
    Console::Write(Result ? ConsoleType::Error : ConsoleType::Warning,
                   Result ? "111111111111111111111" : "0000000000000000000");
}

void RectTest::OnFrame() {
    // Width counts to each side of Center and Length only forwards, both widened by Radius. A
    // Width of 400 and a Radius of 100 give a rectangle 1000 across.
    const auto width = static_cast<float>(Width + Radius), length = static_cast<float>(Length + Radius);
    std::array<Vector3, 4> corners;
    if (bFloat) {
        m_Q = LookRotation(Center->Forward());
        const Vector3 aside = m_Q * Axis3::right * (width / 1000), ahead = m_Q * Axis3::forward * (length / 1000),
                      middle = Center->Position();
        corners = {middle - aside, middle - aside + ahead, middle + aside + ahead, middle + aside};
        Result = IsInRectangle(Move->Position(), corners);
    } else {
        // Q2 is only printed, for comparison with m_Q, which starts from a forward vector already
        // cut to whole numbers. The corners use m_Q.
        Q2 = CutToHundredths(LookRotation(Center->Forward()));
        m_Q = CutToHundredths(LookRotation(G::JV2V(G::V2JV(Center->Forward()))));
        // Each step ends in whole coordinates, so the far corners start from side corners that are
        // already cut and carry that error along.
        const auto step = [this](const KyVector2& from, const Vector3& way) {
            const Vector3 turned = m_Q * way;
            return KyVector2{ToInt(static_cast<float>(from.x) + turned.x),
                             ToInt(static_cast<float>(from.z) + turned.z)};
        };
        const KyVector2 middle = G::V2JV(Center->Position()), left = step(middle, {-width, 0, 0}),
                        right = step(middle, {width, 0, 0});
        const std::array whole{left, step(left, {0, 0, length}), step(right, {0, 0, length}), right};
        std::ranges::transform(whole, corners.begin(), G::JV2V);
        Result = IsInRectangle(G::V2JV(Move->Position()), whole);
    }
    for (size_t index = 0; index < corners.size(); ++index)
        m_corners[index]->SetPosition(corners[index]);
}

// ---- TestShootBall

void TestShootBall::Declare(Settings& settings) {
    AddRequired(settings, "Ball", Ball);
    settings.Add("CircleRange", CircleRange);
    settings.Add("BallMass", BallMass);
    settings.Add("BallBounciness", BallBounciness);
    // The bounds matter to the integer sums. Acceleration is a divisor, and an mRadius of at least
    // 2 keeps mRadius * 9 / 10 at 1 or more, without which the loop in Tick would never end. At
    // the upper bounds the largest product there, 1000 * 2,000,000, still fits 32 bits.
    settings.Add("Acceleration", Acceleration, Within{1, 1e6});
    settings.Add("Speed", Speed, Within{0, 1e6});
    settings.Add("ShootForce", ShootForce);
    settings.Add("mBallRotaX", mBallRotaX);
    settings.Add("mRadius", mRadius, Within{2, 1e6});
    settings.Add("nDeltaTime", nDeltaTime, Within{1, 1000});
}

void TestShootBall::OnOverlay(Overlay& overlay) {
    // The button is asked first so that it is drawn even while the ball rolls; a click then does
    // nothing.
    if (overlay.Button({{2, 2}, {100, 40}}, "射球") && !m_Shoot) Shoot();
    if (!overlay.Button({{2, 52}, {100, 40}}, "重置")) return;
    // The direction is in thousandths, so this has length one. A shot in progress isn't stopped
    // and goes on from the new place.
    MoveDir = {-1000, 0};
    Ball->Object().SetLocalPosition({});
}

void TestShootBall::Shoot() {
    SceneObject& ball = Ball->Object();
    // Collider and body are optional; without them the ball rolls but doesn't hop.
    if (auto* collider = ball.GetBelow<Collider>()) collider->mBounciness = BallBounciness;
    if (auto* body = ball.GetBelow<Body>()) {
        body->mMass = BallMass;
        body->AddForce({0, static_cast<float>(ShootForce), 0});
    }
    m_Speed = Speed;
    Ball->Move(true);
    Ball->mMoveSpeed = static_cast<float>(Speed);
    m_Shoot = true;
    ball.SetRotation(LookRotation(G::JV2V(MoveDir)));
}

void TestShootBall::OnFrame() {
    // The stopping distance v * v / 2a in scene units: a Speed of 3000 and an Acceleration of 1500
    // give 3. Multiplying by 0.001 first makes the product floating point, so the square can't
    // overflow an integer. It stands before the test of m_Shoot so that the circle follows the
    // settings at rest too.
    if (CircleRange) CircleRange->mRadius = static_cast<float>(Speed * 0.001 * Speed / (2 * Acceleration));
    if (!m_Shoot) return;
    m_fUpdateTimePass += static_cast<float>(FrameTime::unscaledDeltaTime);
    if (m_fUpdateTimePass < G::Int2Float(nDeltaTime)) return;
    // Only one tick's time is taken off, so the remainder counts towards later frames, and a long
    // frame is caught up one tick per frame.
    m_fUpdateTimePass -= G::Int2Float(nDeltaTime);
    Tick();
}

void TestShootBall::Tick() {
    const int32_t before = m_Speed;
    m_Speed -= nDeltaTime * Acceleration / 1000;
    KyVector2 offset;
    // Mean speed times the tick's milliseconds. From 3000 at a deceleration of 2000, a tick of 30
    // leaves 2940 and gives 30 * 5940 / 2000 = 89.
    int32_t length = nDeltaTime * (before + m_Speed) / 2000;
    do {
        // With an mRadius of 375 a piece is at most 337, so a length of 700 is taken as 337, 337
        // and 26. In the last tick the length can be zero or negative; the loop then runs once and
        // ends.
        const int32_t step = std::min(length, mRadius * 9 / 10);
        offset += {MoveDir.x * step / 1000, MoveDir.z * step / 1000};
        length -= step;
    } while (length > 0);
    Ball->mMoveSpeed = mBallRotaX * G::Int2Float(m_Speed);
    Ball->Object().SetLocalPosition(Ball->Object().LocalPosition() + G::JV2V(offset));
    if (m_Speed > 0) return;
    // Prepares the direction for the next shot; clearing m_Shoot lets the button start it.
    MoveDir = MoveDir.back();
    m_Shoot = false;
}

// ---- TmpTestMono

void TmpTestMono::Declare(Settings& settings) {
    AddRequired(settings, "Role", Role);
    AddRequired(settings, "Ball", Ball);
    AddRequired(settings, "TmpObj", TmpObj);
    AddRequired(settings, "Line", m_line);
    AddRequired(settings, "LineDir1", LineDir1);
    AddRequired(settings, "LineDir2", LineDir2);
    settings.Add("BallMove", BallMove);
    settings.Add("percent", percent, Within{0, 100});
}

void TmpTestMono::OnWake() {
    const KyVector2 middle = G::V2JV(Role->Position());
    // Fixes the circle for BallMove around Role, through the place where the ball stands at the
    // start.
    m_curCircle.Init(middle, G::Distance(middle, G::V2JV(Ball->Position())));
}

void TmpTestMono::OnFrame() {
    // The shot functions below read the client table, so nothing moves or is drawn until the
    // tables are there.
    if (!VoScheme::SchemeManager::Instance().mIsWhole) return;
    if (BallMove) {
        Ball->SetPosition(G::JV2V(m_curCircle.GetPoint(CurAngle)));
        // Angles are in thousandths of a degree: each frame adds 0.02 degrees, and the flag clears
        // itself once past a full turn.
        BallMove = (CurAngle += 20) <= 360'000;
    }
    const KyVector2 start = G::V2JV(Role->Position()), end = G::V2JV(Ball->Position());
    const KyVector2 facing = G::V2JV(Role->Forward()).normalized();
    // The added 99 rounds up: 10 percent of 1234 is 123.4 and becomes 124.
    const int32_t distance = G::Distance(start, end), reach = (distance * percent + 99) / 100;
    const auto& client = VoScheme::Scp<VoScheme::SchemeClient>().mScpClient;
    // Without a control point TmpObj stays where it was last put.
    if (const auto through = VoWorld::ShotControlPoint(client, start, end, facing, reach))
        TmpObj->SetPosition(G::JV2V(*through));

    const std::optional<KyCircle> arc = VoWorld::ShotCurve(client, start, end, facing, reach);
    const bool isCurved = arc && arc->totalAngle > 0;
    DrawThrough(*LineDir1, isCurved ? std::vector{arc->centerPoint, start} : std::vector<KyVector2>());
    DrawThrough(*LineDir2, isCurved ? std::vector{arc->centerPoint, end} : std::vector<KyVector2>());
    if (!isCurved) return DrawThrough(*m_line, {start, end});

    std::vector<KyVector2> points;
    // One point for each tenth of a degree, with angleSigned giving the direction. A total of 250
    // yields 0, 100 and 200, so the drawn line may end just short of the arc's end.
    for (int32_t angle = 0; angle <= arc->totalAngle; angle += 100)
        points.push_back(arc->GetPoint(arc->fromAngle + arc->angleSigned * angle));
    DrawThrough(*m_line, points);
    const std::string lengths =
        Format("{0}====={1}======{2}", static_cast<float>(arc->radius) * Radians(360), arc->length, distance);
    // Runs every frame, so the text is written only when it differs from the last one. It holds
    // the full circumference, the arc's length and the straight distance.
    if (std::exchange(m_told, lengths) != lengths) Console::Write(ConsoleType::Error, lengths);
}

}  // namespace VoUI
