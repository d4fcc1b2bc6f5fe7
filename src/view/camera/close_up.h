#pragma once

#include <cstdint>

#include "engine/render/camera.h"
#include "scheme/play/roles.h"
#include "view/camera/shake.h"

namespace VoView {

// Moves the camera up to a hero who casts a skill, without turning it, and holds it there. A row of SkillCloseUp.csv
// says how near and for how long. The scripts call Init, then Update in each frame until it returns false, then End.
class CameraCloseUp {
public:
    // Changes nothing from one Init until End. A missing row or view is logged, and the camera stays idle.
    bool Init(Camera& camera, uint32_t closeUpID, uint32_t closeUpRoleID, KyCameraShake* shake);
    bool Update();
    void End() { *this = {}; }

private:
    enum class CloseUpStatus { None = 0, Run = 1, Keep = 2 };

    void MoveIn(const Vector3& place);

    Handle<SceneObject> m_MainCamera;
    Handle<KyCameraShake> m_Shake;
    VoScheme::SScpSkillCloseUp m_ScpSkillCloseUp;
    uint32_t m_nProtagonistID = 0;
    Vector3 m_FollowOffset;  // from the hero to the camera
    CloseUpStatus m_CurStatus = CloseUpStatus::None;
    float m_Timer = 0;  // seconds in this status
};

}  // namespace VoView
