#pragma once

#include <optional>

#include "engine/ui/controls/scroll_control.h"
#include "ui/widgets/event_relays.h"

namespace VoUI {

// An area on which a drag fires (Camera, DragScreen), so that the camera pans. Between the drag's beginning and its end
// the event carries the whole way since the beginning, in canvas units. Being disabled fires an end too.
class KyDragScreenMono final : public ScrollControl {
public:
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;

private:
    void OnStart() override;
    void OnDisable() override;

    Handle<Camera> m_UICamera;
    Vector2 m_TouchPoint;
};

// Reports every press of the mouse or of the first finger, anywhere on the screen.
class SceneTouchEvent final : public Component {
public:
    static SceneTouchEvent& Get(SceneObject& obj) { return obj.GetOrAdd<SceneTouchEvent>(); }

    ObjectCallback onClick;
    ObjectCallback onDoubleClick;  // after onClick, if the press before was less than m_fInterval ago

private:
    static constexpr double m_fInterval = 0.5;

    void OnFrame() override;

    std::optional<double> secondClicked;  // the real time of the last press
};

}  // namespace VoUI
