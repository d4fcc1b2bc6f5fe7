/*
 * Turns the pointer events of one button into an aim and a hold time, and reports both to the
 * script. A press shows the ring and handle, and drags set m_RealDelta, where the finger aims. The
 * reported m_Delta equals it at once, or trails it frame by frame for aims at a point. A release,
 * a refusal during a drag and being disabled all go through OnReset, which clears the state for
 * the next press. Script callbacks may change the stick while a handler runs, so handlers ask
 * again after them.
 */
#include "ui/hud/skill_stick.h"

#include <cmath>

#include "base/log.h"
#include "engine/ui/canvas/canvas.h"
#include "match/player_control.h"
#include "platform/settings_store.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "ui/hud/range_display.h"

namespace VoUI {

namespace {

// The length of this frame in sixtieths of a second. An aim follows the finger, and a hold grows, by so many steps.
float Sixtieths() {
    return static_cast<float>(FrameTime::unscaledDeltaTime * 60);
}

}  // namespace

void KySkillScrollCircle::SetCancelBtn(SceneObject* ts, float fMinLength) {
    m_Cancel = ts ? ts->GetRectangle() : nullptr;
    m_fMinDragLength = fMinLength;
}

bool KySkillScrollCircle::UseRealDelta() const {
    using enum VoScheme::SkillRangeType;
    // These kinds trail the finger. A kind that isn't listed takes the finger's offset directly.
    constexpr VoScheme::SkillRangeType atPoints[] = {Circle2, LineWall, Circle_Arrow, ParabolaShoot, Rect2};
    return std::ranges::count(atPoints, mSkillRangeType) == 0;
}

// The setting is stored per user. Without one the result is 1, the fastest trailing.
float KySkillScrollCircle::GetGameRocker() {
    return SettingsStore::Instance().GetFloat(Format("{0}GameRocker", VoWorld::PlayerControl::Instance().mLocalID), 1);
}

void KySkillScrollCircle::OnStart() {
    // Returning here leaves BG and Drag null, so IsReady stays false and the handlers do nothing
    // of their own.
    if (!FindUICamera(m_UICamera, "KySkillScrollCircle")) return;
    BG = Object().GetAt<Rectangle>("Bg");
    Drag = Object().GetAt<Rectangle>("Drag");
    if (!BG) return TRACE::LogError("SkillScrollCircle：：Start 没有找到 Bg 对象");
    if (!Drag) return TRACE::LogError("SkillScrollCircle：：Start 没有找到 Drag 对象");
    BG->Object().SetActive(false);
    Drag->Object().SetActive(false);
    m_range = std::max(BG->Size().x / 2, 0.f);
    m_scale.Attach(Object());
    // One value serves all sticks: the last one to start sets it.
    AlertManager::Instance().mSkillIconRange = m_range;
}

bool KySkillScrollCircle::Active() const {
    const ScrollDragEvent check = activeDetection;
    return !check || check({}, false, m_fLongPressTime);
}

void KySkillScrollCircle::OnPointerDown(const PointerEvent& event) {
    if (!IsReady()) return;
    TellScript(OnClickBeginCallBack, Object());
    // Asked again, because the callback above may have changed the answer.
    if (!Active() || !IsReady()) return;
    if (const auto point = ScreenToLocal(GetRectangle(), event.position, m_UICamera.Get())) {
        for (Rectangle* part : {BG.Get(), Drag.Get()}) {
            part->Object().SetActive(true);
            part->SetAnchoredPosition(ClampLength(*point, m_range));
        }
        m_TouchPoint = *point;
    }
    m_scale.Shrink();
    TellScript(DragBeginCallback, Vector2{}, false, m_fLongPressTime);
    m_bTouching = IsRunning();  // a stick that the script has hidden gets no release
    m_CurTouchPoint = m_TouchPoint;
    // The hold starts to grow only when the handle has been still for a while, counted from here.
    m_fLastDargTime = FrameTime::realtimeSinceStartup;
}

void KySkillScrollCircle::OnDragBegin(const PointerEvent& event) {
    if (!IsReady()) return;
    TellScript(OnClickEndCallBack, Object());
    if (!Active()) return;
    ScrollControl::OnDragBegin(event);
    Object().MakeLastSibling();
}

void KySkillScrollCircle::OnDrag(const PointerEvent& event) {
    if (!IsReady() || !Active()) return;
    // A finger that stayed while the stick was hidden, or its skill not ready, begins to aim where it is now.
    if (!m_bTouching) {
        OnPointerDown(event);
        OnDragBegin(event);
        // The press was refused, or the stick is hidden, so there is nothing to drag.
        if (!m_bTouching) return;
    }
    ScrollControl::OnDrag(event);
    // From here on OnPointerUp leaves the report to OnDragEnd, and OnReset may report an aim other
    // than (0, 0).
    m_bDrag = true;
    CheckCancelButton(event);

    const std::optional<Vector2> point = ScreenToLocal(GetRectangle(), event.position, m_UICamera.Get());
    if (!point || !IsReady()) return;
    // With a range of 60, a finger 100 units to the right aims at (60, 0).
    m_RealDelta = ClampLength(*point - m_TouchPoint, m_range);
    const Vector2 handle = m_TouchPoint + m_RealDelta;
    Drag->SetAnchoredPosition(handle);
    if (UseRealDelta()) m_Delta = m_RealDelta;
    // Moves of up to one unit count as holding still. They are measured from the last place that
    // counted, so slow steps add up: at 0.4 each, the third one counts.
    if (Distance(m_CurTouchPoint, handle) > 1) {
        m_CurTouchPoint = handle;
        m_fLastDargTime = FrameTime::realtimeSinceStartup;
    }
    TellScript(DragCallback, m_Delta, false, m_fLongPressTime);
}

void KySkillScrollCircle::CheckCancelButton(const PointerEvent& event) {
    if (!m_Cancel) return;
    m_Cancel->Object().SetActive(true);
    if (!CancelCallback) return;
    // The button counts as a circle around its local origin: at a width of 100, the finger cancels
    // within 50 units.
    if (const auto point = ScreenToLocal(*m_Cancel, event.position, m_UICamera.Get()))
        OnCancel(Length(*point) <= m_Cancel->Size().x / 2);
}

void KySkillScrollCircle::OnCancel(bool b) {
    // Drags call this again and again, but the script hears only of changes.
    if (b == m_LastCancel) return;
    m_LastCancel = b;
    for (const Rectangle* part : {BG.Get(), Drag.Get()})
        if (Image* image = part ? part->Object().Get<Image>() : nullptr)
            image->SetColor(b ? Color{1, 0, 0, 1} : Color{1, 1, 1, 1});
    TellScript(CancelCallback, b);
}

void KySkillScrollCircle::OnFrame() {
    constexpr double stillSeconds = 0.2;
    if (m_bTouching) TrailFinger(Sixtieths());
    // Ends the drag without DragEndCallback. As m_bDrag is then false, the release reports from
    // OnPointerUp and again from OnDragEnd, unless a drag has started anew.
    if (m_bDrag && !Active()) return OnReset(false);
    if (!m_bTouching) return;
    // Adds one fixedDeltaTime per sixtieth of a second, at any frame rate: with a step of 0.02,
    // half a second adds 30 × 0.02 = 0.6.
    if (FrameTime::realtimeSinceStartup - m_fLastDargTime > stillSeconds)
        m_fLongPressTime += FrameTime::fixedDeltaTime * Sixtieths();
    TellScript(LongPressCallback, m_Delta, false, m_fLongPressTime);
}

void KySkillScrollCircle::TrailFinger(float sixtieths) {
    if (UseRealDelta()) return;
    constexpr float fastest = 0.8f;  // the share of the gap that each sixtieth of a second closes
    const float slowest = fastest * VoScheme::Scp<VoScheme::SchemeClient>().mScpClient.fRockerSpeedPercent;
    const float share = Clamp01(Lerp(slowest, fastest, GetGameRocker()));
    // What remains of the gap is a power, so the frame rate doesn't matter: a share of 0.5 leaves
    // a quarter after two sixtieths. A negative exponent, which OnDragEnd can ask for in short
    // frames, would push the aim away from the finger, hence the lower bound 0.
    m_Delta = Lerp(m_RealDelta, m_Delta, std::pow(1 - share, std::max(sixtieths, 0.f)));
}

void KySkillScrollCircle::OnPointerUp(const PointerEvent& /*event*/) {
    if (!IsReady()) return;
    TellScript(OnClickEndCallBack, Object());
    // The aim must last until OnDragEnd reports it, so only the scale is restored here.
    if (m_bDrag) return m_scale.Restore();
    OnReset(true);
    m_scale.ShrinkAndRestore();
}

void KySkillScrollCircle::OnDragEnd(const PointerEvent& event) {
    ScrollControl::OnDragEnd(event);
    if (!IsReady()) return;
    TrailFinger(Sixtieths() - 1);  // what a long frame has left out; at 60 frames a second, nothing
    OnReset(true);
}

void KySkillScrollCircle::OnDisable() {
    ScrollControl::OnDisable();
    if (!IsReady()) return;
    // Being hidden in mid-aim reports no end of a drag, so the script doesn't take it for a
    // release.
    OnReset(false);
    m_scale.Restore();
    TellScript(OnClickEndCallBack, Object());
}

void KySkillScrollCircle::OnReset(bool doCallback) {
    // Must be worked out before the fields are cleared. With a least length of 20, an aim of 15
    // units is reported as (0, 0).
    const bool hasAimed = m_bDrag && Length(m_Delta) >= m_fMinDragLength;
    if (doCallback) TellScript(DragEndCallback, hasAimed ? m_Delta : Vector2{}, m_LastCancel, m_fLongPressTime);
    // Comes after the callback, which needs the old m_LastCancel, and takes the red off the ring
    // and handle.
    OnCancel(false);
    Object().MakeFirstSibling();
    m_Delta = m_RealDelta = {};
    m_bDrag = m_bTouching = false;
    m_fLongPressTime = 0;
    for (const Rectangle* part : {BG.Get(), Drag.Get(), m_Cancel.Get()})
        if (part) part->Object().SetActive(false);
    if (Drag) Drag->SetAnchoredPosition({});
}

}  // namespace VoUI
