/*
 * Draws full-screen covers from a small texture of one colour, driven by a shared progress value.
 * Advance moves the progress each frame and falls back to Hold at either end, and OnOverlay turns
 * it into opacity for the fade or into height for the bars. MakeTexture must run before the first
 * drawing.
 */
#include "ui/widgets/screen_covers.h"

#include "engine/assets/settings.h"
#include "engine/render/graphics.h"
#include "engine/ui/overlay/overlay.h"

namespace VoUI {

void ScreenCover::Declare(Settings& settings) {
    settings.Add("mixColor", mixColor);
    settings.Add("mSpeed", mSpeed);
}

void ScreenCover::MakeTexture() {
    // The colour is baked in, so a later change of mixColor shows only after another call.
    overlayTexture = std::make_shared<Texture>(Picture(10, 10, Pixel::Of(mixColor)));
}

bool ScreenCover::Advance() {
    if (mState == EState::Hold) return false;
    const bool isFadingIn = mState == EState::FadeIn;
    // At a speed of 4 and frames of 0.1 seconds, fading in goes 0.4, 0.8, 1.2. The last is cut to
    // 1, the state becomes Hold, and this one call returns true.
    progress += FrameTime::deltaTime * (isFadingIn ? mSpeed : -mSpeed);
    if (isFadingIn ? progress <= 1 : progress >= 0) return false;
    progress = isFadingIn ? 1 : 0;
    mState = EState::Hold;
    return true;
}

void KyFadeTransitionMono::OnShow(float speed, std::function<void()> callback) {
    mSpeed = speed;
    mFadeInCallback = std::move(callback);
    progress = 0;
    mState = EState::FadeIn;
    SetEnabled(true);
}

void KyFadeTransitionMono::OnHide(float speed, std::function<void()> callback) {
    mSpeed = speed;
    mFadeOutCallback = std::move(callback);
    progress = 1;
    mState = EState::FadeOut;
}

void KyFadeTransitionMono::OnFrame() {
    // Advance changes mState when a fade ends, so the direction has to be read before it.
    const bool isFadingIn = mState == EState::FadeIn;
    if (!Advance()) return;
    // The member is emptied before the call, so a callback that starts the next fade can store a
    // new one there.
    if (const auto callback = std::exchange(isFadingIn ? mFadeInCallback : mFadeOutCallback, nullptr)) callback();
    // The state is checked again because the callback may have started another fade, which needs
    // the component enabled.
    if (!isFadingIn && mState == EState::Hold) SetEnabled(false);
}

void KyFadeTransitionMono::OnOverlay(Overlay& overlay) {
    overlay.Stretch({{}, TheGraphics().ScreenSize()}, overlayTexture, {1, 1, 1, progress});
}

void KyBlackBorderMono::SetSpeedAdnPercent(float speed, float percent) {
    mSpeed = speed;
    mPercent = percent;
}

void KyBlackBorderMono::Declare(Settings& settings) {
    ScreenCover::Declare(settings);
    settings.Add("mPercent", mPercent);
}

void KyBlackBorderMono::OnStart() {
    MakeTexture();
    mState = EState::FadeIn;
}

void KyBlackBorderMono::OnOverlay(Overlay& overlay) {
    const Vector2 screen = TheGraphics().ScreenSize();
    // On a screen 1000 pixels high, with mPercent 0.15 and progress 0.5, each bar is 75 high and
    // the second starts at 925.
    const Vector2 bar{screen.x, screen.y * progress * mPercent};
    overlay.Stretch({{}, bar}, overlayTexture);
    overlay.Stretch({{0, screen.y - bar.y}, bar}, overlayTexture);
}

}  // namespace VoUI
