#pragma once

#include <optional>

#include "ui/hud/move_stick.h"
#include "ui/hud/stick_parts.h"

namespace VoUI {

// The attack button. A press of more than 0.175 seconds is long, and is then reported again and again. Each
// callback is told whether the press is long.
class KyAttackScrollCircle final : public Component, public IPressHandler {
public:
    static constexpr float TouchInterval = 0.2f;

    // Returns the object's button, and adds one if it has none. With bScale a new one shrinks while it is pressed.
    static KyAttackScrollCircle& Get(SceneObject& obj, bool bScale);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;

    ScrollDragEvent activeDetection;  // while it returns false, neither presses nor releases are reported
    CallbackWithBool OnTouchBegin;
    CallbackWithBool OnTouchEnd;
    CallbackWithBool OnTouching;  // every TouchInterval seconds of a long press

private:
    void OnWake() override { m_scale.Attach(Object()); }
    void OnFrame() override;
    void OnDisable() override;

    bool IsAllowed() const;
    void ForgetPress();

    bool m_isLongPress = false;
    std::optional<double> m_time;  // of the press
    bool m_bScale = false;
    float m_interval = 0;
    PressScale m_scale;
};

}  // namespace VoUI
