/*
 * Hangs a second camera under the main one on waking, stops it at an event and destroys its object
 * at the end. Without a texture, a "Main Camera" or a Camera on it, no copy is made and the later
 * steps find nothing to do.
 */
#include "view/camera/camera_copy.h"

#include "engine/assets/settings.h"
#include "engine/scene/scene.h"

namespace VoView {

void CameraLEDEMono::Declare(Settings& settings) {
    settings.Add("texture", texture);
    settings.Expect(!texture || texture->IsTarget(), "texture", "a texture that a camera can draw into");
}

void CameraLEDEMono::OnWake() {
    SceneObject* mainCamera = texture ? TheScene().Find("Main Camera") : nullptr;
    const Camera* original = mainCamera ? mainCamera->Get<Camera>() : nullptr;
    if (!original) return;
    m_Camera = TheScene().Create("CameraCopy", mainCamera).Add<Camera>();
    m_Camera->CopySettings(*original);
    // Set after CopySettings, so that the texture is the target that remains.
    m_Camera->mTarget = texture;
}

bool CameraLEDEMono::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    if (m_Camera) {
        m_Camera->SetEnabled(false);
        m_Camera->mTarget = nullptr;
    }
    return false;
}

void CameraLEDEMono::OnDestroy() {
    if (m_Camera) m_Camera->Object().Destroy();
}

}  // namespace VoView
