/*
 * Runs an item on the pitch from its delay to its pick-up. Update counts the time and calls Offer,
 * which puts a round CollisionSceneProp on the pitch with the component as its callback. A touch
 * comes back through OnObjCheck to OnObjHit, which closes the area, hands out the rewards and sets
 * m_bRemove. A later Update then marks the owner invalid.
 */
#include "world/scene/props.h"

#include "base/events/object_records.h"
#include "base/log.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/flying/tracking.h"
#include "world/hero/chips.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/obj.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/scene_view.h"

namespace VoWorld {

void CollisionSceneProp::Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, GroundManager* mgr,
                              uint32_t nSerialNumber) {
    Create(mgr, nSerialNumber);
    if (width <= 0)
        m_ColliderCheck = std::make_unique<ColliderCheck_Circle>(height);
    else
        m_ColliderCheck = std::make_unique<ColliderCheck_Rect>(width, height, dir);
    m_ColliderCheck->mPosition = pos;
}

bool CollisionSceneProp::OnObjCheck(MoveStep& step) {
    const bool isRole = step.obj.mType == ObjType::Role;
    if (!isRole && step.obj.mType != ObjType::Ball) return false;
    int32_t reach = step.nRadius;
    if (isRole && step.obj.mComProp) reach += step.obj.mComProp->Get(ObjPropID::PickupScenePropRange);
    if (mOnHitCallback && m_ColliderCheck->Check(static_cast<uint32_t>(reach), step.position))
        mOnHitCallback->OnObjHit(step);
    return false;
}

bool ObjComSceneProp::Create(const SObjComScenePropInit& init) {
    m_nHomeBuff = init.nHomeBuff;
    m_nAwayBuff = init.nAwayBuff;
    m_nBallSpeed = init.nBallSpeed;
    m_nResID = init.nResID;
    m_nChipID = init.nChipID;
    m_nDelay = init.nDelay;
    m_nRadius = init.nRadius;
    ISceneView* view = mOwner->mOwnerSceneView();
    if (view && init.nAudioID != 0) view->PlayAudioAtScenePoint(init.nAudioID, G::JV2V(mOwner->mComBase->mPosition));
    return true;
}

void ObjComSceneProp::Update(uint32_t nDeltaTime) {
    m_nDelayPass += nDeltaTime;
    // m_bAdd guards this, not m_Collision, which is null again once the prop is taken. With a
    // delay of 1000 and steps of 400, Offer runs at 1200, in the third Update.
    if (m_nDelayPass >= m_nDelay && !m_bAdd) Offer();
    if (m_bRemove) mOwner->mInvalid = true;
}

void ObjComSceneProp::Offer() {
    m_bAdd = true;
    m_Collision = std::make_shared<CollisionSceneProp>();
    m_Collision->mOnHitCallback = this;
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    m_Collision->Init(mOwner->mComBase->mPosition, mOwner->mComBase->mDirection, 0, m_nRadius, &Pitch(), nSerialNumber);
    Pitch().AddCollision(m_Collision);
    Objects().AddSceneProp(mOwner, true);
}

bool ObjComSceneProp::OnObjHit(MoveStep& step) {
    Obj& obj = step.obj;
    // The call comes from inside the area's own check, so the owner is only flagged here and ends
    // in Update.
    m_bRemove = true;
    DropArea();
    const bool isBall = obj.mType == ObjType::Ball;
    if (isBall) obj.mComBall->AddAffixAcceleration(m_nBallSpeed);
    // If the last holder isn't found, the ball still speeds up and the prop is used up, but nobody
    // gets the buffs or the chip.
    Obj* taker = isBall ? Objects().Get(obj.mComBall->mLastHolderID) : &obj;
    if (taker) Give(*taker);
    mOwner->FireView(VoEventType::ViewEnd);
    if (!isBall && obj.mComProp->Get(ObjPropID::PickupScenePropRange) > 0) FlyTo(obj);
    return true;
}

void ObjComSceneProp::Give(Obj& obj) {
    const TeamType team = obj.mComCamp->mTeam;
    // Without a team there are no buffs, but the event and the chip still follow. A buff that
    // can't be made is logged and the loop goes on.
    if (team != TeamType::None) {
        for (const uint32_t nBuffID : team == TeamType::Home ? m_nHomeBuff : m_nAwayBuff) {
            if (std::shared_ptr<Buff> buff = obj.mComBuff->New(nBuffID, 0))
                obj.mComBuff->Add(std::move(buff));
            else
                TRACE::LogError("ObjComSceneProp::AddBuff buff != null, Buff ID={0}", nBuffID);
        }
    }
    SObjPickUpScenePropContext context;
    context.nID = obj.mID;
    context.nPropID = mOwner->mID;
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjPickUpSceneProp, 0, context);
    if (m_nChipID != 0 && obj.mSceneEpigraph) obj.mSceneEpigraph->AddChip(m_nChipID);
}

// Shows a prop that was taken from afar flying to the hero. The bullet is only for the eye and deals no damage.
void ObjComSceneProp::FlyTo(const Obj& obj) const {
    SObjComBulletTrackInit init;
    init.nSpeed = 20000;
    init.nResID = m_nResID;
    init.nRadius = G::UNIT;
    init.nTargetID = obj.mID;
    Match().CreateBullet<ObjComBulletTrack>(mOwner->mComBase->mPosition, {}, init);
}

void ObjComSceneProp::DropArea() {
    // Marked before it is let go, as the component can't reach the shape afterwards. A second call
    // finds null and does nothing.
    if (m_Collision) m_Collision->mInvalid = true;
    m_Collision = nullptr;
}

void ObjComSceneProp::OnDelete() {
    // This also runs for a prop deleted before its delay ended, so the false call can come without
    // a true one.
    Objects().AddSceneProp(mOwner, false);
    DropArea();
}

void ObjComSceneProp::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nHomeBuff, m_nAwayBuff, m_nBallSpeed, m_Collision.get(), m_nChipID, m_nDelay, m_nRadius,
               m_nDelayPass, m_bAdd, m_bRemove);
}

}  // namespace VoWorld
