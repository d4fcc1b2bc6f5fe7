#pragma once

#include <cstdint>
#include <memory>

#include "world/bullet/bullet.h"

namespace VoWorld {

struct SObjComSceneKeeperInit : SObjComBulletInit {
    int32_t nHeight = 0;
    int32_t nWidth = 0;
};

// A fixed obstacle that stops balls and heroes, and breaks when an enemy's ball hits it. It stands again when play
// restarts. The figure that patrols in front of a goal is something else: pitch/goalie.h.
class ObjComSceneKeeper : public ObjComOf<ObjComType::SceneKeeper, SObjComSceneKeeperInit> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    bool Create(const SObjComSceneKeeperInit& init);
    void Reset() override;
    void OnDelete() override { DropCollision(); }
    void AddTo(StateDigest& state) const override;

private:
    void CreateCollision();
    void DropCollision();
    void OnBallHit(bool bEnemy);

    int32_t m_nWidth = 0;  // 0 or less: a circle of radius m_nHeight
    int32_t m_nHeight = 0;
    uint32_t m_nCamp = 0;
    std::shared_ptr<Collision> m_Collision;
};

}  // namespace VoWorld
