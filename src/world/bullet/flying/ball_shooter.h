#pragma once

#include <cstdint>

#include "world/bullet/flying/tracking.h"

namespace VoWorld {

// This tracking bullet flies to a free ball and, on arrival, shoots the ball onward.
struct SObjComBulletShootInit : SObjComBulletTrackInit {
    int32_t nSpeedChange = 0;
    int32_t nMaxChange = 0;
    int32_t nShootSpeed = 0;
    int32_t nShootA = 0;
    int32_t nSpeedAffix = 0;
};

}  // namespace VoWorld
