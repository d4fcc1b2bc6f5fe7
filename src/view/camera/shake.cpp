/*
 * Runs the clock of a shake and picks its random offsets. OnShake enables the component, OnFrame
 * picks a new offset after each interval, and OnReset clears the offset and disables the component
 * when the time is up.
 */
#include "view/camera/shake.h"

#include "engine/assets/settings.h"

namespace VoView {

void KyCameraShake::Declare(Settings& settings) {
    settings.Add("shakeAmount", shakeAmount);
    settings.Add("shakeTime", shakeTime);
    settings.Add("shakeInterval", shakeInterval);
}

void KyCameraShake::OnShake(float fShakeAmount, float fShakeTime, float fShakeInterval) {
    shakeAmount = fShakeAmount;
    shakeTime = fShakeTime;
    shakeInterval = fShakeInterval;
    m_curShakeTime = 0;
    RandomPos();
    SetEnabled(true);
}

void KyCameraShake::OnFrame() {
    m_curShakeTime += FrameTime::deltaTime;
    if (m_curShakeTime >= shakeTime) return OnReset();
    m_curShakeInterval += FrameTime::deltaTime;
    if (m_curShakeInterval < shakeInterval) return;
    // The surplus is dropped, so a long frame makes one jump, not several.
    m_curShakeInterval = 0;
    RandomPos();
}

void KyCameraShake::OnReset() {
    ShakeOffset = {};
    m_curShakeTime = m_curShakeInterval = 0;
    SetEnabled(false);
}

void KyCameraShake::RandomPos() {
    const float across = Chance::Between(-1, 1);
    const float upward = Chance::Between(-1, 1);
    // With a shakeAmount of 6 and across at 0.5, the offset is 0.5 × 0.06 = 0.03 units to the
    // right.
    ShakeOffset = (Object().Right() * across + Object().Up() * upward) * (shakeDelta * shakeAmount);
}

}  // namespace VoView
