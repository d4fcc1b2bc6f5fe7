#include "engine/kinds.h"

#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/shape.h"
#include "engine/scene/rectangle.h"

namespace VoEngine {

std::span<const ComponentKind> EngineComponents() {
    static constexpr ComponentKind kinds[] = {
        // scene
        COMPONENT_KIND(Rectangle),

        // animation

        // render
        COMPONENT_KIND(Camera), COMPONENT_KIND(Light), COMPONENT_KIND(MeshRenderer), COMPONENT_KIND(Projector),
        COMPONENT_KIND(Shape),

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
