#pragma once

#include <cstdint>
#include <optional>

#include "base/events/event.h"
#include "engine/render/camera.h"
#include "view/camera/shake.h"

namespace VoWorld {
class Dungeon;
}

namespace VoView {

class ObjViewComBase;

// The camera of play. It stands at a fixed offset and angle from a look point on the ground, and the away team sees the
// pitch from the other side. The look point is the first of these that applies:
//
//   - where the player has dragged it;
//   - the ball, while his hero steers it, or is dead and bDeathFollowBall is set;
//   - where it was, while his hero is dead;
//   - the followed hero, if CameraFollowsPlayer or if there are several balls;
//   - a point from that hero toward the ball. The camera then also pulls back as the ball gets farther.
//
// The scripts call Init, OnStart, Update in each frame, and OnEnd. Its numbers are in Client.xml.
class CameraFollow final : private IEventSink {
public:
    bool Init(Camera& camera, KyCameraShake* cameraShake, bool bSmooth);  // with bSmooth, OnStart doesn't place it
    void OnStart();                                                       // also gives the figures their combat look
    void Update();
    void OnEnd();

private:
    bool OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) override;
    void OnFollowBall(bool bEnter, uint32_t nBallID);
    void OnDrag(std::optional<bool> bStart, const Vector2& posDelta);
    void OnDeath(bool bStart);
    bool Follow(uint32_t nID, bool bRightNow);

    // Each gives where the camera should stand, or nothing if it stays where it is.
    std::optional<Vector3> WantedPosition(const VoWorld::Dungeon& match);
    Vector3 DraggedPosition(const VoWorld::Dungeon& match) const;
    std::optional<Vector3> Above(const ObjViewComBase* view);
    std::optional<Vector3> LeaningPosition(const VoWorld::Dungeon& match);

    const ObjViewComBase* Target();
    const ObjViewComBase* Ball(const VoWorld::Dungeon& match);
    const ObjViewComBase* RequireView(uint32_t nID);
    Vector3 Shake() const { return m_KyCameraShake ? m_KyCameraShake->ShakeOffset : Vector3{}; }

    Handle<SceneObject> m_MainCamera;
    Handle<KyCameraShake> m_KyCameraShake;
    Vector3 m_Offset;
    Vector3 m_Rotation;
    bool m_bSmoothChange = false;

    uint32_t m_nTargetID = 0;
    uint32_t m_nBallID = 0;   // 0 until a ball is needed
    Vector3 m_LastTargetPos;  // the last look point, from which a drag counts
    Vector2 m_DragDelta;      // in canvas units
    bool m_isStarted = false;
    bool m_bFollowBall = false;
    bool m_DragScreen = false;
    bool m_bDeath = false;
    bool m_bRightNow = false;      // the next Update jumps
    bool m_hasComplained = false;  // a missing view is logged once, and not in each frame
    Subscriptions m_subscriptions;
};

}  // namespace VoView
