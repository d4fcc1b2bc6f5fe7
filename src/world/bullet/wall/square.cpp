/*
 * Builds a square pen in two ways. CreateBullet spawns an independent block for each facing around
 * the aimed point, so that one can break while the others stand; Create instead puts a single
 * shape with all the sides on one object.
 */
#include "world/bullet/wall/square.h"

#include "world/match_world.h"
#include "world/pitch/walls.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_WallSquare::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "enemyBuffIDs", nEnemyBuffIDs);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "hitDestroy", bHitDestroy);
    ReadKey(DicParam, "onlyEffectEnemy", bOnlyEffectEnemy);
    return true;
}

SkillComResult ObjComWallSquare::CreateBullet(const SkillComParam_WallSquare& param, const BulletCreator& creator) {
    // The side of the pen comes from the range block, so without one the skill fails before any
    // block is made.
    const auto* range = ExpectParam<SkillComParam_Range>(creator.com);
    if (!range) return SkillComResult::Error;
    SObjComWallBlockInit init;
    init.nResID = creator.FXID(creator.param.nFXInfoID);
    init.nWidth = range->nRectWidth;
    init.nHeight = 2 * G::UNIT;
    init.nTimeLength = param.nDuration;
    init.bDestroyWhenRoleHit = param.bHitDestroy;
    init.nEnemyHitBuffIDs = param.nEnemyBuffIDs;
    init.bOnlyEffectEnemy = param.bOnlyEffectEnemy;
    init.bOnlyEffectRole = true;
    // Each block stands half a side out from the aimed point: with a width of 600, it is 300 away
    // along its facing.
    for (const KyVector2 facing : CollisionWallSquare::facings)
        creator.com.Match().CreateBullet<ObjComWallBlock>(creator.input.pos + facing * (init.nWidth / 2), facing, init);
    return SkillComResult::OK;
}

bool ObjComWallSquare::Create(const SObjComWallSquareInit& init) {
    const auto wall = std::make_shared<CollisionWallSquare>();
    wall->Init(mOwner->mComBase->mPosition, init.nWidth, init.nHeight, &Pitch());
    Put(wall, init.nTimeLength);
    return true;
}

}  // namespace VoWorld
