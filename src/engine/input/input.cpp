/*
 * Turns the queued SDL events into handler calls and into the state that the polls report. Update
 * first clears what belonged to the last frame, lets the pointers look again if the canvases have
 * changed, and then handles the queue in order. Mouse and finger events meet in Move, Press and
 * Release, which keep the list of touches in step with the Pointer objects. Keys and text go to
 * the selected object. Losing the focus lets go of held keys and pointers before the scene is
 * told.
 */
#include "engine/input/input.h"

#include <stdexcept>

#include "engine/engine.h"
#include "engine/physics/physics.h"
#include "engine/render/camera.h"
#include "engine/render/graphics.h"
#include "engine/scene/scene.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

void Input::Update() {
    m_wentDown.reset();
    m_primaryWentDown = false;
    m_pointerMovement = m_wheel = {};
    // Release only marks a touch as Ended, and it is dropped here one Update later, so that the
    // polls can see its end. A tap that begins and ends within one frame shows up as Ended alone.
    std::erase_if(m_touches, [](const Touch& touch) { return touch.phase == TouchPhase::Ended; });
    for (Touch& touch : m_touches)
        touch.phase = TouchPhase::Stationary;
    if (m_selected && !m_selected->IsActiveInHierarchy()) Select(nullptr);

    // Controls also come and go under a pointer that rests.
    const bool mustLook = std::exchange(m_hoveredVersion, TheCanvases().Version()) != TheCanvases().Version();
    // Of the mouse's three pointers only the left one looks, since it alone sends enter and exit.
    // The others take over its position when their button is used.
    if (mustLook && m_isMouseInside) m_mouse[0].Hover();
    for (Finger& finger : m_fingers)
        if (mustLook) finger.pointer.Hover();
    // By index and by value, because a handler may add events.
    for (size_t index = 0; index < m_events.size(); ++index)
        HandleEvent(SDL_Event(m_events[index]));
    // After the events, so that a collider's handlers can read this frame's PointerMovement.
    if (!m_primaryWentDown) {
        // Left out in the frame in which the left button or finger 0 goes down, so that its
        // OnColliderPressed is not followed by OnColliderHeld at once.
        m_mouse[0].Hold();
        for (const Finger& finger : m_fingers)
            finger.pointer.Hold();
    }
    m_events.clear();
}

void Input::SetTypingPlace(const Rect& pixels) const {
    // SDL counts from the top and in points. On a screen 1000 pixels high with 2 pixels to a
    // point, a rectangle whose top edge is at 300 gets y = (1000 - 300) / 2 = 350.
    const Vector2 corner = Vector2{pixels.min.x, TheGraphics().ScreenSize().y - pixels.Max().y} / m_pixelsPerPoint;
    const Vector2 size = pixels.size / m_pixelsPerPoint;
    const SDL_Rect place{ToInt(corner.x), ToInt(corner.y), ToInt(size.x), ToInt(size.y)};
    SDL_SetTextInputRect(&place);
}

void Input::Select(SceneObject* object) {
    if (m_selected == object) return;
    // The new selection is in place before the old object hears of its loss, so OnDeselect may
    // itself select something else. The check below then fails, and the object that was passed
    // over gets no OnSelect.
    TellHandlers(std::exchange(m_selected, object), &ISelectHandler::OnDeselect);
    if (m_selected == object) TellHandlers(m_selected, &ISelectHandler::OnSelect);
}

