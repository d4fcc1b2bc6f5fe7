#pragma once

#include <cstdint>
#include <memory>

#include "world/bullet/area/aura.h"

namespace VoWorld {

// This bullet explodes at a point after a delay. It may leave an aura behind.
struct SObjComBulletAOEInit : SObjComBulletInit {
    std::shared_ptr<const SObjComBulletBuffCircleInit> bulletParam;
    int32_t nDelay = 0;
    int32_t nSmallRange = 0;
    int32_t nSmallRangeDamage = 0;
};

}  // namespace VoWorld
