#pragma once

#include "engine/scene/object.h"

namespace VoView {

// The lobby's scenes may leave out any effect that they have no use for.
inline void SwitchIfThere(const VoEngine::Handle<VoEngine::SceneObject>& object, bool isActive) {
    if (object) object->SetActive(isActive);
}

}  // namespace VoView
