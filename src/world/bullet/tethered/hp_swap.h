#pragma once

#include <cstdint>

#include "world/bullet/creator.h"
#include "world/bullet/tethered/tether.h"

namespace VoWorld {

// This bullet binds the first target of the cast, who must be a hero, so that he can neither move nor cast. After
// "delay" milliseconds he and the caster swap their whole percentages of hit points, by ordinary damage and healing,
// and with "swapPos" their places too. The caster then gets the buff "selfBuffID", and the target "enemyBuffID" or
// "teamBuffID". The cast lasts that long (see tether.h); if it ends earlier or the target dies, nothing is swapped.
// "lineFX" is the effect of the line between them.
struct SkillComParam_BulletHPSwap : SkillParamOf<SkillComType::BulletHPSwap> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nDelay = 0;
    bool bSwapPos = false;
    uint32_t nLineFXID = 0;
    uint32_t nSelfBuffID = 0;
    uint32_t nTeamBuffID = 0;
    uint32_t nEnemyBuffID = 0;
};

struct SObjComBulletHPSwapInit : SObjComBulletInit {
    const SkillComParam_BulletHPSwap* param = nullptr;  // its settings
    uint32_t nTargetID = 0;
    uint32_t nLineResID = 0;
};

class ObjComBulletHPSwap : public ObjComOf<ObjComType::BulletHPSwap, SObjComBulletHPSwapInit, ObjComTetheredBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletHPSwap& param, const BulletCreator& creator);
    bool Create(const SObjComBulletHPSwapInit& init);
    SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) override;
    void OnLoopEnd(ObjComSkill& skill, const SkillInput& input) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTargetID, m_nPassTime, m_bStart); }

private:
    void Swap(Obj& caster, Obj& target) const;
    void SetHPPercent(const Obj& hero, int32_t nPercent) const;

    const SkillComParam_BulletHPSwap* m_Param = nullptr;
    uint32_t m_nTargetID = 0;
    uint32_t m_nPassTime = 0;
    bool m_bStart = false;
};

}  // namespace VoWorld
