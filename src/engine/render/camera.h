#pragma once

#include <memory>

#include "engine/render/drawable.h"

namespace VoEngine {

// What a camera or a projector takes in, along its object's +z. Settings: orthographic, size, fieldOfView, aspect,
// near, far.
struct Lens {
    void Declare(Settings& settings);
    float HalfHeightAt(float distance) const;
    Matrix WorldToClip(const SceneObject& object, float ownAspect) const;  // the object's scale doesn't count

    bool isOrthographic = false;
    float size = 5;          // half the height, if it is orthographic
    float fieldOfView = 60;  // from bottom to top, if it is not
    float aspect = 0;        // width by height; 0: that of the camera's picture, or 1 for a projector
    float nearPlane = 0.3f;
    float farPlane = 1000;
};

enum class ClearMode { Color, Depth, Nothing };  // Color clears the depth too

// Draws the objects of its layers onto the screen or into a texture, once a frame while it runs. Screen points are
// pixels from the bottom left.
//
// Settings: those of Lens, and main, order, layers, clear, background, target, hdr, antiAliasing, replacement.
class Camera final : public Component {
public:
    static Camera* Main();  // the first running one that says main="true", or null

    Vector2 PixelSize() const;
    float Aspect() const;
    View GetView() const;
    Vector3 WorldToScreen(const Vector3& point) const;  // z is the distance in front of the camera
    Ray RayThrough(const Vector2& screenPoint) const;   // from the near plane

    void DrawOnce();                         // in this frame, though the camera is disabled
    void CopySettings(const Camera& other);  // all but mIsMain

    void Declare(Settings& settings) override;

    Lens mLens;
    bool mIsMain = false;
    int32_t mOrder = 0;  // lower ones draw first; those with a target before all others
    LayerMask mLayers;
    ClearMode mClear = ClearMode::Color;
    Color mBackground{0, 0, 0, 0};
    std::shared_ptr<Texture> mTarget;  // null: the screen
    bool mAllowsHdr = false;           // its image effects get colours above 1, if the device can
    bool mAntiAliasing = false;
    // Draws each object with this shader's pass for the object's render type, and leaves out those without one.
    std::shared_ptr<Shader> mReplacement;

private:
    friend class Graphics;

    void OnEnable() override;
    void OnDisable() override;

    Roster<Camera>::Place m_place;
};

// For running components on a camera's object. They are called only if there is a graphics device.
class IAfterCamera {
public:
    virtual ~IAfterCamera() = default;
    virtual void OnAfterCamera() = 0;  // the camera has drawn; Graphics::DrawNow adds to its picture
};
class IImageEffect {
public:
    virtual ~IImageEffect() = default;
    // Must fill the destination, with Graphics::Copy or Graphics::RunPass. Several effects follow each other.
    virtual void OnImage(const Texture& source, Texture& destination) = 0;
};

// Throws its material onto the renderers that receive shadows, as a slide projector would: for shadows and for marks on
// the ground. Settings: those of Lens, and material, layers.
class Projector final : public Component {
public:
    // For each receiver that its beam reaches, appends a draw.
    void AddDraws(const View& view, size_t receiverCount, DrawList& draws);

    void Declare(Settings& settings) override;

    Lens mLens{.isOrthographic = true, .nearPlane = 0.1f, .farPlane = 100};
    std::shared_ptr<Material> mMaterial;  // each projector of a template gets a copy of its own
    LayerMask mLayers;

private:
    void OnSettingsFilled() override;
    void OnEnable() override;
    void OnDisable() override;

    Matrix m_worldToClip{1};
    Roster<Projector>::Place m_place;
};

// Sunlight along its object's +z, and the light of sky and ground. Of those that run and light one of a camera's
// layers, the one that was enabled last counts. Settings: color, intensity, sky, ground, layers.
class Light final : public Component {
public:
    void Declare(Settings& settings) override;

    Color mColor{0.62f, 0.58f, 0.5f, 1};
    float mIntensity = 1;
    Color mSky{0.56f, 0.6f, 0.7f, 1};
    Color mGround{0.4f, 0.4f, 0.44f, 1};
    LayerMask mLayers;

private:
    void OnEnable() override;
    void OnDisable() override;

    Roster<Light>::Place m_place;
};

}  // namespace VoEngine
