/*
 * Turns pointer events into script callbacks, with limits on how often they come. Clicks pass
 * through TakeTurn, and drags go straight on with their phase and args. A long press is a small
 * state machine: OnPointerDown notes the frame, OnFrame promotes the press to long and repeats
 * OnTouching, and OnPointerUp ends it and clears the state. OnFixedStep and OnDisable tidy up
 * after presses that end in another way.
 */
#include "ui/widgets/event_relays.h"

#include "engine/assets/settings.h"
#include "engine/input/input.h"

namespace VoUI {

namespace {

constexpr float pressedScale = 0.95f;
constexpr float pressedBrightness = 0.95f;
constexpr float scalingTime = 0.05f;
constexpr double timeBetweenShortPresses = 0.2;
constexpr double timeBetweenLongPressClicks = 1;

// The callback is copied, because the script may replace it from inside.
void RelayTo(ObjectCallback callback, SceneObject& object) {  // NOLINT(performance-unnecessary-value-param)
    if (callback) callback(object);
}

// If that many seconds have passed since `last`, sets it to now and returns true.
bool TakeTurn(double& last, double seconds) {
    // A refused call leaves `last` alone, so fast clicking doesn't prolong the wait. With 0.2
    // seconds, of clicks at 1.0, 1.1 and 1.25 the first and third pass.
    if (FrameTime::realtimeSinceStartup - last < seconds) return false;
    last = FrameTime::realtimeSinceStartup;
    return true;
}

}  // namespace

void UIEventClick::OnClick(const PointerEvent& /*event*/) {
    if (TakeTurn(m_fRealtimeSinceStartup, nInterval)) RelayTo(onClick, Object());
}

void UIEventClick::Declare(Settings& settings) {
    settings.Add("nInterval", nInterval);
}

UIEventDrag& UIEventDrag::Get(SceneObject& obj, Arguments args) {
    if (UIEventDrag* relay = obj.Get<UIEventDrag>()) return *relay;
    UIEventDrag& relay = obj.Add<UIEventDrag>();
    relay.args = std::move(args);
    return relay;
}

void UIEventDrag::Relay(DragType type, const PointerEvent& event) {
    // The local copy keeps the running callback alive if it assigns a new onDrag.
    if (const DargDelegate callback = onDrag) callback(Object(), type, event, args);
}

// ---- The long press

UIEventLongPress& UIEventLongPress::Get(SceneObject& obj, bool bScale) {
    UIEventLongPress& relay = obj.GetOrAdd<UIEventLongPress>();
    relay.m_bScale = bScale;
    return relay;
}

void UIEventLongPress::Declare(Settings& settings) {
    settings.Add("IsChangeColor", IsChangeColor);
}

void UIEventLongPress::OnWake() {
    // All later scaling is a share of this scale, so repeated presses don't add up.
    m_baseScale = Object().LocalScale();
    for (Graphic* graphic : Object().GetAllBelow<Graphic>())
        btnImages.emplace_back(graphic);
}

bool UIEventLongPress::IsAllowed() const {
    // Without a check every press is allowed.
    const ScrollDragEvent check = activeDetection;
    return !check || check({}, false, 0);
}

void UIEventLongPress::OnPointerDown(const PointerEvent& /*event*/) {
    if (!IsAllowed() || m_isLongPress) return;
    m_time = FrameTime::frameCount;
    if (OnTouchBegin) {
        RelayTo(OnTouchBegin, Object());
        m_IsBegin = true;
    }
    Darken();
    if (m_bScale) ScaleTo(pressedScale);
}

// A press in frame 100 becomes long in frame 101, and OnTouching first comes in frame 102, because
// the frame that promotes the press does nothing else.
void UIEventLongPress::OnFrame() {
    if (m_isLongPress) {
        m_interval += FrameTime::deltaTime;
        if (m_interval < TouchInterval) return;
        m_interval = 0;
        RelayTo(OnTouching, Object());
    } else if (m_time != 0 && static_cast<float>(FrameTime::frameCount - m_time) > TouchInterval) {
        m_isLongPress = true;
    }
}

// The order matters: IsAllowed is asked after OnTouchExit, whose callback may change the answer,
// and EndPress still needs m_isLongPress, which ForgetPress clears. Colours and state are reset
// even if the release isn't allowed.
void UIEventLongPress::OnPointerUp(const PointerEvent& /*event*/) {
    RelayTo(OnTouchExit, Object());
    const bool isAllowed = IsAllowed();
    RestoreColors();
    if (isAllowed) EndPress();
    ForgetPress();
}

void UIEventLongPress::EndPress() {
    // A tap that ends within 0.2 seconds of the last counted end is skipped here. It leaves
    // m_IsBegin as it was, so OnFixedStep can still relay the end.
    if (m_isLongPress || FrameTime::realtimeSinceStartup - m_fRealtimeSinceStartup > timeBetweenShortPresses) {
        if (m_IsOnButton) RelayTo(OnTouchEnd, Object());
        m_IsBegin = false;
        m_fRealtimeSinceStartup = FrameTime::realtimeSinceStartup;
    }
    if (!m_bScale) return;
    if (m_isLongPress) return ScaleTo(1);
    // A tap is too short to have been seen, so it shrinks the control to the end first.
    ScaleTo(pressedScale);
    m_scaling.OnComplete(*this, [this] { ScaleTo(1); });
}

void UIEventLongPress::ForgetPress() {
    m_isLongPress = false;
    m_time = 0;
    m_interval = 0;
}

void UIEventLongPress::OnClick(const PointerEvent& /*event*/) {
    if (TakeTurn(m_timeSinceStartup, timeBetweenLongPressClicks)) RelayTo(onClick, Object());
}

void UIEventLongPress::OnFixedStep() {
    if (!OnTouchEnd || !m_IsBegin || !TheInput().Touches().empty()) return;
    // Cleared before the call, so that the end is relayed once and a press begun by the callback
    // isn't lost.
    m_IsBegin = false;
    RelayTo(OnTouchEnd, Object());
}

void UIEventLongPress::OnDisable() {
    RestoreColors();
    // The tween has to stop first, or it could go on changing the scale that is set next.
    m_scaling.Kill();
    Object().SetLocalScale(m_baseScale);
    ForgetPress();
}

void UIEventLongPress::Darken() {
    if (!IsChangeColor) return;
    // Read before the loop, which fills the list. A graphic that is gone still gets an entry, so
    // that both lists keep the same indices for RestoreColors.
    const bool isFirst = defaultColorAry.empty();
    for (const Handle<Graphic>& graphic : btnImages) {
        const Color color = graphic ? graphic->GetColor() : Color{};
        if (isFirst) defaultColorAry.push_back(Pixel::Of(color));
        if (graphic)
            graphic->SetColor(
                {color.r * pressedBrightness, color.g * pressedBrightness, color.b * pressedBrightness, color.a});
    }
}

void UIEventLongPress::RestoreColors() {
    if (!IsChangeColor) return;
    for (size_t index = 0; index < defaultColorAry.size(); ++index)
        if (btnImages[index]) btnImages[index]->SetColor(defaultColorAry[index].ToColor());
}

void UIEventLongPress::ScaleTo(float share) {
    m_scaling.Kill();
    m_scaling = Tween::Scale(Object(), m_baseScale * share, scalingTime);
}

}  // namespace VoUI
