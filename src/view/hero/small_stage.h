#pragma once

#include <memory>

#include "engine/render/camera.h"
#include "view/hero/role_box.h"

namespace VoView {

// Draws one hero into a small square texture for a screen, from a camera that the scripts place. They call Init first;
// the other calls throw without it.
class CombineTexture {
public:
    static constexpr int m_TextureWidth = 500;
    static constexpr int m_TextureHeight = 500;
    // Where the stage stands once its hero has come: far from the pitch, and from the stage of TextureCamer.
    static constexpr Vector3 m_ModelPos{-10000, 10000, 1000};

    static CombineTexture& Instance();

    void Init();  // builds what is missing, and hides the stage
    // The camera's place counts from the hero's feet.
    void SetTextureParam(const Vector3& camerapos, const Vector3& cameraRot, int cameraDepth, int cameraFieldOfView,
                         const VoScheme::SScpHeroSkin& skinscp);
    void Release();  // hides the stage, which keeps its hero
    std::shared_ptr<Texture> mTex() const { return m_TextureCamera ? m_TextureCamera->mTarget : nullptr; }

private:
    Handle<SceneObject> m_TextureModel;
    Handle<Camera> m_TextureCamera;
    Handle<SceneObject> m_RoleBoxModel;
    std::weak_ptr<RoleBox> m_RoleBox;
};

}  // namespace VoView
