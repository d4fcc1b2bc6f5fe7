#pragma once

#include <string>

#include "engine/render/picture.h"

namespace VoEngine {

// The bytes of a PNG that shows the picture. Empty if they can't be made.
std::string PngFileOf(const Picture& picture);

}  // namespace VoEngine
