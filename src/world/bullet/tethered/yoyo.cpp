/*
 * Sends out a bullet that fetches a ball for its caster. CreateBullet checks the caster's hands
 * and the ball, and OnLoop then works as a state machine: Forward chases the ball, Delay waits
 * with it, and Back returns to the place of the throw and hands it over. The hands and the ball
 * are checked again on each call, and a failure ends the bullet and frees its catch.
 */
#include "world/bullet/tethered/yoyo.h"

#include "base/events/view_records.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

bool HasHandsFreeForYoyo(const Obj& caster) {
    return !caster.mComProp->HasFlag(ObjFlagID::HaveBall) && !caster.mComProp->HasFlag(ObjFlagID::CantHoldBall);
}

}  // namespace

bool SkillComParam_BulletYoyo::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "fspeed", nForwardSpeed, Limits::speed);
    ReadKey(DicParam, "bspeed", nBackSpeed, Limits::speed);
    ReadKey(DicParam, "fid", nFXInfoID);
    ReadKey(DicParam, "range", nRange);
    ReadKey(DicParam, "delay", nDelay);
    ReadKey(DicParam, "delayFid", nDelayFXID);
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    ReadKey(DicParam, "selfBuffIDs", nSelfBuffIDs);
    return true;
}

SkillComResult ObjComBulletYoyo::CreateBullet(const SkillComParam_BulletYoyo& param, const BulletCreator& creator) {
    const Obj* ball = creator.FirstTarget();
    if (!HasHandsFreeForYoyo(*creator.com.mOwner) || !ball || !ball->mComBall || ball->mComBall->IsOutOfPlay())
        return SkillComResult::Error;
    SObjComBulletYoyoInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nBallID = ball->mID;
    init.nLineResID = creator.FXID(param.nFXInfoID);
    // Without a delay effect the field keeps its 0, and no ID is looked up.
    if (param.nDelayFXID != 0) init.nDelayFXID = creator.FXID(param.nDelayFXID);
    creator.FireFromCaster<ObjComBulletYoyo>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletYoyo::Create(const SObjComBulletYoyoInit& init) {
    m_Param = init.param;
    m_nBallID = init.nBallID;
    m_MoveType = EMoveType::Forward;
    // The way back leads to this fixed point, not to the caster, who may have moved on.
    m_BasePosition = mOwner->mComBase->mPosition;
    return ObjComTetheredBullet::Create(init);
}

SkillComResult ObjComBulletYoyo::OnLoop(ObjComSkill& skill, const SkillInput& input) {
    Obj& caster = *skill.mOwner;
    Obj* ball = Objects().Get(m_nBallID);
    if (!HasHandsFreeForYoyo(caster) || !ball || ball->mInvalid) {
        OnCastEnd();
        return SkillComResult::Error;
    }
    switch (m_MoveType) {
        case EMoveType::Forward:
            // The goal is read anew on each call, so the yo-yo follows a ball that moves.
            if (MoveTo(ball->mComBase->mPosition, m_Param->nForwardSpeed, input.nDeltaTime)) TakeBall(caster, *ball);
            break;
        case EMoveType::Delay:
            m_nCurTime += input.nDeltaTime;
            // The wait starts with the call after the catch. Even a delay of 0 therefore spends
            // one call here before the way back begins.
            if (m_nCurTime >= m_Param->nDelay) SetMoveType(EMoveType::Back);
            break;
        case EMoveType::Back:
            if (!MoveTo(m_BasePosition, m_Param->nBackSpeed, input.nDeltaTime)) break;
            mOwner->mInvalid = true;
            // Capture set CantPickUp on the ball, so the flag is given back before the caster
            // picks it up. The false keeps the ball from being left idle just before it changes
            // hands.
            ClearCaptureObjFlag(false);
            ball->mComBall->PickUp(caster);
            return SkillComResult::OK;
        case EMoveType::None:
            break;
    }
    return SkillComResult::Wait;
}

// A move may pass the goal by a little, and the yo-yo then arrives with the next one. A move that would end as far
// beyond the goal as it began before it counts as arrival, because it would repeat for ever.
bool ObjComBulletYoyo::MoveTo(KyVector2 goal, int32_t nSpeed, uint32_t nDeltaTime) {
    constexpr int32_t margin = 100;
    ObjComBase& base = *mOwner->mComBase;
    const int32_t way = Low32(WayLength(nSpeed, nDeltaTime));
    const int32_t distance = G::Distance(goal, base.mPosition);
    const int32_t beyond = way - distance;
    // With a distance of 450 and a way of 500, it flies 50 too far and arrives on the next call,
    // as 50 is below the margin. With 300 and 500 it would pass by 200, so it stops at the goal.
    // The last test decides only at a distance of 100 and a way of 200, which would otherwise
    // swing from side to side.
    const bool arrives = distance < margin || beyond > margin || beyond == distance;
    base.mDirection = G::GetDir(base.mPosition, goal);
    base.mPosition += base.mDirection * (arrives ? distance : way);
    return arrives;
}

void ObjComBulletYoyo::TakeBall(Obj& caster, Obj& ball) {
    SetMoveType(EMoveType::Delay);
    const auto isEnemy = [&caster](const Obj* hero) { return hero && hero->IsEnemy(caster); };
    // An enemy holder comes first, and otherwise the controller is tried; either may be null. This
    // must be settled before Capture below, which takes the ball from its holder.
    Obj* robbed = isEnemy(ball.mComBall->mHolder) ? ball.mComBall->mHolder : ball.mComBall->mController;
    if (isEnemy(robbed))
        GiveBuffs(*robbed, m_Param->nEnemyBuffIDs, m_nCreatorID);
    else
        GiveBuffs(caster, m_Param->nSelfBuffIDs, m_nCreatorID);
    Capture(ball);
}

void ObjComBulletYoyo::SetMoveType(EMoveType type) {
    m_MoveType = type;
    // Create sets Forward directly, so the view hears only of Delay and Back.
    mOwner->FireView(VoEventType::BulletYoyoBack, SBulletYoyoBackContext{.moveType = static_cast<int32_t>(type)}, true);
}

void ObjComBulletYoyo::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nBallID, m_MoveType, m_nCurTime, m_BasePosition);
}

}  // namespace VoWorld
