#pragma once

#include <cstdint>

#include "world/bullet/area/following_explosion.h"

namespace VoWorld {

// This bullet travels to targetPos and explodes there.
struct SObjComBulletTargetPointAOEInit : SObjComBulletFollowAOEInit {
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    int32_t nHeight = 0;
    uint32_t nHitBuff = 0;
};

}  // namespace VoWorld
