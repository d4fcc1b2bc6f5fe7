#pragma once

#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

struct SkillComParam_BulletTrack : SkillComParam {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeed = 0;
    int32_t nRadius = 0;
};

struct SObjComBulletTrackInit : SObjComBulletInit {
    uint8_t nMountPoint = 0;
    int32_t nSpeed = 0;
    uint32_t nTargetID = 0;
    KyVector2 targetPos;
};

// Follows its target until it gets there. Without one, or when the target is gone, it flies to a point.
class ObjComBulletTrack : public ObjComBullet {
public:
    ObjComType mType() const override { return ObjComType::BulletTrack; }
    bool Create(const SObjComInit* ci) override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    uint32_t m_nTargetID = 0;
    KyVector2 m_TargetPos;
    int32_t m_nSpeed = 0;
};

// One for each target of the cast, or one straight ahead.
class BulletCreator_BulletTrack final : public BulletCreator {
public:
    SkillComResult CreateBullet(const SkillComParam_Bullet& param, ObjComSkill& com,
                                const SkillInput& input) const override;
};

}  // namespace VoWorld
