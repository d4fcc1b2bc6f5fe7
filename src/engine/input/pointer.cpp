/*
 * Follows one pointer, a finger or a mouse button, from hovering through press and drag to
 * release, and tells the handlers about it. MoveTo and Hover keep the position and the hit object
 * in m_event, which is passed to the handlers. Press chooses the objects that take the press, the
 * click and the drag and holds on to them, so that later steps reach them wherever the pointer is.
 * Release ends all of these and leaves what was under the pointer.
 */
#include "engine/input/pointer.h"

#include "engine/input/input.h"
#include "engine/physics/physics.h"
#include "engine/render/graphics.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/overlay/overlay.h"

namespace VoEngine {

namespace {

// 12 pixels on a screen 1080 pixels high.
constexpr float dragThresholdShare = 1 / 90.f;  // of the screen's height

template <class Handler>
SceneObject* NearestWith(SceneObject* object) {
    for (; object; object = object->Parent()) {
        bool hasOne = false;
        object->ForEachRunning<Handler>([&](Handler&) { hasOne = true; });
        if (hasOne) break;
    }
    return object;
}

}  // namespace

void Pointer::MoveTo(const Vector2& position) {
    m_event.delta = position - std::exchange(m_event.position, position);
    TheOverlay().MovePointer(ID(), position);
    Hover();
    if (!m_isDown || !m_draggable || m_event.delta == Vector2{}) return;
    // BeginDrag may decline while the threshold isn't reached, hence the second check. The move
    // that starts a drag is also reported as its first OnDrag.
    if (!m_event.isDragging) BeginDrag();
    if (m_event.isDragging) TellHandlers(m_draggable, &IDragHandler::OnDrag, m_event);
}

void Pointer::Hover() {
    const Canvases::Hit hit = TheOverlay().Covers(Position()) ? Canvases::Hit{} : TheCanvases().HitAt(Position());
    m_camera = hit.camera;
    HoverOver(hit.graphic ? &hit.graphic->Object() : nullptr);
}

void Pointer::Leave() {
    HoverOver(nullptr);
}

void Pointer::HoverOver(SceneObject* object) {
    // When nothing is under the pointer, an equal hit is not enough to stop: objects still in
    // m_entered have yet to hear that it left.
    if (m_event.hit == object && (object || m_entered.empty())) return;
    m_event.hit = object;
    // Only the left button of the mouse stands for its place.
    if (m_event.button != PointerButton::Left) return;
    // Comparing the old chain of parents with the new one spares what they share. From one button
    // to another in the same panel, only the buttons hear of it, the exit first.
    const std::vector<Handle<SceneObject>> before = std::exchange(m_entered, {});
    for (; object; object = object->Parent())
        m_entered.emplace_back(object);
    for (const Handle<SceneObject>& old : before)
        if (std::ranges::count(m_entered, old) == 0) TellHandlers(old, &IHoverHandler::OnPointerExit, m_event);
    for (const Handle<SceneObject>& now : m_entered)
        if (std::ranges::count(before, now) == 0) TellHandlers(now, &IHoverHandler::OnPointerEnter, m_event);
}

void Pointer::Press() {
    if (std::exchange(m_isDown, true)) return;
    m_event.delta = {};
    m_event.pressPosition = m_event.position;
    m_event.pressCamera = m_camera;
    m_event.pressHit = m_event.hit;
    SceneObject* hit = m_event.hit.Get();
    m_pressed = NearestWith<IPressHandler>(hit);
    m_clickable = NearestWith<IClickHandler>(hit);
    m_draggable = NearestWith<IDragHandler>(hit);
    if (m_draggable) {
        // One handler that runs on is enough. Pressing a button on a list that still moves then
        // stops the list, and the button gets neither press nor click.
        bool runsOn = false;
        m_draggable->ForEachRunning<IDragHandler>([&](IDragHandler& handler) { runsOn |= handler.RunsOn(); });
        if (runsOn && m_pressed != m_draggable) m_pressed = nullptr;
        if (runsOn && m_clickable != m_draggable) m_clickable = nullptr;
    }
    TheInput().Select(NearestWith<ISelectHandler>(hit));
    TellHandlers(m_pressed, &IPressHandler::OnPointerDown, m_event);
    TellHandlers(m_draggable, &IDragHandler::OnDragMayFollow, m_event);

    // A press that the overlay takes never reaches a collider.
    if (TheOverlay().TakePress(ID(), Position())) return;
    const Camera* camera = Camera::Main();
    if (!camera || m_pressed || m_clickable || m_draggable || m_event.button != PointerButton::Left) return;
    if (const auto collider = ThePhysics().CastRay(camera->RayThrough(m_event.position))) m_collider = collider->object;
    TellHandlers(m_collider, &IColliderHandler::OnColliderPressed);
}

void Pointer::Hold() const {
    TellHandlers(m_collider, &IColliderHandler::OnColliderHeld);
}

void Pointer::BeginDrag() {
    bool waits = true;
    m_draggable->ForEachRunning<IDragHandler>([&](IDragHandler& handler) { waits &= handler.WaitsForThreshold(); });
    const float threshold = TheGraphics().ScreenSize().y * dragThresholdShare;
    // Measured from the press and not from the last move, so that many small moves add up to a
    // drag.
    if (waits && Distance(m_event.position, m_event.pressPosition) < threshold) return;
    m_event.isDragging = true;
    // An object that takes both click and drag keeps its click, even after a drag.
    if (m_clickable != m_draggable) m_clickable = nullptr;
    if (m_pressed != m_draggable) EndPress();
    TellHandlers(m_draggable, &IDragHandler::OnDragBegin, m_event);
}

void Pointer::EndPress() {
    // Emptied before the call, so a press that the drag has ended gets no second OnPointerUp from
    // Release.
    TellHandlers(std::exchange(m_pressed, nullptr), &IPressHandler::OnPointerUp, m_event);
}

void Pointer::Release(bool mayClick) {
    if (!std::exchange(m_isDown, false)) return;
    TheOverlay().ReleasePointer(ID(), mayClick);
    // Decided before OnPointerUp runs, whose handlers may change the objects. Pressing and
    // releasing over nothing also compares equal, but TellHandlers ignores null.
    const bool isClick = mayClick && m_clickable == NearestWith<IClickHandler>(m_event.hit.Get());
    EndPress();
    if (isClick) TellHandlers(m_clickable, &IClickHandler::OnClick, m_event);
    if (m_event.isDragging) TellHandlers(m_draggable, &IDragHandler::OnDragEnd, m_event);
    TellHandlers(std::exchange(m_collider, nullptr), &IColliderHandler::OnColliderReleased);
    m_event.isDragging = false;
    Leave();
}

void Pointer::TurnWheel(const Vector2& notches) {
    m_event.wheel = notches;
    TellHandlers(NearestWith<IWheelHandler>(m_event.hit.Get()), &IWheelHandler::OnWheel, m_event);
    // The event is kept between calls, so later ones would otherwise still carry these notches.
    m_event.wheel = {};
}

}  // namespace VoEngine
