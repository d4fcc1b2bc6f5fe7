/*
 * Stages a displayed hero for a show and puts things back afterwards. Init checks and remembers
 * what will change, OnStart hands Play to the rig as a callback, and Play moves the hero, starts
 * his animation and borrows the scene's light. OnEnd undoes this, and m_isPrepared lets it do so
 * once for each successful Init.
 */
#include "view/camera/lobby_show.h"

#include <utility>

#include "base/log.h"
#include "engine/scene/scene.h"

namespace VoView {

bool CameraPreviewMVP::Init(Camera& camera, const std::shared_ptr<IDisplayedHero>& roleBox, uint32_t mvpInfoID,
                            const Vector3& basePos) {
    // Ends a show that is still prepared, so that the values saved below aren't those of its
    // changed scene. This happens even if Init then fails.
    OnEnd();
    const VoScheme::SScpHeroMVPInfo* show = RequireShowRow(mvpInfoID);
    if (!show) return false;
    if (!roleBox || !roleBox->Model() || !roleBox->Parent()) {
        TRACE::LogError("CameraPreviewMVP::Init there is no model to show");
        return false;
    }
    m_nMVPInfoID = mvpInfoID;
    m_nCameraResID = show->nCameraResID;
    m_RoleBox = roleBox;
    m_Model = roleBox->Model();
    m_parent = roleBox->Parent();
    m_ShowPos = basePos;
    m_PrePos = m_parent->Position();
    m_LastFOV = camera.mLens.fieldOfView;
    // A scale of 0.5 gives a local scale of 2. Only x is read, so the model is taken to be scaled
    // evenly.
    if (const float size = m_Model->Scale().x; size != 0) m_Model->SetLocalScale(Vector3{1, 1, 1} / size);
    m_rig.Init(camera);
    m_isPrepared = true;
    return true;
}

void CameraPreviewMVP::OnStart() {
    if (!m_isPrepared) return;
    const auto slowDown = [this] {
        // The hero is held weakly and may have gone by the time the rig calls. Both callbacks keep
        // `this`, so this object must not move or die while they can still run.
        if (const auto hero = m_RoleBox.lock()) hero->SetAnimationSpeed(ShowRig::slowSpeed);
    };
    const auto play = [this] { Play(); };
    m_rig.Start(m_nCameraResID, play, slowDown);
}

void CameraPreviewMVP::Play() {
    const auto hero = m_RoleBox.lock();
    if (!hero || !m_Model || !m_parent) return TRACE::LogError("CameraPreviewMVP::PlayAnimation the model has gone");
    m_parent->SetPosition(m_ShowPos);
    m_rig.Play(m_ShowPos, m_Model->Euler().y);
    hero->PlayerMVPAnimationWithID(m_nMVPInfoID, ESkinAnimType::MVP, /*autoIdle=*/false);
    // If the light were borrowed twice, its place on the camera would be saved as its original
    // one.
    if (!m_LightTransform) BorrowLight();
}

void CameraPreviewMVP::OnEnd() {
    if (!std::exchange(m_isPrepared, false)) return;
    if (Camera* camera = m_rig.GetCamera()) camera->mLens.fieldOfView = m_LastFOV;
    if (m_parent) m_parent->SetPosition(m_PrePos);
    // Sets a local scale of 1 and not a remembered one, so a model that had another before Init
    // doesn't get it back.
    if (m_Model) m_Model->SetLocalScale({1, 1, 1});
    if (const auto hero = std::exchange(m_RoleBox, {}).lock()) {
        hero->PlayAnimation("Idle", ESkinAnimType::Idle, /*autoIdle=*/true);
        hero->SetAnimationSpeed(1);
    }
    m_rig.End(Keep::Local);
    ReturnLight();
}

void CameraPreviewMVP::BorrowLight() {
    m_LightParent = TheScene().Find("Scene");
    m_LightTransform = m_LightParent ? m_LightParent->Find("Light") : nullptr;
    if (!m_LightTransform) return TRACE::LogWarning("CameraPreviewMVP::PlayAnimation 没有找到Scene/Light");
    // Read before SetParent, since these values are relative to the parent. Zeroed afterwards, the
    // light sits at the camera and shines the way it looks.
    m_LightPosition = m_LightTransform->LocalPosition();
    m_LightRotate = m_LightTransform->LocalRotation();
    m_LightTransform->SetParent(&m_rig.GetCamera()->Object(), Keep::Local);
    m_LightTransform->SetLocalPosition({});
    m_LightTransform->SetLocalRotation({});
}

// A light whose scene has been replaced meanwhile goes too, or it would stay on the camera for good.
void CameraPreviewMVP::ReturnLight() {
    const Handle<SceneObject> light = std::exchange(m_LightTransform, nullptr);
    if (!light) return;
    if (!m_LightParent) return light->Destroy();
    // The parent comes first, because the saved position and rotation are relative to it.
    light->SetParent(m_LightParent.Get(), Keep::Local);
    light->SetLocalPosition(m_LightPosition);
    light->SetLocalRotation(m_LightRotate);
}

}  // namespace VoView
