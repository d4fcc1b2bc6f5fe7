#include "world/bullet/wall/square.h"

#include "world/match_world.h"
#include "world/pitch/walls.h"

namespace VoWorld {

bool ObjComWallSquare::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComnWallSquareInit*>(ci);
    if (!init) return false;
    const auto wall = std::make_shared<CollisionWallSquare>();
    wall->Init(mOwner->mComBase->mPosition, init->nWidth, init->nHeight, mOwner->mOwnerDungeon->mGroundManager.get());
    Put(wall, init->nTimeLength);
    return true;
}

}  // namespace VoWorld
