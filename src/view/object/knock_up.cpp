/*
 * Moves a thrown object frame by frame: it slows to a standstill, then falls faster until it
 * reaches its starting height.
 */
#include "view/object/knock_up.h"

#include <algorithm>

namespace VoView {

void YFlyMono::Init(float speed, float g) {
    m_fSpeedStart = std::max(speed, 0.0f);
    m_G = g;
    m_bMoveUp = true;
}

void YFlyMono::OnFrame() {
    const float before = m_fSpeedStart;
    const float change = m_G * FrameTime::deltaTime;
    m_fSpeedStart = m_bMoveUp ? std::max(before - change, 0.0f) : before + change;
    Vector3 position = Object().Position();
    // Slowing from 5 to 3 with a g of 10 lifts it by (25 - 9) / 20 = 0.8; falling makes this
    // negative.
    if (m_G > 0) position.y += (before * before - m_fSpeedStart * m_fSpeedStart) / (2 * m_G);
    if (m_G <= 0 || (!m_bMoveUp && position.y <= m_CurY)) {
        position.y = m_CurY;
        Destroy();
    }
    Object().SetPosition(position);
    if (m_fSpeedStart == 0) m_bMoveUp = false;
}

}  // namespace VoView
