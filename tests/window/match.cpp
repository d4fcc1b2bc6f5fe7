/*
 * Plays a practice match in a real window, with keys and mouse events sent by xdotool. The test
 * starts a routine in the scene and then runs the main loop; the routine waits after each input
 * until the game shows its effect, and finally quits the engine, which ends the loop.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include "engine/main_loop.h"
#include "engine/render/device/window.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "support/app/played_match.h"
#include "support/engine/player_input.h"
#include "xdotool.h"

namespace {

using namespace VoEngine;

void MoveMouseTo(const SceneObject& control, Vector2 share = {0.5f, 0.5f}) {
    // Points in the engine count upwards from the bottom, those of xdotool downwards from the top.
    // In a window 270 high, y = 70 becomes 200.
    const Vector2 point = PlayerInput::PointOn(control, share);
    Xdotool(Format("mousemove {0} {1}", std::lround(point.x), std::lround(TheGraphics().ScreenSize().y - point.y)));
}

Task FetchTheBallKickItAndLeave(PlayedMatch* game) {
    co_await NextFrame{};
    Xdotool("search --name Yardball windowmove --sync 0 0 windowfocus --sync keydown d");
    co_await Until{[] { return VoWorld::PlayerControl::Instance().HoldBoll(); }};
    Xdotool("keyup d");

    const SceneObject& stick = *game->Shown("UIHud/Controls/Skills/Ball");
    MoveMouseTo(stick);
    Xdotool("mousedown 1");
    co_await Until{[=] { return game->Shown("UIHud/Controls/Skills/Ball/Bg"); }};
    // A share of 1.6 lies above the upper edge of the stick, so the drag aims along z, where the
    // ball is looked for afterwards.
    MoveMouseTo(stick, {0.5f, 1.6f});
    co_await Until{[=] { return game->Shown("UIHud/Controls/Cancel"); }};
    Xdotool("mouseup 1");
    co_await Until{[=] { return game->BallPosition().z > game->HeroPosition().z + 3; }};

    Xdotool("key Escape");
    co_await Until{[=] { return game->Shown("UIHud/Menu"); }};
    co_await Seconds(0.5f);
    MoveMouseTo(*game->Shown("UIHud/Menu/Message/Btn/Leave"));
    Xdotool("click 1");
    co_await Until{[=] { return game->TimesOver() == 1; }};
    Engine::Instance().Quit();
}

TEST(ARealWindow, PlaysAMatchByKeysAndMouse) {
    const std::unique_ptr<Window> window = Window::Open("Yardball", 480, 270);
    ASSERT_TRUE(window);
    PlayedMatch game;
    game.Do("Util.FXQualityGood = false");  // shadows take long to draw
    game.MakePractice(1);
    game.KickOff();
    TheScene().Create("Player").Add<Deadline>().StartRoutine("Play", FetchTheBallKickItAndLeave(&game));
    RunUntilQuit(*window);
}

}  // namespace
