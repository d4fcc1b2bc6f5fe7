/*
 * Holds the table that pairs the names of the engine's component classes with the functions that
 * make them. COMPONENT_KIND takes both halves from one token, so COMPONENT_KIND(Camera) yields the
 * name "Camera" and Component::Make<Camera>. The caller gets a view of the table and does its own
 * lookup by name.
 */
#include "engine/kinds.h"

#include "engine/animation/animator.h"
#include "engine/animation/tween_animation.h"
#include "engine/effects/lines.h"
#include "engine/effects/particles.h"
#include "engine/physics/body.h"
#include "engine/physics/colliders.h"
#include "engine/render/camera.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/shape.h"
#include "engine/scene/rectangle.h"
#include "engine/sound/audio_source.h"
#include "engine/ui/canvas/canvas.h"
#include "engine/ui/canvas/image.h"
#include "engine/ui/controls/drop_down.h"
#include "engine/ui/controls/input_field.h"
#include "engine/ui/controls/scroll_control.h"
#include "engine/ui/layout/containers.h"
#include "engine/ui/text/outline.h"
#include "engine/ui/text/text.h"

namespace VoEngine {

// The names are the classes as spelled below, so renaming a class also changes the name that
// templates and scripts must use. A new class needs its header included above as well as its line
// here.
std::span<const ComponentKind> EngineComponents() {
    // Static storage keeps the array alive after the return, which the span relies on, since it
    // only points at the elements.
    static constexpr ComponentKind kinds[] = {
        // scene
        COMPONENT_KIND(Rectangle),

        // animation
        COMPONENT_KIND(Animator),
        COMPONENT_KIND(TweenAnimation),

        // render
        COMPONENT_KIND(Camera),
        COMPONENT_KIND(Light),
        COMPONENT_KIND(MeshRenderer),
        COMPONENT_KIND(Projector),
        COMPONENT_KIND(Shape),

        // effects
        COMPONENT_KIND(Line),
        COMPONENT_KIND(Particles),
        COMPONENT_KIND(Trail),

        // physics
        COMPONENT_KIND(Body),
        COMPONENT_KIND(BoxCollider),
        COMPONENT_KIND(CapsuleCollider),
        COMPONENT_KIND(PolygonCollider),
        COMPONENT_KIND(SphereCollider),

        // ui: canvas and layout
        COMPONENT_KIND(Canvas),
        COMPONENT_KIND(CanvasGroup),
        COMPONENT_KIND(CanvasScaler),
        COMPONENT_KIND(ContentFitter),
        COMPONENT_KIND(GridLayout),
        COMPONENT_KIND(Image),
        COMPONENT_KIND(LayoutSize),
        COMPONENT_KIND(LineLayout),
        COMPONENT_KIND(RawImage),
        COMPONENT_KIND(RectMask),
        COMPONENT_KIND(TouchArea),

        // ui: text
        COMPONENT_KIND(Outline),
        COMPONENT_KIND(Shadow),
        COMPONENT_KIND(Text),

        // ui: controls
        COMPONENT_KIND(Button),
        COMPONENT_KIND(DropDown),
        COMPONENT_KIND(DropDownRow),
        COMPONENT_KIND(InputField),
        COMPONENT_KIND(ScrollBar),
        COMPONENT_KIND(ScrollControl),
        COMPONENT_KIND(Slider),
        COMPONENT_KIND(Toggle),

        // sound
        COMPONENT_KIND(AudioListener),
        COMPONENT_KIND(AudioSource),
    };
    // The span takes its length from the array's type, so a new line needs no count to be updated.
    return kinds;
}

}  // namespace VoEngine
