/*
 * Ties a follower to the hero who brought it, and makes a dog walk after him. Create finds the
 * hero by his ID and enters the follower in his list; from then on the dog's Update chooses a
 * point near its parent and steers its own AI there. ChangeState sets mDogStatus, which decides
 * whether Update steers at all.
 */
#include "world/hero/followers.h"

#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

bool ObjComFollow::Create(const SObjComFollowInit& init) {
    nCreatorID = init.nCreatorID;
    const Obj* creator = Objects().Get(nCreatorID);
    // The hero must already be in the match; otherwise nothing is registered.
    if (!creator) return false;
    creator->mComProp->AddFollow(mOwner->mID);
    return true;
}

void ObjComFollow::OnDelete() {
    mOwner->FireView(VoEventType::ViewEnd);
}

void ObjComFollow::ReSetPosition(bool bView) {
    const Obj* creator = Objects().Get(nCreatorID);
    if (!creator) return;
    const ObjComBase& hero = *creator->mComBase;
    ObjComBase& own = *mOwner->mComBase;
    // With radii of 400 and 200 this is 300 to the right, so the two overlap. The other place
    // leaves a gap of one G::UNIT between them.
    const KyVector2 place = bView ? hero.mPosition + hero.mDirection.right() * (own.mRadius / 2 + hero.mRadius / 2)
                                  : hero.mPosition - hero.mDirection * (hero.mRadius + own.mRadius + G::UNIT);
    own.SetPosition(place, hero.mDirection);
}

bool ObjComFollow_Dog::Create(const SObjComFollowInit& init) {
    if (!ObjComFollow::Create(init)) return false;
    // Read once, so a later change of the property has no effect here. The base's Create has
    // already made sure that the hero exists.
    mFollowRange = Objects().Get(nCreatorID)->mComProp->Get(ObjPropID::FollowRange);
    return true;
}

void ObjComFollow_Dog::Update(uint32_t) {
    if (mDogStatus != EDogStatus::Default && mDogStatus != EDogStatus::Free) return;
    if (!mOwner->mParentObj) return;
    const ObjComBase& parent = *mOwner->mParentObj->mComBase;
    mFollowPos = parent.mPosition;
    if (mDogStatus == EDogStatus::Default) mFollowPos -= parent.mDirection * mFollowRange;

    // The distance that counts as arrived is therefore the square root of G::UNIT.
    constexpr int64_t nearEnough = G::UNIT;  // squared
    const KyVector2 position = mOwner->mComBase->mPosition;
    ObjComAI& ai = *mOwner->mComAI;
    if (G::SqrMagnitude(position, mFollowPos) > nearEnough) {
        m_MoveDir = G::GetDir(position, mFollowPos);
        ai.Move(false, m_MoveDir);
    } else if (ai.mIsMoving()) {
        ai.Move(true, m_MoveDir);
    }
}

void ObjComFollow_Dog::ChangeState(EDogStatus status) {
    // Fired while mDogStatus still holds the old status.
    Events().FireExecute(VoEventID::Obj, VoEventType::ObjDogStatusChange, nCreatorID, nullptr, false);
    mDogStatus = status;
    if (status == EDogStatus::Death) return;
    mOwner->mComMove->SendMoveCommand(mOwner->mComProp->Get(ObjPropID::MoveSpeed), OCMoveType::Update);
}

void ObjComFollow_Dog::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mDogStatus, mFollowRange, mFollowPos, m_MoveDir);
}

}  // namespace VoWorld
