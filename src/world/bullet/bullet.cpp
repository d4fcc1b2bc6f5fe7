/*
 * Holds what bullets share: the values taken over from the cast, the tick, the search for targets,
 * the hit and a simple flight. Update calls the kind's InnerUpdate, which may look for enemies
 * through FindEnemies and hit them through Strike. Strike goes through the virtual Execute, so a
 * kind can replace the effect of a hit and keep its event. Creator is looked up by ID at each use,
 * since he may leave while the bullet flies.
 */
#include "world/bullet/bullet.h"

#include <algorithm>

#include "base/events/view_records.h"
#include "world/buff/buff_holder.h"
#include "world/bullet/creator.h"
#include "world/hero/damage.h"
#include "world/match_world.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoWorld {

bool ObjComBullet::Create(const SObjComBulletInit& init) {
    m_nCreatorID = init.nCreatorID;
    m_nCamp = init.nCamp;
    m_nDamageType = init.nDamageType;
    m_nDamage = init.nCreatorDamage;
    m_nEnergy = init.nCreatorEnergy;
    m_nDamageSkillType = init.nDamageSkillType;
    m_nSkillCoolTime = init.nSkillCoolTime;
    m_BuffParam = init.buffParam;
    return true;
}

void ObjComBullet::Update(uint32_t nDeltaTime) {
    // This only marks the object; nothing is destroyed here, so InnerUpdate can return false while
    // its owner is still in use.
    if (!InnerUpdate(nDeltaTime)) mOwner->mInvalid = true;
}

void ObjComBullet::ScanAt(KyVector2 pos, uint32_t radius, SkillScan scan, std::vector<Obj*>& targetList) const {
    // scan is a copy, so the caller's stays as it was. Its ID, centre, camp and radius are
    // overwritten whatever the caller put there.
    scan.nScanObjID = m_nCreatorID;
    scan.centerPos = pos;
    scan.camp = m_nCamp;
    scan.radius = radius;
    Objects().Scan(scan, targetList);
}

void ObjComBullet::FindEnemies(KyVector2 pos, int32_t maxCount, std::vector<Obj*>& targetList) const {
    const SkillScan scan = SkillScan::CreateCircleScan(10, SkillScanTargetType::Enemy, maxCount);
    // The circle of 10 is widened by the bullet's own radius, so a thicker bullet meets enemies
    // from farther off.
    ScanAt(pos, mOwner->mComBase->mRadius, scan, targetList);
}

void ObjComBullet::Execute(Obj* target, const ObjComBase& ownerBase) {
    if (!target || target->mComProp->IsDead()) return;
    // Death is checked before the damage and not again after it, so a target that this very hit
    // kills still goes through BulletBuff.
    BulletDamage(*target);
    BulletBuff(*target, ownerBase);
}

void ObjComBullet::Strike(Obj& target) {
    Execute(&target, *mOwner->mComBase);
    FireOnHit(target);
}

void ObjComBullet::FireOnHit(const Obj& target) const {
    mOwner->FireView(VoEventType::OnHit, SObjViewOnHitContext{.nID = target.mID});
}

Obj* ObjComBullet::Creator() const {
    return m_nCreatorID == 0 ? nullptr : Objects().Get(m_nCreatorID);
}

bool ObjComBullet::FlyTo(KyVector2 targetPos, int32_t nSpeed, uint32_t nDeltaTime) {
    ObjComBase& base = *mOwner->mComBase;
    const int64_t way = WayLength(nSpeed, nDeltaTime);
    // The distance is measured before the move. With a way of 50 and 50 left, the bullet reaches
    // the point but gets false; the next tick finds 0 left, which is less than 50, and returns
    // true. A way of 0 never returns true.
    const int64_t distance = G::Distance(targetPos, base.mPosition);
    base.mDirection = G::GetDir(base.mPosition, targetPos);
    base.mPosition += base.mDirection * static_cast<int32_t>(std::min(way, distance));
    return distance < way;
}

void ObjComBullet::BulletDamage(Obj& target) const {
    // Without damage Hit isn't called at all, so the energy isn't passed on either.
    if (m_nDamage <= 0) return;
    BuffSkillDamage::Hit(target, {.nCreatorID = m_nCreatorID,
                                  .nDamageType = m_nDamageType,
                                  .nDamage = m_nDamage,
                                  .nEnergy = m_nEnergy,
                                  .nSkillType = m_nDamageSkillType,
                                  .nSkillCDTime = m_nSkillCoolTime});
}

void ObjComBullet::BulletBuff(Obj& target, const ObjComBase& ownerBase) const {
    if (m_BuffParam.empty()) return;
    const Obj* creator = Creator();
    // This is where the creator stands now, not where he fired.
    const KyVector2 source = creator ? creator->mComBase->mPosition : ownerBase.mPosition;
    const KyVector2 dir = G::GetDir(source, target.mComBase->mPosition);
    for (const SkillComParam_BulletBuff* param : m_BuffParam) {
        // A flag of 0 sets no condition.
        if (param->nTargetBuffFlag >= 1 && !(target.mComBuff && target.mComBuff->CheckHaveFlag(param->nTargetBuffFlag)))
            continue;
        // The serial number is drawn even for a target that takes no buffs.
        const uint32_t nSerialNumber = Match().DrawSerialNumber();
        std::shared_ptr<Buff> buff = Buff::NewBuffWithID(Match(), param->nBuffID, m_nCreatorID, nSerialNumber);
        if (!buff || !target.mComBuff) continue;
        buff->SetParam(dir, KyVector2::zero);
        // A kind that doesn't count its way leaves m_nMoveLength at 0, and with a "maxLength"
        // above 0 its buffs then last "minTime". This must come before Add, which is handed the
        // pointer.
        if (param->bUpdateTime) buff->SetTimeLength(param->TimeLength(m_nMoveLength));
        target.mComBuff->Add(std::move(buff));
    }
}

bool ObjComFlag::Create(const SObjComBulletInit& init) {
    nFlag = init.nFlag;
    nCamp = init.nCamp;
    return true;
}

void ObjComBullet::AddTo(StateDigest& state) const {
    // m_BuffParam is left out, as it holds pointers to settings.
    ADD_FIELDS(state, m_nCreatorID, m_nCamp, m_nDamageType, m_nDamage, m_nEnergy, m_nDamageSkillType, m_nSkillCoolTime,
               m_nMoveLength);
}

}  // namespace VoWorld
