#include "world/bullet/area/explosion.h"

#include <memory>

#include "scheme/play/limits.h"
#include "world/hero/damage.h"
#include "world/object/camp.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The record of the aura that the skill's explosion leaves behind, or null if the skill has no aura block.
std::shared_ptr<const SObjComBulletBuffCircleInit> AuraAfterExplosion(const BulletCreator& creator) {
    const auto* param = creator.com.mCurSkillScheme->GetParam<SkillComParam_BulletAura>();
    if (!param) return nullptr;
    const auto aura = std::make_shared<SObjComBulletBuffCircleInit>();
    aura->nCreatorID = creator.com.mOwner->mID;
    aura->nCamp = creator.com.mOwner->mComCamp->mCamp;
    aura->nResID = creator.FXID(param->nFID);
    aura->nRange = param->nRange;
    ObjComBulletAura::ZoneInit(*param, *aura);
    return aura;
}

}  // namespace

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
    init.nRadius = param.nRadius;
    init.nDelay = param.nDelay;
    init.nSmallRange = param.nSmallRange;
    init.nSmallRangeDamage = param.nSmallRangeDamage;
    if (param.nBulletType == SkillComType::BulletAura) init.bulletParam = AuraAfterExplosion(creator);
    creator.com.Match().CreateBullet<ObjComBulletAOE>(creator.input.pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletAOE::Create(const SObjComBulletAOEInit& init) {
    ObjComBullet::Create(init);
    m_nDelay = init.nDelay;
    m_BulletParam = init.bulletParam;
    m_nSmallRange = int64_t{init.nSmallRange} * init.nSmallRange;
    m_nSmallRangeDamage = init.nSmallRangeDamage;
    return true;
}

bool ObjComBulletAOE::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += static_cast<int32_t>(nDeltaTime);
    if (m_nTimePass < m_nDelay) return true;
    const ObjComBase& base = *mOwner->mComBase;
    for (Obj* target : EnemiesInBlast(static_cast<int32_t>(base.mRadius))) {
        Execute(target, base);
        HitIfNearCentre(*target);
        FireOnHit(*target);
    }
    if (m_BulletParam) Match().CreateBullet<ObjComBulletAura>(base.mPosition, base.mDirection, *m_BulletParam);
    return false;
}

void ObjComBulletAOE::HitIfNearCentre(Obj& target) const {
    if (m_nSmallRange <= 0 || m_nSmallRangeDamage <= 0) return;
    if (G::SqrMagnitude(mOwner->mComBase->mPosition, target.mComBase->mPosition) > m_nSmallRange) return;
    BuffSkillDamage::Hit(target, {.nCreatorID = m_nCreatorID,
                                  .nDamageType = m_nDamageType,
                                  .nDamage = m_nSmallRangeDamage,
                                  .nSkillType = m_nDamageSkillType});
}

void ObjComBulletAOE::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nDelay, m_nSmallRange, m_nSmallRangeDamage, m_nTimePass);
    if (!m_BulletParam) return;
    const SObjComBulletBuffCircleInit& aura = *m_BulletParam;
    ADD_FIELDS(state, aura.nRange, aura.buffIDAry, aura.targetType, aura.nTimeLength, aura.bFollowCreator,
               aura.nBallAffixAcceleration, aura.bOnlyEnemyBall);
}

}  // namespace VoWorld
