/*
 * Feeds the bullet lists of a match into its state digest.
 */
#include "world/bullet/lists.h"

#include "world/object/obj.h"

namespace VoWorld {

void SBulletLists::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, traps, musicBoxes, stoppedByWaterWalls);
}

}  // namespace VoWorld
