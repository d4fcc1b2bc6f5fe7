#pragma once

#include <functional>

#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/scroll_control.h"

namespace VoUI {

using namespace VoEngine;

// What the sticks tell the HUD's script. dir is the handle's offset in canvas units.
using ScrollDragEvent = std::function<bool(Vector2 dir, bool bCancel, float fLongPressTime)>;

// The stick that steers the hero. It floats: it jumps to where the finger comes down, within a square around its
// grandparent's centre, and its handle follows the finger inside the ring. Its object has the children "Bg",
// "Bg/Arrows" with an Image, and "Drag". Without them, or without "UIRoot" in the scene, it does nothing.
class KyMoveScrollCircle final : public ScrollControl, public IPressHandler {
public:
    void OnResetMoveData() {}

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;

    ScrollDragEvent DragCallback;     // on the press, if that moves the handle, and on each drag
    ScrollDragEvent DragEndCallback;  // when it is let go

private:
    void OnStart() override;
    void OnDisable() override;

    bool IsReady() const { return BG && Drag && arrow; }
    bool FollowFinger(const PointerEvent& event);
    void OnReset(bool doCallback);
    void UpdateArrow();

    Handle<Rectangle> BG;
    Handle<Rectangle> Drag;
    Handle<Rectangle> arrow;
    Handle<Image> arrowImg;
    Vector2 m_SelfPos;
    Vector2 m_BasePos;
    bool m_isPressed = false;
    bool m_bDrag = false;
    Handle<Camera> m_UICamera;
    float m_bigR = 0;    // how far the stick may jump on each axis
    float m_smallR = 0;  // how far the handle may go
};

}  // namespace VoUI
