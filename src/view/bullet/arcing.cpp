/*
 * Throws a bullet in an arc over the ground and lets it lie where it lands. InnerUpdate measures
 * the ground still to cover in each frame, derives the height from it, and calls OnLanded once on
 * arrival. The parabola kind adds hits and an explosion through OnHit, and the water kind leaves
 * an effect that its destructor clears.
 */
#include "view/bullet/arcing.h"

#include "base/events/view_records.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

constexpr float waterThrowHeight = 5;

}  // namespace

ObjViewComArcingBullet::ObjViewComArcingBullet(ObjView& owner, const SObjViewComBulletFlightInit& init, float fHeight)
    : ObjViewComBullet(owner, init),
      m_TargetPos(init.targetPos),
      m_fSpeed(init.fSpeed),
      m_fHeight(fHeight),
      m_fLength(Length(Flattened(init.targetPos - Base().mPosition()))) {}

bool ObjViewComArcingBullet::InnerUpdate(float deltaTime) {
    if (m_hasLanded) return true;
    const Vector3 way = Flattened(m_TargetPos - Base().mPosition());
    const Vector3 dir = Normalized(way);
    const float wayLeft = Length(way) - m_fSpeed * deltaTime;
    Base().SetDirection(dir);
    // A throw of no length lands at once, which also keeps the division by m_fLength below from
    // meeting zero.
    m_hasLanded = m_fLength == 0 || wayLeft < G::Int2Float(SceneView().Match().mSettings.RecastUnit);
    if (m_hasLanded) {
        // Must come before OnLanded, which places the water at the base's position.
        Base().SetPosition(m_TargetPos);
        OnLanded();
    } else {
        const float share = wayLeft / m_fLength;
        // The height is 0 at both ends and m_fHeight at half-way. With m_fHeight 5 and a quarter
        // of the way left it is 4 * 5 * 0.25 * 0.75 = 3.75.
        Base().SetPosition(m_TargetPos - dir * wayLeft + Axis3::up * (4 * m_fHeight * share * (1 - share)));
    }
    return true;
}

ObjViewComBulletParabola::ObjViewComBulletParabola(ObjView& owner, const SObjViewComBulletParabolaInit& init)
    : ObjViewComArcingBullet(owner, init, init.fHeight),
      m_nExplodeResID(init.nExplodeResID),
      m_nExplodeAudioID(init.nExplodeAudioID) {
    Listen(VoEventType::OnHit);
}

bool ObjViewComBulletParabola::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    if (const auto* hit = As<SObjViewOnHitContext>(context); hit && hit->nID != 0)
        Execute(hit->nID);
    else
        Explode(m_nExplodeResID, m_nExplodeAudioID);
    return true;
}

ObjViewComBulletWaterArea::ObjViewComBulletWaterArea(ObjView& owner, const SObjViewComBulletWaterAreaInit& init)
    : ObjViewComArcingBullet(owner, init, waterThrowHeight), m_nFXID(init.nFXID), m_nAudioID2(init.nAudioID2) {}

ObjViewComBulletWaterArea::~ObjViewComBulletWaterArea() {
    // The number stays 0 if the bullet never landed or has no water effect.
    if (m_CurFXSerialNumber != 0) SceneView().ClearFX(m_CurFXSerialNumber);
}

void ObjViewComBulletWaterArea::OnLanded() {
    if (m_nFXID == 0) return;
    m_CurFXSerialNumber = SceneView().AddFX(m_nFXID, Base().mPosition(), {});
    if (m_nAudioID2 != 0) SceneView().PlayAudioAtScenePoint(m_nAudioID2, Base().mPosition());
}

}  // namespace VoView
