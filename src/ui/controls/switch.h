#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/animation/tween.h"
#include "engine/ui/text/text.h"

namespace VoUI {

using namespace VoEngine;

// A switch whose knob slides to the left label for on, and to the right one for off. It needs the children "Text",
// "LeftText", "RightText", "Slider" (the knob) and "Touch", and does nothing before Init.
//
// Settings: m_SliderLeftPos, m_SliderRigthPos, m_OnTextColor (of the label under the knob), m_OffTextColor.
class KyOnOffBtn final : public Component {
public:
    using OnOnOffChanger = std::function<void(bool value)>;

    // Shows the state without a call. Throws if a child is missing.
    void Init(const std::string& text, bool normalValue, OnOnOffChanger callBack);

    void Declare(Settings& settings) override;

    Vector2 m_SliderLeftPos{63, 0};
    Vector2 m_SliderRigthPos{160, 0};
    Color m_OnTextColor{200 / 255.f, 78 / 255.f, 0, 1};
    Color m_OffTextColor{1, 246 / 255.f, 142 / 255.f, 1};

private:
    void OnValueChanger(bool value);

    Handle<Text> m_txLeftText;
    Handle<Text> m_txRightText;
    Handle<Rectangle> m_Slider;
    OnOnOffChanger onCallback;
    bool bCurState = false;
};

}  // namespace VoUI
