#pragma once

#include <functional>

#include "engine/animation/tween.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"

// What the sticks and buttons of a match have in common.
namespace VoUI {

using namespace VoEngine;

using CallbackWithBool = std::function<void(bool)>;

// Calls a script's callback, if it is set. The callback is copied, because the script may replace it from inside.
template <class Callback, class... Args>
void TellScript(Callback callback, Args&&... args) {  // NOLINT(performance-unnecessary-value-param)
    if (callback) callback(std::forward<Args>(args)...);
}

// Sets `camera` to that of the canvas on "UIRoot". If there is no such object, logs that for `className` and returns
// false.
bool FindUICamera(Handle<Camera>& camera, std::string_view className);

// Makes a control a little smaller while it is pressed.
class PressScale {
public:
    void Attach(SceneObject& object);  // takes its present scale as the normal one
    void Shrink() { ScaleTo(pressedShare); }
    void Restore() { ScaleTo(1); }
    void ShrinkAndRestore();  // for a tap, which may have been too short to be seen

private:
    static constexpr float pressedShare = 0.9f;
    static constexpr float seconds = 0.05f;

    void ScaleTo(float share);

    Handle<SceneObject> m_object;
    Vector3 m_baseScale{1, 1, 1};
    Tween m_tween;
};

}  // namespace VoUI
