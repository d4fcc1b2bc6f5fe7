/*
 * Runs the walls that bullets put on the pitch. ObjComWall builds no shape here: it listens for
 * border hits, loads balls with its buffs and strikes enemies, while its damage fades from update
 * to update. The other components build a collision shape from their init data and hand it, with
 * its time length, to ObjComTimedShape; the block adds hit callbacks, and the moving wall keeps
 * its shape so that it can shift it. Each Create returns false if the init data is of the wrong
 * type.
 */
#include "world/bullet/wall/wall_components.h"

#include <algorithm>

#include "base/events/object_records.h"
#include "world/ball/effects.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/creation_records.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/registry.h"
#include "world/pitch/goalie.h"
#include "world/pitch/walls.h"
#include "world/skill/scan.h"

namespace VoWorld {

bool ObjComWall::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComWallInit*>(ci);
    // The cast is checked first, so the bullet base is not set up with data of another type; a
    // null ci fails here too.
    if (!init || !ObjComBullet::Create(ci)) return false;
    m_nTimeLength = init->nTimeLength;
    m_bEffectTeam = init->bEffectTeam;
    m_nEffectRange = init->nEffectRange;
    m_nEnemyBuffs = init->nEnemyBuffs;
    m_nTeamBuffs = init->nTeamBuffs;
    m_nSubDamage = init->nSubDamage;
    m_nMinDamage = init->nMinDamage;
    EventBus& bus = *mOwner->mOwnerDungeon->mEventEngine;
    // The bus is handed this, so the subscriptions must end with the component; OnDelete clears
    // them.
    m_subscriptions.Add(bus, this, VoEventID::Obj, VoEventType::ObjHitBorder);
    m_subscriptions.Add(bus, this, VoEventID::Obj, VoEventType::BallHitBorder);
    return true;
}

bool ObjComWall::InnerUpdate(uint32_t nDeltaTime) {
    // With 100 damage, 30 off per update and a floor of 50, the values run 100, 70, 50. Damage
    // already under the floor is left alone, not raised to it.
    if (m_nDamage > m_nMinDamage) m_nDamage = std::max(m_nMinDamage, m_nDamage - m_nSubDamage);
    // Must stay ahead of the comparison below, where a length of 0 would end the wall at once.
    if (m_nTimeLength <= 0) return true;
    m_nPassTime += nDeltaTime;
    if (m_nPassTime < static_cast<uint32_t>(m_nTimeLength)) return true;
    mOwner->FireView(VoEventType::ViewEnd);
    return false;
}

bool ObjComWall::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    const auto* hit = As<SObjHitBorder>(context);
    Obj* obj = hit ? mOwner->mOwnerDungeon->mObjManager->Get(hit->nID) : nullptr;
    if (!obj) return true;
    // A ball is loaded without a camp check and gets both buff lists along with the wall's camp;
    // anything else is struck only if it is an enemy.
    if (nSrcType == VoEventType::BallHitBorder) {
        obj->GetCom<ObjComBallEffect>(ObjComType::BallEffect)
            ->AddEffect(m_nCreatorID, m_nCamp, m_nEnemyBuffs, m_nTeamBuffs, 0);
    } else if (obj->mComCamp->IsEnemy(m_nCamp)) {
        EventEngine::Instance().FireExecute(VoEventID::Obj, VoEventType::ObjHitBorder, 0, *hit);
        Strike(*obj);
    }
    return true;
}

void ObjComWall::Strike(Obj& target) {
    Execute(&target, *target.mComBase);
    // With a range of 0 or less only the one who touched the border is struck. This also keeps
    // negative values from the unsigned cast below, where -1 would become 4294967295.
    if (!m_bEffectTeam || m_nEffectRange <= 0) return;
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(m_nEffectRange), SkillScanTargetType::Teammate);
    scan.InitWithObj(target);
    m_TeamList.clear();
    mOwner->mOwnerDungeon->mObjManager->Scan(scan, m_TeamList);
    // These get Execute and not Strike, so the effect spreads one step and does not run on from
    // team-mate to team-mate.
    for (Obj* teammate : m_TeamList)
        Execute(teammate, *teammate->mComBase);
}

