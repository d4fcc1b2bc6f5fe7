#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet flies to targetPos and back to its caster. It can strike each enemy once on the way out and once on the
// way back.
struct SObjComBulletRollBackInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    KyVector2 targetPos;
    uint32_t nKeepAudioID = 0;
};

}  // namespace VoWorld
