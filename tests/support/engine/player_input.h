#pragma once

#include <SDL_events.h>

#include <string>

#include "engine/scene/object.h"

// Gives the running Engine the events that SDL would bring. They are handled in its next frame. Points are pixels from
// the bottom left.
namespace PlayerInput {

using VoBase::Vector2;

void MoveMouse(Vector2 point);
void PressMouse(Vector2 point, uint8_t button = SDL_BUTTON_LEFT);
void ReleaseMouse(Vector2 point, uint8_t button = SDL_BUTTON_LEFT);
void Click(Vector2 point);
void TurnWheel(float notches);
void Finger(SDL_EventType type, int finger, Vector2 point);  // SDL_FINGERDOWN, SDL_FINGERMOTION or SDL_FINGERUP
void PressKey(SDL_Scancode place, SDL_Keycode key = SDLK_UNKNOWN, uint16_t modifiers = 0);
void ReleaseKey(SDL_Scancode place);
void Type(const std::string& text);  // at most 31 bytes
void TellOfWindow(SDL_WindowEventID what);

// Where the middle of a control, or another share of its rectangle, is on the screen.
Vector2 PointOn(const VoEngine::SceneObject& control, Vector2 share = {0.5f, 0.5f});

}  // namespace PlayerInput
