#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletMusicCrazyInit : SObjComBulletInit {
    uint32_t nRange = 0;
    uint32_t nDuration = 0;
    uint32_t nRoleSpeed = 0;
    uint32_t nBallSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nEnemyBuffIDs2;
    bool bFollowCreator = false;
};

}  // namespace VoWorld
