#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletJokerBallInit : SObjComBulletInit {
    int32_t nRange = 0;
    int32_t nTimeLength = 0;
};

}  // namespace VoWorld
