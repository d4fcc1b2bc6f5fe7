#pragma once

#include <cstdint>

#include "scheme/play/skill_ranges.h"
#include "world/bullet/bullet.h"

namespace VoWorld {

// This bullet rides on the object nFollowID and explodes there after a delay.
struct SObjComBulletFollowAOEInit : SObjComBulletInit {
    int32_t nRange = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    bool bIncludeCreator = false;
    uint32_t nDelay = 0;
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

}  // namespace VoWorld
