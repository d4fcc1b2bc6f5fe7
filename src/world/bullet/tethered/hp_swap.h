#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet binds one hero and, after a delay, swaps his percentage of hit points with the caster's. With bSwapPos
// they swap places too.
struct SObjComBulletHPSwapInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    uint32_t nDelay = 0;
    bool bSwapPos = false;
    uint32_t nSelfBuffID = 0;
    uint32_t nTeamBuffID = 0;
    uint32_t nEnemyBuffID = 0;
    uint32_t nTargetID = 0;
    uint32_t nLineResID = 0;
};

}  // namespace VoWorld
