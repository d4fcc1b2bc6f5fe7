#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/bullet/bullet.h"

namespace VoWorld {

// An aura is a round or rectangular zone that may ride on its creator. Heroes have its buffs while they are inside, and
// it changes the acceleration of balls. When its time is up it gives a last set of buffs to those it covers.
struct SObjComBulletAuraInit : SObjComBulletInit {
    std::vector<uint32_t> buffIDAry;
    SkillScanTargetType targetType = SkillScanTargetType::All;
    int32_t nTimeLength = 0;
    bool bFollowCreator = false;
    int32_t nBallAffixAcceleration = 0;
    bool bOnlyEnemyBall = false;
    std::vector<uint32_t> nSelfBuffID;
    std::vector<uint32_t> nTeamBuffID;
    std::vector<uint32_t> nEnemyBuffID;
};

struct SObjComBulletBuffCircleInit : SObjComBulletAuraInit {
    int32_t nRange = 0;
};

struct SObjComBulletBuffRectInit : SObjComBulletAuraInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

}  // namespace VoWorld
