/*
 * Lets a hero of the ball's own side carry a decoy much like a real ball, and makes it vanish when
 * an enemy takes it. Its endings go through Disappeared, which marks the object invalid and so
 * works once.
 */
#include "world/ball/decoy.h"

#include "world/buff/buff_holder.h"
#include "world/buff/effects/ball_buffs.h"
#include "world/bullet/flying/joker_ball.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"

namespace VoWorld {

namespace {

// The buff of a hero who carries a decoy. Unlike that of a real ball, it doesn't slow him.
const SScpBuff& CarriesDecoy() {
    static const SScpBuff buff{.nType = BuffType::BallKeep, .mParam = std::make_shared<SBuffBallKeepInit>()};
    return buff;
}

}  // namespace

void ObjComFakeBall::Disappeared(bool bClear) {
    if (mOwner->mInvalid) return;
    // BallID may already name another ball, which must stay with him. LoseBall has to run before
    // ClearHolder, which forgets mHolder.
    if (bClear && mHolder && mHolder->mComProp->Get(ObjPropID::BallID) == static_cast<int32_t>(mOwner->mID))
        LoseBall(*mHolder);
    ClearHolder();
    ClearController();
    if (auto* charge = mOwner->GetCom<ObjComBulletJokerBall>()) charge->Exploded();
    mOwner->mInvalid = true;
}

bool ObjComFakeBall::OnAnotherBallPickUp() {
    Disappeared(true);
    return false;
}

bool ObjComFakeBall::OnPickUp(Obj& obj) {
    if (mOwner->IsEnemy(obj)) {
        Disappeared(false);
        return false;
    }
    const Obj* held = HeldBall(obj);
    // A real ball in hand stays, and this decoy vanishes. A decoy in hand vanishes instead and
    // clears BallID, so the new ID is set only afterwards.
    if (held && held->mComBall->OnAnotherBallPickUp()) {
        Disappeared(false);
        return false;
    }
    ObjComProp& prop = *obj.mComProp;
    prop.Set(ObjPropID::BallID, static_cast<int32_t>(mOwner->mID));
    prop.SetHaveBallFlag(true);
    prop.AddFlag(ObjFlagID::IsFakeBall);
    if (obj.mComBuff) {
        const uint32_t nSerialNumber = Match().DrawSerialNumber();
        obj.mComBuff->Add(Buff::NewBuff(obj.Match(), CarriesDecoy(), 0, nSerialNumber));
    }
    return true;
}

}  // namespace VoWorld
