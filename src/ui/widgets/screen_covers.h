#pragma once

#include <functional>
#include <memory>

#include "engine/render/texture.h"
#include "engine/scene/component.h"

namespace VoUI {

using namespace VoEngine;

// The base of what covers the screen with a plain colour, above all scenes and canvases. Its progress runs between 0
// and 1, by mSpeed in a second of scaled time. Settings: mixColor, mSpeed.
class ScreenCover : public Component {
public:
    void Declare(Settings& settings) override;

protected:
    enum class EState { FadeIn = 0, Hold = 1, FadeOut = 2 };

    explicit ScreenCover(float speed) : mSpeed(speed) {}

    void MakeTexture();
    bool Advance();  // true in the frame in which the progress passes its end

    std::shared_ptr<Texture> overlayTexture;
    float progress = 0;
    EState mState = EState::Hold;
    Color mixColor{0, 0, 0, 1};
    float mSpeed;
};

// Fades the whole screen to its colour and back. Each callback runs once, when its fade has ended, and may begin the
// next. After fading out the component disables itself, and only OnShow enables it again.
class KyFadeTransitionMono final : public ScreenCover {
public:
    KyFadeTransitionMono() : ScreenCover(1) {}

    void OnShow(float speed, std::function<void()> callback);
    void OnHide(float speed, std::function<void()> callback);

private:
    void OnWake() override { MakeTexture(); }
    void OnFrame() override;
    void OnOverlay(Overlay& overlay) override;

    std::function<void()> mFadeInCallback;
    std::function<void()> mFadeOutCallback;
};

// Slides a bar in from the top and one from the bottom, as in a cinema. Each ends up mPercent of the screen high, and
// stays until the component is destroyed. Settings: those of ScreenCover, and mPercent.
class KyBlackBorderMono final : public ScreenCover {
public:
    KyBlackBorderMono() : ScreenCover(4) {}

    void SetSpeedAdnPercent(float speed, float percent);
    void Declare(Settings& settings) override;

private:
    void OnStart() override;
    void OnFrame() override { Advance(); }
    void OnOverlay(Overlay& overlay) override;

    float mPercent = 0.15f;
};

}  // namespace VoUI
