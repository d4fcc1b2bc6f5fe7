#pragma once

#include <cstdint>

namespace VoBase {

// The clock of the rendered frames, in seconds. The main loop sets it before it steps anything, so a test turns it by
// running frames.
struct FrameTime {
    static void Reset() {
        unscaledDeltaTime = realtimeSinceStartup = time = 0;
        deltaTime = 0;
        timeScale = 1;
        frameCount = 0;
    }

    static inline double unscaledDeltaTime = 0;  // since the frame before
    // No frame takes this long, so the process was halted. To what waits for nobody else, that is a pause.
    static bool WasHalted() { return unscaledDeltaTime > 1; }
    static inline double realtimeSinceStartup = 0;
    static inline uint32_t frameCount = 0;

    // What is shown moves by scaled time, and so follows a match that is paused, slowed or catching up.
    static inline float timeScale = 1;  // counts from the next frame on
    static inline float deltaTime = 0;
    static inline double time = 0;
    static constexpr float fixedDeltaTime = 0.02f;
};

}  // namespace VoBase
