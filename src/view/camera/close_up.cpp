/*
 * Brings the camera to a fixed offset from a hero and keeps it there while he moves. Init works
 * out the offset, and Update spends nRunTime on the way in and then fKeepTime on holding, both
 * counted by m_Timer.
 */
#include "view/camera/close_up.h"

#include "base/log.h"
#include "scheme/manager.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

bool CameraCloseUp::Init(Camera& camera, uint32_t closeUpID, uint32_t closeUpRoleID, KyCameraShake* shake) {
    if (m_CurStatus != CloseUpStatus::None) return true;
    const SScpSkillCloseUp* row = Scp<SchemeSkillCloseUp>().Get(closeUpID);
    if (!row || !VoSceneView::Instance().GetBase(closeUpRoleID)) {
        TRACE::LogError("CameraCloseUp::Init there is no {0}, id={1}", row ? "view" : "row",
                        row ? closeUpRoleID : closeUpID);
        return true;
    }
    m_MainCamera = camera.Object();
    m_Shake = shake;
    m_ScpSkillCloseUp = *row;
    m_nProtagonistID = closeUpRoleID;
    // Backward along the view, so the hero ends up in the middle of the picture. Looking along (0,
    // -0.6, 0.8) with fFocusDis 10, the camera goes 6 above him and 8 behind.
    m_FollowOffset = -m_MainCamera->Forward() * row->fFocusDis;
    m_CurStatus = CloseUpStatus::Run;
    return true;
}

bool CameraCloseUp::Update() {
    const ObjViewComBase* hero = VoSceneView::Instance().GetBase(m_nProtagonistID);
    if (m_CurStatus == CloseUpStatus::None || !hero || !m_MainCamera) return false;
    const Vector3 place = hero->mPosition() + m_FollowOffset;
    m_Timer += FrameTime::deltaTime;
    if (m_CurStatus == CloseUpStatus::Run) {
        MoveIn(place);
    } else {
        m_MainCamera->SetPosition(place);
        if (m_Timer >= m_ScpSkillCloseUp.fKeepTime) return false;
    }
    if (m_Shake) m_MainCamera->SetPosition(m_MainCamera->Position() + m_Shake->ShakeOffset);
    return true;
}

// Each frame covers its share of the way that is left, so the camera arrives in time even if the hero moves.
void CameraCloseUp::MoveIn(const Vector3& place) {
    // With nRunTime 1 and frames of 0.1, the first frame has 0.9 left and covers a ninth of the
    // way, the next an eighth, and so on. The last one takes the whole rest, which also avoids
    // dividing by zero.
    const float timeLeft = m_ScpSkillCloseUp.nRunTime - m_Timer;
    const bool arrives = timeLeft <= FrameTime::deltaTime;
    m_MainCamera->SetPosition(Lerp(m_MainCamera->Position(), place, arrives ? 1 : FrameTime::deltaTime / timeLeft));
    if (!arrives) return;
    m_CurStatus = CloseUpStatus::Keep;
    m_Timer = 0;
}

}  // namespace VoView
