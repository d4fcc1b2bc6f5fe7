/*
 * Fits particle effects, nested canvases and a background to a screen. The depth components
 * remember sorting orders on their first UpdateDepth and write base plus depth from then on;
 * KyUIDepthMono hands its depth to each KyUIParticleDepthMono it found. The mask components write
 * a frame's place into materials once, at the start, so a frame that moves later is not followed.
 */
#include "ui/pictures/effects_on_screens.h"

#include "engine/assets/settings.h"
#include "engine/effects/particles.h"
#include "engine/render/graphics.h"
#include "ui/widgets/screen_fitting.h"

namespace VoUI {

void KyUIParticleDepthMono::Declare(Settings& settings) {
    // OnWake divides by Heigth and then by Width / Heigth, so neither may be 0.
    settings.Add("Width", Width, Within{0.001, 1e6});
    settings.Add("Heigth", Heigth, Within{0.001, 1e6});
}

void KyUIParticleDepthMono::OnWake() {
    const Vector2 screen = TheGraphics().ScreenSize();
    // On a screen of 2048 x 1536 with 16 : 9 set, this is 1.333 / 1.778 = 0.75, so the particles
    // shrink to three quarters, or further if the scale factor is smaller still.
    float ratio = screen.x / screen.y / (Width / Heigth);
    if (const auto* scaler = Object().GetAbove<CanvasScaler>()) ratio = std::min(ratio, scaler->mScaleFactor);
    Object().Walk(Inactive::Include, [ratio](SceneObject& object) {
        if (object.Get<Particles>()) object.SetLocalScale(object.LocalScale() * ratio);
    });
}

void KyUIParticleDepthMono::UpdateDepth(int32_t nDepth) {
    // The orders are read just once, since after the first call they already contain a depth. With
    // a base of 3, depths of 100 and then 200 give 103 and 203. Renderers added later are not
    // moved.
    if (!m_Renderers) {
        m_Renderers.emplace();
        for (Renderer* renderer : Object().GetAllBelow<Renderer>(Inactive::Include))
            m_Renderers->emplace_back(renderer, renderer->mSortingOrder);
    }
    for (const auto& [renderer, baseDepth] : *m_Renderers)
        if (renderer) renderer->mSortingOrder = nDepth + baseDepth;
}

void KyUIDepthMono::GetParticles() {
    for (auto* particles : Object().GetAllBelow<KyUIParticleDepthMono>(Inactive::Include))
        m_Particles.emplace_back(particles);
    for (Canvas* canvas : Object().GetAllBelow<Canvas>(Inactive::Include))
        if (&canvas->Object() != &Object()) m_Canvas.emplace_back(canvas, canvas->mSortingOrder);
}

void KyUIDepthMono::UpdateDepth(int32_t nDepth) {
    if (!std::exchange(m_hasCollected, true)) GetParticles();
    for (const auto& particles : m_Particles)
        if (particles) particles->UpdateDepth(nDepth);
    for (const auto& [canvas, baseDepth] : m_Canvas)
        if (canvas) canvas->mSortingOrder = nDepth + baseDepth;
}

void MyMask::Declare(Settings& settings) {
    settings.Add("ScrollViewRec", ScrollViewRec);
    settings.Require("ScrollViewRec");
}

void MyMask::OnStart() {
    const auto [bottomLeft, topLeft, topRight, bottomRight] = ScrollViewRec->WorldCorners();
    for (const Renderer* renderer : Object().GetAllBelow<Renderer>()) {
        // The material is shared, so whatever else uses it gets the same edges.
        const auto& material = renderer->SharedMaterial();
        if (!material) continue;
        material->SetFloat("_MinX", bottomLeft.x);
        material->SetFloat("_MinY", bottomLeft.y);
        material->SetFloat("_MaxX", topRight.x);
        material->SetFloat("_MaxY", topRight.y);
    }
}

void ParticleMask::Declare(Settings& settings) {
    settings.Add("mask", mask);
    settings.Require("mask");
}

void ParticleMask::Clip(SceneObject& effect, const Rectangle& frame) {
    const auto [bottomLeft, topLeft, topRight, bottomRight] = frame.WorldCorners();
    const Vector4 area{bottomLeft.x, bottomLeft.y, std::abs(topRight.x), std::abs(topRight.y)};
    for (const Renderer* renderer : effect.GetAllBelow<Renderer>())
        if (const auto& material = renderer->SharedMaterial()) material->SetVector("_Area", area);
}

void EffectClip::Declare(Settings& settings) {
    settings.Add("m_rectTrans", m_rectTrans);
    settings.Add("m_canvas", m_canvas);
    settings.Require("m_rectTrans");
    settings.Require("m_canvas");
}

void EffectClip::OnStart() {
    // The canvas scale turns the frame's size into world units: 400 x 200 at a scale of 0.01 gives
    // a half of (2, 1), and around a middle of (5, 3) the area is 3, 2, 7, 4.
    const Vector2 half = m_rectTrans->Size() * 0.5f * m_canvas->LocalScale().x;
    const Vector3 middle = m_rectTrans->Object().Position();
    const Vector4 area{middle.x - half.x, middle.y - half.y, middle.x + half.x, middle.y + half.y};
    for (Renderer* renderer : Object().GetAllBelow<Renderer>())
        if (const auto& material = renderer->OwnMaterial()) material->SetVector("_Area", area);
}

void KyImageBGFitter::OnWake() {
    Rectangle* rectangle = Object().GetRectangle();
    if (!rectangle || !UIWideScreenFit::Instance()) return;
    // A reference width of 1280 gives a size delta of 1290 x 967.5.
    const float width = UIWideScreenFit::Instance()->mSceneResolution.x + 10;
    rectangle->SetSizeDelta({width, width * 3 / 4});
}

}  // namespace VoUI
