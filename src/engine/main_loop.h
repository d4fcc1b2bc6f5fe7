#pragma once

namespace VoEngine {

class Window;

// Runs the Engine's frames in the window, by the real clock and with the window's input, until the engine quits.
void RunUntilQuit(Window& window);

}  // namespace VoEngine
