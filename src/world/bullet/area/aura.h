#pragma once

#include <cstdint>
#include <vector>

#include "scheme/play/skill_ranges.h"
#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// What an aura does to those inside, and for how long.
struct SAuraZone {
    std::vector<uint32_t> buffIDAry;
    SkillScanTargetType targetType = SkillScanTargetType::All;
    int32_t nTimeLength = 0;
    bool bFollowCreator = false;
    int32_t nBallAffixAcceleration = 0;
    bool bOnlyEnemyBall = false;
};

// An aura is a round or rectangular zone that lasts for "life" milliseconds. The heroes that "targetype" selects have
// the buffs of "buff" while they are inside; that key must be there, but may be empty. "BallAffixAcceleration" is added
// to the acceleration of balls inside, with "onlyEnemyBall" only of those that an enemy or nobody held last. Without
// buffs, an acceleration below 0 does nothing. With "followCreator" the aura rides on its creator and ends when he
// dies. As it ends it gives "selfBuff", "teamBuff" and "enemyBuff" to the heroes inside; a round aura then reaches a
// metre further. An aura with a negative "life" lasts until play restarts, even if it rides on a creator who dies.
//
// The skill's range block gives the shape: "rtype" 0 or 2 a circle around the caster, 5 a circle around the aimed
// point, 4 a rectangle ahead of him. Only an aura that another bullet leaves behind takes its radius from its own
// "range", and its effect from "fid".
struct SkillComParam_BulletAura : SkillParamOf<SkillComType::BulletAura> {
    bool Init(const Dictionary& DicParam) override;

    SAuraZone zone;
    uint32_t nFID = 0;
    int32_t nRange = 0;
    SBuffsBySide endBuffs;
};

// It copies the settings, because passive skills make auras too and have no such block.
struct SObjComBulletAuraInit : SObjComBulletInit {
    SAuraZone zone;
    SBuffsBySide endBuffs;
};

struct SObjComBulletBuffCircleInit : SObjComBulletAuraInit {
    int32_t nRange = 0;
};

struct SObjComBulletBuffRectInit : SObjComBulletAuraInit {
    int32_t nWidth = 0;
    int32_t nHeight = 0;
};

// It is made from one of the two records that give it a shape.
class ObjComBulletAura : public ObjComOf<ObjComType::BulletAura, SObjComBulletAuraInit, ObjComAreaBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletAura& param, const BulletCreator& creator);
    bool Create(const SObjComBulletAuraInit& init);
    void AddTo(StateDigest& state) const override;

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void OpenZone(const SAuraZone& settings);
    void AddBuffWhenEnd();

    CollisionInAndOut* m_InAndOutCls = nullptr;  // null if it has nothing for those inside
    int64_t m_LifeTimer = 0;
    int32_t m_nLife = 0;
    const Obj* m_followed = nullptr;
    bool m_isCircle = true;
    int32_t m_nRange = 0;
    int32_t m_nWidth = 0;
    int32_t m_nHeight = 0;
    SBuffsBySide m_endBuffs;
};

}  // namespace VoWorld
