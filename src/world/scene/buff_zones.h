#pragma once

#include <cstdint>
#include <vector>

#include "world/scene/timed_shape.h"

namespace VoWorld {

struct SObjComSceneBuffInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
    int32_t nBallSpeed = 0;
    std::vector<uint32_t> nHomeBuff;
    std::vector<uint32_t> nAwayBuff;
    uint32_t nChipID = 0;
    uint32_t nDelay = 0;
};

struct SObjComSceneBuffCircleInit : SObjComSceneBuffInit {};

struct SObjComSceneBuffRectInit : SObjComSceneBuffInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

// Zones that give each team its buffs.
class ObjComSceneBuffCircle : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::SceneBuffCircle; }
    bool Create(const SObjComInit* ci) override;
};

class ObjComSceneBuffRect : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::SceneBuffRect; }
    bool Create(const SObjComInit* ci) override;
};

}  // namespace VoWorld
