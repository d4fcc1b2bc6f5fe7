#pragma once

#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// The caster fires one of these at each target of the cast. It follows its target at "speed", through walls and past
// other heroes, and strikes him when less than one tick's way is left. If he leaves the match, it flies on to where he
// was. A cast without targets fires one to the end of the skill's range, straight ahead, and that strikes nobody.
// "radius" is only the size of the object.
struct SkillComParam_BulletTrack : SkillParamOf<SkillComType::BulletTrack> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nSpeed = 0;
    int32_t nRadius = 0;
};

struct SObjComBulletTrackInit : SObjComBulletInit {
    int32_t nSpeed = 0;
    uint32_t nTargetID = 0;
    KyVector2 targetPos;
};

class ObjComBulletTrack : public ObjComOf<ObjComType::BulletTrack, SObjComBulletTrackInit, ObjComBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletTrack& param, const BulletCreator& creator);
    bool Create(const SObjComBulletTrackInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTargetID, m_TargetPos, m_nSpeed); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

    uint32_t m_nTargetID = 0;  // 0: it flies to m_TargetPos

private:
    KyVector2 m_TargetPos;
    int32_t m_nSpeed = 0;
};

}  // namespace VoWorld
