/*
 * Keeps one stage with a camera and a box, and films the hero into a texture. Init builds the
 * parts below a common root and leaves it hidden; SetTextureParam places the camera, loads the
 * skin and shows the root. The root moves to m_ModelPos when the model arrives, and Release takes
 * it back to the origin.
 */
#include "view/hero/small_stage.h"

#include "engine/scene/scene.h"
#include "view/hero/stage_layer.h"

namespace VoView {

CombineTexture& CombineTexture::Instance() {
    static CombineTexture stage;
    return stage;
}

void CombineTexture::Init() {
    if (!m_TextureModel) m_TextureModel = TheScene().Create("TextureModel");
    m_TextureModel->SetLayer(StageLayer());
    m_TextureModel->KeepAcrossScenes();
    if (!m_TextureCamera) {
        m_TextureCamera = TheScene().Create("TextureCamera", m_TextureModel.Get()).Add<Camera>();
        m_TextureCamera->mLayers = LayerMask::Of({"CamerTexture"});
        m_TextureCamera->mTarget = std::make_shared<Texture>(TargetForm{m_TextureWidth, m_TextureHeight, true});
    }
    if (!m_RoleBoxModel) {
        m_RoleBoxModel = TheScene().Create("m_RoleBox", m_TextureModel.Get());
        const std::shared_ptr<RoleBox> box = RoleBox::Create(m_RoleBoxModel.Get());
        box->onLoadModelDone = [this] { m_TextureModel->SetPosition(m_ModelPos); };
        // Only a weak link is needed, because the keeper on m_RoleBoxModel owns the box. If that
        // object is destroyed, the box goes too, and the next Init builds both again.
        m_RoleBox = box;
    }
    m_RoleBoxModel->SetLayer(StageLayer());
    m_TextureModel->SetActive(false);
}

void CombineTexture::SetTextureParam(const Vector3& camerapos, const Vector3& cameraRot, int cameraDepth,
                                     int cameraFieldOfView, const VoScheme::SScpHeroSkin& skinscp) {
    m_TextureCamera->Object().SetLocalPosition(camerapos);
    m_TextureCamera->Object().SetLocalEuler(cameraRot);
    m_TextureCamera->mOrder = cameraDepth;
    // Keeps the angle between 1 and 179 degrees: 0 becomes 1 and 200 becomes 179.
    m_TextureCamera->mLens.fieldOfView = static_cast<float>(Clamp(cameraFieldOfView, 1, 179));
    if (const std::shared_ptr<RoleBox> box = m_RoleBox.lock()) box->LoadWithSkinScp(&skinscp);
    m_TextureModel->SetActive(true);
}

void CombineTexture::Release() {
    m_TextureModel->SetPosition({});
    m_TextureModel->SetActive(false);
}

}  // namespace VoView
