/*
 * Puts a rectangular wall on the pitch for a limited time. CreateBullet copies the settings and
 * the caster's identity into the init record, and Create builds the collision shape from it,
 * attaches the callbacks and passes both shape and duration to Put. A callback ends the wall early
 * by setting m_nTimeLength to 0 instead of removing the shape itself. Enemies already on the spot
 * are handled once, at the end of Create.
 */
#include "world/bullet/wall/block.h"

#include <utility>

#include "scheme/play/limits.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/pitch/walls.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_WallBlock::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "width", nWidth, Limits::distance);
    ReadKey(DicParam, "height", nHeight, Limits::distance);
    ReadKey(DicParam, "time", nTime);
    ReadKey(DicParam, "destroy", bDestroy);
    ReadKey(DicParam, "ballAfficSpeed", nBallAffixSpeed);
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    return true;
}

SkillComResult ObjComWallBlock::CreateBullet(const SkillComParam_WallBlock& param, const BulletCreator& creator) {
    const Obj& caster = *creator.com.mOwner;
    SObjComWallBlockInit init;
    init.nResID = creator.FXID(creator.param.nFXInfoID);
    init.nCreatorID = caster.mID;
    init.nCamp = caster.mComCamp->mCamp;
    init.nWidth = param.nWidth;
    init.nHeight = param.nHeight;
    init.nTimeLength = param.nTime;
    init.bDestroyWhenBallHit = param.bDestroy;
    init.nBallAffixSpeed = param.nBallAffixSpeed;
    init.nEnemyBuffIDs = param.nEnemyBuffIDs;
    // The wall is created through the match at the aimed point, not fired from the caster's place.
    caster.Match().CreateBullet<ObjComWallBlock>(creator.input.pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComWallBlock::Create(const SObjComWallBlockInit& init) {
    // These two are copied because OnRoleHitCallback needs them long after init, a local of
    // CreateBullet, is gone.
    m_nEnemyHitBuffIDs = init.nEnemyHitBuffIDs;
    m_bDestroyWhenRoleHit = init.bDestroyWhenRoleHit;

    const auto wall = std::make_shared<CollisionWallBlock>();
    wall->mWidth = init.nWidth;
    wall->mHeight = init.nHeight;
    wall->nBallAffixSpeed = init.nBallAffixSpeed;
    wall->bOnlyEffectRole = init.bOnlyEffectRole;
    wall->bOnlyEffectEnemy = init.bOnlyEffectEnemy;
    // The callback holds a bare this, so the component must outlive the shape.
    if (init.bDestroyWhenBallHit) wall->mHitBallCallback = [this](bool) { m_nTimeLength = 0; };
    if (!m_nEnemyHitBuffIDs.empty())
        wall->mRoleHitCallback = [this](Obj& obj, KyVector2 dir) { OnRoleHitCallback(obj, dir); };
    const ObjComBase& base = *mOwner->mComBase;
    wall->Init(base.mPosition, base.mDirection, &Pitch(), ObjCamp::CampNone);
    Put(wall, init.nTimeLength);
    if (!init.nEnemyBuffIDs.empty()) HitWhoStandsThere(init);
    return true;
}

void ObjComWallBlock::HitWhoStandsThere(const SObjComWallBlockInit& init) {
    const ObjComBase& base = *mOwner->mComBase;
    SkillScan scan = SkillScan::CreateRectScan(base.mDirection, init.nHeight, init.nWidth, SkillScanTargetType::Enemy);
    // The scan is set back by the wall's height against the direction of the cast: with a height
    // of 200, a direction along z and a wall at z 1000, it is placed at z 800.
    scan.centerPos = base.mPosition - base.mDirection * init.nHeight;
    scan.radius = G::UNIT;
    scan.nScanObjID = init.nCreatorID;
    // Who counts as an enemy is judged by the caster's camp, as carried in init.
    scan.camp = init.nCamp;
    std::vector<Obj*> enemies;
    Objects().Scan(scan, enemies);
    for (Obj* enemy : enemies)
        GiveBuffs(*enemy, init.nEnemyBuffIDs, init.nCreatorID);
}

// Gives the buffs first and then ends the wall if it is to break, so the hero who breaks it still
// gets them. The direction of the hit is passed on to the buffs.
void ObjComWallBlock::OnRoleHitCallback(Obj& obj, KyVector2 dir) {
    GiveAimedBuffs(obj, m_nEnemyHitBuffIDs, mOwner->mCreateID, dir);
    if (m_bDestroyWhenRoleHit) m_nTimeLength = 0;
}

}  // namespace VoWorld
