#pragma once

#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

// The layer "CamerTexture", which the cameras see that draw a hero into a texture, and the main camera doesn't.
int StageLayer();

// As ShowAt. Below a parent on the StageLayer the whole instance is on that layer too, until it goes back to its pool.
void ShowOnStage(SceneObject& instance, SceneObject& parent);

}  // namespace VoView
