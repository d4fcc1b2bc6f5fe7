#pragma once

#include <cstdint>
#include <map>
#include <vector>

#include "base/math/state_digest.h"
#include "world/types.h"

namespace VoWorld {

// What the bullets of one match know of each other. A bullet is listed from the moment when it is made, before it joins
// the registry, until its OnDelete.
struct SBulletLists {
    void AddTo(StateDigest& state) const;

    std::vector<Obj*> traps;       // the oldest first
    std::vector<Obj*> musicBoxes;  // the newest first
    // For each caster's id, how many bullets his water walls have stopped since he last raised a pair.
    std::map<uint32_t, int32_t> stoppedByWaterWalls;
};

}  // namespace VoWorld
