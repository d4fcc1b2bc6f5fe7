#pragma once

#include <cstdint>

#include "world/scene/timed_shape.h"

namespace VoWorld {

struct SObjComWallCircleInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
};

class ObjComWallCircle : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::WallCircle; }
    bool Create(const SObjComInit* ci) override;
};

}  // namespace VoWorld
