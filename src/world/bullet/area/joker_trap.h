#pragma once

#include <cstdint>

#include "world/bullet/area/area_bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// A trap lies at the aimed point and arms itself after "cd" milliseconds. It then strikes the first enemy who takes a
// step within "radius", and ends; it never ends by time. A caster keeps at most "max" traps, but at least one: a new
// one replaces his oldest. After "changeWaitTime" milliseconds the view changes its look to "changeFXID".
struct SkillComParam_JokerTrap : SkillParamOf<SkillComType::JokerTrap> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nRadius = 0;
    int32_t nMaxCount = 0;
    uint32_t nCD = 0;
    uint32_t nChangeFXWaitTime = 0;
    uint32_t nChangeFXID = 0;
};

struct SObjComBulletJokerTrapInit : SObjComBulletInit {
    const SkillComParam_JokerTrap* param = nullptr;  // its settings
};

class ObjComBulletJokerTrap : public ObjComOf<ObjComType::JokerTrap, SObjComBulletJokerTrapInit, ObjComAreaBullet>,
                              public ICollisionHit {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_JokerTrap& param, const BulletCreator& creator);
    bool Create(const SObjComBulletJokerTrapInit& init);
    void OnDelete() override;
    bool OnObjHit(MoveStep& step) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nPassTime, m_bActive); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    void MakeRoom() const;
    void End();  // at once, so that no further hero touches it in this tick

    const SkillComParam_JokerTrap* m_Param = nullptr;
    uint32_t m_nPassTime = 0;
    bool m_bActive = false;
};

}  // namespace VoWorld
