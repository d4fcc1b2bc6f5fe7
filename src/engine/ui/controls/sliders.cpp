/*
 * Turns the pointer's place on a track into a value from 0 to 1, and the value back into anchors
 * for the handle and the fill. A press stores in m_grip where the handle was taken, and each drag
 * subtracts that grip. The handle travels only over the share 1 - m_handleSize that it leaves
 * free, so OnDrag divides by it and ShowValue multiplies by it. Both have to change together.
 */
#include "engine/ui/controls/sliders.h"

#include "engine/assets/settings.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

void ValueControl::SetValue(float value) {
    value = Clamp01(value);
    // The new value is stored before the listeners run, so one that sets the same value again ends
    // here and does not recurse.
    if (std::exchange(m_value, value) == value) return;
    ShowValue();
    mOnChanged(value);
}

// A handle that is pressed stays where it is. Elsewhere its middle jumps to the pointer.
void ValueControl::OnPointerDown(const PointerEvent& event) {
    Control::OnPointerDown(event);
    const std::optional<float> share = ShareAt(event);
    if (!share) return;
    const bool isOnHandle = m_handle && event.pressHit && event.pressHit->IsInside(m_handle->Object());
    // With a handle of 0.2 and a value of 0.5 the handle begins at 0.4. Taken at 0.45 the grip is
    // 0.05, and the first drag gives (0.45 - 0.05) / 0.8 = 0.5, so nothing jumps.
    m_grip = isOnHandle ? *share - m_value * (1 - m_handleSize) : m_handleSize / 2;
    if (!isOnHandle) OnDrag(event);
}

void ValueControl::OnDrag(const PointerEvent& event) {
    const std::optional<float> share = ShareAt(event);
    // A handle as long as its track has no way to go, and the division would be by zero.
    if (share && m_handleSize < 1) SetValue((*share - m_grip) / (1 - m_handleSize));
}

std::optional<float> ValueControl::ShareAt(const PointerEvent& event) const {
    const SceneObject* parent = m_handle ? m_handle->Object().Parent() : nullptr;
    const Rectangle& track = parent && parent->GetRectangle() ? *parent->GetRectangle() : GetRectangle();
    const std::optional<Vector2> point = ScreenToLocal(track, event.position, event.pressCamera.Get());
    if (!Answers(event) || !point || track.Size()[m_axis] <= 0) return std::nullopt;
    const float share = (*point - track.LocalRect().min)[m_axis] / track.Size()[m_axis];
    return m_isReversed ? 1 - share : share;
}

void ValueControl::Declare(Settings& settings) {
    Control::Declare(settings);
    settings.Add("value", m_value, Within{0, 1});
    settings.Add("axis", m_axis);
    settings.Add("reversed", m_isReversed);
    settings.Add("handle", m_handle);
}

void ValueControl::OnEnable() {
    Control::OnEnable();
    ShowValue();
}

void ValueControl::ShowValue() {
    const float from = m_value * (1 - m_handleSize);
    if (m_handle) Stretch(*m_handle, from, from + m_handleSize);
}

void ValueControl::Stretch(Rectangle& rectangle, float from, float to) const {
    Vector2 min = rectangle.AnchorMin();
    Vector2 max = rectangle.AnchorMax();
    // Reversed, the stretch from 0 to 0.3 becomes 0.7 to 1, so the two ends also change places.
    min[m_axis] = m_isReversed ? 1 - to : from;
    max[m_axis] = m_isReversed ? 1 - from : to;
    rectangle.SetAnchors(min, max);
}

void Slider::Declare(Settings& settings) {
    ValueControl::Declare(settings);
    settings.Add("fill", m_fill);
}

void Slider::ShowValue() {
    ValueControl::ShowValue();
    if (m_fill) Stretch(*m_fill, 0, Value());
}

void ScrollBar::SetSize(float share) {
    m_handleSize = Clamp01(share);
    ShowValue();
}

}  // namespace VoEngine