// SDL also makes mouse events of touches, and touches of the mouse. Those are left out.
void Input::HandleEvent(const SDL_Event& event) {
    switch (event.type) {
        case SDL_MOUSEMOTION:
            if (event.motion.which != SDL_TOUCH_MOUSEID) MoveMouse(event.motion.x, event.motion.y);
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.which != SDL_TOUCH_MOUSEID) HandleButton(event.button);
            break;
        case SDL_MOUSEWHEEL:
            m_wheel += {event.wheel.preciseX, event.wheel.preciseY};
            // TurnWheel goes by the last hit, so the pointer has to look first.
            m_mouse[0].Hover();
            m_mouse[0].TurnWheel({event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP:
            if (event.tfinger.touchId != SDL_MOUSE_TOUCHID) HandleFinger(event.tfinger);
            break;
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            HandleKey(event.key);
            break;
        case SDL_TEXTINPUT:
            TellHandlers(m_selected, &ISelectHandler::OnTyped, std::string_view(event.text.text));
            break;
        case SDL_TEXTEDITING:
            TellHandlers(m_selected, &ISelectHandler::OnComposing, std::string_view(event.edit.text));
            break;
        case SDL_WINDOWEVENT:
            HandleWindow(event.window);
            break;
        case SDL_APP_WILLENTERBACKGROUND:
        case SDL_APP_DIDENTERFOREGROUND:
            SetPaused(event.type == SDL_APP_WILLENTERBACKGROUND);
            break;
        case SDL_QUIT:
            Engine::Instance().Quit();
            break;
        default:
            break;
    }
}

void Input::HandleWindow(const SDL_WindowEvent& event) {
    switch (event.event) {
        case SDL_WINDOWEVENT_FOCUS_GAINED:
        case SDL_WINDOWEVENT_FOCUS_LOST:
            SetFocus(event.event == SDL_WINDOWEVENT_FOCUS_GAINED);
            break;
        case SDL_WINDOWEVENT_MINIMIZED:
        case SDL_WINDOWEVENT_RESTORED:
            SetPaused(event.event == SDL_WINDOWEVENT_MINIMIZED);
            break;
        case SDL_WINDOWEVENT_LEAVE:
            m_isMouseInside = false;
            m_mouse[0].Leave();
            break;
        default:
            break;
    }
}

void Input::HandleKey(const SDL_KeyboardEvent& event) {
    const bool isDown = event.type == SDL_KEYDOWN;
    SDL_Keysym key = event.keysym;
    if (key.scancode == SDL_SCANCODE_AC_BACK) key = {SDL_SCANCODE_ESCAPE, SDLK_ESCAPE};
    bool isTaken = false;
    if (isDown && m_selected && !m_selected->IsDoomed()) {
        m_selected->ForEachRunning<ISelectHandler>(
            [&](ISelectHandler& handler) { GuardedCall("Input", "OnKey", [&] { isTaken |= handler.OnKey(key); }); });
    }
    // A key that was taken stays unreported when it repeats, though nothing may be selected by then.
    if (isTaken || event.repeat != 0 || !IsKey(key.scancode)) return;
    // m_wentDown lasts until the next Update, so a key that is pressed and let go within one frame
    // is still reported, though m_held is false again by then.
    if (isDown && !m_held[key.scancode]) m_wentDown[key.scancode] = true;
    m_held[key.scancode] = isDown;
}

void Input::HandleButton(const SDL_MouseButtonEvent& event) {
    if (event.button < SDL_BUTTON_LEFT || event.button > SDL_BUTTON_RIGHT) return;
    MoveMouse(event.x, event.y);
    Pointer& pointer = m_mouse[event.button == SDL_BUTTON_LEFT ? 0 : event.button == SDL_BUTTON_RIGHT ? 1 : 2];
    // MoveMouse leaves the right and middle pointers where they were while they are up, so they
    // catch up before the press.
    pointer.MoveTo(m_mouse[0].Position());
    if (event.type == SDL_MOUSEBUTTONDOWN)
        Press(pointer);
    else
        Release(pointer, true);
}

void Input::MoveMouse(int x, int y) {
    const Vector2 point = Vector2{static_cast<float>(x), static_cast<float>(y)} * m_pixelsPerPoint;
    const Vector2 position{point.x, TheGraphics().ScreenSize().y - point.y};
    // Movement adds up over the events of a frame. The first event after the mouse was outside
    // adds none, or its re-entry would count as a leap.
    if (std::exchange(m_isMouseInside, true)) m_pointerMovement += position - m_mouse[0].Position();
    m_pointerPosition = position;
    for (Pointer& pointer : m_mouse)
        if (&pointer == m_mouse || pointer.IsDown()) Move(pointer, position);
}

void Input::HandleFinger(const SDL_TouchFingerEvent& event) {
    // SDL gives a finger's place as shares of the window with y downwards. On 800 by 600 pixels,
    // 0.25 and 0.1 become 200 and 540.
    const Vector2 position = Scaled(Vector2{event.x, 1 - event.y}, TheGraphics().ScreenSize());
    auto finger = std::ranges::find(m_fingers, event.fingerId, &Finger::id);
    const bool isNew = finger == m_fingers.end();
    if (isNew) {
        // Also drops what still comes from fingers that were let go when the focus was lost.
        if (event.type != SDL_FINGERDOWN) return;
        int32_t id = 0;
        // Takes the lowest free number: if finger 0 lifts while 1 stays down, the next finger is 0
        // again.
        while (std::ranges::any_of(m_fingers, [id](const Finger& other) { return other.pointer.ID() == id; }))
            ++id;
        finger = m_fingers.insert(finger, {event.fingerId, Pointer(id, PointerButton::Left)});
    }
    // New fingers are added at the end, so the first entry is the one that has been down longest,
    // whatever its number. The polled position follows it, and its landing adds no movement.
    if (finger == m_fingers.begin()) {
        if (!isNew) m_pointerMovement += position - finger->pointer.Position();
        m_pointerPosition = position;
    }
    Move(finger->pointer, position);
    if (isNew) Press(finger->pointer);
    if (event.type != SDL_FINGERUP) return;
    Release(finger->pointer, true);
    m_fingers.erase(finger);
}

void Input::Move(Pointer& pointer, const Vector2& position) {
    for (Touch& touch : m_touches) {
        // The list can hold an ended touch beside a new one with the same number, and only the new
        // one may move. A touch that began in this frame stays Began even if it moves.
        if (touch.pointerID != pointer.ID() || touch.phase == TouchPhase::Ended || touch.position == position) continue;
        touch.position = position;
        if (touch.phase == TouchPhase::Stationary) touch.phase = TouchPhase::Moved;
    }
    pointer.MoveTo(position);
}

void Input::Press(Pointer& pointer) {
    // The right and middle buttons, -2 and -3, make no touches. This must run before
    // pointer.Press, after which IsDown no longer tells a new press from a repeated one.
    if (pointer.ID() >= -1 && !pointer.IsDown()) {
        m_primaryWentDown |= pointer.ID() <= 0;
        m_touches.push_back({pointer.ID(), pointer.Position(), TouchPhase::Began});
    }
    pointer.Press();
}

void Input::Release(Pointer& pointer, bool mayClick) {
    for (Touch& touch : m_touches)
        if (touch.pointerID == pointer.ID()) touch.phase = TouchPhase::Ended;
    pointer.Release(mayClick);
    // Releasing made the pointer leave what it was over. Without a known version the next Update
    // looks again, though no canvas has changed.
    m_hoveredVersion.reset();
}

// What is held when the focus goes would never be let go.
void Input::SetFocus(bool hasFocus) {
    if (std::exchange(m_hasFocus, hasFocus) == hasFocus) return;
    if (!hasFocus) {
        m_held.reset();
        for (Pointer& pointer : m_mouse)
            Release(pointer, false);
        // The list is emptied before the handlers are called. Passing false keeps a press that was
        // broken off from counting as a click.
        for (Finger& finger : std::exchange(m_fingers, {}))
            Release(finger.pointer, false);
    }
    TheScene().TellFocus(hasFocus);
}

// The focus is reported first, also where the system sends the two the other way round.
void Input::SetPaused(bool isPaused) {
    if (std::exchange(m_isPaused, isPaused) == isPaused) return;
    // If the system's own focus event came before, this call finds nothing changed and tells
    // nobody; if it comes after, that one does nothing.
    SetFocus(!isPaused);
    TheScene().TellPause(isPaused);
}

SceneObject* ColliderUnderPointer() {
    const Camera* camera = Camera::Main();
    if (!camera) return nullptr;
    const std::optional<RayHit> hit = ThePhysics().CastRay(camera->RayThrough(TheInput().PointerPosition()));
    return hit ? hit->object : nullptr;
}

SDL_Scancode KeyNamed(const std::string& name) {
    const SDL_Scancode key = SDL_GetScancodeFromName(name.c_str());
    if (key == SDL_SCANCODE_UNKNOWN) throw std::invalid_argument("there is no key " + name);
    return key;
}

std::string LabelOfKey(SDL_Scancode key) {
    // Keys with another script, such as Greek or Russian ones, bear the American letters too.
    constexpr SDL_Keycode endOfLatinLetters = 0x250;
    const SDL_Keycode sign = SDL_GetKeyFromScancode(key);
    // A key that types é, 0xE9, is named by its sign, while one that types α, 0x3B1, falls back to
    // the name of its place. So do Space, which is not above the lower bound, and keys without a
    // sign such as F1, whose codes lie far above the upper one.
    return sign > SDLK_SPACE && sign < endOfLatinLetters ? SDL_GetKeyName(sign) : SDL_GetScancodeName(key);
}

}  // namespace VoEngine
