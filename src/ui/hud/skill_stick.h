#pragma once

#include "scheme/play/skill_ranges.h"
#include "ui/hud/move_stick.h"
#include "ui/hud/stick_parts.h"
#include "ui/widgets/event_relays.h"

namespace VoUI {

// A skill's button, which is also the stick that aims it. A tap ends with the aim (0, 0). A drag aims: the ring "Bg"
// and the handle "Drag", two children with an Image each, appear under the finger, and the aim is the handle's offset
// in canvas units, at most half the ring's width. Letting go over the cancel button reports a cancel. Without those
// children, or without "UIRoot" in the scene, it does nothing.
//
// An aim at a point on the ground trails the finger, at the rate of the stored setting "<user id>GameRocker".
class KySkillScrollCircle final : public ScrollControl, public IPressHandler {
public:
    // `ts` is shown during a drag, and may be null. An aim that is shorter than fMinLength ends as (0, 0).
    void SetCancelBtn(SceneObject* ts, float fMinLength);
    bool UseRealDelta() const;  // true if the aim doesn't trail
    static float GetGameRocker();

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnDragBegin(const PointerEvent& event) override;
    void OnDrag(const PointerEvent& event) override;
    void OnDragEnd(const PointerEvent& event) override;

    ScrollDragEvent activeDetection;      // while it returns false, presses and drags are refused
    ScrollDragEvent DragBeginCallback;    // on a press that is taken
    ScrollDragEvent DragCallback;         // on each drag
    ScrollDragEvent DragEndCallback;      // on every release; twice after a drag that was broken off
    ScrollDragEvent LongPressCallback;    // in each frame of a press
    CallbackWithBool CancelCallback;      // the finger has come over the cancel button, or has left it
    ObjectCallback OnClickBeginCallBack;  // on every press
    ObjectCallback OnClickEndCallBack;    // when a drag begins, on every release, and when it is disabled
    VoScheme::SkillRangeType mSkillRangeType = VoScheme::SkillRangeType::None;

private:
    void OnStart() override;
    void OnFrame() override;
    void OnDisable() override;

    bool IsReady() const { return BG && Drag; }
    bool Active() const;
    void TrailFinger(float sixtieths);  // of a second
    void CheckCancelButton(const PointerEvent& event);
    void OnCancel(bool b);
    void OnReset(bool doCallback);

    Handle<Rectangle> BG;
    Handle<Rectangle> Drag;
    float m_range = 0;
    bool m_bDrag = false;
    Vector2 m_RealDelta;   // where the finger aims
    Vector2 m_Delta;       // the aim that is reported
    Vector2 m_TouchPoint;  // where the press began
    Handle<Camera> m_UICamera;
    bool m_LastCancel = false;
    Handle<Rectangle> m_Cancel;
    PressScale m_scale;
    bool m_bTouching = false;
    Vector2 m_CurTouchPoint;     // where the handle was when it last really moved
    double m_fLastDargTime = 0;  // and when that was, in real time
    float m_fLongPressTime = 0;
    float m_fMinDragLength = 0;
};

}  // namespace VoUI
