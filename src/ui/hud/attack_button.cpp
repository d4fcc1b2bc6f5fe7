/*
 * Times a press from frame to frame and tells the script of its start, its long phase and its end.
 * m_time holds a value only while a press is under way, so the handlers also use it to ask whether
 * there is one. The frame step turns the press long, and the release picks its animation from
 * that.
 */
#include "ui/hud/attack_button.h"

namespace VoUI {

KyAttackScrollCircle& KyAttackScrollCircle::Get(SceneObject& obj, bool bScale) {
    if (auto* button = obj.Get<KyAttackScrollCircle>()) return *button;
    auto& button = obj.Add<KyAttackScrollCircle>();
    button.m_bScale = bScale;
    return button;
}

bool KyAttackScrollCircle::IsAllowed() const {
    const ScrollDragEvent check = activeDetection;
    return !check || check({}, false, 0);
}

void KyAttackScrollCircle::OnPointerDown(const PointerEvent& /*event*/) {
    if (!IsAllowed()) return;
    m_time = FrameTime::realtimeSinceStartup;
    TellScript(OnTouchBegin, m_isLongPress);
    if (m_bScale && m_time) m_scale.Shrink();  // unless the script has hidden the button
}

void KyAttackScrollCircle::OnFrame() {
    constexpr double shortSeconds = 0.175;
    if (!m_isLongPress) {
        // The frame that turns the press long returns at once, so the first OnTouching comes a
        // full TouchInterval later, about 0.375 seconds after the press.
        m_isLongPress = m_time && FrameTime::realtimeSinceStartup - *m_time > shortSeconds;
        return;
    }
    m_interval += FrameTime::deltaTime;
    if (m_interval < TouchInterval) return;
    m_interval = 0;
    TellScript(OnTouching, true);
}

void KyAttackScrollCircle::OnPointerUp(const PointerEvent& /*event*/) {
    if (IsAllowed() && m_time) {
        TellScript(OnTouchEnd, m_isLongPress);
        if (m_bScale && m_isLongPress) m_scale.Restore();
        if (m_bScale && !m_isLongPress) m_scale.ShrinkAndRestore();
    }
    // Runs even if the release may not be reported, or the frame step would go on counting that
    // press.
    ForgetPress();
}

void KyAttackScrollCircle::OnDisable() {
    ForgetPress();
    if (m_bScale) m_scale.Restore();
}

void KyAttackScrollCircle::ForgetPress() {
    m_isLongPress = false;
    m_time.reset();
    m_interval = 0;
}

}  // namespace VoUI
