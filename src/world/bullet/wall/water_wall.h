#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// A water wall is a pair of arcs that slide in from the caster's sides and close around him. They stop enemies, balls
// and flying bullets, and may turn and follow him.
struct SObjComBulletWaterWallInit : SObjComBulletInit {
    int32_t nMoveSpeed = 0;
    int32_t nSmallR = 0;
    int32_t nBigR = 0;
    int32_t nAngle = 0;
    int32_t nDuration = 0;
    bool bRotate = false;
    int32_t nRotateSpeed = 0;
    bool bFollowCreator = false;
    KyVector2 mCenterPos;
    int32_t nOffsetLenght = 0;
    KyVector2 mOffsetDir;
    std::vector<uint32_t> nTeamBuff;
    std::vector<uint32_t> teamBuffIDs2;
    std::vector<uint32_t> enemyBuffIDs2;
    std::vector<uint32_t> selfBuffIDs2;
    bool bHitFlyBullet = false;
    int32_t nMaxFlyBullet = 0;
    bool bDelWhenDie = false;
};

}  // namespace VoWorld
