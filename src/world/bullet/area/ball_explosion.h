#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletFollowBallInit : SObjComBulletInit {
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

}  // namespace VoWorld
