/*
 * Computes a linear slide that moves on with each Update.
 */
#include "media/audio/slider.h"

#include <algorithm>

#include "platform/frame_time.h"

namespace VoMedia {

void AudioSlider::Initial(float from, float to, float slideTime) {
    mbValid = slideTime > 0;
    if (!mbValid) return;
    m_fCurTime = 0;
    m_fSlideTime = slideTime;
    m_fFrom = from;
    mfTo = to;
}

float AudioSlider::Update() {
    // Tested before the step, so mbValid is still true in the call that reaches mfTo, and turns
    // false in the next one.
    if (m_fCurTime >= m_fSlideTime) mbValid = false;
    if (!mbValid) return mfTo;
    m_fCurTime += VoBase::FrameTime::deltaTime;
    return m_fFrom + (mfTo - m_fFrom) * std::min(1.0f, m_fCurTime / m_fSlideTime);
}

}  // namespace VoMedia
