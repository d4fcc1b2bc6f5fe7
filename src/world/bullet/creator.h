#pragma once

#include "world/bullet/bullet.h"
#include "world/hero/damage.h"
#include "world/skill/service.h"
#include "world/skill/steps/fire_bullet.h"
#include "world/skill/steps/give_buffs.h"

namespace VoWorld {

// A bullet gives "buff" to whom it strikes; with "targetBuffFlag", only if he has a buff with that flag. With
// "updateTime" the buff lasts from "minTime" up to "maxTime" milliseconds, as the bullet's way grows to "maxLength".
// The other keys of the block Buff (skill/steps/give_buffs.h) have no effect here.
struct SkillComParam_BulletBuff : SkillParamOf<SkillComType::BulletBuff, SkillComParam_Buff> {
    bool Init(const Dictionary& DicParam) override;
    int32_t TimeLength(int32_t nMoveLength) const;

    bool bUpdateTime = false;  // the buff lasts longer the farther the bullet flew
    int32_t mMinTime = 0;
    int32_t mMaxTime = 0;
    int32_t mMaxLength = 0;
};

// A cast at the moment when it fires, with what the kinds of bullet all want to know of it. Each kind gets one in its
// CreateBullet.
struct BulletCreator {
    // Fills the fields that the records of all kinds have: caster, damage, buffs and effects.
    void BulletInit(SObjComBulletInit& init) const;
    // Makes a bullet of the kind Com where the caster stands.
    template <class Com>
    void FireFromCaster(KyVector2 dir, const typename Com::Init& init) const {
        Caster().Match().template CreateBullet<Com>(Caster().mPosition, dir, init);
    }
    const ObjComBase& Caster() const;  // where he stands and faces
    Obj* FirstTarget() const;          // null if the cast has no target
    // Sets the effect and the sound of an explosion, if the skill has a block for them.
    void ExplodeInit(uint32_t& nExplodeResID, uint32_t& nExplodeAudioID) const;
    // The effect of the caster's skin, as the local player sees it. It is for the view only.
    uint32_t FXID(uint32_t nFXInfoID) const;
    // The point at the skill's range, straight ahead of the caster.
    KyVector2 PointAhead() const;
    // The point at the skill's range toward the first target or, without one, in the direction of the cast.
    KyVector2 PointAimedAt() const;

    const SkillComParam_Bullet& param;
    ObjComSkill& com;  // the caster's
    const SkillInput& input;
};

}  // namespace VoWorld
