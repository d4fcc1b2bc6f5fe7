/*
 * Moves a content rectangle inside a viewport by drags, the wheel, bars and the speed left from a
 * fling. Measure reads both rectangles in the viewport's space into m_view and m_content, WayBack
 * compares them to find how far the content lies past an end, and MoveTo applies a position and
 * measures again. After each frame the speed is updated, and if what is shown has changed, the
 * bars and the listeners are told. WayBack is only as fresh as the last Measure.
 */
#include "engine/ui/controls/scroll_control.h"

#include "engine/assets/settings.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

namespace {

constexpr Axis bothAxes[] = {Horizontal, Vertical};
constexpr float slowestSpeed = 1;
constexpr float aimableSpeed = 100;  // up to this, one can aim at a row that moves
constexpr float nearEnough = 0.01f;

}  // namespace

float RubberBand(float overshoot, float viewSize) {
    if (viewSize <= 0) return 0;
    // The sign is kept, and the result nears viewSize without reaching it: with a view of 100, an
    // overshoot of 100 gives (1 - 1 / 1.55) * 100, about 35.
    return std::copysign((1 - 1 / (std::abs(overshoot) * 0.55f / viewSize + 1)) * viewSize, overshoot);
}

float ScrollControl::NormalizedPosition(Axis axis) {
    Measure();
    const float hidden = m_content.size[axis] - m_view.size[axis];
    const float passed = m_view.min[axis] - m_content.min[axis];
    return hidden > nearEnough ? passed / hidden : passed > nearEnough ? 1 : 0;
}

void ScrollControl::SetNormalizedPosition(Axis axis, float share) {
    if (!mContent) return;
    // The content's size may have been changed just now, as by a list that has got its rows.
    TheLayout().Update();
    Measure();
    Vector2 position = mContent->AnchoredPosition();
    // Puts the content's start share * hidden before the view's: with 300 hidden and a share of
    // 0.25, 75 before it.
    position[axis] += m_view.min[axis] - share * (m_content.size[axis] - m_view.size[axis]) - m_content.min[axis];
    mVelocity[axis] = 0;
    MoveTo(position);
}

void ScrollControl::OnDragMayFollow(const PointerEvent& event) {
    if (event.button == PointerButton::Left) StopMovement();
}

void ScrollControl::OnDragBegin(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !mContent) return;
    m_dragStart = ScreenToLocal(Viewport(), event.position, event.pressCamera.Get()).value_or(Vector2{});
    m_positionAtDragStart = mContent->AnchoredPosition();
    m_isDragging = true;
}

void ScrollControl::OnDrag(const PointerEvent& event) {
    if (event.button != PointerButton::Left || !m_isDragging || !mContent) return;
    const std::optional<Vector2> point = ScreenToLocal(Viewport(), event.position, event.pressCamera.Get());
    if (!point) return;
    // Counted from the drag's start, not from the last event, so that the drawing back below
    // doesn't add up.
    MoveTo(m_positionAtDragStart + *point - m_dragStart);
    Vector2 back = WayBack({});
    for (const Axis axis : bothAxes)
        back[axis] -= RubberBand(back[axis], m_view.size[axis]);
    if (back != Vector2{}) MoveTo(mContent->AnchoredPosition() + back);
}

void ScrollControl::OnDragEnd(const PointerEvent& event) {
    if (event.button == PointerButton::Left) m_isDragging = false;
}

bool ScrollControl::RunsOn() const {
    return !m_isDragging && Length(mVelocity) > aimableSpeed;
}

// A control with one axis takes either wheel. The wheel never moves the content past an end.
void ScrollControl::OnWheel(const PointerEvent& event) {
    if (!mContent) return;
    Vector2 move = -event.wheel * mWheelStep;
    // The sign turns because y grows upward: a wheel that would reveal the top must reveal the
    // left end, by moving the content right.
    if (!mScrolls[Vertical] && move.x == 0) move.x = -move.y;
    if (!mScrolls[Horizontal] && move.y == 0) move.y = -move.x;
    Measure();
    StopMovement();
    MoveTo(mContent->AnchoredPosition() + move + WayBack(move));
}

