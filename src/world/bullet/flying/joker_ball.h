#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// The explosive charge of a decoy (ball/decoy.h). It strikes the enemies around the decoy when its time is up or an
// enemy tries to take it.
struct SObjComBulletJokerBallInit : SObjComBulletInit {
    int32_t nRange = 0;
    int32_t nTimeLength = 0;
};

}  // namespace VoWorld
