#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// A static bullet lies on the pitch and reacts when a hero touches it.
struct SObjComBulletStaticInit : SObjComBulletInit {
    bool bFindEnemy = false;
};

// A trap arms itself after a delay, and strikes the first enemy who steps on it. A caster has at most nMaxCount traps:
// a new one replaces the oldest.
struct SObjComBulletJokerTrapInit : SObjComBulletStaticInit {
    int32_t nMaxCount = 0;
    uint32_t nCD = 0;
    uint32_t nChangeFXWatiTime = 0;
    uint32_t nChangeFXID = 0;
};

}  // namespace VoWorld
