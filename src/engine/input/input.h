#pragma once

#include <SDL_events.h>

#include <bitset>
#include <list>
#include <optional>
#include <string>
#include <vector>

#include "base/guarded_call.h"
#include "engine/input/pointer.h"
#include "engine/scene/object.h"

namespace VoEngine {

enum class TouchPhase { Began, Moved, Stationary, Ended };

struct Touch {
    int32_t pointerID;
    Vector2 position;
    TouchPhase phase;
};

// Takes the events that SDL brings, or a test, and hands them out at one place in the frame: pointers to the handlers
// of handlers.h, keys to the selected object, focus, pause and quit to all components. The polls tell of this frame.
class Input {
public:
    void Take(const SDL_Event& event) { m_events.push_back(event); }
    // SDL measures the mouse in points, of which a dense screen has fewer than pixels.
    void SetPixelsPerPoint(float pixels) { m_pixelsPerPoint = pixels; }
    void Update();
    void SetTypingPlace(const Rect& pixels) const;  // an input method puts its window beside it

    // Keys are named by their place on the keyboard. A phone's back key counts as Escape.
    bool KeyWentDown(SDL_Scancode key) const { return IsKey(key) && m_wentDown[key]; }
    bool IsKeyHeld(SDL_Scancode key) const { return IsKey(key) && m_held[key]; }

    // The oldest first. The mouse's left button is one while it is held; one that has ended is still there in its
    // frame.
    const std::vector<Touch>& Touches() const { return m_touches; }
    bool PrimaryWentDown() const { return m_primaryWentDown; }
    const Vector2& PointerPosition() const { return m_pointerPosition; }  // of the mouse or the first finger
    const Vector2& PointerMovement() const { return m_pointerMovement; }  // in pixels
    const Vector2& Wheel() const { return m_wheel; }

    SceneObject* Selected() const { return m_selected.Get(); }
    void Select(SceneObject* object);  // null clears the selection

    bool HasFocus() const { return m_hasFocus; }
    bool IsPaused() const { return m_isPaused; }

private:
    struct Finger {
        SDL_FingerID id;
        Pointer pointer;
    };

    static bool IsKey(SDL_Scancode key) { return key >= 0 && key < SDL_NUM_SCANCODES; }

    void HandleEvent(const SDL_Event& event);
    void HandleWindow(const SDL_WindowEvent& event);
    void HandleKey(const SDL_KeyboardEvent& event);
    void HandleButton(const SDL_MouseButtonEvent& event);
    void HandleFinger(const SDL_TouchFingerEvent& event);
    void MoveMouse(int x, int y);
    void Move(Pointer& pointer, const Vector2& position);
    void Press(Pointer& pointer);
    void Release(Pointer& pointer, bool mayClick);
    void SetFocus(bool hasFocus);
    void SetPaused(bool isPaused);

    std::vector<SDL_Event> m_events;
    float m_pixelsPerPoint = 1;

    Pointer m_mouse[3] = {{-1, PointerButton::Left}, {-2, PointerButton::Right}, {-3, PointerButton::Middle}};
    bool m_isMouseInside = false;
    std::optional<uint32_t> m_hoveredVersion;  // of the canvases, when the pointers last looked
    std::list<Finger> m_fingers;

    std::bitset<SDL_NUM_SCANCODES> m_held;
    std::bitset<SDL_NUM_SCANCODES> m_wentDown;
    std::vector<Touch> m_touches;
    bool m_primaryWentDown = false;
    Vector2 m_pointerPosition;
    Vector2 m_pointerMovement;
    Vector2 m_wheel;
    Handle<SceneObject> m_selected;
    bool m_hasFocus = true;
    bool m_isPaused = false;
};

Input& TheInput();  // the running Engine's

// The object whose collider the main camera sees at the pointer, also behind a control; or null.
SceneObject* ColliderUnderPointer();

// The key with a name like "A", "Space" or "Escape". Throws if there is none. Names are those of an American keyboard.
SDL_Scancode KeyNamed(const std::string& name);
// What the player's own keyboard has on that key: a French one has Z where the American one has W.
std::string LabelOfKey(SDL_Scancode key);

// Calls the object's running handlers of that kind, if there is an object. What one throws is logged. A screen that was
// closed earlier in the frame hears no more: two touches can come at once, and the first may have closed it.
template <class Handler, class... Parameters, class... Args>
void TellHandlers(const Handle<SceneObject>& object, void (Handler::*call)(Parameters...), const Args&... args) {
    if (!object || object->IsDoomed()) return;
    object->ForEachRunning<Handler>(
        [&](Handler& handler) { GuardedCall("Input", "Handler", [&] { (handler.*call)(args...); }); });
}

}  // namespace VoEngine
