#pragma once

#include <cstdint>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/area/aura.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// This bullet appears at the aimed point, and after "delay" milliseconds strikes every enemy within "radius". Those
// whose centre is within "smallRange" take "smallRangeDamage" on top. If "bullet" is 30, it leaves behind the aura that
// the skill's aura block describes. Its effect is seen for the mRealTime that it sets, and so not at all without one.
struct SkillComParam_BulletAOE : SkillParamOf<SkillComType::BulletAOE> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nRadius = 0;
    int32_t nDelay = 0;
    SkillComType nBulletType = SkillComType::Base;
    int32_t nSmallRange = 0;
    int32_t nSmallRangeDamage = 0;
};

struct SObjComBulletAOEInit : SObjComBulletInit {
    const SkillComParam_BulletAOE* param = nullptr;  // its settings
    const SkillComParam_BulletAura* aura = nullptr;  // those of the aura that it leaves behind, or null
    uint32_t nAuraResID = 0;
};

class ObjComBulletAOE : public ObjComOf<ObjComType::BulletAOE, SObjComBulletAOEInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletAOE& param, const BulletCreator& creator);
    bool Create(const SObjComBulletAOEInit& init);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTimePass); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void HitIfNearCentre(Obj& target) const;
    void LeaveAura() const;

    const SkillComParam_BulletAOE* m_Param = nullptr;
    const SkillComParam_BulletAura* m_Aura = nullptr;
    uint32_t m_nAuraResID = 0;
    int32_t m_nTimePass = 0;
};

}  // namespace VoWorld
