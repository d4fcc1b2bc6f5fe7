#pragma once

#include <cstdint>
#include <memory>

#include "world/bullet/area/aura.h"

namespace VoWorld {

struct SObjComBulletAOEInit : SObjComBulletInit {
    std::shared_ptr<const SObjComBulletBuffCircleInit> bulletParam;
    int32_t nDelay = 0;
    int32_t nSmallRange = 0;
    int32_t nSmallRangeDamage = 0;
};

}  // namespace VoWorld
