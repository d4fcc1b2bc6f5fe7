/*
 * Turns presses on models into callback calls: the drag relay through the collider handlers, the
 * click relay by testing in each frame what lies under the pointer.
 */
#include "ui/models/model_relays.h"

#include <utility>

#include "engine/input/input.h"
#include "platform/console.h"

namespace VoUI {

KyModelEventDrag& KyModelEventDrag::Get(SceneObject& obj, Arguments args) {
    if (auto* relay = obj.Get<KyModelEventDrag>()) return *relay;
    auto& relay = obj.Add<KyModelEventDrag>();
    relay.args = std::move(args);
    return relay;
}

void KyModelEventDrag::Relay(DragType type) {
    const Vector2 movement = TheInput().PointerMovement() * 0.1f;
    // The copy lets the callback replace onDrag while it runs. A move of 20 pixels to the right
    // gives X = -2.
    if (const DargDelegate call = onDrag) call(Object(), type, -movement.x, movement.y, args);
}

void KyModelOnclick::OnPointerClick() {
    Console::Write(ConsoleType::Log, "OnPointerClick");
}

void KyModelOnclick::OnFrame() {
    if (!TheInput().PrimaryWentDown()) return;
    const SceneObject* hit = ColliderUnderPointer();
    if (const ObjectCallback call = onClick; call && hit && hit->Name() == Object().Name()) call(Object());
}

}  // namespace VoUI
