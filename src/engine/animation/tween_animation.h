#pragma once

#include <cstdint>
#include <optional>
#include <string_view>

#include "engine/animation/tween.h"
#include "engine/scene/component.h"

namespace VoEngine {

// Position is the anchored one if the object has a Rectangle. Alpha is that of its CanvasGroup, or else its Graphic.
enum class TweenedValue { Position, Rotation, Scale, Color, Alpha };

// A tween of its own object that a template describes:
//
//     <TweenAnimation of="Scale" to="1.1" duration="0.4" ease="InOut" rounds="-1" backAndForth="true"/>
//
// Each play starts at `from`, or else at the value that the object had before the first one. It is killed when the
// component stops running. Settings: of, from, to, duration, delay, ease, rounds (-1: for ever), backAndForth,
// playsOnEnable (true).
class TweenAnimation final : public Component {
public:
    void Play();  // from the start; nothing if the object lacks what it is to change
    void Kill() const { m_tween.Kill(); }

    void Declare(Settings& settings) override;

private:
    void OnEnable() override;
    void OnDisable() override { Kill(); }

    std::optional<TweenValue> ReadValue(Settings& settings, std::string_view name) const;
    Tween Begin();
    Tween BeginFrom(const TweenValue& present, const Tween& tween);

    TweenedValue m_of = TweenedValue::Scale;
    std::optional<TweenValue> m_from;
    TweenValue m_to;
    float m_duration = 0.3f;
    float m_delay = 0;
    Ease m_ease = Ease::Out;
    int32_t m_rounds = 1;
    bool m_isBackAndForth = false;
    bool m_playsOnEnable = true;

    Tween m_tween;
};

}  // namespace VoEngine
