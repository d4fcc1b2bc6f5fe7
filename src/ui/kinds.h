/*
 * Gives access to the table of the UI's component kinds.
 */
#pragma once

#include "engine/kinds.h"

namespace VoUI {

std::span<const VoEngine::ComponentKind> UIComponents();

}  // namespace VoUI
