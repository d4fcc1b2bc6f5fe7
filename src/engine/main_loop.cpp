#include "engine/main_loop.h"

#include <SDL.h>

#include <chrono>
#include <thread>

#include "base/guarded_call.h"
#include "engine/engine.h"
#include "engine/input/input.h"
#include "engine/render/device/window.h"
#include "engine/render/graphics.h"
#include "engine/sound/mixer.h"

namespace VoEngine {

namespace {

// Links must stay alive while the window is hidden, so frames go on, but slowly.
constexpr int pausedFrameRate = 10;
// Loading may also wait for a server, which is no reason to keep the processor busy.
constexpr std::chrono::microseconds loadingPause(500);

void TakeWindowsEvents(const Window& window) {
    for (SDL_Event event; SDL_PollEvent(&event);)
        TheInput().Take(event);
    auto [width, height] = window.PixelSize();
    // A window that is larger than a texture can be shows a frame of half its size, enlarged.
    while (std::max(width, height) > Picture::sizeLimit) {
        width /= 2;
        height /= 2;
    }
    int points = 0;
    SDL_GetWindowSize(window.Sdl(), &points, nullptr);
    TheGraphics().SetScreenSize(width, height);
    TheInput().SetPixelsPerPoint(static_cast<float>(width) / static_cast<float>(std::max(points, 1)));
}

}  // namespace

void RunUntilQuit(Window& window) {
    using Clock = std::chrono::steady_clock;
    Engine& engine = Engine::Instance();
    TheGraphics().DrawIn(window);
    TheMixer().PlayOnDevice();
    for (Clock::time_point last = Clock::now(), due = last; !engine.HasQuit();) {
        const Clock::time_point now = Clock::now();
        TakeWindowsEvents(window);
        const std::chrono::duration<double> passed = now - std::exchange(last, now);
        const bool isDrawn = now >= due;
        GuardedCall("Engine", "Frame", [&] { engine.Frame(passed.count(), isDrawn); });

        const bool isPaused = TheInput().IsPaused();
        const bool isLoading = engine.mIsLoading && !isPaused;
        if (isDrawn) {
            const int frameRate = isPaused ? pausedFrameRate : Clamp(engine.mTargetFrameRate, 1, 1000);
            const Clock::time_point end = Clock::now();
            // A frame that took too long is not made up for. Where drawing is slow, loading gets most of the time.
            due = std::max(due + Clock::duration(std::chrono::seconds(1)) / frameRate,
                           isLoading ? end + (end - now) * 2 : end);
        }
        if (isLoading)
            std::this_thread::sleep_for(loadingPause);
        else
            std::this_thread::sleep_until(due);
    }
}

}  // namespace VoEngine
