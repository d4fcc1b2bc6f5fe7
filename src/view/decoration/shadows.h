#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "engine/render/camera.h"

// The shadows of heroes and balls. A camera that looks along a projector draws the layers "Role" and "Ball" into a
// square texture, and the projector's material throws that onto the ground as its "_ShadowTex".

namespace VoView {

using namespace VoEngine;

// The shadows that follow the player from scene to scene, on "Atmosphere/Shadow". When it starts it adds the camera to
// its own object, unless _lightCamera names one: then it does nothing. VoAtmosphere moves it between its poses.
//
// Settings: _projector, _lightCamera, ShadowSize (pixels), shadowReplaceShader, and for each pose a Position and a
// Rotation.
class ShadowProjector final : public Component {
public:
    void TakePose(int32_t index);  // throws if there is no such pose

    void Declare(Settings& settings) override;

private:
    void OnStart() override;

    Handle<Projector> _projector;
    Handle<Camera> _lightCamera;
    int32_t ShadowSize = 3072;
    std::shared_ptr<Shader> shadowReplaceShader;
    std::vector<Vector3> Position;
    std::vector<Vector3> Rotation;
};

// The shadows of one pitch. While it runs it has a camera, "ProjectorCamera", which stays where this object stood when
// it was enabled. Setting: projector.
class VoShadow final : public Component {
public:
    static constexpr int32_t SHADOW_SIZE = 1024;

    void Declare(Settings& settings) override;

private:
    void OnEnable() override { CreateLightCamera(); }
    void OnFrame() override;
    void OnDisable() override { Clear(); }

    void CreateLightCamera();
    void Clear();

    Handle<Projector> projector;
    Handle<Camera> m_LightCam;
    std::shared_ptr<Texture> m_ShadowTex;
};

}  // namespace VoView
