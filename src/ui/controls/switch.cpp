/*
 * Runs an on/off switch built from child objects. Init finds the children, hooks the click on the
 * touch area and shows the first state. After that, a click hands OnValueChanger the opposite of
 * bCurState, and it slides the knob, recolours both labels and tells the callback.
 */
#include "ui/controls/switch.h"

#include "engine/assets/settings.h"
#include "ui/widgets/event_relays.h"

namespace VoUI {

void KyOnOffBtn::Declare(Settings& settings) {
    settings.Add("m_SliderLeftPos", m_SliderLeftPos);
    settings.Add("m_SliderRigthPos", m_SliderRigthPos);
    settings.Add("m_OnTextColor", m_OnTextColor);
    settings.Add("m_OffTextColor", m_OffTextColor);
}

void KyOnOffBtn::Init(const std::string& text, bool normalValue, OnOnOffChanger callBack) {
    Text* title = Object().GetAt<Text>("Text");
    SceneObject* touch = Object().Find("Touch");
    m_txLeftText = Object().GetAt<Text>("LeftText");
    m_txRightText = Object().GetAt<Text>("RightText");
    m_Slider = Object().GetAt<Rectangle>("Slider");
    if (!title || !touch || !m_txLeftText || !m_txRightText || !m_Slider)
        throw std::runtime_error(Object().Path() + " lacks Text, LeftText, RightText, Slider or Touch");

    title->SetText(text);
    UIEventClick::Get(*touch).onClick = [self = Handle(this)](SceneObject&) {
        if (self) self->OnValueChanger(!self->bCurState);
    };
    // OnValueChanger tells whatever callback is held, so without this a second Init would call the
    // old one with the new state.
    onCallback = nullptr;
    OnValueChanger(normalValue);
    onCallback = std::move(callBack);
}

void KyOnOffBtn::OnValueChanger(bool value) {
    constexpr float seconds = 0.2f;
    bCurState = value;
    Tween::ColorOf(*m_txLeftText, value ? m_OnTextColor : m_OffTextColor, seconds);
    Tween::ColorOf(*m_txRightText, value ? m_OffTextColor : m_OnTextColor, seconds);
    Tween::AnchoredPosition(*m_Slider, value ? m_SliderLeftPos : m_SliderRigthPos, seconds);
    // A copy is called, since the callback may run Init again and replace onCallback while it is
    // still running.
    if (const auto tell = onCallback) tell(value);
}

}  // namespace VoUI
