#pragma once

#include <cstdint>

#include "world/bullet/creator.h"
#include "world/scene/timed_shape.h"

namespace VoWorld {

// A solid round wall with "radius" around the aimed point. It stops heroes and balls of both sides for "time"
// milliseconds.
struct SkillComParam_WallCircle : SkillParamOf<SkillComType::WallCircle> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nTime = 0;
    int32_t nRadius = 0;
};

struct SObjComWallCircleInit : SObjComBulletInit {
    int32_t nTimeLength = 0;
};

class ObjComWallCircle : public ObjComOf<ObjComType::WallCircle, SObjComWallCircleInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    static SkillComResult CreateBullet(const SkillComParam_WallCircle& param, const BulletCreator& creator);
    bool Create(const SObjComWallCircleInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
