/*
 * Flies bullets in a straight line toward m_TargetPos, one frame at a time. The kinds share Fly
 * and differ in what they do with its answer: end, show a hit, or turn back. Kinds that chase a
 * view write its Body position into m_TargetPos before they call Fly. Events set m_bEnd, which
 * takes effect at the next InnerUpdate.
 */
#include "view/bullet/flying.h"

#include <algorithm>
#include <cmath>

#include "base/events/view_records.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

// A bullet goes in steps of 0.9 of its radius, and stops after the first that brings contact. The steps lie on one
// line, so they are counted and not walked.
bool ObjViewComFlyingBullet::Fly(float deltaTime, float targetRadius) {
    ObjViewComBase& base = Base();
    const Vector3 from = base.mPosition();
    const Vector3 dir = Normalized(m_TargetPos - from);
    const float radius = std::max(base.mRadius, 0.f);
    const float gap = std::max(Distance(from, m_TargetPos) - radius - targetRadius, 0.f);
    const float step = 0.9f * radius;
    // With radius 1 and a point target 3 away, the gap is 2 and a step 0.9, so contact comes after
    // floor(2 / 0.9) + 1 = 3 steps, or 2.7. A radius of 0 has no steps, and the bullet flies the
    // bare gap instead of dividing by zero.
    const float wayToContact = step > 0 ? (std::floor(gap / step) + 1) * step : gap;
    const float way = std::min(m_fSpeed * deltaTime, wayToContact);
    base.SetPosition(from + dir * way);
    base.SetDirection(dir);
    // A bullet that already touches its target has a gap of 0, and so reports contact even in a
    // frame of no length.
    return way >= gap;
}

bool ObjViewComBulletTrack::InnerUpdate(float deltaTime) {
    if (m_nTargetID == 0) return !Fly(deltaTime);
    const ObjViewComBase* target = SceneView().GetBase(m_nTargetID);
    if (!target) {
        // From the next frame on it flies to the last Body position stored in m_TargetPos, or to
        // targetPos if the view was never found, and ends there without showing a hit.
        m_nTargetID = 0;
        return true;
    }
    m_TargetPos = target->MountPosition(MountPoint::Body);
    if (!Fly(deltaTime, target->mRadius)) return true;
    Execute(m_nTargetID);
    return false;
}

ObjViewComBulletPenetrate::ObjViewComBulletPenetrate(ObjView& owner, const SObjViewComBulletFlightInit& init)
    : ObjViewComFlyingBullet(owner, init) {
    Listen(VoEventType::OnHit);
    Listen(VoEventType::ViewEnd);
}

bool ObjViewComBulletPenetrate::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t,
                                               const IEventContext* context) {
    if (const auto* hit = As<SObjViewOnHitContext>(context)) Execute(hit->nID);
    if (nSrcType == VoEventType::ViewEnd) m_bEnd = true;
    return true;
}

bool ObjViewComBulletCollider::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    if (const auto* hit = As<SObjViewOnHitContext>(context)) Execute(hit->nID);
    // The constructor it inherits listens to OnHit and ViewEnd, and either of them ends this
    // bullet, so the type needs no test.
    m_bEnd = true;
    return true;
}

ObjViewComBulletRollBack::ObjViewComBulletRollBack(ObjView& owner, const SObjViewComBulletFlightInit& init,
                                                   uint32_t nKeepAudioID)
    : ObjViewComBulletPenetrate(owner, init) {
    owner.PlayAudio(nKeepAudioID);
}

bool ObjViewComBulletRollBack::InnerUpdate(float deltaTime) {
    if (m_bEnd) return false;
    if (m_bForward) {
        // Contact at targetPos just switches the direction. The way back begins with the next
        // frame.
        m_bForward = !Fly(deltaTime);
        return true;
    }
    const ObjViewComBase* creator = SceneView().GetBase(m_bullet.nCreatorID);
    if (!creator) return false;
    // Read again in each frame, so the bullet follows a creator that moves. If the creator has
    // gone, the bullet ends where it is.
    m_TargetPos = creator->MountPosition(MountPoint::Body);
    return !Fly(deltaTime);
}

}  // namespace VoView
