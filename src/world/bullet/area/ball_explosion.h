#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet rides on a ball that was shot, and strikes the enemy who takes that ball.
struct SObjComBulletFollowBallInit : SObjComBulletInit {
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

}  // namespace VoWorld
