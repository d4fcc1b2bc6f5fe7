#pragma once

#include <cstdint>
#include <optional>

#include "scheme/play/skills.h"
#include "world/buff/buff.h"
#include "world/skill/service.h"

// How damage is computed, from a skill's settings to death. damage.cpp has steps 1 to 5 in this order.
//
// 1. The settings give a base amount. By their nDType it is the caster's property Damage, a number from the settings,
//    or a share of the hit points that the caster pays. A bullet's amount is fixed when it is fired, and may grow with
//    a charge or with the distance that the caster has walked (SkillComParam_BulletDamage::DamageOf). Only
//    SkillComDamage::Damage adds the extras for a dash, a blinded target, and the caster's hit points and speed.
// 2. ObjComProp::GetRealDamage adds the caster's bonus, the property AffixDamage, which chips and levels raise. A
//    bullet gets that bonus only if its nDType is Skill.
// 3. BuffSkillDamage::Hit gives the amount to the target as a buff. So a buff that he has already may refuse the hit,
//    and the hit lands only when his buffs are next updated, in this tick or the next. It then also gives the attacker
//    energy and shortens his cooldown. The buffs in buff/effects/damage_buffs.h skip this step.
// 4. ObjComProp::OnDamage does nothing to a target with the flag Invincible. Otherwise each of the target's hooks
//    (DamageEvent) may change the amount, in the order in which they were added. There is no armour and no chance.
// 5. What is left is taken off the property HP, and ObjHPChange is fired.
// 6. At 0 HP the target gets an AIActionDeath (death.h). He counts as dead only when that enters, in the next tick.

namespace VoWorld {

// Damage that goes linearly from nDamageFrom to nDamageTo while another value goes from nFrom to nTo.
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
    int32_t nEnergy = 0;  // energy that the attacker gains with each hit
    int32_t nHpConvertPercent = 0;
    int32_t nDmgMultiple = 0;  // percent of the paid hit points that is dealt; 100 if the key is missing
    bool bCureTeam = false;
    uint32_t nSkillCDTime = 0;  // taken off the attacker's cooldown with each hit
    bool bSlipDamage = false;
    int32_t nMinSlipDamage = 0;
    int32_t nMaxSlipDamage = 0;
    int32_t nBlindDamage = 0;                    // extra damage to a blinded target
    std::optional<SDamageSlope> mWithHPPercent;  // extra damage by the caster's hit points, in percent
    std::optional<SDamageSlope> mWithMoveSpeed;  // extra damage by the caster's speed
};

// The step of a skill that hits every living target of the cast. "dtype" says how hard: 0 with the caster's Damage, 1
// with "damage", 4 with "DmgMultiple" percent of the "HpPercent" percent of his hit points that he pays. Each hit earns
// him "energy" and takes "skilltime" milliseconds off the cooldown. A bullet's block, 7, has the same keys.
class SkillComDamage final : public SkillComWith<SkillComParam_Damage> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // Hits one target. It is for buffs that strike while the cast runs. nDamageType says which block of the skill's
    // settings to use.
    static void Damage(Obj& target, ObjComSkill& com, SkillComType nDamageType);
    // Heals the caster's team in the range of the skill.
    static void OnCureForTeam(ObjComSkill& com, int32_t nCureValue);
};

struct SkillComParam_BulletDamage : SkillParamOf<SkillComType::BulletDamage, SkillComParam_Damage> {
    bool Init(const Dictionary& DicParam) override;
    int32_t DamageOf(ObjComSkill& com) const;  // the damage of the bullet that the caster fires now

    int32_t nMoveLength = 0;  // each time the caster has walked this far, the bullet deals nAddDamage more
    int32_t nAddDamage = 0;
    int32_t nMaxDamage = 0;  // MoveCharge: the most that walking adds; Charge: the damage at full charge
};

struct SBuffSkillDamageInit {
    void AddTo(StateDigest& state) const {
        ADD_FIELDS(state, nCreatorID, nDamageType, nDamage, nEnergy, nSkillType, nSkillCDTime);
    }

    uint32_t nCreatorID = 0;  // the attacker; 0: nobody
    SkillDamageType nDamageType = SkillDamageType::Attack;
    int32_t nDamage = 0;
    int32_t nEnergy = 0;                       // energy that the attacker gains
    SkillType nSkillType = SkillType::Attack;  // the attacker's skill whose cooldown the hit shortens
    uint32_t nSkillCDTime = 0;                 // milliseconds taken off that cooldown
};

// The parameters of a buff that only code makes: a row that names its kind is refused.
struct NoRow : BuffParam {
    bool Init(const Dictionary&) override { return false; }
};

// One hit of a skill, bullet or buff. The target's buffs may refuse it, as they may refuse any buff.
class BuffSkillDamage final : public BuffWith<NoRow> {
public:
    static const SScpBuff plainRow;

    // A copy of plainRow may add effects to the hit, and must last as long as the match.
    static void Hit(Obj& target, const SBuffSkillDamageInit& hit, const SScpBuff& row = plainRow);
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mHit); }

    SBuffSkillDamageInit mHit;

private:
    void OnExecute(uint32_t nDeltaTime) override;
};

// Gives target nHP hit points, scaled by his property BeCurePercent, and fires ObjCure.
void Heal(Obj& target, int32_t nHP, uint32_t nCreatorID);
void HealPercent(Obj& target, int32_t nPercent, uint32_t nCreatorID);  // the same for a share of his MaxHP

// Shows a hit with the effect that the block Hit of the running cast names. It does nothing if there is no such block.
void ShowSkillHit(const Obj& target, const ObjComSkill& com);
void ShowHit(const Obj& target, uint32_t nHitResID = 0);  // makes the target's view flash, and show that effect

}  // namespace VoWorld
