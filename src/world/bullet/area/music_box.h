#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// A music box stands at the aimed point and gives buffs, at intervals, to the heroes around it. When it runs out or is
// recalled, its caster gets buffs, and a loose ball that lies next to the box.
struct SObjComBulletMusicBoxInit : SObjComBulletInit {
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nTeamBuffIDs;
    std::vector<uint32_t> nEndBuffIDs;
    int32_t nRange = 0;
    uint32_t nDuration = 0;
    uint32_t nInterval = 0;
    uint32_t nDelay = 0;
    int32_t nColliderRadius = 0;
    uint32_t nDefaultSkillID = 0;
    uint32_t nCancelSkillID = 0;
    std::vector<uint32_t> nStartBuffIDs;
    int32_t nSmallRange = 0;
    uint32_t nDestroyFXID = 0;
    int32_t nScanBallRange = 0;
};

}  // namespace VoWorld
