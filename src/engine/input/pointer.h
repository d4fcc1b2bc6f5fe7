#pragma once

#include <vector>

#include "engine/input/handlers.h"

namespace VoEngine {

// One finger or one button of the mouse. It turns what happens to it into the events of handlers.h.
class Pointer {
public:
    Pointer(int32_t id, PointerButton button) : m_event{.pointerID = id, .button = button} {}

    int32_t ID() const { return m_event.pointerID; }
    const Vector2& Position() const { return m_event.position; }
    bool IsDown() const { return m_isDown; }

    void MoveTo(const Vector2& position);
    void Hover();  // finds what is under it now
    void Leave();
    void Press();
    void Hold() const;  // once a frame
    void Release(bool mayClick);
    void TurnWheel(const Vector2& notches);

private:
    void HoverOver(SceneObject* object);
    void BeginDrag();
    void EndPress();

    PointerEvent m_event;
    bool m_isDown = false;
    Handle<Camera> m_camera;                     // of what is under it
    std::vector<Handle<SceneObject>> m_entered;  // from the bottom of the tree up
    Handle<SceneObject> m_pressed;
    Handle<SceneObject> m_clickable;
    Handle<SceneObject> m_draggable;
    Handle<SceneObject> m_collider;
};

}  // namespace VoEngine
