#pragma once

#include "world/bullet/bullet.h"
#include "world/hero/damage.h"
#include "world/skill/service.h"
#include "world/skill/steps/fire_bullet.h"
#include "world/skill/steps/give_buffs.h"

namespace VoWorld {

struct SkillComParam_BulletBuff : SkillComParam_Buff {
    bool Init(const Dictionary& DicParam) override;
    int32_t TimeLength(int32_t nMoveLength) const;

    bool bUpdateTime = false;  // it lasts longer the farther the bullet flew
    int32_t mMinTime = 0;
    int32_t mMaxTime = 0;
    int32_t mMaxLength = 0;
};

// Fires the bullets of one kind. Like the steps of skills it keeps nothing.
class BulletCreator {
public:
    virtual SkillComResult CreateBullet(const SkillComParam_Bullet& param, ObjComSkill& com,
                                        const SkillInput& input) const = 0;

protected:
    ~BulletCreator() = default;

    // What the records of all kinds have in common.
    static void BulletInit(const SkillComParam_Bullet& param, ObjComSkill& com, SObjComBulletInit& init);
    // Where it leaves the caster's body, for the view.
    static uint8_t MountPoint(const ObjComSkill& com);
    // Where the skill's range ends: straight ahead of the caster, or toward the first target, if there is one, else in
    // the direction of the cast.
    static KyVector2 PointAhead(const ObjComSkill& com);
    static KyVector2 PointAimedAt(const ObjComSkill& com, KyVector2 dir);
};

}  // namespace VoWorld
