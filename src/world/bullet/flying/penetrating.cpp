/*
 * Flies a bullet through enemies and hurts them more the farther they are from its start. Launch
 * fires it, and Sweep then calls back after each short step. MeetEnemies returns only enemies not
 * met before, so both hits land once on each.
 */
#include "world/bullet/flying/penetrating.h"

#include <algorithm>

#include "world/hero/damage.h"

namespace VoWorld {

bool SkillComParam_BulletPenetrate::Init(const Dictionary& DicParam) {
    SkillComParam_StraightBullet::Init(DicParam);
    ReadKey(DicParam, "maxLength", nMaxLength);
    ReadKey(DicParam, "maxDamage", nMaxDamage);
    return true;
}

SkillComResult ObjComBulletPenetrate::CreateBullet(const SkillComParam_BulletPenetrate& param,
                                                   const BulletCreator& creator) {
    SObjComBulletPenetrateInit init;
    init.param = &param;
    return Launch<ObjComBulletPenetrate>(creator, param, init);
}

bool ObjComBulletPenetrate::Create(const SObjComBulletPenetrateInit& init) {
    m_Param = init.param;
    // Taken once, before the first tick moves the object, because HitByDistance measures from
    // here.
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
        // Arrival is checked after the hits, so enemies at the last point are still struck.
        return HasArrived(point) ? AfterStep::End : AfterStep::FlyOn;
    });
}

// This second hit brings the caster no energy and doesn't shorten his cooldown.
void ObjComBulletPenetrate::HitByDistance(Obj& enemy) const {
    const int32_t maxLength = m_Param->nMaxLength;
    const int32_t maxDamage = m_Param->nMaxDamage;
    if (maxLength <= 0 || maxDamage <= 0) return;
    // With maxLength 1000 and maxDamage 500, a distance of 300 gives 300 * 500 / 1000 = 150, and
    // 1400 is capped to 1000 and gives 500. The 64-bit length keeps the product from overflowing.
    const int64_t length = std::min(G::Distance(m_BasePos, enemy.mComBase->mPosition), maxLength);
    BuffSkillDamage::Hit(enemy, {.nCreatorID = m_nCreatorID,
                                 .nDamageType = m_nDamageType,
                                 .nDamage = Low32(length * maxDamage / maxLength),
                                 .nSkillType = m_nDamageSkillType});
}

}  // namespace VoWorld
