#pragma once

#include <cstdint>

#include "world/scene/timed_shape.h"

namespace VoWorld {

struct SObjComWallCircleInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
};

// A round wall that stands for nTimeLength milliseconds.
class ObjComWallCircle : public ObjComOf<ObjComType::WallCircle, SObjComWallCircleInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComWallCircleInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
