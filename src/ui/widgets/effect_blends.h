#pragma once

#include <optional>

#include "engine/render/mesh_renderer.h"

namespace VoUI {

using namespace VoEngine;

// The base of what takes a value of an effect evenly from one number to another, once, and then leaves it alone.
// Settings: From, To, Duration (in seconds).
class EffectBlend : public Component {
public:
    void Declare(Settings& settings) override;

protected:
    std::optional<float> Advance();  // this frame's value; nothing once the time is over

    float From = 0;

private:
    float To = 0;
    float Duration = 0;
    float m_fPassTime = 0;
};

// Blends the alpha of "_TintColor" in the own material of its object's MeshRenderer.
class KyFXFadeMono final : public EffectBlend {
    void OnWake() override;
    void OnFrame() override;

    Handle<MeshRenderer> mRenderer;
};

// Blends its object's scale, the same on all axes.
class KyFXScaleMono final : public EffectBlend {
    void OnWake() override;
    void OnFrame() override;
};

}  // namespace VoUI
