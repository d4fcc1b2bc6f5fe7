#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "engine/render/drawable.h"
#include "engine/ui/canvas/canvas.h"

// What lets particle effects and canvases of their own lie inside a screen: in the right order, and cut at a frame.

namespace VoUI {

using namespace VoEngine;

// Moves the sorting orders of the renderers on and below its object by a depth, counted from those of its first call.
// When it wakes it scales the particles by how the screen's aspect compares to Width : Heigth, at most by the scale
// factor of the CanvasScaler above it. Settings: Width, Heigth.
class KyUIParticleDepthMono final : public Component {
public:
    void UpdateDepth(int32_t nDepth);

    void Declare(Settings& settings) override;

private:
    void OnWake() override;

    float Width = 16;
    float Heigth = 9;
    std::optional<std::vector<std::pair<Handle<Renderer>, int32_t>>> m_Renderers;
};

// Does the same for a whole screen: for the canvases below its object, and through each KyUIParticleDepthMono.
class KyUIDepthMono final : public Component {
public:
    void UpdateDepth(int32_t nDepth);

private:
    void GetParticles();

    bool m_hasCollected = false;
    std::vector<std::pair<Handle<Canvas>, int32_t>> m_Canvas;
    std::vector<Handle<KyUIParticleDepthMono>> m_Particles;
};

// The next three tell the active renderers on and below their object where a frame lies in the world, once, when they
// start. A material with the keyword CLIPPED then shows nothing outside it.

// Sets "_MinX", "_MinY", "_MaxX" and "_MaxY" of the shared materials. Setting: ScrollViewRec.
class MyMask final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnStart() override;

    Handle<Rectangle> ScrollViewRec;
};

// Sets "_Area" of the shared materials. Its right and top lose their signs. Setting: mask.
class ParticleMask final : public Component {
public:
    static void Clip(SceneObject& effect, const Rectangle& frame);

    void Declare(Settings& settings) override;

private:
    void OnStart() override { Clip(Object(), mask->GetRectangle()); }

    Handle<RectMask> mask;
};

// Sets "_Area" of each renderer's own material, around the frame's pivot. Settings: m_rectTrans, m_canvas.
class EffectClip final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnStart() override;

    Handle<Rectangle> m_rectTrans;
    Handle<SceneObject> m_canvas;
};

// Sizes a background of 4 : 3 to be a little wider than the screens' reference width.
class KyImageBGFitter final : public Component {
    void OnWake() override;
};

}  // namespace VoUI
