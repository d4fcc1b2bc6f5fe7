/*
 * Moves two ratios between 0 and 1 by each frame's share of a set time, and derives scale,
 * position and alpha from them. The panel's ratio runs once from each DOAnimation. The button's
 * goes up on a press and down after the release, and Rest puts it back to 0 when the component is
 * enabled or disabled.
 */
#include "ui/widgets/animations.h"

#include "engine/assets/settings.h"

namespace VoUI {

namespace {

constexpr float contentDelay = 0.25f;  // as a share of a panel's animation

// How much of an animation of that length this frame covers. One without length is over at once.
float ShareOfFrame(float seconds) {
    return seconds > 0 ? FrameTime::deltaTime / seconds : 1;
}

}  // namespace

void UIPanelAnimation::OnWake() {
    if (contentNormalPos == Vector2{} && mContent) contentNormalPos = mContent->AnchoredPosition();
}

void UIPanelAnimation::DOAnimation() {
    m_AnimationRatio = 0;
    m_InAnimation = true;
    // The starting state is applied at once, so that the panel isn't seen unfolded before its
    // first frame.
    OnFrame();
}

CanvasGroup* UIPanelAnimation::contentGroup() {
    if (!m_ContentGroup && mContent) m_ContentGroup = mContent->Object().Get<CanvasGroup>();
    return m_ContentGroup.Get();
}

void UIPanelAnimation::OnFrame() {
    if (!m_InAnimation) return;
    // The ratio is drawn before it grows, so an overshoot is brought back to exactly 1 and drawn
    // once more before the animation stops.
    if (m_AnimationRatio > 1) {
        m_AnimationRatio = 1;
        m_InAnimation = false;
    }
    if (mPanel) mPanel->Object().SetLocalScale(Lerp(panelStartSize, {1, 1, 1}, m_AnimationRatio));
    // The content's own share is 0 up to a ratio of 0.25, 0.5 at 0.625 and 1 at 1. With
    // contentMoveDis at -100, half way means 50 to the right of home.
    const float share = Clamp01(m_AnimationRatio - contentDelay) / (1 - contentDelay);
    if (CanvasGroup* group = contentGroup()) group->mAlpha = share * contentTargetAlpha;
    if (mContent) mContent->SetAnchoredPosition(contentNormalPos - Vector2{contentMoveDis * (1 - share), 0});
    m_AnimationRatio += ShareOfFrame(animationTime);
}

void UIPanelAnimation::Declare(Settings& settings) {
    settings.Add("animationTime", animationTime);
    settings.Add("mPanel", mPanel);
    settings.Add("mContent", mContent);
    settings.Add("contentMoveDis", contentMoveDis);
    settings.Add("contentNormalPos", contentNormalPos);
    settings.Add("contentTargetAlpha", contentTargetAlpha);
}

void UIButtonAnimation::OnPointerDown(const PointerEvent& /*event*/) {
    downAnimation = true;
    upAnimation = false;
}

void UIButtonAnimation::OnFrame() {
    // Shrinking goes first: a release during it only sets upAnimation, which waits here until the
    // ratio is 1.
    if (downAnimation) {
        SetRatio(ratio + ShareOfFrame(downTime));
        downAnimation = ratio < 1;
    } else if (upAnimation) {
        SetRatio(ratio - ShareOfFrame(upTime));
        upAnimation = ratio > 0;
    }
}

void UIButtonAnimation::Rest() {
    SetRatio(0);
    downAnimation = upAnimation = false;
}

void UIButtonAnimation::SetRatio(float share) {
    ratio = Clamp01(share);
    const float size = Lerp(normalSize, targetSize, ratio);
    Object().SetLocalScale({size, size, size});
}

void UIButtonAnimation::Declare(Settings& settings) {
    settings.Add("normalSize", normalSize);
    settings.Add("targetSize", targetSize);
    settings.Add("downTime", downTime);
    settings.Add("upTime", upTime);
}

}  // namespace VoUI
