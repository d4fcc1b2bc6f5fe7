#pragma once

#include <functional>

#include "ui/widgets/event_relays.h"

// These pass what a pointer does on a model with a collider to callbacks, which may replace themselves. Get returns an
// object's relay, and adds one if it has none. Neither has settings.
namespace VoUI {

// Relays a press that begins on its object, in each frame until it ends. X and Y are the pointer's movement in that
// frame, in tens of pixels; X counts to the left.
class KyModelEventDrag final : public Component, public IColliderHandler {
public:
    using Arguments = UIEventDrag::Arguments;
    using DargDelegate = std::function<void(SceneObject& go, DragType type, float X, float Y, const Arguments& args)>;

    static KyModelEventDrag& Get(SceneObject& obj, Arguments args);  // a relay that is there keeps its own args

    void OnColliderPressed() override { Relay(DragType::Begin); }
    void OnColliderHeld() override { Relay(DragType::Ing); }
    void OnColliderReleased() override { Relay(DragType::End); }

    DargDelegate onDrag;
    Arguments args;

private:
    void Relay(DragType type);
};

// Relays a press on any collider whose object is named like its own, even one through a control.
class KyModelOnclick final : public Component, public IClickHandler {
public:
    static KyModelOnclick& Get(SceneObject& obj) { return obj.GetOrAdd<KyModelOnclick>(); }

    void OnClick(const PointerEvent& /*event*/) override { OnPointerClick(); }
    static void OnPointerClick();  // only writes its name to the console

    ObjectCallback onClick;

private:
    void OnFrame() override;
};

}  // namespace VoUI
