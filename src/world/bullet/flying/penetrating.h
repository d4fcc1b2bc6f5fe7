#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet flies straight to targetPos and strikes every enemy that it passes. The farther he is from where it
// started, the more damage he takes.
struct SObjComBulletPenetrateInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    int32_t nMaxLength = 0;
    int32_t nMaxDamage = 0;
};

}  // namespace VoWorld
