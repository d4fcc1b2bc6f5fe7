/*
 * Lets a loaded controller move the scene camera below a temporary parent. Start subscribes to the
 * high point and loads the controller, Play hangs the camera below the parent and starts the move,
 * and End takes both down again.
 */
#include "view/camera/show_rig.h"

#include <utility>

#include "base/log.h"
#include "engine/scene/scene.h"
#include "scheme/manager.h"

namespace VoView {

const VoScheme::SScpHeroMVPInfo* RequireShowRow(uint32_t nID) {
    const auto* row = VoScheme::Scp<VoScheme::SchemeHeroMVPInfo>().Get(nID);
    if (!row) TRACE::LogError("CameraMVP::OnStart 没有找到对应的MVP信息配置，物品ID为{0}", nID);
    return row;
}

void ShowRig::Init(Camera& camera) {
    End(Keep::World);
    m_Camera = camera;
}

void ShowRig::Start(uint32_t nCameraResID, std::function<void()> onLoaded, std::function<void()> onHighPoint) {
    // A show that still runs must free the camera before its callback and resource are replaced.
    End(Keep::World);
    m_onHighPoint = std::move(onHighPoint);
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Camera, VoEventType::CameraMVPDone);
    m_CameraObj.Load(nCameraResID, [this, onLoaded = std::move(onLoaded)](const auto&) {
        // The camera may have gone while the move was loading, and Play uses it without a check.
        if (m_Camera) onLoaded();
    });
}

void ShowRig::Play(const Vector3& position, float angle) {
    // End does not restore this value; CameraPreviewMVP keeps the earlier one in m_LastFOV.
    m_Camera->mLens.fieldOfView = 32;
    m_CameraParent = TheScene().Create("MVPCameraParent");
    m_CameraParent->KeepAcrossScenes();  // or a change of scene would take the only camera with it
    m_CameraParent->SetPosition(position);
    m_CameraParent->SetEuler({0, angle, 0});
    m_Camera->Object().SetParent(m_CameraParent.Get(), Keep::Local);

    m_Animation = m_Camera->Object().GetOrAdd<Animator>();
    m_Animation->SetController(m_CameraObj.Get());
    m_Animation->SetEnabled(true);
    m_Animation->mSpeed = 1;
    m_Animation->Play("MVP");
}

bool ShowRig::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    // The event can come before Play has made the animator; onHighPoint is called even then.
    if (m_Animation) m_Animation->mSpeed = slowSpeed;
    m_onHighPoint();
    return true;
}

void ShowRig::End(Keep keep) {
    m_subscriptions.Clear();
    m_CameraObj.Release(/*bRelease=*/true);
    if (m_Animation) m_Animation->DestroyNow();
    // No parent exists if the show ended before Play, and then the camera has nothing to be freed
    // from.
    if (!m_CameraParent) return;
    // The camera must leave before the parent is destroyed, or it would go with it. If something
    // else has taken it over, it is left there.
    if (m_Camera && m_Camera->Object().Parent() == m_CameraParent.Get()) {
        m_Camera->Object().SetParent(nullptr, keep);
        m_Camera->Object().KeepAcrossScenes();
    }
    m_CameraParent->Destroy();
}

}  // namespace VoView
