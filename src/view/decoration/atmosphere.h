#pragma once

#include <cstdint>

#include "engine/scene/object.h"
#include "view/decoration/shadows.h"

namespace VoView {

// Keeps the start scene's object "Atmosphere" across scenes, and switches and moves the shadows of its child "Shadow".
// The setters throw before Init, and for a pose that the ShadowProjector lacks.
class VoAtmosphere {
public:
    static VoAtmosphere& Instance();

    bool Init();  // false, with an error in the log, if the scene has no "Atmosphere/Shadow" with a ShadowProjector

    void SetShadowOpen(bool isOpen) { m_SP->Object().SetActive(isOpen); }
    void SetMainPosition(bool isMain) { SetPosition(isMain ? 1 : 0); }
    void SetPosition(int32_t pose) { m_SP->TakePose(pose); }
    void SetRealLightOpen(bool /*isOpen*/) {}  // scripts may set it, but lights cast no shadows of their own

private:
    Handle<ShadowProjector> m_SP;
};

}  // namespace VoView
