/*
 * Keeps a tune's clock and position, and marks it for removal when its creator dies or one of his
 * music boxes is cast or ends.
 */
#include "world/bullet/music/tune.h"

namespace VoWorld {

void ObjComBulletTune::Begin(uint32_t nDuration, bool bFollowCreator) {
    m_nDuration = nDuration;
    if (bFollowCreator) m_followed = Creator();
    for (const VoEventType type : {VoEventType::ObjDeath, VoEventType::ObjMusicBoxFlagChange})
        m_subscriptions.Add(Events(), this, VoEventID::Obj, type, m_nCreatorID);
}

bool ObjComBulletTune::CountDown(uint32_t nDeltaTime) {
    m_nDurationPass += nDeltaTime;
    // The last millisecond still counts: a duration of 1000 in ticks of 100 is up in the eleventh
    // tick, not the tenth.
    return m_nDurationPass > m_nDuration;
}

void ObjComBulletTune::Follow() {
    if (m_followed) mOwner->mComBase->mPosition = m_followed->mComBase->mPosition;
}

bool ObjComBulletTune::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    mOwner->mInvalid = true;
    return false;
}

void ObjComBulletTune::OnDelete() {
    EndShapes();
    m_subscriptions.Clear();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
}

}  // namespace VoWorld
