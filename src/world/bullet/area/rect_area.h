#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet is a rectangular zone that lasts for a while. It has buffs for its caster, his team-mates and his
// enemies.
struct SObjComBulletRectAreaInit : SObjComBulletInit {
    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nDuration = 0;
};

}  // namespace VoWorld
