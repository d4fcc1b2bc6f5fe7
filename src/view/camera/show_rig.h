#pragma once

#include <cstdint>
#include <functional>

#include "base/events/event.h"
#include "engine/animation/animator.h"
#include "engine/render/camera.h"
#include "media/resource/held.h"
#include "scheme/display/appearance.h"

namespace VoView {

using namespace VoEngine;

const VoScheme::SScpHeroMVPInfo* RequireShowRow(uint32_t nID);  // a missing one is logged, and null

// Moves the scene camera through a hero's show. The move is a resource: a controller whose state "MVP" places the
// camera relative to the hero, who stands at the origin and faces +z. Meanwhile the camera hangs below the object
// "MVPCameraParent". At the show's high point the hero's own move fires CameraMVPDone, and the camera slows down.
class ShowRig final : private IEventSink {
public:
    static constexpr float slowSpeed = 0.1f;

    ~ShowRig() override { End(Keep::World); }

    void Init(Camera& camera);
    // onLoaded calls Play. It is not called if the move fails to load.
    void Start(uint32_t nCameraResID, std::function<void()> onLoaded, std::function<void()> onHighPoint);
    void Play(const Vector3& position, float angle);
    void End(Keep keep);  // frees the camera; `keep` is for its change of parent

    Camera* GetCamera() const { return m_Camera.Get(); }

private:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;

    Handle<Camera> m_Camera;
    Handle<Animator> m_Animation;
    Handle<SceneObject> m_CameraParent;
    VoMedia::HeldAsset<Controller> m_CameraObj;
    std::function<void()> m_onHighPoint;
    Subscriptions m_subscriptions;
};

}  // namespace VoView
