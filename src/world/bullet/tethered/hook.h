#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/bullet/bullet.h"

namespace VoWorld {

// A hook catches the first enemy near its path, or with bHookBall a ball, and reels the catch in to the caster. With
// bHookWall, hitting a wall pulls the caster there instead. His cast lasts until the hook is done.
struct SObjComBulletHookInit : SObjComBulletInit {
    uint32_t nRange = 0;
    KyVector2 dir;
    uint8_t nMountPoint = 0;
    int32_t nHookOffset = 0;
    int32_t nTime = 0;
    int32_t nForwardSpeed = 0;
    int32_t nMissBackSpeed = 0;
    int32_t nDragSelfSpeed = 0;
    int32_t nHitBackSpeed = 0;
    uint32_t nLineResID = 0;
    uint32_t nHitPauseTime = 0;
    bool bHookBall = false;
    std::vector<uint32_t> nHookBallBuff;
    bool bHookWall = false;
    std::vector<uint32_t> nHookWallBuff;
    SkillScanTargetType nScanTargetType = SkillScanTargetType::All;
};

}  // namespace VoWorld