// What has moved the content since the last frame was no fling.
void ScrollControl::OnAfterLayout() {
    if (!mContent) return;
    Measure();
    ShowOnBars();
    m_lastPosition = mContent->AnchoredPosition();
}

void ScrollControl::Declare(Settings& settings) {
    settings.Add("content", mContent);
    settings.Add("viewport", mViewport);
    settings.Add("horizontal", mScrolls[Horizontal]);
    settings.Add("vertical", mScrolls[Vertical]);
    settings.Add("ends", mEnds);
    settings.Add("elasticity", mElasticity, Within{0, 100});
    settings.Add("inertia", mHasInertia);
    settings.Add("deceleration", mDeceleration, Within{0, 1});
    settings.Add("wheelStep", mWheelStep);
    settings.Add("horizontalBar", m_bars[Horizontal]);
    settings.Add("verticalBar", m_bars[Vertical]);
    settings.Add("horizontalBarVisibility", m_barVisibility[Horizontal]);
    settings.Add("verticalBarVisibility", m_barVisibility[Vertical]);
}

void ScrollControl::OnWake() {
    // Bars from the settings came into m_bars without a listener; SetBar adds it.
    for (const Axis axis : bothAxes)
        SetBar(axis, Bar(axis));
}

void ScrollControl::SetBar(Axis axis, ScrollBar* bar) {
    m_bars[axis] = bar;
    m_barListeners[axis] = std::make_unique<Referable>();  // the bar before moves the content no more
    if (!bar) return;
    bar->mOnChanged.Add(*m_barListeners[axis], [this, axis](float value) {
        // ShowOnBars sets the bars itself. Taken for a move by the player, that would call
        // SetNormalizedPosition and stop the content's run.
        if (!m_isSettingBars && IsRunning()) SetNormalizedPosition(axis, value);
    });
    TheLayout().CallAfterLayout(*this);
}

void ScrollControl::SetVisibilityOfBar(Axis axis, BarVisibility visibility) {
    m_barVisibility[axis] = visibility;
    TheLayout().CallAfterLayout(*this);
}

void ScrollControl::OnEnable() {
    TheLayout().CallAfterLayout(*this);
}

void ScrollControl::OnDisable() {
    m_isDragging = false;
    StopMovement();
}

void ScrollControl::OnAfterFrame() {
    if (!mContent) return;
    // Unscaled, so that scrolling goes on while the game's time is slowed or stopped.
    const auto seconds = static_cast<float>(FrameTime::unscaledDeltaTime);
    Measure();
    if (seconds > 0 && !m_isDragging) RunOn(seconds);
    // The speed follows the drag with a delay, a sixth of the way per frame at 60 frames a second,
    // so a pointer that rests before it is released makes no fling.
    if (seconds > 0 && m_isDragging && mHasInertia)
        mVelocity =
            Lerp(mVelocity, (mContent->AnchoredPosition() - m_lastPosition) * (FlingFactor() / seconds), seconds * 10);
    m_lastPosition = mContent->AnchoredPosition();
    const Shown shown{m_view, m_content, PartThatExists()};
    if (std::exchange(m_lastShown, shown) == shown) return;
    ShowOnBars();
    mOnMoved({NormalizedPosition(Horizontal), NormalizedPosition(Vertical)});
}

void ScrollControl::Measure() {
    m_content = m_view = Viewport().LocalRect();
    if (!mContent) return;
    const Box box = mContent->BoundsIn(Viewport().Object());
    m_content = {XY(box.Min()), XY(box.Size())};
    for (const Axis axis : bothAxes) {
        const float lacking = std::max(m_view.size[axis] - m_content.size[axis], 0.f);
        // Content smaller than the view counts as filling it, spread by its pivot. A height of 40
        // in a view of 100 with the pivot at the top gets the lacking 60 below, and so rests at
        // the top.
        m_content.min[axis] -= lacking * mContent->Pivot()[axis];
        m_content.size[axis] += lacking;
    }
}

