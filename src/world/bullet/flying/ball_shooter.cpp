/*
 * Fires a tracking bullet whose hit shoots a ball instead of doing harm. The flight is that of
 * ObjComBulletTrack; InnerUpdate first checks that the ball may still be shot, and Execute
 * replaces the usual damage and buffs. Settings come from two blocks of the skill, its own and
 * Shoot2, and both must be there.
 */
#include "world/bullet/flying/ball_shooter.h"

#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/shoot.h"

namespace VoWorld {

bool SkillComParam_BulletShoot::Init(const Dictionary& DicParam) {
    SkillComParam_BulletTrack::Init(DicParam);
    ReadKey(DicParam, "shootSpeed", nShootSpeed, Limits::speed);
    ReadKey(DicParam, "shootA", nShootA, Limits::speed);
    return true;
}

SkillComResult ObjComBulletShoot::CreateBullet(const SkillComParam_BulletShoot& param, const BulletCreator& creator) {
    SObjComBulletShootInit init;
    init.param = &param;
    init.shot = ExpectParam<SkillComParam_Shoot2>(creator.com);
    if (!init.shot) return SkillComResult::Error;
    creator.BulletInit(init);
    init.nSpeed = param.nSpeed;
    init.nRadius = param.nRadius;
    // The record gets either a target's ID or a point; an ID of 0 means that there is no target to
    // check in flight.
    if (const Obj* target = creator.FirstTarget())
        init.nTargetID = target->mID;
    else
        init.targetPos = creator.PointAhead();
    creator.FireFromCaster<ObjComBulletShoot>(creator.Caster().mDirection, init);
    return SkillComResult::OK;
}

bool ObjComBulletShoot::Create(const SObjComBulletShootInit& init) {
    m_Param = init.param;
    m_Shot = init.shot;
    return ObjComBulletTrack::Create(init);
}

bool ObjComBulletShoot::InnerUpdate(uint32_t nDeltaTime) {
    if (m_nTargetID != 0) {
        // The ball is looked up anew on each tick, and the bullet ends before it moves if the ball
        // has gone or has a holder.
        const Obj* target = Objects().Get(m_nTargetID);
        if (!target || !target->mComBall || target->mComBall->mHolder) return false;
    }
    return ObjComBulletTrack::InnerUpdate(nDeltaTime);
}

// InnerUpdate has made sure that a target is a free ball.
void ObjComBulletShoot::Execute(Obj* target, const ObjComBase& ownerBase) {
    if (!target) return;
    ObjComBall& ball = *target->mComBall;
    // If the creator has left the match, the ball keeps its last holder.
    if (const Obj* creator = Creator()) ball.SetLastHolder(*creator);
    ball.SetMoveChange(m_Shot->nSpeedChange, m_Shot->nMaxChange);
    // The slowing is written as a positive number in the settings, so it is negated here: 500
    // becomes an acceleration of -500.
    ball.Shoot({.dir = ownerBase.mDirection,
                .nSpeed = m_Param->nShootSpeed,
                .nA = -m_Param->nShootA,
                .nSpeedAffix = m_Shot->nSpeedAffix,
                .bSelfShoot = true});
}

}  // namespace VoWorld
