/*
 * Adds a glow to the camera's picture and offers a panel to tune it. OnEnable makes the material
 * and resets the shader keywords, and must have succeeded before OnImage or the panel use the
 * material. OnImage reads the settings anew for each picture, so what the sliders change shows in
 * the next one. The keywords belong to the graphics as a whole, not to this object, which is why
 * they are set and cleared with care.
 */
#include "view/camera/bloom.h"

#include <algorithm>
#include <array>
#include <chrono>
#include <string_view>

#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/engine.h"
#include "engine/render/graphics.h"
#include "engine/ui/overlay/overlay.h"

namespace VoView {

namespace {

// Each step halves both sides, so 6 leaves 1/64 of the width and of the height.
constexpr int32_t mostDownsampling = 6;
// In the order of SAMPLevel, whose values index it. The names serve both as shader keywords and as
// labels of the panel.
constexpr std::array<std::string_view, 4> sampleLevelNames{"None", "Three", "Five", "SEVEN"};

void SetSampleKeyword(SAMPLevel level, bool isOn) {
    TheGraphics().mKeywords.Set(sampleLevelNames.at(static_cast<size_t>(level)), isOn);
}

// The label names what a click will do. The state is read from the keywords each time, so the
// button is right even if other code has changed them.
void ShowKeywordButton(Overlay& overlay, const Rect& place, ShaderName keyword, std::string_view switchOff,
                       std::string_view switchOn) {
    ShaderKeywords& keywords = TheGraphics().mKeywords;
    const bool isOn = keywords.Has(keyword);
    if (overlay.Button(place, isOn ? switchOff : switchOn)) keywords.Set(keyword, !isOn);
}

}  // namespace

void ImageEffect_MoblieBloom::Declare(Settings& settings) {
    settings.Add("BloomShader", BloomShader);
    settings.Add("LowBloomShader", LowBloomShader);
    settings.Add("colorMix", colorMix);
    settings.Add("threshold", threshold);
    settings.Add("intensity", intensity);
    settings.Add("BlurSize", BlurSize);
    settings.Add("downsampling", downsampling, Within{0, mostDownsampling});
    settings.Add("enableGUI", enableGUI);
}

void ImageEffect_MoblieBloom::OnEnable() {
    // Shaders that the settings have given are kept, and the search by name fills in just the
    // missing ones.
    if (!BloomShader) BloomShader = Engine::Instance().FindAsset<Shader>("Shaders/Bloom");
    if (!LowBloomShader) LowBloomShader = Engine::Instance().FindAsset<Shader>("Shaders/LowBloom");
    // Without support it turns itself off before a material is made or a keyword touched.
    if (!IsSupported()) return SetEnabled(false);
    // The new material starts with BloomShader, so enabling again drops a low shader that was
    // chosen in the panel.
    BloomMaterial = std::make_unique<Material>(BloomShader);
    TheGraphics().mKeywords.Set("HightSampling", true);
    TheGraphics().mKeywords.Set("BloomView", false);
    // The last level is switched off too, or it would stay on beside the next one that is chosen.
    SetSampleKeyword(m_Samp, false);
    m_Samp = SAMPLevel::None;
    SetSampleKeyword(m_Samp, false);
}

bool ImageEffect_MoblieBloom::IsSupported() const {
    Graphics& graphics = TheGraphics();
    return BloomShader && LowBloomShader && graphics.Supports(*BloomShader) && graphics.Supports(*LowBloomShader);
}

// ---- The picture

void ImageEffect_MoblieBloom::OnImage(const Texture& source, Texture& destination) {
    const auto start = std::chrono::steady_clock::now();
    // Either value at exactly 0 turns the glow off, and the frame is copied so that the
    // destination is still filled.
    if (threshold == 0 || intensity == 0)
        TheGraphics().Copy(source, destination);
    else
        RunPasses(source, destination);
    // The cast cuts to whole milliseconds, so 0.9 is shown as 0.
    const auto taken = std::chrono::duration_cast<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
    const Camera* camera = Camera::Main();
    userTime = Format("Bloom耗时:{0}MS,HDR:{1}", taken.count(), camera && camera->mAllowsHdr ? "True" : "False");
}

// The shader's last pass adds the glow to the frame. Each of the others draws a small picture from the one before.
void ImageEffect_MoblieBloom::RunPasses(const Texture& source, Texture& destination) {
    Graphics& graphics = TheGraphics();
    BloomMaterial->SetColor("_ColorMix", colorMix);
    BloomMaterial->SetVector("_Parameter", {BlurSize, 0, intensity, threshold});
    // A frame of 1920 x 1080 with downsampling 2 gives 480 x 270. The floor of 1 matters for tiny
    // frames: 40 >> 6 is 0, which is no valid size for a picture.
    const TargetForm small{.width = std::max(source.Width() >> downsampling, 1),
                           .height = std::max(source.Height() >> downsampling, 1),
                           .format = graphics.Supports(PixelFormat::RGB565) ? PixelFormat::RGB565 : PixelFormat::RGBA8};
    // The low shader draws one small picture in pass 0 and combines in pass 1. The normal one
    // draws three in passes 0 to 2 and combines in pass 3.
    const int lastPass = useLowShader() ? 1 : 3;
    std::shared_ptr<Texture> glow;
    for (int pass = 0; pass < lastPass; ++pass) {
        // A pass can't read the picture it is drawing, so each gets a new target. Assigning it to
        // glow then gives up the one before, so the loop holds two at most.
        const std::shared_ptr<Texture> next = graphics.Temporary(small);
        // The first pass reads the full frame, so it is the one that shrinks it.
        graphics.RunPass(glow ? *glow : source, *next, *BloomMaterial, pass);
        glow = next;
    }
    BloomMaterial->SetTexture("_Bloom", glow);
    graphics.RunPass(source, destination, *BloomMaterial, lastPass);
    BloomMaterial->SetTexture("_Bloom", nullptr);  // lets it go back to the pool
}

// ---- The panel

void ImageEffect_MoblieBloom::OnOverlay(Overlay& overlay) {
    if (!enableGUI) return;
    ShowSliders(overlay);
    overlay.Label({{10, 210}, {100, 300}}, userTime);
    // The switches come before the sample levels because a click may change the shader, which
    // decides whether the levels are shown at all.
    ShowSwitches(overlay);
    if (!useLowShader()) ShowSampleLevels(overlay);
}

void ImageEffect_MoblieBloom::ShowSliders(Overlay& overlay) {
    // The value goes in by reference and is written back at once, so the label beside the slider
    // already shows the new one.
    const auto slide = [&overlay](float top, float& value, float least, float most) {
        value = overlay.Slider({{10, top}, {400, 30}}, value, least, most);
        overlay.Label({{410, top - 5}, {70, 30}}, Format("{0}", value));
    };
    slide(15, threshold, 0, 1.5f);
    slide(75, intensity, 0, 20);
    slide(135, BlurSize, 0.1f, 2);
    // The cast drops the fraction, so a slider at 2.9 gives 2. The range matches the one in
    // Declare and keeps the shift in RunPasses from being negative.
    downsampling = static_cast<int32_t>(
        overlay.Slider({{10, 195}, {400, 30}}, static_cast<float>(downsampling), 0, mostDownsampling));
    overlay.Label({{410, 195}, {70, 30}}, std::to_string(downsampling));
}

void ImageEffect_MoblieBloom::ShowSwitches(Overlay& overlay) {
    constexpr Vector2 size{150, 50};
    ShowKeywordButton(overlay, {{10, 260}, size}, "BloomView", "关闭Bloom视图", "启用Bloom视图");
    if (Camera* camera = Camera::Main())
        if (overlay.Button({{170, 260}, size}, camera->mAllowsHdr ? "关闭HDR" : "启用HDR"))
            camera->mAllowsHdr = !camera->mAllowsHdr;
    ShowKeywordButton(overlay, {{10, 310}, size}, "HightSampling", "关闭像素扩散", "启用像素扩散");
    // Both shaders share one material, so the swap leaves the material object in place, and
    // RunPasses picks its number of passes by the shader in use.
    if (overlay.Button({{170, 310}, size}, useLowShader() ? "使用Normalshader" : "使用Lowshader"))
        BloomMaterial->mShader = useLowShader() ? BloomShader : LowBloomShader;
}

void ImageEffect_MoblieBloom::ShowSampleLevels(Overlay& overlay) {
    const int chosen = overlay.Choice({{10, 360}, {400, 50}}, static_cast<int>(m_Samp), sampleLevelNames, 4);
    // Without a new choice the keywords are left alone. So None, which is selected after OnEnable
    // with its keyword off, stays off until another level has been chosen in between.
    if (chosen == static_cast<int>(m_Samp)) return;
    // m_Samp is the one record of which level is on, so the old keyword has to go off before it is
    // overwritten.
    SetSampleKeyword(m_Samp, false);
    m_Samp = static_cast<SAMPLevel>(chosen);
    SetSampleKeyword(m_Samp, true);
}

}  // namespace VoView
