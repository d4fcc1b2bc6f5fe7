/*
 * CreateBullet turns the skill's settings into a record and asks the match for a bullet at the
 * aimed point, and Create copies from it what later updates need. InnerUpdate then counts time. In
 * the update that reaches the delay it strikes the enemies in the blast once, leaves the aura if
 * there is one, and returns false to end the bullet. The settings are kept as plain pointers, so
 * they must outlive the bullet.
 */
#include "world/bullet/area/explosion.h"

#include "scheme/play/limits.h"
#include "world/hero/damage.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_BulletAOE::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "radius", nRadius, Limits::distance);
    ReadKey(DicParam, "delay", nDelay);
    ReadKey(DicParam, "bullet", nBulletType);
    ReadKey(DicParam, "smallRange", nSmallRange, Limits::distance);
    ReadKey(DicParam, "smallRangeDamage", nSmallRangeDamage);
    return true;
}

SkillComResult ObjComBulletAOE::CreateBullet(const SkillComParam_BulletAOE& param, const BulletCreator& creator) {
    SObjComBulletAOEInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nRadius = param.nRadius;
    // The aura stays null for other bullet types. The next step tests the pointer rather than the
    // type, so a skill without the aura block leaves nothing behind.
    if (param.nBulletType == SkillComType::BulletAura)
        init.aura = creator.com.mCast.mScp->GetParam<SkillComParam_BulletAura>();
    if (init.aura) init.nAuraResID = creator.FXID(init.aura->nFID);
    creator.com.Match().CreateBullet<ObjComBulletAOE>(creator.input.pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletAOE::Create(const SObjComBulletAOEInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_Aura = init.aura;
    m_nAuraResID = init.nAuraResID;
    return true;
}

bool ObjComBulletAOE::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += static_cast<int32_t>(nDeltaTime);
    // With a delay of 500 and updates of 66, the seventh reaches 462 and still waits, and the
    // eighth reaches 528 and strikes. A delay of 0 strikes in the first update.
    if (m_nTimePass < m_Param->nDelay) return true;
    const ObjComBase& base = *mOwner->mComBase;
    for (Obj* target : EnemiesInBlast(static_cast<int32_t>(base.mRadius))) {
        Execute(target, base);
        HitIfNearCentre(*target);
        FireOnHit(*target);
    }
    if (m_Aura) LeaveAura();
    return false;
}

void ObjComBulletAOE::HitIfNearCentre(Obj& target) const {
    // The square needs 64 bits: a range of 50000 gives 2500000000, which no longer fits into
    // int32_t. An enemy exactly on the edge is hit.
    const int64_t nSmallRange = m_Param->nSmallRange;
    if (nSmallRange <= 0 || m_Param->nSmallRangeDamage <= 0) return;
    if (G::SqrMagnitude(mOwner->mComBase->mPosition, target.mComBase->mPosition) > nSmallRange * nSmallRange) return;
    BuffSkillDamage::Hit(target, {.nCreatorID = m_nCreatorID,
                                  .nDamageType = m_nDamageType,
                                  .nDamage = m_Param->nSmallRangeDamage,
                                  .nSkillType = m_nDamageSkillType});
}

// This reads m_Aura unchecked, so call it only when that is set. The aura becomes a bullet of its
// own with the same creator and camp.
void ObjComBulletAOE::LeaveAura() const {
    SObjComBulletBuffCircleInit aura;
    aura.nCreatorID = m_nCreatorID;
    aura.nCamp = m_nCamp;
    aura.nResID = m_nAuraResID;
    aura.nRange = m_Aura->nRange;
    aura.zone = m_Aura->zone;
    Match().CreateBullet<ObjComBulletAura>(mOwner->mComBase->mPosition, mOwner->mComBase->mDirection, aura);
}

}  // namespace VoWorld
