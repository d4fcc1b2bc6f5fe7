/*
 * Turns pointer and selection events into a tint, clicks and an on/off state. Each handler of
 * Control updates one flag and then calls ShowState, which works out the tint anew from all flags.
 * Button and Toggle act on a click only if Answers accepts it: the control is usable and the
 * button is the left one.
 */
#include "engine/ui/controls/buttons.h"

#include "engine/assets/settings.h"
#include "engine/input/input.h"

namespace VoEngine {

void Control::SetUsable(bool isUsable) {
    m_isUsable = isUsable;
    ShowState();
}

// Sets no flag itself; m_isSelected follows in OnSelect.
void Control::Select() {
    TheInput().Select(&Object());
}

void Control::Declare(Settings& settings) {
    settings.Add("usable", m_isUsable);
    settings.Add("graphic", m_graphic);
    settings.Add("hoverTint", m_hoverTint);
    settings.Add("pressedTint", m_pressedTint);
    settings.Add("selectedTint", m_selectedTint);
    settings.Add("unusableTint", m_unusableTint);
}

void Control::OnPointerEnter(const PointerEvent& /*event*/) {
    m_isHovered = true;
    ShowState();
}

void Control::OnPointerExit(const PointerEvent& /*event*/) {
    m_isHovered = false;
    ShowState();
}

void Control::OnPointerDown(const PointerEvent& event) {
    // Or-ing keeps a left press alive when another button goes down during it.
    m_isPressed |= Answers(event);
    ShowState();
}

void Control::OnPointerUp(const PointerEvent& event) {
    // Only the left button ends the press, even if the control has become unusable meanwhile.
    m_isPressed &= event.button != PointerButton::Left;
    ShowState();
}

void Control::OnSelect() {
    m_isSelected = true;
    ShowState();
}

void Control::OnDeselect() {
    m_isSelected = false;
    ShowState();
}

void Control::OnEnable() {
    ShowState();
}

// While it doesn't run, it hears of no pointer that leaves.
void Control::OnDisable() {
    m_isHovered = m_isPressed = m_isSelected = false;
    ShowState();
}

void Control::ShowState() const {
    // Later lines win: unusable beats pressed, pressed beats hovered, hovered beats selected.
    Color tint{1, 1, 1, 1};
    if (m_isSelected) tint = m_selectedTint;
    if (m_isHovered) tint = m_hoverTint;
    if (m_isPressed) tint = m_pressedTint;
    if (!m_isUsable) tint = m_unusableTint;
    if (Graphic* graphic = m_graphic ? m_graphic.Get() : Object().Get<Graphic>()) graphic->SetTint(tint);
}

void Button::OnClick(const PointerEvent& event) {
    if (Answers(event)) mOnClick();
}

void Toggle::SetOn(bool isOn) {
    // The state changes before the listeners run, so one that sets the same value again ends here
    // and causes no loop.
    if (std::exchange(m_isOn, isOn) == isOn) return;
    if (m_mark) m_mark->SetActive(isOn);
    mOnChanged(isOn);
}

void Toggle::OnClick(const PointerEvent& event) {
    if (Answers(event)) SetOn(!m_isOn);
}

void Toggle::Declare(Settings& settings) {
    Control::Declare(settings);
    settings.Add("on", m_isOn);
    settings.Add("mark", m_mark);
}

void Toggle::OnEnable() {
    Control::OnEnable();
    // Declare hands over m_isOn without SetOn, so the mark is brought in line here, and no
    // listener is told.
    if (m_mark) m_mark->SetActive(m_isOn);
}

}  // namespace VoEngine
