#pragma once

#include "engine/input/handlers.h"
#include "engine/scene/listeners.h"
#include "engine/ui/canvas/graphic.h"

namespace VoEngine {

// The base of what the player operates. It tints a graphic, by default its object's own, while it is hovered, pressed,
// selected or not usable. Settings: usable, graphic, hoverTint, pressedTint, selectedTint, unusableTint.
class Control : public UIComponent, public IHoverHandler, public IPressHandler, public ISelectHandler {
public:
    bool IsUsable() const { return m_isUsable; }
    void SetUsable(bool isUsable);
    void Select();

    void Declare(Settings& settings) override;

    // A derived class that overrides one of these, or of the two below, calls it too.
    void OnPointerEnter(const PointerEvent& event) override;
    void OnPointerExit(const PointerEvent& event) override;
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;

protected:
    void OnEnable() override;
    void OnDisable() override;

    bool Answers(const PointerEvent& event) const { return m_isUsable && event.button == PointerButton::Left; }

private:
    void ShowState() const;

    bool m_isUsable = true;
    Handle<Graphic> m_graphic;
    Color m_hoverTint{1.12f, 1.12f, 1.12f, 1};
    Color m_pressedTint{0.8f, 0.8f, 0.8f, 1};
    Color m_selectedTint{1, 1, 1, 1};
    Color m_unusableTint{0.7f, 0.7f, 0.7f, 0.5f};
    bool m_isHovered = false;
    bool m_isPressed = false;
    bool m_isSelected = false;
};

class Button : public Control, public IClickHandler {
public:
    void OnClick(const PointerEvent& event) override;

    Listeners<> mOnClick;
};

// A click switches it. The object `mark` is active while it is on. Settings: those of Control, and on, mark.
class Toggle : public Control, public IClickHandler {
public:
    bool IsOn() const { return m_isOn; }
    void SetOn(bool isOn);  // tells the listeners of a change

    void OnClick(const PointerEvent& event) override;
    void Declare(Settings& settings) override;

    Listeners<bool> mOnChanged;

protected:
    void OnEnable() override;

private:
    bool m_isOn = false;
    Handle<SceneObject> m_mark;
};

}  // namespace VoEngine
