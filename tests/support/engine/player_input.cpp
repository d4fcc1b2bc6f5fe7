/*
 * Builds SDL events by hand and gives them straight to the engine's input, so no window or device
 * has to send them. Callers count points from the bottom, SDL from the top, so each position is
 * flipped on its way.
 */
#include "support/engine/player_input.h"

#include "engine/input/input.h"
#include "engine/render/graphics.h"
#include "engine/ui/canvas/canvas.h"

namespace PlayerInput {

using namespace VoEngine;

namespace {

// On a screen 600 high, a y of 100 becomes 500.
int32_t FromTop(Vector2 point) {
    return ToInt(std::round(TheGraphics().ScreenSize().y - point.y));
}

void MouseButton(SDL_EventType type, Vector2 point, uint8_t button) {
    TheInput().Take({.button = {.type = type, .button = button, .x = ToInt(std::round(point.x)), .y = FromTop(point)}});
}

}  // namespace

void MoveMouse(Vector2 point) {
    TheInput().Take({.motion = {.type = SDL_MOUSEMOTION, .x = ToInt(std::round(point.x)), .y = FromTop(point)}});
}

void PressMouse(Vector2 point, uint8_t button) {
    MouseButton(SDL_MOUSEBUTTONDOWN, point, button);
}

void ReleaseMouse(Vector2 point, uint8_t button) {
    MouseButton(SDL_MOUSEBUTTONUP, point, button);
}

// Both events are queued before the next frame, which thus sees a press and a release together.
void Click(Vector2 point) {
    PressMouse(point);
    ReleaseMouse(point);
}

void TurnWheel(float notches) {
    TheInput().Take({.wheel = {.type = SDL_MOUSEWHEEL, .y = ToInt(notches), .preciseY = notches}});
}

void Finger(SDL_EventType type, int finger, Vector2 point) {
    const Vector2 screen = TheGraphics().ScreenSize();
    // SDL gives fingers as shares of the screen: (200, 150) on 800 by 600 becomes (0.25, 0.75).
    TheInput().Take(
        {.tfinger = {.type = type, .fingerId = finger, .x = point.x / screen.x, .y = 1 - point.y / screen.y}});
}

void PressKey(SDL_Scancode place, SDL_Keycode key, uint16_t modifiers) {
    TheInput().Take({.key = {.type = SDL_KEYDOWN, .state = SDL_PRESSED, .keysym = {place, key, modifiers}}});
}

void ReleaseKey(SDL_Scancode place) {
    TheInput().Take({.key = {.type = SDL_KEYUP, .keysym = {place}}});
}

void Type(const std::string& text) {
    SDL_Event event{.text = {.type = SDL_TEXTINPUT}};
    // Longer text is cut off. The copy adds no end mark, but the event starts out zeroed and its
    // last byte is left alone.
    text.copy(event.text.text, sizeof event.text.text - 1);
    TheInput().Take(event);
}

void TellOfWindow(SDL_WindowEventID what) {
    TheInput().Take({.window = {.type = SDL_WINDOWEVENT, .event = static_cast<uint8_t>(what)}});
}

Vector2 PointOn(const SceneObject& control, Vector2 share) {
    const Rect& rect = control.GetRectangle()->LocalRect();
    const Vector3 point = control.ToWorld(XYZ(rect.min + Scaled(rect.size, share)));
    // A canvas without a camera has its world points in pixels already.
    const Camera* camera = control.GetAbove<Canvas>()->WorldCamera();
    return XY(camera ? camera->WorldToScreen(point) : point);
}

}  // namespace PlayerInput
