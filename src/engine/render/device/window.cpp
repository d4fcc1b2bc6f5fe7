#include "engine/render/device/window.h"

#include <SDL.h>
#include <dlfcn.h>

#include <algorithm>

#include "platform/console.h"

namespace VoEngine {

std::unique_ptr<Window> Window::Open(const std::string& title, int width, int height) {
    std::unique_ptr<Window> window(new Window(false));
    return window->Create(title, width, height) ? std::move(window) : nullptr;
}

std::unique_ptr<Window> Window::OpenOffscreen() {
    std::unique_ptr<Window> window(new Window(true));
    return window->Create("", 16, 16) ? std::move(window) : nullptr;
}

bool Window::Create(const std::string& title, int width, int height) {
    const auto fail = [](const char* reason) {
        VoBase::Console::Write(VoBase::ConsoleType::Error, std::string("No window can be opened: ") + reason);
        return false;
    };
    if (m_isOffscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
    m_hasVideo = SDL_InitSubSystem(SDL_INIT_VIDEO) == 0;
    SDL_ResetHint(SDL_HINT_VIDEODRIVER);
    if (!m_hasVideo) return fail(SDL_GetError());
    // Without a display the library falls back to drawing offscreen, and doesn't say so.
    const std::string_view driver = SDL_GetCurrentVideoDriver();
    if (!m_isOffscreen && (driver == "offscreen" || driver == "dummy")) return fail("there is no display");

    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    for (const SDL_GLattr channel : {SDL_GL_RED_SIZE, SDL_GL_GREEN_SIZE, SDL_GL_BLUE_SIZE})
        SDL_GL_SetAttribute(channel, 8);
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);  // frames are drawn into a texture, and only copied here
    constexpr int frameRoom = 80;  // for the window's frame, and for the panels that SDL doesn't know of under Wayland
    SDL_Rect screen;
    const bool fillsScreen = !m_isOffscreen && SDL_GetDisplayUsableBounds(0, &screen) == 0 &&
                             (screen.w < width + frameRoom || screen.h < height + frameRoom);
    if (fillsScreen) {
        width = std::min(width, screen.w);
        height = std::min(height, screen.h);
    }
    m_window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width, height,
                                SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
    m_context = m_window ? SDL_GL_CreateContext(m_window) : nullptr;
    if (!m_context) return fail(SDL_GetError());
    if (!m_isOffscreen) SDL_GL_SetSwapInterval(1);
    if (fillsScreen) {
        // So that the window's frame fits too. Under Wayland a window opens with its first picture. If it is maximised
        // before that, the picture may have the wrong size, for which some sessions end the game.
        Present();
        SDL_MaximizeWindow(m_window);
    }
    SDL_StopTextInput();  // until a field is edited, or an input method would swallow the keys that play

    // Mesa's driver would be unloaded before a leak check runs, which then can't tell whose its allocations are.
    for (const char* driverFile : {"libgallium_dri.so", "swrast_dri.so", "libEGL_mesa.so.0"})
        dlopen(driverFile, RTLD_LAZY | RTLD_NOLOAD | RTLD_NODELETE);
    return true;
}

Window::~Window() {
    if (m_context) SDL_GL_DeleteContext(m_context);
    if (m_window) SDL_DestroyWindow(m_window);
    if (m_hasVideo) SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

std::pair<int, int> Window::PixelSize() const {
    std::pair<int, int> size;
    SDL_GL_GetDrawableSize(m_window, &size.first, &size.second);
    return size;
}

void Window::Present() {
    SDL_GL_SwapWindow(m_window);
}

}  // namespace VoEngine
