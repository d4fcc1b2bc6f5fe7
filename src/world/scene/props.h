#pragma once

#include <cstdint>
#include <memory>

#include "world/pitch/shapes.h"
#include "world/scene/buff_zones.h"

namespace VoWorld {

// Calls mOnHitCallback for each hero or ball that touches it, and stops nobody. A hero's PickupScenePropRange adds to
// his reach.
class CollisionSceneProp : public Collision {
public:
    // A circle of radius height when width is 0 or less.
    void Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, GroundManager* mgr, uint32_t nSerialNumber);
    bool OnObjCheck(MoveStep& step) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_ColliderCheck); }

    ICollisionHit* mOnHitCallback = nullptr;

private:
    std::unique_ptr<ColliderCheck> m_ColliderCheck;
};

struct SObjComScenePropInit : SObjComSceneBuffInit {};

// An item that lies on the pitch. It gives buffs and a chip to the hero who touches it. If a ball rolls over it, they
// go to the ball's last holder, and nBallSpeed is added to the ball's acceleration. It lies there until it is
// taken, whatever its nTimeLength.
class ObjComSceneProp : public ObjComOf<ObjComType::SceneProp, SObjComScenePropInit>, public ICollisionHit {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComScenePropInit& init);
    void Update(uint32_t nDeltaTime) override;
    void OnDelete() override;
    bool OnObjHit(MoveStep& step) override;
    void AddTo(StateDigest& state) const override;

private:
    void Offer();
    void Give(Obj& obj);
    void FlyTo(const Obj& obj) const;
    void DropArea();

    std::vector<uint32_t> m_nHomeBuff;
    std::vector<uint32_t> m_nAwayBuff;
    int32_t m_nBallSpeed = 0;
    std::shared_ptr<CollisionSceneProp> m_Collision;
    uint32_t m_nResID = 0;
    uint32_t m_nChipID = 0;  // 0: none
    uint32_t m_nDelay = 0;   // milliseconds until it can be taken
    int32_t m_nRadius = 0;
    uint32_t m_nDelayPass = 0;
    bool m_bAdd = false;     // it can be taken, or has been
    bool m_bRemove = false;  // it has been taken
};

}  // namespace VoWorld
