#pragma once

#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

// On the scene camera's object. During a shake ShakeOffset jumps between random points in the plane of the picture, at
// most shakeAmount × shakeDelta world units to each side. It moves nothing itself: the follow and close-up cameras add
// the offset. It is enabled only during a shake.
//
// Settings, which OnShake overwrites: shakeAmount, and shakeTime and shakeInterval in seconds.
class KyCameraShake final : public Component {
public:
    static constexpr float shakeDelta = 0.01f;

    void OnShake(float fShakeAmount, float fShakeTime, float fShakeInterval);  // restarts the time of a running shake

    void Declare(Settings& settings) override;

    Vector3 ShakeOffset;

private:
    void OnWake() override { OnReset(); }
    void OnFrame() override;

    void OnReset();
    void RandomPos();

    float shakeAmount = 6;
    float shakeTime = 0.3f;
    float shakeInterval = 0.02f;
    float m_curShakeTime = 0;
    float m_curShakeInterval = 0;
};

}  // namespace VoView
