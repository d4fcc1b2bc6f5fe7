#pragma once

#include <cstdint>
#include <optional>

#include "scheme/play/skills.h"
#include "world/buff/buff.h"
#include "world/skill/service.h"

namespace VoWorld {

// Damage that grows from one value to another while something else goes from one bound to the other.
struct SDamageSlope {
    int32_t nFrom = 0;
    int32_t nTo = 0;
    int32_t nDamageFrom = 0;
    int32_t nDamageTo = 0;
};

struct SkillComParam_Damage : SkillParamOf<SkillComType::Damage> {
    bool Init(const Dictionary& DicParam) override;

    SkillDamageType nDType = SkillDamageType::Attack;
    int32_t nSkillDamage = 0;
    int32_t nEnergy = 0;  // that the attacker gains with each hit
    int32_t nHpConvertPercent = 0;
    int32_t nDmgMultiple = 0;  // 100 without its key
    bool bCureTeam = false;
    uint32_t nSkillCDTime = 0;  // taken off the attacker's cooldown with each hit
    bool bSlipDamage = false;
    int32_t nMinSlipDamage = 0;
    int32_t nMaxSlipDamage = 0;
    int32_t nBlindDamage = 0;                    // more on a blinded target
    std::optional<SDamageSlope> mWithHPPercent;  // more by the caster's hit points
    std::optional<SDamageSlope> mWithMoveSpeed;  // more by his speed
};

// Hurts the targets of the cast.
class SkillComDamage final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // Hurts one target, for buffs that strike while the cast runs. nDamageType is the kind of settings to use.
    static void Damage(Obj& target, ObjComSkill& com, SkillComType nDamageType);
    // Heals the caster's team in the range of the skill.
    static void OnCureForTeam(ObjComSkill& com, int32_t nCureValue);
};

struct SkillComParam_BulletDamage : SkillParamOf<SkillComType::BulletDamage, SkillComParam_Damage> {
    bool Init(const Dictionary& DicParam) override;
    int32_t DamageOf(ObjComSkill& com) const;  // of the bullet that the caster fires now

    int32_t nMoveLength = 0;  // for each that the caster has walked, the bullet deals nAddDamage more
    int32_t nAddDamage = 0;
    int32_t nMaxDamage = 0;  // more at most, or with a full charge
};

struct SBuffSkillDamageInit {
    uint32_t nCreatorID = 0;  // the attacker; 0: nobody
    SkillDamageType nDamageType = SkillDamageType::Attack;
    int32_t nDamage = 0;
    int32_t nEnergy = 0;                       // that the attacker gains
    SkillType nSkillType = SkillType::Attack;  // whose cooldown gets shorter for him
    uint32_t nSkillCDTime = 0;                 // by so much
};

// The parameters of a buff that only code makes: a row that names its kind is refused.
struct NoRow : BuffParam {
    bool Init(const Dictionary&) override { return false; }
};

// One hit of a skill, bullet or buff. The buffs of who is hit may keep it off, like any buff.
class BuffSkillDamage final : public BuffWith<NoRow> {
public:
    static void Hit(Obj& target, const SBuffSkillDamageInit& hit);

    SBuffSkillDamageInit mHit;

private:
    void OnExecute(uint32_t nDeltaTime) override;
};

void ShowHit(const Obj& target);  // its view flashes

}  // namespace VoWorld
