#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet flies to the aimed point and binds the enemies around it. It then keeps them inside a ring, by pulling
// back and hurting each one that strays.
struct SObjComBulletLockInRangeInit : SObjComBulletInit {
    int32_t nFlySpeed = 0;
    int32_t nDragSpeed = 0;
    int32_t nDragDamage = 0;
    int32_t nDragMaxCount = 0;
    uint32_t nSubSkillCD = 0;
    std::vector<uint32_t> nBuffIDs;
    int32_t nBigRange = 0;
    int32_t nSmallRange = 0;
    uint32_t nDuration = 0;
    uint32_t nLineFXID = 0;
    uint32_t nRingFXID = 0;
    uint32_t nGroundFXID = 0;
    KyVector2 mTargetPos;
};

}  // namespace VoWorld
