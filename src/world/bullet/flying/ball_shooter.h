#pragma once

#include <cstdint>

#include "world/bullet/flying/tracking.h"

namespace VoWorld {

struct SkillComParam_Shoot;

// This tracking bullet flies at "speed" to the first target of the cast, which must be a free ball, and shoots that on
// in the direction of its own flight, as a ball of the caster's. The ball leaves at "shootSpeed" and slows by "shootA"
// a second. The skill also needs a block Shoot2, for "speedchange", "maxchange" and "speedaffix" (skill/steps/shoot.h).
// The bullet ends as soon as somebody holds the ball. It deals no damage and gives no buffs.
struct SkillComParam_BulletShoot : SkillParamOf<SkillComType::BulletShoot, SkillComParam_BulletTrack> {
    bool Init(const Dictionary& DicParam) override;

    int32_t nShootSpeed = 0;
    int32_t nShootA = 0;
};

struct SObjComBulletShootInit : SObjComBulletTrackInit {
    const SkillComParam_BulletShoot* param = nullptr;  // its settings
    const SkillComParam_Shoot* shot = nullptr;         // the skill's block Shoot2
};

class ObjComBulletShoot : public ObjComOf<ObjComType::BulletShoot, SObjComBulletShootInit, ObjComBulletTrack> {
public:
    static SkillComResult CreateBullet(const SkillComParam_BulletShoot& param, const BulletCreator& creator);
    bool Create(const SObjComBulletShootInit& init);
    void AddTo(StateDigest&) const override {}

protected:
    bool InnerUpdate(uint32_t nDeltaTime) override;
    void Execute(Obj* target, const ObjComBase& ownerBase) override;

private:
    const SkillComParam_BulletShoot* m_Param = nullptr;
    const SkillComParam_Shoot* m_Shot = nullptr;
};

}  // namespace VoWorld
