#pragma once

#include <SDL_keyboard.h>

#include <cstdint>
#include <string_view>

#include "engine/scene/handle.h"

// What components implement to get input. An event goes to the object under the pointer or, if that has no running
// handler for it, to the nearest object above that has one. For each pointer the order is:
//
//     enter, down, drag may follow, [drag begin, drag...], up, click, [drag end], exit
//
// From down on, events go to those who took the press and the drag, wherever the pointer is. If these are different
// objects, the drag's beginning ends the press without a click.
namespace VoEngine {

class Camera;

enum class PointerButton { Left, Right, Middle };  // a finger is Left

struct PointerEvent {
    int32_t pointerID = 0;  // fingers count from 0; the mouse's buttons are -1, -2 and -3
    PointerButton button = PointerButton::Left;
    Vector2 position;  // in pixels from the bottom left
    Vector2 delta;     // since the event before
    Vector2 wheel;     // in notches; y is positive away from the player
    Vector2 pressPosition;
    Handle<Camera> pressCamera;  // of the canvas that was pressed
    Handle<SceneObject> pressHit;
    Handle<SceneObject> hit;  // the graphic's object that is under the pointer now
    bool isDragging = false;
};

// Unlike the others, these go to all objects from the one under the pointer up. The mouse also leaves when its button
// is let go, as a finger does, and enters again in the next frame.
class IHoverHandler {
public:
    virtual ~IHoverHandler() = default;
    virtual void OnPointerEnter(const PointerEvent& /*event*/) {}
    virtual void OnPointerExit(const PointerEvent& /*event*/) {}
};

class IPressHandler {
public:
    virtual ~IPressHandler() = default;
    virtual void OnPointerDown(const PointerEvent& /*event*/) {}
    virtual void OnPointerUp(const PointerEvent& /*event*/) {}
};

class IClickHandler {
public:
    virtual ~IClickHandler() = default;
    virtual void OnClick(const PointerEvent& event) = 0;  // pressed and let go over the same handler
};

enum class DragType { Begin = 0, Ing = 1, End = 2 };  // the phases of a drag, as scripts hear of them

class IDragHandler {
public:
    virtual ~IDragHandler() = default;
    virtual void OnDragMayFollow(const PointerEvent& /*event*/) {}
    virtual void OnDragBegin(const PointerEvent& /*event*/) {}
    virtual void OnDrag(const PointerEvent& event) = 0;
    virtual void OnDragEnd(const PointerEvent& /*event*/) {}
    // False: the drag begins with the first move, however small.
    virtual bool WaitsForThreshold() const { return true; }
    // True: it moves by itself, so a press stops it and is not meant for what lies on it.
    virtual bool RunsOn() const { return false; }
};

class IWheelHandler {
public:
    virtual ~IWheelHandler() = default;
    virtual void OnWheel(const PointerEvent& event) = 0;
};

// For an object with a collider that the main camera sees. It gets the presses that no control takes.
class IColliderHandler {
public:
    virtual ~IColliderHandler() = default;
    virtual void OnColliderPressed() {}
    virtual void OnColliderHeld() {}  // in each frame between the other two
    virtual void OnColliderReleased() {}
};

// A press selects the nearest object that has one of these, or nothing. Only the selected object gets keys.
class ISelectHandler {
public:
    virtual ~ISelectHandler() = default;
    virtual void OnSelect() {}
    virtual void OnDeselect() {}
    // Also called while a key repeats. True takes the key, so that Input's polls don't report it.
    virtual bool OnKey(const SDL_Keysym& /*key*/) { return false; }
    virtual void OnTyped(std::string_view /*text*/) {}
    // What an input method has put together so far; empty when it has ended.
    virtual void OnComposing(std::string_view /*text*/) {}
};

}  // namespace VoEngine
