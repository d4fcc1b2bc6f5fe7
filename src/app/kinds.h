#pragma once

#include "engine/kinds.h"

namespace VoApp {

std::span<const VoEngine::ComponentKind> AppComponents();

// Lets the templates and scripts of the running engine name the components of every room.
void AddAllComponentKinds();

}  // namespace VoApp
