// Runs under xvfb-run, in a program of its own: the other tests keep an offscreen context for as long as they run.
#include "engine/render/device/window.h"

#include <SDL.h>
#include <gmock/gmock.h>

#include <cstdlib>

#include "engine/input/input.h"
#include "engine/main_loop.h"
#include "engine/render/graphics.h"
#include "engine/ui/controls/buttons.h"
#include "engine/ui/controls/input_field.h"
#include "support/engine/near.h"
#include "support/engine/stage.h"
#include "xdotool.h"

namespace {

using namespace VoEngine;

// What the display shows, not what the engine thinks that it has drawn. The window lies at its top left.
Pixel OnDisplay(int x, int y) {
    // Closing the pipe with pclose also waits for xwd to end. The buffer below must hold the whole
    // dump, because the pixel is found from its end.
    const std::unique_ptr<FILE, int (*)(FILE*)> output(popen("xwd -root -silent", "r"), pclose);
    std::vector<uint8_t> dump(4 << 20);
    dump.resize(std::fread(dump.data(), 1, dump.size(), output.get()));
    // The header has the height, the bits of a pixel and the bytes of a row. The rows end the dump.
    const auto field = [&](size_t index) { return dump.at(index * 4 + 2) << 8 | dump.at(index * 4 + 3); };
    // The header varies in length, so the place is counted from the end. On a display of 800 by
    // 600 with 32 bits, the pixel (600, 360) lies 240 rows of 3200 bytes before the end, plus 2400
    // bytes. The bytes there are blue, green and red.
    const size_t at = dump.size() - (field(5) - y) * field(12) + x * field(11) / 8;
    return {dump.at(at + 2), dump.at(at + 1), dump.at(at)};
}

Task PlayAndQuit(const int* clicks, const InputField* field) {
    co_await NextFrame{};
    Xdotool("search --name Yard windowmove --sync 0 0 windowsize --sync 640 400 windowfocus");
    co_await Until{[] { return TheGraphics().ScreenSize() == Vector2{640, 400}; }};
    // The button is 80 wide in the lower right corner, so in a window of 640 by 400 its centre is
    // (600, 360). Seeing its colour there proves that the resized frame has reached the display.
    co_await Until{[] { return testing::Value(OnDisplay(600, 360), Looks(0xffb020)); }};
    EXPECT_GT(OnDisplay(100, 300).g, 150);

    Xdotool("mousemove 600 360 click 1");
    co_await Until{[&] { return *clicks == 1; }};
    Xdotool("keydown w");
    // The key is released only after the engine has seen it held; both within one frame might go
    // unnoticed.
    co_await Until{[] { return TheInput().IsKeyHeld(SDL_SCANCODE_W); }};
    Xdotool("keyup w");
    co_await Until{[] { return !TheInput().IsKeyHeld(SDL_SCANCODE_W); }};

    Xdotool("mousemove 100 20 click 1");
    // Typed letters go to the selected control, so the typing waits for the click to select the
    // field.
    co_await Until{[&] { return TheInput().Selected() == &field->Object(); }};
    Xdotool("type Irix");
    // Takes off the x and adds an s, which turns Irix into Iris.
    Xdotool("key BackSpace s");
    co_await Until{[&] { return field->GetText() == "Iris"; }};

    // Ends the loop by the event that SDL sends when a window is closed, not through the engine.
    SDL_Event quit{.type = SDL_QUIT};
    SDL_PushEvent(&quit);
}

TEST(ARealWindow, ShowsTheFramesAndBringsThePlayersInput) {
    const std::unique_ptr<Window> window = Window::Open("Yard", 320, 240);
    ASSERT_TRUE(window);
    Stage stage;
    stage.OpenYard();
    SceneObject& screen = stage.Make(R"(<Object><Canvas/>
        <Object><Rectangle anchor="1 0" size="80"/><Image color="#ffb020"/><Button hoverTint="#ffffff"/></Object>
        <Object><Rectangle anchor="0 1" size="200 40"/><Image color="#000000"/><InputField label="Label"/>
            <Object name="Label"><Rectangle margins="4"/><Text/></Object>
        </Object>
    </Object>)");
    int clicks = 0;
    screen.GetBelow<Button>()->mOnClick.Add([&] { ++clicks; });
    screen.Add<Deadline>().StartRoutine("Play", PlayAndQuit(&clicks, screen.GetBelow<InputField>()));
    RunUntilQuit(*window);
    EXPECT_EQ(clicks, 1);
}

// Takes the number by value, so the routine owns its countdown while it is suspended.
Task QuitAfter(int frames) {
    while (frames-- > 0)
        co_await NextFrame{};
    Engine::Instance().Quit();
}

TEST(ARealWindow, DoesNotHoldFramesToTheFrameRateWhileTheClientLoads) {
    const std::unique_ptr<Window> window = Window::Open("Yard", 320, 240);
    ASSERT_TRUE(window);
    Stage stage;
    // At one frame a second, the hundred frames would take some 100 seconds. Staying below 50 is
    // possible only if loading lifts the limit.
    stage.engine.mTargetFrameRate = 1;
    stage.engine.mIsLoading = true;
    stage.scene.Create("Loader").Add<Deadline>().StartRoutine("Load", QuitAfter(100));
    RunUntilQuit(*window);
    EXPECT_LT(FrameTime::realtimeSinceStartup, 50);
}

TEST(ARealWindow, FitsASmallScreen) {
    const std::unique_ptr<Window> window = Window::Open("Yard", 1280, 720);
    ASSERT_TRUE(window);
    // Each side is cut to the display by itself, 1280 to 800 and 720 to 600, so the proportions
    // are not kept.
    EXPECT_EQ(window->PixelSize(), std::pair(800, 600));
}

// The scancode names a place on the keyboard. A French layout has Z there; a Russian one has a
// Cyrillic letter, for which the Latin W is expected. The us layout comes last and stays set for
// what runs afterwards.
TEST(ARealWindow, ReadsTheLettersOfThePlayersKeyboard) {
    for (const auto& [layout, letter] : {std::pair{"fr", "Z"}, {"ru", "W"}, {"us", "W"}}) {
        ASSERT_EQ(std::system((std::string("setxkbmap ") + layout).c_str()), 0);
        const std::unique_ptr<Window> window = Window::Open("Yard", 320, 240);
        ASSERT_TRUE(window);
        EXPECT_EQ(LabelOfKey(SDL_SCANCODE_W), letter) << layout;
    }
}

// The changes to the environment last for the rest of the process, so tests that need a display
// must run before this one. The runtime directory is changed too, since a Wayland client looks
// there for a default socket even without WAYLAND_DISPLAY.
TEST(ARealWindow, IsRefusedWithoutADisplay) {
    unsetenv("DISPLAY");
    unsetenv("WAYLAND_DISPLAY");
    unsetenv("SDL_VIDEODRIVER");
    setenv("XDG_RUNTIME_DIR", "/nowhere", 1);
    EXPECT_FALSE(Window::Open("Yard", 320, 240));
}

}  // namespace
