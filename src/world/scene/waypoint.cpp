/*
 * Shows a waypoint, checks in each update whether the local player's hero has reached it, and
 * hides it when the object is deleted.
 */
#include "world/scene/waypoint.h"

#include "base/events/event.h"
#include "base/events/view_records.h"
#include "world/match_world.h"

namespace VoWorld {

bool ObjComSceneWaypoint::Create(const SObjComSceneWaypointInit& init) {
    m_Pos = mOwner->mComBase->mPosition;
    // Widened before multiplying: a radius of 50000 gives 2500000000, too much for int32_t.
    m_squaredRadius = int64_t{init.nRadius} * init.nRadius;
    const SWaypointContext show{.bShow = true, .mTargetPos = G::JV2V(m_Pos)};
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::WayPoint, 0, show);
    return true;
}

void ObjComSceneWaypoint::Update(uint32_t) {
    const Obj* hero = Match().mLocal.mControlObj;
    // A hero exactly on the radius hasn't arrived yet. Without a hero the waypoint ends, but
    // reports no arrival.
    if (hero && G::SqrMagnitude(hero->mComBase->mPosition, m_Pos) >= m_squaredRadius) return;
    if (hero) EventEngine::Instance().FireExecute(VoEventID::Guide, VoEventType::GuideMoveToWaypoint);
    mOwner->mInvalid = true;
}

void ObjComSceneWaypoint::OnDelete() {
    const SWaypointContext hide{.bShow = false};
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::WayPoint, 0, hide);
    mOwner->FireView(VoEventType::ViewEnd);
}

}  // namespace VoWorld
