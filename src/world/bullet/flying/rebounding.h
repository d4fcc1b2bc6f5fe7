#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet flies for a fixed time and bounces off walls, getting faster with each bounce. It strikes an enemy once
// each time it touches him.
struct SObjComBulletReboundInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nSpeedA = 0;
    int32_t nTimeLength = 0;
    bool bDeleteDeath = false;
};

}  // namespace VoWorld
