/*
 * Runs a trap through being thrown, waiting and sprung, and swaps its model if an enemy made it.
 * Events set the flags and the countdown, and InnerUpdate counts the time for the swap or for the
 * end. Model and events may come in either order, so the flags remember what the model has yet to
 * show.
 */
#include "view/bullet/trap.h"

#include <utility>

#include "base/events/view_records.h"
#include "base/log.h"
#include "view/effect/bullet_models.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

namespace {

constexpr float sprungTrapSeconds = 2;

}  // namespace

ObjViewComJokerTrap::ObjViewComJokerTrap(ObjView& owner, const SObjViewComBulletJokerTrapInit& init)
    : ObjViewComBullet(owner, init), m_fTimeToChange(static_cast<float>(init.nChangeFXWaitTime) * 0.001f) {
    using enum VoEventType;
    for (const VoEventType type : {ObjResLoadDone, ViewEnd, OnHit, BulletCooldown})
        Listen(type);
    // The camp is checked once, here. If the creator has no view at this moment, the id stays 0
    // and the model won't change.
    const ObjView* creator = SceneView().GetObjView(init.nCreatorID);
    if (creator && !creator->IsSameCampWithLocal()) m_nChangeFXID = init.nChangeFXID;
}

JokerTrapMono* ObjViewComJokerTrap::mMono() const {
    const SceneObject* model = m_isAnimated ? Base().mInnerObject() : nullptr;
    return model ? model->Get<JokerTrapMono>() : nullptr;
}

bool ObjViewComJokerTrap::InnerUpdate(float deltaTime) {
    // Once it has sprung, just this countdown runs, so a change of model that was still due no
    // longer happens.
    if (m_fTimeLeft) return (*m_fTimeLeft -= deltaTime) > 0;
    m_fTimeToChange -= deltaTime;
    if (m_nChangeFXID != 0 && m_fTimeToChange <= 0) {
        m_isAnimated = false;
        m_bChanged = true;
        // The exchange sets the id to 0, so the model changes once.
        Base().ChangeRes(std::exchange(m_nChangeFXID, 0));
    }
    return true;
}

// Each event is handled once.
bool ObjViewComJokerTrap::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    // After the change a finished load is ignored, be it that of the new model or a late one of
    // the first.
    if (nSrcType == VoEventType::ObjResLoadDone && !m_bChanged) OnModel();
    if (nSrcType == VoEventType::ViewEnd) mOwner.mInvalid = true;
    if (const auto* hit = As<SObjViewOnHitContext>(context)) Spring(hit->nID);
    if (nSrcType == VoEventType::BulletCooldown) {
        // Kept for OnModel, which goes straight to Idle if the model loads after the cooldown.
        m_bIdle = true;
        if (JokerTrapMono* mono = mMono()) mono->Idle();
    }
    return false;
}

void ObjViewComJokerTrap::OnModel() {
    m_isAnimated = true;
    JokerTrapMono* mono = mMono();
    if (!mono)
        TRACE::LogError("ObjViewComJokerTrap::OnEventExecute mWallMono == null, id={0}", mOwner.mID);
    else if (m_bIdle)
        mono->Idle();
    else
        mono->Born();
}

void ObjViewComJokerTrap::Spring(uint32_t nTargetID) {
    Execute(nTargetID);
    JokerTrapMono* mono = mMono();
    // With 0 the next InnerUpdate returns false, whatever time has passed.
    m_fTimeLeft = mono ? sprungTrapSeconds : 0;
    if (mono) mono->Hit();
}

}  // namespace VoView
