/*
 * Declares two timed zones that differ only in shape and in the data they are created from. The
 * common data holds the duration and a list of buffs for each team.
 */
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

// Adds nothing, as the radius is inherited from SObjComBulletInit, but gives the circle an init
// type of its own.
struct SObjComSceneBuffCircleInit : SObjComSceneBuffInit {};

struct SObjComSceneBuffRectInit : SObjComSceneBuffInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

// Zones that give each team its buffs.
class ObjComSceneBuffCircle
    : public ObjComOf<ObjComType::SceneBuffCircle, SObjComSceneBuffCircleInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComSceneBuffCircleInit& init);
    // Empty because the class has no fields of its own.
    void AddTo(StateDigest&) const override {}
};

class ObjComSceneBuffRect : public ObjComOf<ObjComType::SceneBuffRect, SObjComSceneBuffRectInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComSceneBuffRectInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
