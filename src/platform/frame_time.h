#pragma once

namespace VoBase {

// The clock of the rendered frames. The main loop sets it before it steps anything.
struct FrameTime {
    static inline double unscaledDeltaTime = 0;     // seconds since the frame before
    static inline double realtimeSinceStartup = 0;  // seconds
};

}  // namespace VoBase
