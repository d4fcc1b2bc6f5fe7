#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletReboundInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nSpeedA = 0;
    int32_t nTimeLength = 0;
    bool bDeleteDeath = false;
};

}  // namespace VoWorld
