#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"

namespace VoWorld {

// A music frenzy draws loose balls, and enemies who hold a ball, toward its centre. It sits on the caster's music box
// if one stands, and otherwise rides on the caster.
struct SObjComBulletMusicCrazyInit : SObjComBulletInit {
    uint32_t nRange = 0;
    uint32_t nDuration = 0;
    uint32_t nRoleSpeed = 0;
    uint32_t nBallSpeed = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
    std::vector<uint32_t> nEnemyBuffIDs2;
    bool bFollowCreator = false;
};

}  // namespace VoWorld
