#pragma once

#include <any>
#include <functional>
#include <vector>

#include "engine/animation/tween.h"
#include "engine/input/handlers.h"
#include "engine/render/picture.h"
#include "engine/scene/object.h"
#include "ui/hud/move_stick.h"

// The relays pass what a pointer does on a control to callbacks, which may replace themselves. Get returns an object's
// relay, and adds one if it has none. Times are seconds of real time.
namespace VoUI {

using namespace VoEngine;

using ObjectCallback = std::function<void(SceneObject& object)>;

// Drops a click that comes less than nInterval after the last one that it relayed. Settings: nInterval.
class UIEventClick final : public Component, public IClickHandler {
public:
    static UIEventClick& Get(SceneObject& obj) { return obj.GetOrAdd<UIEventClick>(); }

    void OnClick(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

    ObjectCallback onClick;
    float nInterval = 0.2f;

private:
    double m_fRealtimeSinceStartup = 0;
};

// Relays the phases of a drag, each with args.
class UIEventDrag final : public Component, public IDragHandler {
public:
    using Arguments = std::vector<std::any>;
    using DargDelegate =
        std::function<void(SceneObject& go, DragType type, const PointerEvent& data, const Arguments& args)>;

    static UIEventDrag& Get(SceneObject& obj, Arguments args);  // a relay that is there keeps its own args

    void OnDragBegin(const PointerEvent& event) override { Relay(DragType::Begin, event); }
    void OnDrag(const PointerEvent& event) override { Relay(DragType::Ing, event); }
    void OnDragEnd(const PointerEvent& event) override { Relay(DragType::End, event); }

    DargDelegate onDrag;
    Arguments args;

private:
    void Relay(DragType type, const PointerEvent& event);
};

// Relays a press from its beginning to its end, and meanwhile darkens the control and may shrink it. A press counts as
// long from its second frame on. Settings: IsChangeColor.
class UIEventLongPress final : public Component, public IPressHandler, public IClickHandler, public IHoverHandler {
public:
    static UIEventLongPress& Get(SceneObject& obj, bool bScale);

    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnClick(const PointerEvent& event) override;
    void OnPointerEnter(const PointerEvent& /*event*/) override { m_IsOnButton = true; }
    void OnPointerExit(const PointerEvent& /*event*/) override { m_IsOnButton = false; }
    void Declare(Settings& settings) override;

    ScrollDragEvent activeDetection;  // while it returns false, presses neither begin nor end
    ObjectCallback OnTouchBegin;
    ObjectCallback OnTouching;       // in each frame of a long press
    ObjectCallback OnTouchExit;      // on every release, before the others
    ObjectCallback OnTouchEnd;       // on a release over the control, or at the latest when no finger is left
    ObjectCallback OnDisableEveent;  // never called
    ObjectCallback onClick;          // at most once a second
    bool IsChangeColor = true;

private:
    // The frames until a press is long, and also the seconds between two calls of OnTouching.
    static constexpr float TouchInterval = 0;

    void OnWake() override;
    void OnFrame() override;
    void OnFixedStep() override;
    void OnDisable() override;

    bool IsAllowed() const;
    void EndPress();
    void ForgetPress();
    void Darken();
    void RestoreColors();
    void ScaleTo(float share);

    bool m_isLongPress = false;
    uint32_t m_time = 0;  // the frame of the press; 0 while there is none
    bool m_bScale = false;
    float m_interval = 0;
    Vector3 m_baseScale{1, 1, 1};
    Tween m_scaling;
    double m_fRealtimeSinceStartup = 0;  // when a press last ended
    std::vector<Handle<Graphic>> btnImages;
    std::vector<Pixel> defaultColorAry;  // their colours at the first press
    bool m_IsBegin = false;              // OnTouchEnd is still owed
    bool m_IsOnButton = false;
    double m_timeSinceStartup = 0;  // of the last click
};

}  // namespace VoUI
