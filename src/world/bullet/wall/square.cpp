#include "world/bullet/wall/square.h"

#include "world/match_world.h"
#include "world/pitch/walls.h"

namespace VoWorld {

bool ObjComWallSquare::Create(const SObjComnWallSquareInit& init) {
    const auto wall = std::make_shared<CollisionWallSquare>();
    wall->Init(mOwner->mComBase->mPosition, init.nWidth, init.nHeight, &Pitch());
    Put(wall, init.nTimeLength);
    return true;
}

}  // namespace VoWorld
