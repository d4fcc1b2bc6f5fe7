/*
 * Finds the camera that the sticks use to place a finger, and animates the scale of a pressed
 * control. PressScale does nothing before Attach; its targets are shares of the scale stored
 * there, so repeated presses don't shrink the control further.
 */
#include "ui/hud/stick_parts.h"

#include "base/log.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"

namespace VoUI {

bool FindUICamera(Handle<Camera>& camera, std::string_view className) {
    const SceneObject* root = TheScene().Find("UIRoot");
    if (!root) {
        TRACE::LogError("{0}::Start not find UIRoot in Main scene", className);
        return false;
    }
    // Without a Canvas on the root, `camera` keeps its value and the result is still true.
    if (const Canvas* canvas = root->Get<Canvas>()) camera = canvas->WorldCamera();
    return true;
}

void PressScale::Attach(SceneObject& object) {
    m_object = &object;
    m_baseScale = object.LocalScale();
}

void PressScale::ShrinkAndRestore() {
    if (!m_object) return;
    m_tween.Kill();
    m_tween = Tween::Sequence()
                  .Append(Tween::Scale(*m_object, m_baseScale * pressedShare, seconds))
                  .Append(Tween::Scale(*m_object, m_baseScale, seconds));
}

void PressScale::ScaleTo(float share) {
    if (!m_object) return;
    // Two tweens at once would pull the scale in different directions.
    m_tween.Kill();
    m_tween = Tween::Scale(*m_object, m_baseScale * share, seconds);
}

}  // namespace VoUI
