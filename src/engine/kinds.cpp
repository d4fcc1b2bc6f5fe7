#include "engine/kinds.h"

#include "engine/scene/rectangle.h"

namespace VoEngine {

std::span<const ComponentKind> EngineComponents() {
    static constexpr ComponentKind kinds[] = {
        // scene
        COMPONENT_KIND(Rectangle),

        // animation

        // render

        // effects

        // physics

        // ui: canvas and layout

        // ui: text

        // ui: controls

        // sound
    };
    return kinds;
}

}  // namespace VoEngine
