/*
 * Makes a bullet that shadows a ball by its ID and strikes when an enemy picks that ball up.
 * InnerUpdate copies the ball's position and decides when the bullet ends, while the strike itself
 * happens in the pick-up event. The two share m_bDelete: the event sets it, and the next update
 * ends the bullet.
 */
#include "world/bullet/area/ball_explosion.h"

#include "base/events/object_records.h"
#include "world/control/ai_component.h"
#include "world/hero/skin.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_BulletFollowBall::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "shoot", bShootDoor);
    return true;
}

SkillComResult ObjComBulletFollowBall::CreateBullet(const SkillComParam_BulletFollowBall& param,
                                                    const BulletCreator& creator) {
    const Obj& caster = *creator.com.mOwner;
    const ObjComProp& prop = *caster.mComProp;
    const int32_t nBallID = prop.Get(ObjPropID::BallID);
    // Having no real ball is no error, so the cast goes on without a bullet. The test for IDs up
    // to 0 must come before the cast to unsigned, which would turn -1 into 4294967295.
    if (!prop.HasFlag(ObjFlagID::HaveBall) || prop.HasFlag(ObjFlagID::IsFakeBall) || nBallID <= 0)
        return SkillComResult::OK;

    SObjComBulletFollowBallInit init;
    creator.BulletInit(init);
    init.nFollowID = static_cast<uint32_t>(nBallID);
    const uint32_t nShootFXID = param.bShootDoor ? caster.mComSkin->GetShootFXID() : 0;
    // Must follow BulletInit, whose effect it replaces. With 0 that effect stays.
    if (nShootFXID != 0) init.nResID = nShootFXID;
    // init.nResID can't decide whether there is an effect, because it depends on the local player's side and settings.
    if (nShootFXID == 0 && !caster.mComSkin->HasFX(creator.param.nFXInfoID)) return SkillComResult::OK;
    creator.ExplodeInit(init.nExplodeResID, init.nExplodeAudioID);
    caster.Match().CreateBullet<ObjComBulletFollowBall>(KyVector2::zero, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletFollowBall::Create(const SObjComBulletFollowBallInit& init) {
    ObjComBullet::Create(init);
    mOwner->mComBase->mDirection = KyVector2::zero;
    m_nFollowID = init.nFollowID;
    m_subscriptions.Add(Events(), this, VoEventID::Obj, VoEventType::ObjPickUpBall);
    return true;
}

bool ObjComBulletFollowBall::InnerUpdate(uint32_t /*nDeltaTime*/) {
    const Obj* ball = Objects().Get(m_nFollowID);
    if (m_bDelete || !ball || ball->mType != ObjType::Ball) return false;
    // This holds from the first update on: a ball that isn't moving by then ends the bullet at
    // once.
    if (ball->mComProp->IsDead() || !ball->mComAI->mIsBallMoving()) return false;
    mOwner->mComBase->mPosition = ball->mComBase->mPosition;
    return true;
}

bool ObjComBulletFollowBall::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    const auto* pickUp = As<SPickUpBallContext>(context);
    if (!pickUp || pickUp->nBallID != m_nFollowID) return true;
    // Set before the side is checked, so that a pick-up by the caster's own side also ends the
    // bullet, though without a strike.
    m_bDelete = true;
    Obj* picker = Objects().Get(pickUp->nID);
    if (!picker || !picker->mComCamp->IsEnemy(m_nCamp)) return true;
    FireOnHit(*mOwner);
    const Obj* ball = Objects().Get(m_nFollowID);
    // The ball's own place is the more recent one. If the ball is gone, the bullet's place from
    // its last update has to do.
    Execute(picker, ball ? *ball->mComBase : *mOwner->mComBase);
    return true;
}

void ObjComBulletFollowBall::OnDelete() {
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
    // The event source must not call a bullet that has been deleted.
    m_subscriptions.Clear();
}

}  // namespace VoWorld
