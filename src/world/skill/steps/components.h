#pragma once

#include "world/skill/service.h"

namespace VoWorld {

// Hurts the targets of the cast.
class SkillComDamage final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // Hurts one target, for buffs that strike while the cast runs. nDamageType is the kind of settings to use.
    static void Damage(Obj& target, ObjComSkill& com, SkillComType nDamageType);
    // Heals the caster's team in the range of the skill.
    static void OnCureForTeam(ObjComSkill& com, int32_t nCureValue);
};

// Gives buffs to the caster, the targets or the caster's followers.
class SkillComBuff final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // The buffs for targets, or for the caster, for buffs that hand them out while the cast runs.
    static void AddBuff(Obj& target, ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos);
    static void AddBuffForMySelf(ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos);
};

// Fires the bullet that its settings name.
class SkillComBullet final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

// Slows the whole match down.
class SkillComBulletTime final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
