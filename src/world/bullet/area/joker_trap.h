#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletStaticInit : SObjComBulletInit {
    bool bFindEnemy = false;
};

struct SObjComBulletJokerTrapInit : SObjComBulletStaticInit {
    int32_t nMaxCount = 0;
    uint32_t nCD = 0;
    uint32_t nChangeFXWatiTime = 0;
    uint32_t nChangeFXID = 0;
};

}  // namespace VoWorld
