#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// A water area flies to the aimed point and gives buffs to the heroes where it lands. It then stays as a round zone
// whose buffs heroes have while they stand in it.
struct SObjComBulletWaterAreaInit : SObjComBulletInit {
    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    std::vector<uint32_t> teamBuffIDs2;
    std::vector<uint32_t> enemyBuffIDs2;
    std::vector<uint32_t> selfBuffIDs2;
    int32_t nRange = 0;
    int32_t nDuration = 0;
    uint32_t nFXID = 0;
    KyVector2 targetPos;
    int32_t nMoveSpeed = 0;
    uint32_t nAudioID2 = 0;
};

}  // namespace VoWorld
