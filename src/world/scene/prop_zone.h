#pragma once

#include <cstdint>
#include <memory>

#include "world/pitch/shapes.h"

namespace VoWorld {

// Tells its owner about the heroes and balls that touch it, and stops nobody. Some heroes reach further.
class CollisionSceneProp : public Collision {
public:
    // A circle of radius height when width is 0 or less.
    void Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, GroundManager* mgr, uint32_t nSerialNumber);
    bool OnObjCheck(MoveStep& step) override;

    ICollisionHit* mOnHitCallback = nullptr;

private:
    std::unique_ptr<ColliderCheck> m_ColliderCheck;
};

}  // namespace VoWorld
