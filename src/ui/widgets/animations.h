#pragma once

#include "engine/input/handlers.h"
#include "engine/ui/canvas/canvas.h"

// Times are seconds of scaled time.
namespace VoUI {

using namespace VoEngine;

// Opens a panel whenever it is enabled: mPanel unfolds from its middle, and after the first quarter mContent slides
// home by contentMoveDis and, if it has a CanvasGroup, fades in. Either may be left out.
// Settings: animationTime, mPanel, mContent, contentMoveDis, contentNormalPos, contentTargetAlpha.
class UIPanelAnimation final : public Component {
public:
    void DOAnimation();  // from the beginning
    CanvasGroup* contentGroup();

    void Declare(Settings& settings) override;

private:
    static constexpr Vector3 panelStartSize{1, 0, 1};

    void OnWake() override;
    void OnEnable() override { DOAnimation(); }
    void OnFrame() override;

    float animationTime = 0.4f;
    Handle<Rectangle> mPanel;
    Handle<Rectangle> mContent;
    float contentMoveDis = -100;
    Vector2 contentNormalPos;  // if it is 0: where the content is when this wakes
    float contentTargetAlpha = 1;

    float m_AnimationRatio = 0;
    Handle<CanvasGroup> m_ContentGroup;
    bool m_InAnimation = false;
};

// Shrinks its object while that is held. Even the shortest tap shrinks it fully before it grows back.
// Settings: normalSize, targetSize, downTime, upTime.
class UIButtonAnimation final : public Component, public IPressHandler {
public:
    void OnPointerDown(const PointerEvent& event) override;
    void OnPointerUp(const PointerEvent& /*event*/) override { upAnimation = true; }
    void Declare(Settings& settings) override;

private:
    void OnEnable() override { Rest(); }
    void OnDisable() override { Rest(); }
    void OnFrame() override;

    void Rest();
    void SetRatio(float share);

    float normalSize = 1;
    float targetSize = 0.9f;
    float downTime = 0.1f;
    float upTime = 0.1f;

    float ratio = 0;  // 1 while it is held
    bool downAnimation = false;
    bool upAnimation = false;
};

}  // namespace VoUI
