#pragma once

#include <cstdint>
#include <optional>

#include "view/object/view_com.h"

namespace VoView {

// The arrow from the local player's hero to where he should go, which (ObjView, WayPoint) switches. It points at the
// object that the event names, or else at its place, or else at the ball, or at the goal while he has the ball. It is
// hidden while that ball flies, and while that goal is within nShootRange, in world units.
class ObjViewComWaypoint final : public ObjViewCom {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Waypoint;

    ObjViewComWaypoint(ObjView& owner, float nShootRange);
    ~ObjViewComWaypoint() override { Hide(); }
    void Update(float deltaTime) override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;

private:
    bool HoldsBall() const;
    void PointAtGoal();
    void PointAtBall();
    void PointAt(const Vector3& to);
    void Hide();

    const float m_fShootRange;
    bool m_bShowWay = false;
    bool m_isShow = false;   // the arrow is on the screen
    uint32_t m_nUserID = 0;  // 0: none
    std::optional<Vector3> m_targetPos;
};

}  // namespace VoView
