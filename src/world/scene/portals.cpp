/*
 * Carries balls and heroes between two mouths. The check finds which mouth holds the object, moves
 * it to the other one and records in m_ObjStatus where it arrived, so that it is not sent straight
 * back. Leaving both mouths clears the record and makes the portal ready for it again. The
 * components below set the size, open the portal on the pitch and end it with their owner.
 */
#include "world/scene/portals.h"

#include <cstdlib>

#include "base/math/geometry.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

void CollisionPortal::Init(KyVector2 pos1, KyVector2 pos2, KyVector2 dir, bool bPortalBall, bool bPortalRole,
                           GroundManager* mgr, uint32_t nSerialNumber) {
    Create(mgr, nSerialNumber);
    m_bPortalBall = bPortalBall;
    m_bPortalRole = bPortalRole;
    m_mouths[0].pos = pos1;
    m_mouths[1].pos = pos2;
    for (size_t i = 0; i < m_mouths.size(); ++i) {
        Mouth& mouth = m_mouths[i];
        mouth.toOther = G::GetDir(mouth.pos, m_mouths[1 - i].pos);
        // Reads the size from the derived class, so that must be set before Init.
        mouth.check = CreateColliderCheck(dir);
        mouth.check->mPosition = mouth.pos;
    }
}

bool CollisionPortal::OnPortalCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    if (obj.mType == ObjType::Ball && !m_bPortalBall) return false;
    if (obj.mType == ObjType::Role && !m_bPortalRole) return false;
    const uint32_t radius = obj.mComBase->mRadius;
    const std::array<bool, 2> isIn{m_mouths[0].check->Check(radius, step.position),
                                   m_mouths[1].check->Check(radius, step.position)};
    const auto arrived = m_ObjStatus.find(obj.mID);
    if (!isIn[0] && !isIn[1]) {
        if (arrived != m_ObjStatus.end()) m_ObjStatus.erase(arrived);
        return false;
    }
    // Only a fresh entry is turned, not an object that has just arrived. At 83 degrees the
    // difference is 7000 and it is turned; at 70 degrees it is 20000 and it keeps its direction.
    if (arrived == m_ObjStatus.end()) {
        // An object that enters at about a right angle to the line between the mouths is turned along that line.
        constexpr int32_t square = 90000;
        constexpr int32_t tolerance = 10000;
        const size_t entry = isIn[0] ? 0 : 1;
        if (std::abs(MathUtil::Angle(step.dir, m_mouths[entry].toOther) - square) <= tolerance)
            step.dir = m_mouths[1 - entry].toOther;
    }
    for (size_t i = 0; i < m_mouths.size(); ++i) {
        // Skips the mouth of arrival. After going from mouth 0 to 1 an object may stay in 1, but
        // reaching 0 carries it again.
        if (!isIn[i] || (arrived != m_ObjStatus.end() && arrived->second == i)) continue;
        step.isPortal = true;
        const size_t other = 1 - i;
        step.position = GetPortalToPos(m_mouths[i].pos, m_mouths[other].pos, step.position);
        m_ObjStatus[obj.mID] = other;
        // Where the mouths overlap, going on would carry the object back in the same step.
        break;
    }
    // Also true for an object that rests in its mouth of arrival; only isPortal tells that it was
    // moved.
    return true;
}

std::unique_ptr<ColliderCheck> CollisionPortal_Circle::CreateColliderCheck(KyVector2) const {
    return std::make_unique<ColliderCheck_Circle>(nRadius);
}

std::unique_ptr<ColliderCheck> CollisionPortal_Rect::CreateColliderCheck(KyVector2 dir) const {
    return std::make_unique<ColliderCheck_Rect>(nWidth, nHeight, dir);
}

// Keeps the offset from the centre: 300 right and 400 up of one mouth comes out about 300 right
// and 400 up of the other.
KyVector2 CollisionPortal_Rect::GetPortalToPos(KyVector2 from, KyVector2 to, KyVector2 position) const {
    return to + G::GetDir(from, position) * G::Distance(from, position);
}

void ObjComScenePortal::Open(std::shared_ptr<CollisionPortal> portal, const SObjComScenePortalInit& init) {
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    portal->Init(init.pos1, init.pos2, mOwner->mComBase->mDirection, init.bPortalBall, init.bPortalRole, &Pitch(),
                 nSerialNumber);
    Pitch().AddPortal(portal);
    m_Collision = std::move(portal);
}

// Relies on Open having set m_Collision, as does OnDelete.
void ObjComScenePortal::Reset() {
    m_Collision->Reset();
}

void ObjComScenePortal::OnDelete() {
    m_Collision->mInvalid = true;
}

bool ObjComScenePortalCircle::Create(const SObjComScenePortalCircleInit& init) {
    m_nDuration = static_cast<uint32_t>(init.nDuration);
    const auto portal = std::make_shared<CollisionPortal_Circle>();
    portal->nRadius = init.nRadius;
    Open(portal, init);
    return true;
}

void ObjComScenePortalCircle::Update(uint32_t nDeltaTime) {
    m_nTimePass += nDeltaTime;
    // Lasts through the exact duration: with 1000 and steps of 400 it ends at 1200, on the third
    // update.
    if (m_nTimePass > m_nDuration) mOwner->mInvalid = true;
}

void ObjComScenePortalCircle::OnDelete() {
    ObjComScenePortal::OnDelete();
    mOwner->FireView(VoEventType::ViewEnd);
}

bool ObjComScenePortalRect::Create(const SObjComScenePortalRectInit& init) {
    const auto portal = std::make_shared<CollisionPortal_Rect>();
    portal->nWidth = init.nWidth;
    portal->nHeight = init.nHeight;
    Open(portal, init);
    return true;
}

void CollisionPortal::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_mouths, m_ObjStatus, m_bPortalBall, m_bPortalRole);
}

}  // namespace VoWorld
