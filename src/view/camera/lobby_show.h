#pragma once

#include <cstdint>
#include <memory>
#include <string_view>

#include "base/game/skin_anims.h"
#include "view/camera/show_rig.h"

namespace VoView {

// What CameraPreviewMVP needs of a hero who is on display outside a match.
class IDisplayedHero {
public:
    virtual ~IDisplayedHero() = default;
    virtual SceneObject* Model() const = 0;  // null until it has come
    virtual SceneObject* Parent() const = 0;
    virtual void PlayerMVPAnimationWithID(uint32_t mvpScpID, ESkinAnimType type, bool autoIdle) = 0;
    virtual void PlayAnimation(std::string_view name, ESkinAnimType type, bool autoIdle) = 0;
    virtual void SetAnimationSpeed(float value) = 0;
};

// Plays a show of HeroMVPInfo.csv on a hero who is on display. For its length he stands at basePos in his natural size,
// and "Scene/Light" rides on the camera. The scripts call Init, OnStart and OnEnd, which puts all back but the camera's
// place.
class CameraPreviewMVP {
public:
    ~CameraPreviewMVP() { OnEnd(); }

    // A missing row or model is logged, and the camera stays idle.
    bool Init(Camera& camera, const std::shared_ptr<IDisplayedHero>& roleBox, uint32_t mvpInfoID,
              const Vector3& basePos);
    void OnStart();
    void OnEnd();

private:
    void Play();
    void BorrowLight();
    void ReturnLight();

    uint32_t m_nMVPInfoID = 0;
    uint32_t m_nCameraResID = 0;
    bool m_isPrepared = false;  // from a successful Init until OnEnd
    std::weak_ptr<IDisplayedHero> m_RoleBox;
    Handle<SceneObject> m_Model;
    Handle<SceneObject> m_parent;
    Vector3 m_ShowPos;
    Handle<SceneObject> m_LightTransform;

    // What OnEnd puts back.
    Vector3 m_PrePos;
    float m_LastFOV = 0;
    Handle<SceneObject> m_LightParent;
    Vector3 m_LightPosition;
    Quaternion m_LightRotate;

    ShowRig m_rig;
};

}  // namespace VoView
