/*
 * Draws what casts shadows from a projector's viewpoint into a texture and hands that texture to
 * the projector's material. Both components build their camera with AddShadowCamera, which also
 * publishes the new target through SetShadowTexture. ShadowProjector does this once in OnStart and
 * leaves the drawing to the enabled camera. VoShadow keeps its camera disabled and draws it by
 * hand in each frame; Clear takes camera and texture away again, so the next enable builds a new
 * pair.
 */
#include "view/decoration/shadows.h"

#include <stdexcept>
#include <utility>

#include "base/text/format.h"
#include "engine/assets/settings.h"
#include "engine/scene/scene.h"

namespace VoView {

namespace {

void SetShadowTexture(const Projector& projector, std::shared_ptr<Texture> texture) {
    if (projector.mMaterial) projector.mMaterial->SetTexture("_ShadowTex", std::move(texture));
}

// Gives `object` a camera that draws the shadows for the projector.
Camera& AddShadowCamera(SceneObject& object, const Projector& projector, int32_t size, const Color& background) {
    Camera& camera = object.Add<Camera>();
    // With the projector's own lens the camera covers the same field as the beam, so what it draws
    // lands in the right place on the ground.
    camera.mLens = projector.mLens;
    camera.mLayers = LayerMask::Of({"Role", "Ball"});
    camera.mBackground = background;
    camera.mTarget = std::make_shared<Texture>(TargetForm{.width = size, .height = size});
    SetShadowTexture(projector, camera.mTarget);
    return camera;
}

}  // namespace

void ShadowProjector::Declare(Settings& settings) {
    settings.Add("_projector", _projector);
    settings.Add("_lightCamera", _lightCamera);
    // OnStart dereferences _projector without a check when _lightCamera is unset, so one of the
    // two must be there.
    settings.Expect(_projector || _lightCamera, "_projector", "an object with a Projector");
    settings.Add("ShadowSize", ShadowSize, Within{1, Picture::sizeLimit});
    settings.Add("shadowReplaceShader", shadowReplaceShader);
    settings.Add("Position", Position);
    settings.Add("Rotation", Rotation);
    // TakePose checks its index against Position alone and then reads Rotation with it.
    settings.Expect(Rotation.size() == Position.size(), "Rotation", "one rotation for each position");
}

void ShadowProjector::OnStart() {
    if (_lightCamera) return;
    _lightCamera = AddShadowCamera(Object(), *_projector, ShadowSize, {0, 0, 0, 0});
    _lightCamera->mReplacement = shadowReplaceShader;
}

void ShadowProjector::TakePose(int32_t index) {
    if (index < 0 || index >= std::ssize(Position))
        throw std::out_of_range(Format("the shadows have no pose {0}", index));
    Object().SetLocalPosition(Position[static_cast<size_t>(index)]);
    Object().SetLocalEuler(Rotation[static_cast<size_t>(index)]);
}

// ---- VoShadow

void VoShadow::Declare(Settings& settings) {
    settings.Add("projector", projector);
    settings.Require("projector");
}

void VoShadow::CreateLightCamera() {
    const Projector& beam = *projector;
    SceneObject& object = TheScene().Create("ProjectorCamera");
    object.SetPosition(Object().Position());
    object.SetRotation(Object().Rotation());
    m_LightCam = AddShadowCamera(object, beam, SHADOW_SIZE, {1, 1, 1, 0});
    // Disabled, so that the drawing is left to DrawOnce in OnFrame.
    m_LightCam->SetEnabled(false);
    m_ShadowTex = m_LightCam->mTarget;
}

void VoShadow::OnFrame() {
    if (m_LightCam) m_LightCam->DrawOnce();
}

void VoShadow::Clear() {
    if (m_LightCam) m_LightCam->Object().Destroy();
    // The member is emptied before Destroy, so a second Clear finds no texture to destroy.
    if (m_ShadowTex) std::exchange(m_ShadowTex, nullptr)->Destroy();
    // The old texture would leave the last shadows lying, and without one the projector would darken all in its beam.
    if (projector) SetShadowTexture(*projector, std::make_shared<Texture>(Picture(1, 1, {0, 0, 0, 0})));
}

}  // namespace VoView
