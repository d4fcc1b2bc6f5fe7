#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletPenetrateInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    int32_t nMaxLength = 0;
    int32_t nMaxDamage = 0;
};

}  // namespace VoWorld
