#pragma once

#include "engine/scene/object.h"

namespace VoView {

using namespace VoEngine;

// Throws its object straight up, lets it fall back to the height at which it began, and then removes itself.
class YFlyMono final : public Component {
public:
    // In world units and seconds. In mid-air it rises anew. Without a positive g it lands at once.
    void Init(float speed, float g);

private:
    void OnStart() override { m_CurY = Object().Position().y; }
    void OnFrame() override;

    float m_fSpeedStart = 0;  // the present speed, up or down
    float m_G = 0;
    float m_CurY = 0;  // where it lands
    bool m_bMoveUp = false;
};

}  // namespace VoView
