#include "world/bullet/flying/penetrating.h"

#include <algorithm>

#include "world/hero/damage.h"

namespace VoWorld {

bool SkillComParam_BulletPenetrate::Init(const Dictionary& DicParam) {
    ReadStraightFlight(DicParam, Type, nSpeed, nRadius);
    ReadKey(DicParam, "maxLength", nMaxLength);
    ReadKey(DicParam, "maxDamage", nMaxDamage);
    return true;
}

SkillComResult ObjComBulletPenetrate::CreateBullet(const SkillComParam_BulletPenetrate& param,
                                                   const BulletCreator& creator) {
    SObjComBulletPenetrateInit init;
    init.nMaxLength = param.nMaxLength;
    init.nMaxDamage = param.nMaxDamage;
    return Launch<ObjComBulletPenetrate>(creator, param.nSpeed, param.nRadius, init);
}

bool ObjComBulletPenetrate::Create(const SObjComBulletPenetrateInit& init) {
    m_nMaxLength = init.nMaxLength;
    m_nMaxDamage = init.nMaxDamage;
    m_BasePos = mOwner->mComBase->mPosition;
    return ObjComStraightBullet::Create(init);
}

bool ObjComBulletPenetrate::InnerUpdate(uint32_t nDeltaTime) {
    return Sweep(nDeltaTime, [this](KyVector2 point, int32_t /*length*/) {
        for (Obj* enemy : MeetEnemies(point)) {
            Execute(enemy, *mOwner->mComBase);
            HitByDistance(*enemy);
            FireOnHit(*enemy);
        }
        return HasArrived(point) ? AfterStep::End : AfterStep::FlyOn;
    });
}

// This second hit brings the caster no energy and doesn't shorten his cooldown.
void ObjComBulletPenetrate::HitByDistance(Obj& enemy) const {
    if (m_nMaxLength <= 0 || m_nMaxDamage <= 0) return;
    const int64_t length = std::min(G::Distance(m_BasePos, enemy.mComBase->mPosition), m_nMaxLength);
    BuffSkillDamage::Hit(enemy, {.nCreatorID = m_nCreatorID,
                                 .nDamageType = m_nDamageType,
                                 .nDamage = Low32(length * m_nMaxDamage / m_nMaxLength),
                                 .nSkillType = m_nDamageSkillType});
}

}  // namespace VoWorld
