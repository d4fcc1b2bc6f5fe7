/*
 * Turns drags on an area into camera events, and presses anywhere into script callbacks. A drag
 * stores its first point and fires a start, later moves fire their offset from that point, and the
 * end fires a stop. Presses are not delivered as events to SceneTouchEvent; it asks the input for
 * them in each frame.
 */
#include "ui/hud/screen_touches.h"

#include "base/events/camera_records.h"
#include "engine/input/input.h"
#include "engine/ui/canvas/canvas.h"
#include "ui/hud/stick_parts.h"

namespace VoUI {

namespace {

// An empty bStart marks a move between the start (true) and the end (false).
void FireDragScreen(std::optional<bool> bStart, Vector2 posDelta = {}) {
    SDragScreenContext context;
    context.bStart = bStart;
    context.posDelta = posDelta;
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::DragScreen, 0, context);
}

}  // namespace

void KyDragScreenMono::OnStart() {
    FindUICamera(m_UICamera, "KySkillScrollCircle");
}

void KyDragScreenMono::OnDragBegin(const PointerEvent& event) {
    ScrollControl::OnDragBegin(event);
    const std::optional<Vector2> point = ScreenToLocal(GetRectangle(), event.position, m_UICamera.Get());
    if (!point) return;
    m_TouchPoint = *point;
    FireDragScreen(true);
}

void KyDragScreenMono::OnDrag(const PointerEvent& event) {
    ScrollControl::OnDrag(event);
    if (const auto point = ScreenToLocal(GetRectangle(), event.position, m_UICamera.Get()))
        FireDragScreen(std::nullopt, *point - m_TouchPoint);
}

void KyDragScreenMono::OnDragEnd(const PointerEvent& event) {
    ScrollControl::OnDragEnd(event);
    FireDragScreen(false);
}

void KyDragScreenMono::OnDisable() {
    ScrollControl::OnDisable();
    // Fires even if no drag was under way, so a listener must bear an end without a start.
    FireDragScreen(false);
}

void SceneTouchEvent::OnFrame() {
    const std::vector<Touch>& touches = TheInput().Touches();
    if (!TheInput().PrimaryWentDown() && (touches.empty() || touches.front().phase != TouchPhase::Began)) return;
    const double now = FrameTime::realtimeSinceStartup;
    TellScript(onClick, Object());
    // Compares with the press before, then replaces it: presses at 0, 0.3 and 0.6 seconds give two
    // double clicks.
    if (secondClicked && now - *secondClicked < m_fInterval) TellScript(onDoubleClick, Object());
    secondClicked = now;
}

}  // namespace VoUI
