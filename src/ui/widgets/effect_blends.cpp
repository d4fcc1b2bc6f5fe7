/*
 * Runs a timed blend and applies it each frame: Advance keeps the clock and yields the value, and
 * the two components write it to a tint's alpha or to the scale.
 */
#include "ui/widgets/effect_blends.h"

#include "engine/assets/settings.h"

namespace VoUI {

void EffectBlend::Declare(Settings& settings) {
    settings.Add("From", From);
    settings.Add("To", To);
    settings.Add("Duration", Duration);
}

std::optional<float> EffectBlend::Advance() {
    if (m_fPassTime > Duration) return std::nullopt;
    m_fPassTime += FrameTime::deltaTime;
    // From 0 to 2 in 0.5 seconds gives 1 after 0.25. A Duration of 0 gives To at once, without
    // dividing by it.
    return m_fPassTime >= Duration ? To : Lerp(From, To, m_fPassTime / Duration);
}

void KyFXFadeMono::OnWake() {
    mRenderer = Object().Get<MeshRenderer>();
}

void KyFXFadeMono::OnFrame() {
    const std::optional<float> alpha = mRenderer ? Advance() : std::nullopt;
    if (!alpha) return;
    Material* material = mRenderer->OwnMaterial().get();
    if (material && material->HasProperty("_TintColor"))
        material->SetColor("_TintColor", material->GetColor("_TintColor").WithAlpha(*alpha));
}

// Sets the starting scale now, so that the object isn't seen at its own size before the first
// frame's value.
void KyFXScaleMono::OnWake() {
    Object().SetLocalScale({From, From, From});
}

void KyFXScaleMono::OnFrame() {
    if (const std::optional<float> scale = Advance()) Object().SetLocalScale({*scale, *scale, *scale});
}

}  // namespace VoUI
