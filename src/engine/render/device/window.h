#pragma once

#include <memory>
#include <string>

struct SDL_Window;

namespace VoEngine {

// A window with an OpenGL ES 3 context. There is one at a time, and it outlasts the Engine that draws in it.
class Window {
public:
    // Null, with the reason on the console, if there is no display or no such context. The window is never larger than
    // the screen.
    static std::unique_ptr<Window> Open(const std::string& title, int width, int height);
    // A context that needs no display. What is drawn can only be read back.
    static std::unique_ptr<Window> OpenOffscreen();

    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;
    ~Window();

    bool IsOffscreen() const { return m_isOffscreen; }
    std::pair<int, int> PixelSize() const;
    SDL_Window* Sdl() const { return m_window; }
    void Present();

private:
    explicit Window(bool isOffscreen) : m_isOffscreen(isOffscreen) {}
    bool Create(const std::string& title, int width, int height);

    bool m_isOffscreen;
    bool m_hasVideo = false;
    SDL_Window* m_window = nullptr;
    void* m_context = nullptr;
};

}  // namespace VoEngine
