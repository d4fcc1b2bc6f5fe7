/*
 * Makes one bullet for each target of the cast and lets it ride there until its delay is over. The
 * carrier is kept by ID and looked up afresh in each update, so one who has left the registry ends
 * the bullet without a blast. The position is copied before the time is tested, which centres the
 * blast on where the carrier stands in that same update.
 */
#include "world/bullet/area/following_explosion.h"

#include "scheme/play/limits.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_BulletFollowAOE::Init(const Dictionary& DicParam) {
    if (!ReadKey(DicParam, "range", nRange, Limits::distance)) return false;
    SkillScanTargetType nTargetType{};  // only checked
    if (!ReadKey(DicParam, "targetType", nTargetType, SkillScanTargetType::None, SkillScanTargetType::FakeBall))
        return false;
    ReadKey(DicParam, "includeCreator", bIncludeCreator);
    ReadKey(DicParam, "delay", nMinDelay);
    ReadKey(DicParam, "radius", nRadius, Limits::distance);
    return true;
}

SkillComResult ObjComBulletFollowAOE::CreateBullet(const SkillComParam_BulletFollowAOE& param,
                                                   const BulletCreator& creator) {
    // A cast without targets is no error; it simply makes no bullet.
    if (creator.com.mCast.mTargetList.empty()) return SkillComResult::OK;
    SObjComBulletFollowAOEInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nRadius = param.nRadius;
    creator.ExplodeInit(init.nExplodeResID, init.nExplodeAudioID);
    // The same record serves for all targets, and only nFollowID changes between them.
    for (const Obj* target : creator.com.mCast.mTargetList) {
        init.nFollowID = target->mID;
        const ObjComBase& base = *target->mComBase;
        creator.com.Match().CreateBullet<ObjComBulletFollowAOE>(base.mPosition, base.mDirection, init);
    }
    return SkillComResult::OK;
}

bool ObjComBulletFollowAOE::Create(const SObjComBulletFollowAOEInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_nFollowID = init.nFollowID;
    return true;
}

bool ObjComBulletFollowAOE::InnerUpdate(uint32_t nDeltaTime) {
    const Obj* carrier = Objects().Get(m_nFollowID);
    // A carrier without a property component is not taken for dead, so only its leaving the
    // registry ends the bullet early.
    if (!carrier || (carrier->mComProp && carrier->mComProp->IsDead())) return false;
    mOwner->mComBase->mPosition = carrier->mComBase->mPosition;
    m_nTimePass += nDeltaTime;
    if (m_nTimePass < m_Param->nMinDelay) return true;
    // The hit is fired once, on the bullet itself, even if the blast then finds nobody.
    FireOnHit(*mOwner);
    for (Obj* target : EnemiesInBlast(m_Param->nRange, m_Param->bIncludeCreator))
        Strike(*target);
    return false;
}

}  // namespace VoWorld
