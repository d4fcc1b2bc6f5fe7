#pragma once

#include <cstdint>

#include "world/bullet/flying/straight_flight.h"

namespace VoWorld {

// This bullet flies straight at "speed" to its aim point (see straight_flight.h) and then back to wherever its caster
// is. It strikes each enemy within "radius" once on the way out and once on the way back. On the way back it ends if
// the caster dies. The view plays the sound "keepAudio" while it flies.
struct SkillComParam_BulletRollBack : SkillParamOf<SkillComType::BulletRollBack, SkillComParam_StraightBullet> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nKeepAudioID = 0;
};

struct SObjComBulletRollBackInit : SObjComStraightBulletInit {
    const SkillComParam_BulletRollBack* param = nullptr;  // its settings
};

class ObjComBulletRollBack
    : public ObjComOf<ObjComType::BulletRollBack, SObjComBulletRollBackInit, ObjComStraightBullet> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    static SkillComResult CreateBullet(const SkillComParam_BulletRollBack& param, const BulletCreator& creator);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_bForward); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    bool m_bForward = true;
};

}  // namespace VoWorld
