#pragma once

#include <cstdint>
#include <memory>
#include <string>

#include "engine/render/camera.h"

namespace VoView {

using namespace VoEngine;

enum class SAMPLevel { None = 0, Three = 1, Five = 2, SEVEN = 3 };  // each name is also a keyword of the shader

// On a camera: lets all that is brighter than `threshold` glow. The normal shader blurs the glow and the low one
// doesn't. A threshold above 1 needs a camera with hdr="true". The glow's picture is `downsampling` times halved. On a
// device that can't run both shaders it disables itself. With enableGUI it shows a panel for trying out its settings.
//
// Settings: BloomShader, LowBloomShader, colorMix, threshold, intensity, BlurSize, downsampling, enableGUI.
class ImageEffect_MoblieBloom final : public Component, public IImageEffect {
public:
    void OnImage(const Texture& source, Texture& destination) override;
    bool useLowShader() const { return BloomMaterial && BloomMaterial->mShader == LowBloomShader; }

    void Declare(Settings& settings) override;

    std::string userTime;  // what the last frame's passes took

private:
    void OnEnable() override;
    void OnDisable() override { BloomMaterial = nullptr; }
    void OnOverlay(Overlay& overlay) override;

    bool IsSupported() const;
    void RunPasses(const Texture& source, Texture& destination);
    void ShowSliders(Overlay& overlay);
    void ShowSwitches(Overlay& overlay);
    void ShowSampleLevels(Overlay& overlay);

    std::shared_ptr<Shader> BloomShader;
    std::shared_ptr<Shader> LowBloomShader;
    Color colorMix{1, 1, 1, 1};
    float threshold = 1.25f;
    float intensity = 0.75f;
    float BlurSize = 1;
    int32_t downsampling = 2;
    bool enableGUI = true;

    std::unique_ptr<Material> BloomMaterial;
    SAMPLevel m_Samp = SAMPLevel::None;
};

}  // namespace VoView
