#include "world/bullet/wall/circle.h"

#include "world/match_world.h"
#include "world/pitch/walls.h"

namespace VoWorld {

bool ObjComWallCircle::Create(const SObjComWallCircleInit& init) {
    mOwner->mComBase->mDirection = {};
    const auto wall = std::make_shared<CollisionWallCircle>();
    wall->Init(mOwner->mComBase->mPosition, init.nRadius, &Pitch(), ObjCamp::CampNone);
    Put(wall, init.nTimeLength);
    return true;
}

}  // namespace VoWorld
