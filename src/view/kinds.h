/*
 * Offers the table of the view's component kinds to the engine.
 */
#pragma once

#include "engine/kinds.h"

namespace VoView {

std::span<const VoEngine::ComponentKind> ViewComponents();

}  // namespace VoView
