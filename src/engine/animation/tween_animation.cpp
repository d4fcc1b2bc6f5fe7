/*
 * Reads the description of one tween from settings and plays it on the component's own object.
 * Declare stores the values in the form that the chosen property needs; Play ends the last run,
 * lets Begin pick the matching Tween, and BeginFrom gives it its start. Enabling may start a play,
 * and disabling kills it.
 */
#include "engine/animation/tween_animation.h"

#include "engine/assets/settings.h"
#include "engine/ui/canvas/canvas.h"

namespace VoEngine {

void TweenAnimation::Declare(Settings& settings) {
    settings.Add("of", m_of);
    settings.Require("to");
    if (settings.IsReading()) {
        // ReadValue goes by m_of, so "of" has to be read before this.
        m_from = ReadValue(settings, "from");
        m_to = ReadValue(settings, "to").value_or(m_to);
    }
    settings.AddDerived(m_from);
    settings.AddDerived(m_to);
    settings.Add("duration", m_duration, Within{0.001, 3600});
    settings.Add("delay", m_delay, Within{0, 3600});
    settings.Add("ease", m_ease);
    settings.Add("rounds", m_rounds, Within{Tween::forever, 1e6});
    settings.Add("backAndForth", m_isBackAndForth);
    settings.Add("playsOnEnable", m_playsOnEnable);
}

std::optional<TweenValue> TweenAnimation::ReadValue(Settings& settings, std::string_view name) const {
    if (m_of == TweenedValue::Color) return settings.Shorthand<Color>(name);
    if (m_of == TweenedValue::Alpha) return settings.Shorthand<float>(name);
    // Two numbers here match the anchored position that Begin tweens for such an object.
    if (m_of == TweenedValue::Position && Object().GetRectangle()) return settings.Shorthand<Vector2>(name);
    return settings.Shorthand<Vector3>(name);
}

void TweenAnimation::OnEnable() {
    if (m_playsOnEnable) Play();
}

void TweenAnimation::Play() {
    // Otherwise the earlier tween would go on writing the same value.
    Kill();
    // Begin has already shown the start value, so during a delay the object waits there. An empty
    // Tween passes through these calls unchanged.
    m_tween = Begin().SetDelay(m_delay).SetEase(m_ease).SetRounds(m_rounds, m_isBackAndForth);
}

Tween TweenAnimation::Begin() {
    SceneObject& object = Object();
    const Vector3 to = m_to.As<Vector3>();
    if (m_of == TweenedValue::Scale) return BeginFrom(object.LocalScale(), Tween::Scale(object, to, m_duration));
    if (m_of == TweenedValue::Rotation)
        return BeginFrom(object.LocalEuler(), Tween::LocalEuler(object, to, m_duration));
    if (m_of == TweenedValue::Position) {
        if (Rectangle* rectangle = object.GetRectangle())
            return BeginFrom(rectangle->AnchoredPosition(), Tween::AnchoredPosition(*rectangle, XY(to), m_duration));
        return BeginFrom(object.LocalPosition(), Tween::LocalPosition(object, to, m_duration));
    }
    if (CanvasGroup* group = m_of == TweenedValue::Alpha ? object.Get<CanvasGroup>() : nullptr)
        return BeginFrom(group->mAlpha, Tween::Alpha(*group, to.x, m_duration));
    Graphic* graphic = object.Get<Graphic>();
    if (!graphic) return {};
    if (m_of == TweenedValue::Alpha) return BeginFrom(graphic->GetColor().a, Tween::Alpha(*graphic, to.x, m_duration));
    return BeginFrom(graphic->GetColor(), Tween::ColorOf(*graphic, m_to.As<Color>(), m_duration));
}

Tween TweenAnimation::BeginFrom(const TweenValue& present, const Tween& tween) {
    // Set by the first play and then kept: if a scale from 1 to 1.1 is killed at 1.05, the next
    // play still starts at 1.
    if (!m_from) m_from = present;
    return tween.SetStart(*m_from);
}

}  // namespace VoEngine
