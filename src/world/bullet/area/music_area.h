#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/bullet.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

// A circle that enemy balls bounce off. It loads each with buffs for the enemy who takes it next.
class CollisionMusicArea : public Collision {
public:
    void Init(KyVector2 mCenterPos, int32_t nRadius, uint32_t nCamp, GroundManager* ground, uint32_t nSerialNumber);
    void SetPosition(KyVector2 pos);
    bool OnObjCheck(MoveStep& step) override;
    void AddTo(StateDigest& state) const override;

    uint32_t nCreatorID = 0;
    uint32_t nBallHitFX = 0;  // shown where a ball hits it; 0: nothing
    std::vector<uint32_t> nBallBuffIDs;

private:
    KyVector2 m_Position;
    int32_t m_nRadius = 0;
    uint32_t m_nCamp = 0;
};

// The record of a music area. It knocks the enemies inside outward when it appears, and then bounces their balls off.
struct SObjComBulletMusicAreaInit : SObjComBulletInit {
    std::vector<uint32_t> nBallBuffIDs;
    int32_t nDuration = 0;
    bool bFollowCreator = false;
    int32_t nRange = 0;
    uint32_t nBallHitFX = 0;
    uint32_t nLength = 0;
    std::vector<uint32_t> nEnemyBuffIDs;
};

}  // namespace VoWorld
