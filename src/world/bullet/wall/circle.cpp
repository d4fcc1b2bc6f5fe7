#include "world/bullet/wall/circle.h"

#include "world/match_world.h"
#include "world/pitch/walls.h"

namespace VoWorld {

bool ObjComWallCircle::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComWallCircleInit*>(ci);
    if (!init) return false;
    const auto wall = std::make_shared<CollisionWallCircle>();
    wall->Init(mOwner->mComBase->mPosition, init->nRadius, mOwner->mOwnerDungeon->mGroundManager.get(),
               ObjCamp::CampNone);
    Put(wall, init->nTimeLength);
    return true;
}

}  // namespace VoWorld
