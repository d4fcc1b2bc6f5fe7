#pragma once

#include <cstdint>
#include <deque>
#include <vector>

#include "base/math/curves.h"
#include "engine/render/camera.h"
#include "scheme/display/cameras.h"
#include "view/camera/preview_callbacks.h"

namespace VoView {

using namespace VoEngine;

// The fly-through before and after a match, by a row of CameraPath.csv. The camera moves along one smooth curve and
// looks at a point that moves along another. Its field of view, and the speed at which its time runs, are blended
// between the points of the first. A row may lead to another after a wait.
//
// At most one callback runs in a frame, but all that still wait at the end of a path run then. The scripts call Init,
// OnStart, Update in each frame, and OnEnd.
class CameraPreview {
public:
    // basePoint is added to both curves. A missing or wrong row is logged, and the camera stays idle.
    bool Init(uint32_t pathId, const Vector3& basePoint, Camera& camera);
    void OnStart();
    void Update();
    void OnEnd();

private:
    enum class EStateType { None = 0, Run = 1, Hold = 2 };
    struct Waypoint {
        float progress;  // its place on the curve, from 0 to 1
        float fieldOfView;
        float speed;
    };

    void ReadWaypoints();
    Waypoint GetFieldOfViewAndSpeed(float t) const;
    void UpdateCameraInfo(float v);
    void Fly();
    void Hold();
    void RunNextCallback();

    Handle<Camera> m_Camera;  // empty unless Init has succeeded
    Vector3 m_BasePoint;
    VoScheme::SScpCameraPath m_PathData;
    MutablePath m_MoveBezierPath;
    MutablePath m_LookAtBezierPath;
    std::vector<Waypoint> m_waypoints;
    std::deque<CameraPreviewCallback> m_Callbacks;  // those that have not run yet

    EStateType m_EStateType = EStateType::None;
    double m_CurMoveTime = 0;  // milliseconds: those flown, or in Hold those still to wait
    float m_CurMoveSpeed = 0;
};

}  // namespace VoView