void ScrollControl::ShiftContent(const Vector2& way) {
    if (mContent) mContent->SetAnchoredPosition(mContent->AnchoredPosition() + way);
    // The drag and the speed are measured from these, so a shift counts as neither.
    m_positionAtDragStart += way;
    m_lastPosition += way;
}

Vector2 ScrollControl::WayBack(const Vector2& move) const {
    Vector2 way;
    for (const Axis axis : bothAxes) {
        if (mEnds == ScrollEnds::Unrestricted || !mScrolls[axis]) continue;
        // The bounds are in order because Measure makes the content at least as big as the view.
        // With a view from 0 to 100 and content from -320 to 80 they are 20 and 320, so the
        // content must go 20.
        const float needed =
            Clamp(0.f, (m_view.Max() - m_content.Max() - move)[axis], (m_view.min - m_content.min - move)[axis]);
        if (std::abs(needed) > nearEnough) way[axis] = needed;
    }
    return way;
}

void ScrollControl::MoveTo(Vector2 position) {
    for (const Axis axis : bothAxes)
        if (!mScrolls[axis]) position[axis] = mContent->AnchoredPosition()[axis];
    mContent->SetAnchoredPosition(position);
    Measure();
    if (mEnds != ScrollEnds::Clamped) return;
    // Only now, because a list gets its next cells as it moves, and ends farther on than it seemed to.
    const Vector2 tooFar = WayBack({});
    if (tooFar == Vector2{}) return;
    mContent->SetAnchoredPosition(mContent->AnchoredPosition() + tooFar);
    Measure();
    // Only the axis that met its end stops; the other may run on.
    for (const Axis axis : bothAxes)
        if (tooFar[axis] != 0) mVelocity[axis] = 0;
}

void ScrollControl::RunOn(float seconds) {
    const Vector2 back = WayBack({});
    if (back == Vector2{} && mVelocity == Vector2{}) return;
    Vector2 position = mContent->AnchoredPosition();
    for (const Axis axis : bothAxes) {
        float& speed = mVelocity[axis];
        if (mEnds == ScrollEnds::Elastic && back[axis] != 0) {
            position[axis] = SmoothDamp(position[axis], position[axis] + back[axis], speed, mElasticity, seconds);
        } else {
            // A power of the time, so the frame rate doesn't matter: with a deceleration of 0.25,
            // half the speed is left after half a second.
            speed *= mHasInertia ? std::pow(mDeceleration, seconds) : 0;
            position[axis] += speed * seconds;
        }
        // Put this way round so that a speed that is not a number is stopped too.
        if (!(std::abs(speed) >= slowestSpeed)) speed = 0;
    }
    // A clamped list that has become shorter goes back without a velocity.
    if (MayRunOn() || (mEnds == ScrollEnds::Clamped && back != Vector2{})) MoveTo(position);
}

void ScrollControl::ShowOnBars() {
    m_isSettingBars = true;
    for (const Axis axis : bothAxes) {
        ScrollBar* bar = Bar(axis);
        if (!bar) continue;
        // Past an end the handle shrinks: with a view of 100, content of 400 that all exists and
        // 20 beyond the end, it covers 0.2 instead of 0.25.
        const float seen = m_view.size[axis] - std::abs(WayBack({})[axis]);
        const auto [from, to] = PartThatExists();
        bar->SetSize(m_content.size[axis] > 0 ? seen / m_content.size[axis] * (to - from) : 1);
        bar->SetValue(NormalizedPosition(axis));
        const bool isNeeded = m_content.size[axis] > m_view.size[axis] + nearEnough;
        bar->Object().SetActive(mScrolls[axis] && (isNeeded || m_barVisibility[axis] == BarVisibility::Permanent));
    }
    m_isSettingBars = false;
}

}  // namespace VoEngine
