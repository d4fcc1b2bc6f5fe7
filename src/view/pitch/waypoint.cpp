/*
 * Keeps an arrow pointing from the owner to a target. Events only store what to show, and Update
 * chooses the target anew each time and sends both ends through VoHelper::mCommon. m_isShow
 * remembers whether the arrow was shown, so that Hide can be called at any time.
 */
#include "view/pitch/waypoint.h"

#include <utility>

#include "base/events/view_records.h"
#include "base/script_bridge.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/object/property.h"
#include "world/pitch/goal.h"
#include "world/pitch/pitch.h"

namespace VoView {

ObjViewComWaypoint::ObjViewComWaypoint(ObjView& owner, float nShootRange)
    : ObjViewCom(owner), m_fShootRange(nShootRange) {
    Listen(VoEventID::ObjView, VoEventType::WayPoint);
}

bool ObjViewComWaypoint::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* way = As<SWaypointContext>(context);
    if (!way) return true;
    m_bShowWay = way->bShow;
    // An event that names no target keeps the former one. After a showing with the target 12, one
    // that brings only a place still points at 12, since Update looks at the ID first; a target of
    // 0 clears it. Hiding forgets both the ID and the place.
    m_nUserID = way->bShow ? way->nTargetID.value_or(m_nUserID) : 0;
    if (!way->bShow || way->mTargetPos) m_targetPos = way->bShow ? way->mTargetPos : std::nullopt;
    return true;
}

void ObjViewComWaypoint::Update(float /*deltaTime*/) {
    if (!m_bShowWay) {
        Hide();
    } else if (m_nUserID != 0) {
        // If the target has no view, neither PointAt nor Hide is called, and the arrow stays as it
        // was last sent.
        if (const ObjViewComBase* target = SceneView().GetBase(m_nUserID)) PointAt(target->mPosition());
    } else if (m_targetPos) {
        PointAt(*m_targetPos);
    } else if (HoldsBall()) {
        PointAtGoal();
    } else {
        PointAtBall();
    }
}

bool ObjViewComWaypoint::HoldsBall() const {
    const ObjView* steered = SceneView().mControlView();
    const Obj* obj = steered ? steered->LogicObj() : nullptr;
    return obj && obj->mComProp->HasFlag(ObjFlagID::HaveBall);
}

// The arrow is made for the tutorial, where the player is always in Camp1.
void ObjViewComWaypoint::PointAtGoal() {
    const CollisionGoal* goal = SceneView().Match().mGroundManager->GetGoal(ObjCamp::Camp1, {}, true);
    // The goal's place is in logic units and is converted before it is compared with the range,
    // which is in world units.
    if (!goal || Distance(G::JV2V(goal->mPosition), Base().mPosition()) < m_fShootRange) return Hide();
    PointAt(G::JV2V(goal->mPosition));
}

void ObjViewComWaypoint::PointAtBall() {
    const std::vector<uint32_t>& balls = SceneView().GetAllBallIDs();
    // Only the first ball in the list counts, however many there are.
    const ObjView* ball = balls.empty() ? nullptr : SceneView().GetObjView(balls.front());
    if (!ball || ball->mActionManager.GetAction(ViewActionID::BallMove)) return Hide();
    PointAt(ball->mViewComBase->mPosition());
}

void ObjViewComWaypoint::PointAt(const Vector3& to) {
    m_isShow = true;
    if (VoHelper::mCommon) VoHelper::mCommon->OnShowWayPoint(Base().mPosition(), to);
}

void ObjViewComWaypoint::Hide() {
    // The exchange clears the flag as it reads it, so a showing is followed by one hide call,
    // though Update calls this again and again while the arrow is off.
    if (std::exchange(m_isShow, false) && VoHelper::mCommon) VoHelper::mCommon->OnHideWayPoint();
}

}  // namespace VoView
