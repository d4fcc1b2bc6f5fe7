#pragma once

#include <memory>

#include "engine/animation/tween.h"
#include "engine/render/camera.h"
#include "engine/scene/object.h"

namespace VoUI {

using namespace VoEngine;

// A stage far from everything else, whose camera draws into a texture for a screen's RawImage. The scripts put a
// RoleBox on m_RoleBoxModel, which stands before the built-in "Scene/Background". Where the camera sees nothing, the
// texture is transparent. Main calls Init; the other calls throw without it.
class TextureCamer {
public:
    static constexpr int m_TextureWidth = 2050;
    static constexpr int m_TextureHeight = 1156;
    static constexpr Vector3 m_ModelPos{10000, 10000, 1000};

    static TextureCamer& Instance();

    void Init();             // builds what is missing, and hides the stage
    void SetTextureParam();  // shows the stage, and moves the shadows there
    void StartTweenAnim();   // the camera comes closer and turns aside
    void ShowScene(bool boo) { mgoBackground->SetActive(boo); }
    void Release();  // hides the stage, and puts the camera and the shadows back
    std::shared_ptr<Texture> mTex() const { return m_TextureCamera ? m_TextureCamera->mTarget : nullptr; }

    Handle<SceneObject> m_RoleBoxModel;

private:
    void CreateCamera();
    void CreateBackground();
    void ResetCamera();

    Handle<SceneObject> m_TextureModel;
    Handle<Camera> m_TextureCamera;
    Handle<SceneObject> mgoBackground;
    Tween m_turning;
    Tween m_approaching;
};

}  // namespace VoUI
