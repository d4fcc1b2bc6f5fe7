/*
 * Puts a round wall on the pitch: CreateBullet passes radius and duration on in the init record,
 * and Create builds the collision shape at the object's position and hands it to Put.
 */
#include "world/bullet/wall/circle.h"

#include "scheme/play/limits.h"
#include "world/match_world.h"
#include "world/pitch/walls.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_WallCircle::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "time", nTime);
    ReadKey(DicParam, "radius", nRadius, Limits::distance);
    return true;
}

SkillComResult ObjComWallCircle::CreateBullet(const SkillComParam_WallCircle& param, const BulletCreator& creator) {
    SObjComWallCircleInit init;
    init.nResID = creator.FXID(creator.param.nFXInfoID);
    // The radius has its field in the base record SObjComBulletInit, not in this wall's own.
    init.nRadius = param.nRadius;
    init.nTimeLength = param.nTime;
    creator.com.Match().CreateBullet<ObjComWallCircle>(creator.input.pos, KyVector2::zero, init);
    return SkillComResult::OK;
}

bool ObjComWallCircle::Create(const SObjComWallCircleInit& init) {
    mOwner->mComBase->mDirection = {};
    const auto wall = std::make_shared<CollisionWallCircle>();
    // CampNone ties the wall to no side, so the caster's camp isn't handed over at all.
    wall->Init(mOwner->mComBase->mPosition, init.nRadius, &Pitch(), ObjCamp::CampNone);
    Put(wall, init.nTimeLength);
    return true;
}

}  // namespace VoWorld
