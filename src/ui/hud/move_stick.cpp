/*
 * Places a floating stick under the finger and hands the script the offset of its handle. OnStart
 * finds the parts and works out how far the stick and the handle may go. A press first moves the
 * stick and then lets FollowFinger measure the finger from its new place, so that order matters.
 * Letting go ends in OnReset, which puts the parts back where OnStart found them.
 */
#include "ui/hud/move_stick.h"

#include "base/log.h"
#include "engine/ui/canvas/canvas.h"
#include "ui/hud/stick_parts.h"

namespace VoUI {

namespace {

constexpr float leastOffset = 0.01f;

float ScaledWidth(const Rectangle& rectangle) {
    return rectangle.Size().x * rectangle.Object().LocalScale().x;
}

}  // namespace

void KyMoveScrollCircle::OnStart() {
    if (!FindUICamera(m_UICamera, "KyMoveScrollCircle")) return;

    BG = Object().GetAt<Rectangle>("Bg");
    Drag = Object().GetAt<Rectangle>("Drag");
    arrow = Object().GetAt<Rectangle>("Bg/Arrows");
    if (!BG) return TRACE::LogError("ScrollCircle：：Start 没有找到 Bg 对象");
    if (!Drag) return TRACE::LogError("ScrollCircle：：Start 没有找到 Drag 对象");
    if (!arrow) return TRACE::LogError("ScrollCircle：：Start 没有找到 箭头 对象");
    arrowImg = arrow->Object().Get<Image>();
    if (arrowImg) arrowImg->SetAlpha(0);

    m_BasePos = BG->AnchoredPosition();
    m_SelfPos = GetRectangle().AnchoredPosition();
    const Rectangle* parent = Object().GetAt<Rectangle>("..");
    // Half of the room beside the ring, less a margin of 50. A parent 500 wide and a ring of 200
    // give 100. The lower bound of 0 keeps the range for Clamp valid if there is no parent or too
    // little room.
    m_bigR = std::max(((parent ? parent->Size().x : 0) - ScaledWidth(*BG)) / 2 - 50, 0.f);
    // Lets the edge of the handle just reach that of the ring: 200 and 80 give 60.
    m_smallR = std::max((ScaledWidth(*BG) - ScaledWidth(*Drag)) / 2, 0.f);
}

void KyMoveScrollCircle::OnDisable() {
    ScrollControl::OnDisable();
    OnReset(m_bDrag);
}

void KyMoveScrollCircle::OnPointerDown(const PointerEvent& event) {
    if (!IsReady()) return;
    m_isPressed = true;
    const Rectangle* area = Object().GetAt<Rectangle>("../..");
    if (const auto point = area ? ScreenToLocal(*area, event.position, m_UICamera.Get()) : std::nullopt) {
        GetRectangle().SetAnchoredPosition({Clamp(point->x, -m_bigR, m_bigR), Clamp(point->y, -m_bigR, m_bigR)});
        BG->SetAnchoredPosition({});
    }
    if (!FollowFinger(event)) return;
    // The handle is off centre here if the stick could not come all the way to the finger. With
    // m_bigR 100 and a finger at x 130, the stick stops at 100.
    if (Length(Drag->AnchoredPosition()) > leastOffset) TellScript(DragCallback, Drag->AnchoredPosition(), false, 0.f);
    UpdateArrow();
}

void KyMoveScrollCircle::OnPointerUp(const PointerEvent& /*event*/) {
    // During a drag the release is left to OnDragEnd, so that DragEndCallback is called once.
    if (!m_bDrag) OnReset(true);
}

void KyMoveScrollCircle::OnDrag(const PointerEvent& event) {
    ScrollControl::OnDrag(event);
    // A finger that stayed on the glass while the stick was hidden steers from where it is now.
    if (!m_isPressed) OnPointerDown(event);
    m_bDrag = true;
    if (!IsReady() || !FollowFinger(event)) return;
    TellScript(DragCallback, Drag->AnchoredPosition(), false, 0.f);
    UpdateArrow();
}

void KyMoveScrollCircle::OnDragEnd(const PointerEvent& event) {
    ScrollControl::OnDragEnd(event);
    OnReset(true);
}

bool KyMoveScrollCircle::FollowFinger(const PointerEvent& event) {
    const std::optional<Vector2> point = ScreenToLocal(GetRectangle(), event.position, m_UICamera.Get());
    if (point) Drag->SetAnchoredPosition(ClampLength(*point, m_smallR));
    return point.has_value();
}

void KyMoveScrollCircle::OnReset(bool doCallback) {
    // Cleared before the script is told, so that a reset from within the callback sees no drag.
    m_bDrag = m_isPressed = false;
    if (!IsReady()) return;
    GetRectangle().SetAnchoredPosition(m_SelfPos);
    Drag->SetAnchoredPosition(m_BasePos);
    BG->SetAnchoredPosition(m_BasePos);
    if (doCallback) TellScript(DragEndCallback, Vector2{}, false, 0.f);
    if (arrowImg) arrowImg->SetAlpha(0);
}

void KyMoveScrollCircle::UpdateArrow() {
    if (!IsReady()) return;
    const Vector2 offset = Drag->AnchoredPosition();
    const float angle = Angle(Vector2{0, 1}, offset);
    // The angle has no sign, so x decides the side: an offset to the right gives -90, one to the
    // left 90.
    arrow->Object().SetEuler({0, 0, offset.x > 0 ? -angle : angle});
    if (arrowImg) arrowImg->SetAlpha(Length(offset) > leastOffset ? 1 : 0);
}

}  // namespace VoUI
