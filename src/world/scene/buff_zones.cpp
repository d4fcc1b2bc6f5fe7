/*
 * Builds a round or rectangular buff zone where its owner stands and hands it to Put with its time
 * length. The size is set on the concrete zone first, because OpenZone sees only the base class
 * when it calls Init.
 */
#include "world/scene/buff_zones.h"

#include "world/match_world.h"
#include "world/pitch/areas.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

// Takes position and facing from the owner once, so the zone does not follow him by this code.
std::shared_ptr<Collision> OpenZone(std::shared_ptr<SceneBuffCollisionInAndOut> zone, const Obj& owner,
                                    const SObjComSceneBuffInit& init) {
    zone->nHomeBuff = init.nHomeBuff;
    zone->nAwayBuff = init.nAwayBuff;
    const uint32_t nSerialNumber = owner.Match().DrawSerialNumber();
    zone->Init(0, 0, owner.mComBase->mPosition, owner.mComBase->mDirection, init.nBallSpeed, false, &owner.Pitch(),
               nSerialNumber);
    return zone;
}

}  // namespace

bool ObjComSceneBuffCircle::Create(const SObjComSceneBuffCircleInit& init) {
    const auto zone = std::make_shared<SceneBuffCollisionInAndOut_Circle>();
    zone->nRadius = init.nRadius;
    Put(OpenZone(zone, *mOwner, init), init.nTimeLength);
    return true;
}

bool ObjComSceneBuffRect::Create(const SObjComSceneBuffRectInit& init) {
    const auto zone = std::make_shared<SceneBuffCollisionInAndOut_Rect>();
    zone->nWidth = init.nWidth;
    zone->nHeight = init.nHeight;
    Put(OpenZone(zone, *mOwner, init), init.nTimeLength);
    return true;
}

}  // namespace VoWorld
