#pragma once

#include "engine/ui/canvas/canvas.h"

// Screens are laid out for 2048 by 1152 canvas units. These components fit them to a screen of another shape.
namespace VoUI {

using namespace VoEngine;

// Keeps `panel` over the middle of a screen that is wider than m_fScreenResolution, and over all of any other.
// Settings: canvas, panel.
class SetCanvasBounds final : public Component {
public:
    static constexpr float m_fScreenResolution = 1.93f;  // width by height

    static Rect GetSafeArea();  // in pixels
    void ApplySafeArea(const Rect& area);

    void Declare(Settings& settings) override;

    Handle<SceneObject> canvas;  // not read
    Handle<Rectangle> panel;

private:
    void OnFrame() override;

    Rect lastSafeArea;
};

// On a screen that is wider than 16:9, widens the reference of its object's CanvasScaler so that the canvas is still
// 1152 units high. It does so once, when it wakes.
class UIWideScreenFit final : public Component {
public:
    static UIWideScreenFit* Instance() { return s_instance.Get(); }  // the last one that woke, or null

    void ApplySafeArea(const Rect& unused);

    Vector2 mSceneResolution;  // the reference that is in use

private:
    static inline Handle<UIWideScreenFit> s_instance;

    void OnWake() override;
};

// ResetPos pushes its object back into the nearest CanvasScaler's rectangle above it. An edge that stuck out ends up
// `offset` inside; one that didn't is left alone. Settings: offset, uiRoot (for where there is no scaler).
class UIRestrictScreen final : public UIComponent {
public:
    void Init();
    void ResetPos();

    void Declare(Settings& settings) override;

    Vector2 offset;

private:
    Handle<Rectangle> uiRoot;
    bool m_bInit = false;
};

// At its start, puts its object as far in front of UIRoot as a 16:9 layout of that height is wide. Settings: UIRoot.
class UICameraFitter final : public Component {
public:
    void Declare(Settings& settings) override;

private:
    void OnStart() override;

    Handle<Rectangle> UIRoot;
};

}  // namespace VoUI
