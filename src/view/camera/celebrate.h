#pragma once

#include <memory>

#include "base/events/match_records.h"
#include "engine/render/camera.h"

namespace VoView {

using namespace VoEngine;

class ObjView;

// Shows the scorer after a goal. The camera flies along the line from the ball through him, on his far side, and looks
// at him. Where a goal would hide him, it stays on the side of the ball, and it turns aside from other obstacles. All
// heroes face the end of the flight, and those who would hide him are moved, dogs too. When it arrives, the scorers
// cheer and the others mourn; once the match is decided, the winners cheer instead. The scripts call Init, OnStart, and
// Update in each frame.
class CameraCelebrate {
public:
    // The offsets lead from the scorer to the start and to the end of the flight. Only their height and their length
    // along the ground count. fTime is in seconds.
    bool Init(const Vector3& offset1, const Vector3& offset2, Camera& camera, float fTime);
    void OnStart();  // leaves the camera idle if there is no goal to celebrate
    void Update();

private:
    Vector3 FreeWay(const Vector3& shooter, Vector3 away) const;
    void Place(const Vector3& position) const;
    void LineUp(const ObjView& shooter) const;
    void PlayAnims() const;

    Handle<SceneObject> m_MainCamera;
    Vector3 m_Offset1;
    Vector3 m_Offset2;
    float m_totalMoveTime = 0;

    std::shared_ptr<const SBallShotContext> m_Context;  // the goal; null unless the camera is flying
    Vector3 m_fPos;
    Vector3 m_tPos;
    Vector3 m_lookAt;
    float m_curMoveTime = 0;
};

}  // namespace VoView
