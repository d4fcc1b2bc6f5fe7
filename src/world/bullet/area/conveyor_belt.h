#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/bullet/bullet.h"

namespace VoWorld {

// A conveyor belt is a strip that carries standing heroes and resting balls along. Heroes who walk with it or against
// it get faster or slower.
struct SObjComBulletConveyorBeltInit : SObjComBulletInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nMinSpeed = 0;
    int32_t nMaxSpeed = 0;
    int32_t nMinMoveSpeed = 0;
    int32_t nMaxMoveSpeed = 0;
    int32_t nDuration = 0;
    SkillScanTargetType nTargetType = SkillScanTargetType::All;
    int32_t nBallMoveSpeed = 0;
    bool bAddSpeedForTeam = false;
    bool bSubSpeedForTeam = false;
    bool bAddSpeedForEnemy = false;
    bool bSubSpeedForEnemy = false;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nTeamBuffIDs;
};

}  // namespace VoWorld
