#pragma once

#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

struct SkillComParam_BulletTrack : SkillParamOf<SkillComType::BulletTrack> {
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
class ObjComBulletTrack : public ObjComOf<ObjComType::BulletTrack, SObjComBulletTrackInit, ObjComBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    // Fires one for each target of the cast, or one straight ahead.
    static SkillComResult CreateBullet(const SkillComParam_BulletTrack& param, const BulletCreator& creator);
    bool Create(const SObjComBulletTrackInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTargetID, m_TargetPos, m_nSpeed); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    uint32_t m_nTargetID = 0;
    KyVector2 m_TargetPos;
    int32_t m_nSpeed = 0;
};

}  // namespace VoWorld
