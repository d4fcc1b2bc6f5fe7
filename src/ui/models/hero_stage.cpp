/*
 * Builds a stage with a camera, a model root and a background, and switches it on and off for
 * screens that show its texture. After Init, SetTextureParam shows the stage, StartTweenAnim moves
 * the camera, and Release undoes both. The parts are children of m_TextureModel, so activating
 * that one object switches them together.
 */
#include "ui/models/hero_stage.h"

#include "base/log.h"
#include "engine/engine.h"
#include "engine/scene/scene.h"
#include "engine/scene/template.h"
#include "view/decoration/atmosphere.h"
#include "view/hero/role_box.h"
#include "view/hero/stage_layer.h"

namespace VoUI {

namespace {

constexpr uint32_t heroStageLayers = 13669;  // 0, 2, 5, 6, 8, 10, 12 and 13
constexpr float heroStageTweenSeconds = 0.5f;
constexpr int32_t shadowPoseOnStage = 2;
constexpr int32_t shadowPoseInLobby = 4;

}  // namespace

TextureCamer& TextureCamer::Instance() {
    static TextureCamer stage;
    return stage;
}

void TextureCamer::Init() {
    if (!m_TextureModel) m_TextureModel = TheScene().Create("TextureModelRoot");
    m_TextureModel->SetLayer(VoView::StageLayer());
    m_TextureModel->KeepAcrossScenes();
    m_TextureModel->SetPosition(m_ModelPos);
    if (!m_TextureCamera) CreateCamera();
    if (!m_RoleBoxModel) {
        m_RoleBoxModel = TheScene().Create("m_RoleBox", m_TextureModel.Get());
        VoView::RoleBox::Create(m_RoleBoxModel.Get());
        m_RoleBoxModel->SetLocalPosition({0, -1.76f, -11.5f});
    }
    m_RoleBoxModel->SetLayer(VoView::StageLayer());
    m_TextureModel->SetActive(false);
    if (!mgoBackground) CreateBackground();
}

void TextureCamer::CreateCamera() {
    m_TextureCamera = TheScene().Create("TextureCamera", m_TextureModel.Get()).Add<Camera>();
    m_TextureCamera->mLens.fieldOfView = 32;
    m_TextureCamera->mLayers.bits = heroStageLayers;
    m_TextureCamera->mTarget = std::make_shared<Texture>(TargetForm{m_TextureWidth, m_TextureHeight, true});
    ResetCamera();
}

void TextureCamer::CreateBackground() {
    const std::shared_ptr<Template> background = Engine::Instance().FindAsset<Template>("Scene/Background");
    // Without the asset mgoBackground stays empty, so the next Init tries again.
    if (!background) return TRACE::LogError("TextureCamer::Init there is no Scene/Background");
    mgoBackground = TheScene().Instantiate(*background, m_TextureModel.Get());
    mgoBackground->SetLocalRotation({});
    mgoBackground->SetLocalPosition({0, -1.75f, -11.45f});
}

void TextureCamer::ResetCamera() {
    // A tween still running would move the camera away from this pose again, so both end first.
    m_turning.Kill();
    m_approaching.Kill();
    m_TextureCamera->Object().SetLocalPosition({0, 0, 2.45f});
    m_TextureCamera->Object().SetLocalEuler({0, 180, 0});
}

void TextureCamer::SetTextureParam() {
    m_TextureModel->SetActive(true);
    VoView::VoAtmosphere::Instance().SetPosition(shadowPoseOnStage);
}

void TextureCamer::StartTweenAnim() {
    m_turning.Kill();
    m_approaching.Kill();
    m_turning = Tween::Euler(m_TextureCamera->Object(), {1.5f, 170, 0}, heroStageTweenSeconds);
    // The camera rests at local z 2.45, which is 1002.45 in the world, and moves to 1000, the
    // stage's own z. The role box stands at local z -11.5, so the distance along z shrinks from
    // 13.95 to 11.5.
    m_approaching = Tween::WorldZ(m_TextureCamera->Object(), m_ModelPos.z, heroStageTweenSeconds);
}

void TextureCamer::Release() {
    ResetCamera();
    m_TextureModel->SetActive(false);
    VoView::VoAtmosphere::Instance().SetMainPosition(true);
    VoView::VoAtmosphere::Instance().SetPosition(shadowPoseInLobby);
}

}  // namespace VoUI
