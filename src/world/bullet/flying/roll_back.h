#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComBulletRollBackInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    uint32_t nKeepAudioID = 0;
};

}  // namespace VoWorld
