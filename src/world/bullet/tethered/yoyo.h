#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// A yo-yo flies to a ball, takes it even from a holder, waits, and brings it back to the caster.
struct SObjComBulletYoyoInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nForwardSpeed = 0;
    int32_t nBackSpeed = 0;
    uint32_t nLineResID = 0;
    uint32_t nBallID = 0;
    uint32_t nDelay = 0;
    uint32_t nDelayFXID = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nSelfBuffIDs;
};

}  // namespace VoWorld
