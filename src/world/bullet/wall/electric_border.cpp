/*
 * Makes the border of the pitch strike those who touch it, by listening for events instead of
 * adding a shape. CreateBullet makes a wall or strengthens the one that the caster's skill
 * component remembers by ID. Create subscribes to border hits, OnEventExecute sorts them into
 * balls and heroes, and InnerUpdate wears the damage down and ends the wall. OnDelete must drop
 * the subscriptions, which refer to this object.
 */
#include "world/bullet/wall/electric_border.h"

#include <algorithm>

#include "base/events/object_records.h"
#include "scheme/play/limits.h"
#include "world/ball/effects.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_Wall::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "time", nTimeLength);
    ReadKey(DicParam, "effectTeam", bEffectTeam);
    ReadKey(DicParam, "effectRange", nEffectRange, Limits::distance);
    ReadKey(DicParam, "addDmg", nAddDamage);
    ReadKey(DicParam, "subDmg", nSubDamage);
    ReadKey(DicParam, "minDmg", nMinDamage);
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffs);
    ReadKey(DicParam, "teamBuffIDs", nTeamBuffs);
    return true;
}

SkillComResult ObjComWall::CreateBullet(const SkillComParam_Wall& param, const BulletCreator& creator) {
    ObjComSkill& com = creator.com;
    const Obj* standing = com.Objects().Get(com.mElectricityWallID);
    // The remembered ID may belong to a wall that has ended, and then a new one is made. A
    // standing wall gains damage but no time.
    if (auto* wall = standing ? standing->GetCom<ObjComWall>() : nullptr) {
        wall->AddDamage(param.nAddDamage);
        return SkillComResult::OK;
    }
    SObjComWallInit init;
    creator.BulletInit(init);
    init.param = &param;
    const bool bDontDestroy = param.nTimeLength <= 0;
    const Obj* made = com.Match().CreateBullet<ObjComWall>(KyVector2::zero, KyVector2::zero, init, bDontDestroy);
    com.mElectricityWallID = made->mID;
    return SkillComResult::OK;
}

bool ObjComWall::Create(const SObjComWallInit& init) {
    ObjComBullet::Create(init);
    // The border is all around, so the object has no place of its own.
    mOwner->mComBase->mPosition = {0, 0};
    mOwner->mComBase->mDirection = {0, 1};
    m_Param = init.param;
    EventBus& bus = Events();
    m_subscriptions.Add(bus, this, VoEventID::Obj, VoEventType::ObjHitBorder);
    m_subscriptions.Add(bus, this, VoEventID::Obj, VoEventType::BallHitBorder);
    return true;
}

bool ObjComWall::InnerUpdate(uint32_t nDeltaTime) {
    // With damage 100, subDmg 30 and minDmg 50, the ticks give 70 and then 50. Damage that is
    // already below the minimum is left alone, not raised. An endless wall weakens too, because
    // this comes before the check of its time.
    if (m_nDamage > m_Param->nMinDamage) m_nDamage = std::max(m_Param->nMinDamage, m_nDamage - m_Param->nSubDamage);
    if (m_Param->nTimeLength <= 0) return true;
    m_nPassTime += nDeltaTime;
    // The cast can't turn a negative time into a huge one, because 0 and less have returned above.
    if (m_nPassTime < static_cast<uint32_t>(m_Param->nTimeLength)) return true;
    mOwner->FireView(VoEventType::ViewEnd);
    return false;
}

bool ObjComWall::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    const auto* hit = As<SObjHitBorder>(context);
    Obj* obj = hit ? Objects().Get(hit->nID) : nullptr;
    if (!obj) return true;
    if (nSrcType == VoEventType::BallHitBorder) {
        // The ball takes both lists and the wall's camp with it, since it isn't known yet who will
        // take it.
        obj->GetCom<ObjComBallEffect>()->AddEffect(m_nCreatorID, m_nCamp, m_Param->nEnemyBuffs, m_Param->nTeamBuffs, 0);
    } else if (obj->mComCamp->IsEnemy(m_nCamp)) {
        // The hit is passed on only for enemies of the wall's camp, and before the damage is
        // dealt.
        EventEngine::Instance().FireExecute(VoEventID::Obj, VoEventType::ObjHitBorder, 0, *hit);
        Shock(*obj);
    }
    return true;
}

void ObjComWall::Shock(Obj& target) {
    Execute(&target, *target.mComBase);
    if (!m_Param->bEffectTeam || m_Param->nEffectRange <= 0) return;
    const auto nRange = static_cast<uint32_t>(m_Param->nEffectRange);
    SkillScan scan = SkillScan::CreateCircleScan(nRange, SkillScanTargetType::Teammate);
    // The scan starts from the struck hero, so the team-mates are his, not the caster's.
    scan.InitWithObj(target);
    m_TeamList.clear();
    Objects().Scan(scan, m_TeamList);
    for (Obj* teammate : m_TeamList)
        Execute(teammate, *teammate->mComBase);
}

}  // namespace VoWorld
