/*
 * Declares the list of component kinds that the media code adds.
 */
#pragma once

#include "engine/kinds.h"

namespace VoMedia {

std::span<const VoEngine::ComponentKind> MediaComponents();

}  // namespace VoMedia
