#pragma once

#include <cstdint>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// One of these bullets rides on each target of the cast. After "delay" milliseconds it strikes every enemy of the
// caster within "range"; if its carrier dies first, it ends without exploding. "range" and "targetType" must be there,
// although only enemies are struck whatever "targetType" says. "includeCreator" lets it find a caster who has changed
// sides. "radius" is the size of the bullet itself. The skill's block 1009 gives the effect and sound of the explosion.
struct SkillComParam_BulletFollowAOE : SkillParamOf<SkillComType::BulletFollowAOE> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nRange = 0;
    bool bIncludeCreator = false;
    uint32_t nMinDelay = 0;
    int32_t nRadius = 0;
};

struct SObjComBulletFollowAOEInit : SObjComBulletInit {
    const SkillComParam_BulletFollowAOE* param = nullptr;  // its settings
    uint32_t nFollowID = 0;
    uint32_t nExplodeResID = 0;
    uint32_t nExplodeAudioID = 0;
};

class ObjComBulletFollowAOE
    : public ObjComOf<ObjComType::BulletFollowAOE, SObjComBulletFollowAOEInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletFollowAOE& param, const BulletCreator& creator);
    bool Create(const SObjComBulletFollowAOEInit& init);
    void OnDelete() override { mOwner->FireView(VoEventType::ViewEnd, nullptr, true); }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTimePass, m_nFollowID); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    const SkillComParam_BulletFollowAOE* m_Param = nullptr;
    uint32_t m_nTimePass = 0;
    uint32_t m_nFollowID = 0;
};

}  // namespace VoWorld