bool ObjComWallBlock::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComWallBlockInit*>(ci);
    if (!init) return false;
    m_nEnemyHitBuffIDs = init->nEnemyHitBuffIDs;
    m_bDestroyWhenRoleHit = init->bDestroyWhenRoleHit;

    const auto wall = std::make_shared<CollisionWallBlock>();
    wall->mWidth = init->nWidth;
    wall->mHeight = init->nHeight;
    wall->nBallAffixSpeed = init->nBallAffixSpeed;
    wall->bOnlyEffectRole = init->bOnlyEffectRole;
    wall->bOnlyEffectEnemy = init->bOnlyEffectEnemy;
    // The callback only sets the time length and deletes nothing, since it is called from the
    // shape itself.
    if (init->bDestroyWhenBallHit) wall->mHitBallCallback = [this](bool) { m_nTimeLength = 0; };
    if (!m_nEnemyHitBuffIDs.empty() || m_bDestroyWhenRoleHit)
        wall->mRoleHitCallback = [this](Obj& obj, KyVector2 dir) { OnRoleHitCallback(obj, dir); };
    const ObjComBase& base = *mOwner->mComBase;
    wall->Init(base.mPosition, base.mDirection, mOwner->mOwnerDungeon->mGroundManager.get(), ObjCamp::CampNone);
    Put(wall, init->nTimeLength);
    // Done once, at creation: whoever comes later gets nothing from nEnemyBuffIDs, only the hit
    // buffs if he runs into the wall.
    if (!init->nEnemyBuffIDs.empty()) HitWhoStandsThere(*init);
    return true;
}

void ObjComWallBlock::HitWhoStandsThere(const SObjComWallBlockInit& init) {
    const ObjComBase& base = *mOwner->mComBase;
    SkillScan scan = SkillScan::CreateRectScan(base.mDirection, init.nHeight, init.nWidth, SkillScanTargetType::Enemy);
    scan.centerPos = base.mPosition - base.mDirection * init.nHeight;
    scan.radius = G::UNIT;
    scan.nScanObjID = init.nCreatorID;
    // The shape itself is on nobody's side, so the camp in the init data decides here who is an
    // enemy.
    scan.camp = init.nCamp;
    std::vector<Obj*> enemies;
    mOwner->mOwnerDungeon->mObjManager->Scan(scan, enemies);
    for (const Obj* enemy : enemies)
        for (const uint32_t nBuffID : init.nEnemyBuffIDs)
            enemy->mComBuff->AddNew(nBuffID, init.nCreatorID);
}

void ObjComWallBlock::OnRoleHitCallback(Obj& obj, KyVector2 dir) {
    for (const uint32_t nBuffID : m_nEnemyHitBuffIDs) {
        // New and Add are separate steps so that the buff already has its direction when the hero
        // receives it. An ID for which New gives nothing is skipped, and the rest still follow.
        std::shared_ptr<Buff> buff = obj.mComBuff->New(nBuffID, mOwner->mCreateID);
        if (!buff) continue;
        buff->SetParam(dir, KyVector2::zero);
        obj.mComBuff->Add(std::move(buff));
    }
    if (m_bDestroyWhenRoleHit) m_nTimeLength = 0;
}

bool ObjComWallCircle::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComWallCircleInit*>(ci);
    if (!init) return false;
    const auto wall = std::make_shared<CollisionWallCircle>();
    wall->Init(mOwner->mComBase->mPosition, init->nRadius, mOwner->mOwnerDungeon->mGroundManager.get(),
               ObjCamp::CampNone);
    Put(wall, init->nTimeLength);
    return true;
}

bool ObjComWallSquare::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComnWallSquareInit*>(ci);
    if (!init) return false;
    const auto wall = std::make_shared<CollisionWallSquare>();
    wall->Init(mOwner->mComBase->mPosition, init->nWidth, init->nHeight, mOwner->mOwnerDungeon->mGroundManager.get());
    Put(wall, init->nTimeLength);
    return true;
}

bool ObjComBulletMoveWallBlock::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComMoveWallBlockInit*>(ci);
    if (!init) return false;
    m_nSpeed = init->nMoveSpeed;
    m_nTotalMoveLength = init->nMoveLength;
    m_Dir = init->moveDir;
    const ObjComBase& base = *mOwner->mComBase;
    m_Collision = std::make_shared<CollisionGoalie>();
    m_Collision->Init(ObjCamp::CampNone, init->nWidth, init->nHeight, base.mDirection,
                      mOwner->mOwnerDungeon->mGroundManager.get(), nullptr);
    m_Collision->SetPosition(base.mPosition);
    Put(m_Collision, init->nTimeLength);
    return true;
}

void ObjComBulletMoveWallBlock::Update(uint32_t nDeltaTime) {
    ObjComTimedShape::Update(nDeltaTime);
    ObjComBase& base = *mOwner->mComBase;
    const int32_t step = Low32(WayLength(m_nSpeed, nDeltaTime));
    // A step that would reach or pass the end is cut short: with a track of 500, 450 done and a
    // step of 80, the wall goes 50, turns back and counts from 0 again.
    if (m_nCurMoveLength + step < m_nTotalMoveLength) {
        base.mPosition += m_Dir * step;
        m_nCurMoveLength += step;
    } else {
        base.mPosition += m_Dir * (m_nTotalMoveLength - m_nCurMoveLength);
        m_Dir = m_Dir.back();
        m_nCurMoveLength = 0;
    }
    m_Collision->SetPosition(base.mPosition);
    mOwner->mOwnerDungeon->mObjManager->OnGoalieMove(*m_Collision);
}

}  // namespace VoWorld
