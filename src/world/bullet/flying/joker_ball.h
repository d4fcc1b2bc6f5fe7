#pragma once

#include <cstdint>

#include "world/bullet/bullet.h"
#include "world/bullet/creator.h"

namespace VoWorld {

// The caster lays a decoy (ball/decoy.h) at his feet, and this is its explosive charge. The decoy vanishes after "time"
// milliseconds at the latest. However it vanishes, it strikes the caster's enemies within "range" of its edge. It looks
// like the pitch's ball unless the bullet has an effect of its own.
struct SkillComParam_JokerBall : SkillParamOf<SkillComType::JokerBall> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nRange = 0;
    int32_t nTime = 0;
};

struct SObjComBulletJokerBallInit : SObjComBulletInit {
    const SkillComParam_JokerBall* param = nullptr;  // its settings
};

class ObjComBulletJokerBall : public ObjComOf<ObjComType::JokerBall, SObjComBulletJokerBallInit, ObjComBullet> {
public:
    static SkillComResult CreateBullet(const SkillComParam_JokerBall& param, const BulletCreator& creator);
    bool Create(const SObjComBulletJokerBallInit& init);
    void Exploded();  // ObjComFakeBall::Disappeared calls it, once
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTimePass); }

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;

private:
    const SkillComParam_JokerBall* m_Param = nullptr;
    int32_t m_nTimePass = 0;
};

}  // namespace VoWorld
