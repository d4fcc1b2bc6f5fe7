#pragma once

#include <cstdint>

namespace VoBase {

// How long a server frame and a tick last, in milliseconds. The game is tuned for these lengths.
inline constexpr uint32_t FRAME_LENGTH = 64;
inline constexpr uint32_t TICK_LENGTH = 16;

}  // namespace VoBase
