#pragma once

#include <cstdint>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// This bullet is a rectangular zone that lasts for "duration" milliseconds. While they are inside, its caster has the
// buffs of "selfBuff", his team-mates those of "teamBuff" and his enemies those of "enemyBuff". The skill's range block
// gives its length ("range") and "width". With "rtype" 4 it lies ahead of the caster, otherwise around the aimed point.
struct SkillComParam_BulletRectArea : SkillParamOf<SkillComType::BulletRectArea> {
    bool Init(const Dictionary& DicParam) override;

    SBuffsBySide zoneBuffs;
    int32_t nDuration = 0;
};

struct SObjComBulletRectAreaInit : SObjComBulletInit {
    const SkillComParam_BulletRectArea* param = nullptr;  // its settings
    const SkillComParam_Range* range = nullptr;           // the skill's
};

class ObjComBulletRectArea : public ObjComOf<ObjComType::BulletRectArea, SObjComBulletRectAreaInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    static SkillComResult CreateBullet(const SkillComParam_BulletRectArea& param, const BulletCreator& creator);
    bool Create(const SObjComBulletRectAreaInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTimePass); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    const SkillComParam_BulletRectArea* m_Param = nullptr;
    int64_t m_nTimePass = 0;
};

}  // namespace VoWorld
