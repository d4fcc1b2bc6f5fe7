#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet flies straight toward targetPos and strikes the first enemy that it meets.
struct SObjComBulletColliderInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
};

}  // namespace VoWorld
