#pragma once

#include <functional>
#include <vector>

#include "engine/animation/tween.h"
#include "engine/ui/text/text.h"

namespace VoUI {

using namespace VoEngine;

// A number that rolls to its next value like a mechanical counter. mNormal and mChange each have one Text for each
// digit, named from "0", the highest, on. A digit that changes slides up and out, and its twin slides in from below.
//
// Settings: mNormal, mChange, duration (seconds for a whole roll), rollingDuration (for one step of it).
class KyJumpingNumberTextMono final : public Component {
public:
    void Change(int32_t from, int32_t to);  // shows `to` at once while the component doesn't run
    void SetNumber(int32_t v, bool isTween);
    int32_t number() const { return m_targetNumber; }
    void RollTo(int32_t value);  // from where it has got to

    void Declare(Settings& settings) override;

    float duration = 1;
    float rollingDuration = 0.05f;
    float numberHeight = 40;  // how far a digit slides; the height of the units' text once it has woken
    std::function<void()> OnComplete;

private:
    struct Digit {
        Handle<Text> shown;
        Handle<Text> spare;
    };

    void OnWake() override;
    void OnEnable() override;
    void FindDigits();
    Task DoJumpNumber(int64_t step);
    void Slide(Digit& digit, float delay);

    Handle<SceneObject> mNormal;
    Handle<SceneObject> mChange;
    std::vector<Digit> m_digits;  // the units first
    std::vector<Tween> m_tweener;
    int32_t m_curNumber = 0;
    int32_t m_targetNumber = 0;
};

}  // namespace VoUI
