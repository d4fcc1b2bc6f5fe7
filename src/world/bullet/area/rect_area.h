#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// This bullet is a rectangular zone that lasts for "duration" milliseconds. While they are inside, its caster has the
// buffs of "selfBuff", his team-mates those of "teamBuff" and his enemies those of "enemyBuff". The skill's range block
// gives its length ("range") and "width". With "rtype" 4 it lies ahead of the caster, otherwise around the aimed point.
struct SkillComParam_BulletRectArea : SkillParamOf<SkillComType::BulletRectArea> {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    int32_t nDuration = 0;
};

struct SObjComBulletRectAreaInit : SObjComBulletInit {
    std::vector<uint32_t> teamBuffIDs;
    std::vector<uint32_t> enemyBuffIDs;
    std::vector<uint32_t> selfBuffIDs;
    int32_t nWidth = 0;
    int32_t nHeight = 0;
    int32_t nDuration = 0;
};

class ObjComBulletRectArea : public ObjComOf<ObjComType::BulletRectArea, SObjComBulletRectAreaInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    static SkillComResult CreateBullet(const SkillComParam_BulletRectArea& param, const BulletCreator& creator);
    bool Create(const SObjComBulletRectAreaInit& init);
    void OnDelete() override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDuration, m_nTimePass); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    int32_t m_nDuration = 0;
    int64_t m_nTimePass = 0;
};

}  // namespace VoWorld
