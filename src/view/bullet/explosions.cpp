/*
 * Shows charges that go off in place, ride on another view, or hide in a decoy ball. Events bring
 * the hits and the explosions, while InnerUpdate decides how long the view lasts. The three differ
 * in what ends them: a timer, the loss of the carrier, or a flag set by ViewEnd.
 */
#include "view/bullet/explosions.h"

#include "base/events/view_records.h"
#include "base/log.h"
#include "view/effect/timed_effect.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

ObjViewComBulletAOE::ObjViewComBulletAOE(ObjView& owner, const SObjViewComBulletInit& init)
    : ObjViewComBullet(owner, init) {
    Listen(VoEventType::OnHit);
    Listen(VoEventType::ObjResLoadDone);
}

bool ObjViewComBulletAOE::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    // Calls Flash and not Execute, so the target gets no effect or sound, and bHit is not asked.
    if (const auto* hit = As<SObjViewOnHitContext>(context)) Flash(hit->nID);
    if (nSrcType != VoEventType::ObjResLoadDone) return true;
    OnModel();
    return false;
}

void ObjViewComBulletAOE::OnModel() {
    const SceneObject* model = Base().mInnerObject();
    const KyParticleMono* effect = model ? model->Get<KyParticleMono>() : nullptr;
    if (!effect) TRACE::LogError("ObjViewComBulletAOE::OnEventExecute [IKyParticle] is NULL, id={0}", mOwner.mID);
    // Until this is set the timer is empty and the view waits for its model. A time of 0 makes the
    // next InnerUpdate end it.
    m_fTimeLeft = effect ? effect->mRealTime : 0;
}

// ---- Charges that ride

ObjViewComBulletFollowAOE::ObjViewComBulletFollowAOE(ObjView& owner, const SObjViewComBulletFollowAOEInit& init)
    : ObjViewComBullet(owner, init), m_charge(init) {
    Listen(VoEventType::OnHit);
}

bool ObjViewComBulletFollowAOE::InnerUpdate(float /*deltaTime*/) {
    const std::optional<Vector3> seat = SeatOn(m_charge.nFollowID);
    if (seat) Base().SetPosition(*seat);
    // Without a seat the charge is not moved any more, and the false makes Update end its view.
    return seat.has_value();
}

std::optional<Vector3> ObjViewComBulletFollowAOE::SeatOn(uint32_t nID) const {
    return SceneView().GetPosition(nID, /*bOfModel=*/false);
}

bool ObjViewComBulletFollowAOE::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* hit = As<SObjViewOnHitContext>(context);
    if (!hit) return true;
    // The charge's own id means that it goes off, and another id means a target that was hit.
    // Exploding does not end the view here: InnerUpdate goes on as long as there is a seat.
    if (hit->nID == mOwner.mID)
        Explode(m_charge.nExplodeResID, m_charge.nExplodeAudioID);
    else
        ShowHit(hit->nID);
    return true;
}

// ---- The decoy

ObjViewComBulletJokerBall::ObjViewComBulletJokerBall(ObjView& owner, const SObjViewComBulletInit& init)
    : ObjViewComBullet(owner, init) {
    Listen(VoEventType::OnHit);
    Listen(VoEventType::ViewEnd);
}

bool ObjViewComBulletJokerBall::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t,
                                               const IEventContext* context) {
    if (const auto* hit = As<SObjViewOnHitContext>(context)) Flash(hit->nID);
    if (nSrcType != VoEventType::ViewEnd) return true;
    // The hit effect and sound serve as the explosion, turned the way the ball faces. The view
    // itself ends with the next InnerUpdate, which reads m_bEnd.
    Explode(m_bullet.nHitResID, m_bullet.nAudioResID, Base().mDirection());
    m_bEnd = true;
    return true;
}

}  // namespace VoView
