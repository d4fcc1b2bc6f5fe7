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

// How hard a skill hits, by its block Damage. "dtype" is 0 for the caster's property Damage, and 1 for "damage" hit
// points. With 4 he pays "HpPercent" percent of the hit points that he has left, even if he hits nobody, and deals
// "DmgMultiple" percent of what he paid (100 if the key is missing); with "CureTeam" his team-mates in the range of the
// skill are healed by what he paid. Each hit earns him "energy", and takes "skilltime" milliseconds off the skill's
// cooldown.
//
// The other keys count only for the buffs that strike during the cast (StrikeWithSkill). These take any "dtype" other
// than 0 for 1, and ignore "skilltime".
//
// - With "isSlipDamage" they deal "minSlipDamage" at the start of the caster's dash, and more and more up to
//   "maxSlipDamage" at its end.
// - "blindDamage" is added against a blinded target.
// - With "isEffectWithHPPercent" they add damage by the caster's hit points: from "HPPercentDamageFrom" at
//   "HPPercentFrom" percent to "HPPercentDamageTo" at "HPPercentTo" percent. These four keys must then be there.
// - "isEffectWithMoveSpeed" does the same by his speed, in logic units a second: from "MoveSpeedDamageFrom" at
//   "MoveSpeedFrom" to "MoveSpeedDamageTo" at "MoveSpeedTo".
struct SkillComParam_Damage : SkillParamOf<SkillComType::Damage> {
    bool Init(const Dictionary& DicParam) override;

    SkillDamageType nDType = SkillDamageType::Attack;
    int32_t nSkillDamage = 0;
    int32_t nEnergy = 0;
    int32_t nHpConvertPercent = 0;
    int32_t nDmgMultiple = 0;
    bool bCureTeam = false;
    uint32_t nSkillCDTime = 0;
    bool bSlipDamage = false;
    int32_t nMinSlipDamage = 0;
    int32_t nMaxSlipDamage = 0;
    int32_t nBlindDamage = 0;
    std::optional<SDamageSlope> mWithHPPercent;
    std::optional<SDamageSlope> mWithMoveSpeed;
};

// The step of a skill that hits every living target of the cast. Without the block Damage the cast goes on.
class SkillComDamage final : public SkillCom {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;

    // Hits one target. It is for buffs that strike while the cast runs. nDamageType says which block of the skill's
    // settings to use.
    static void Damage(Obj& target, ObjComSkill& com, SkillComType nDamageType);
    // Heals the caster's team in the range of the skill.
    static void OnCureForTeam(ObjComSkill& com, int32_t nCureValue);
};

// How hard a bullet hits, by the skill's block BulletDamage. "damage", "energy", "skilltime" and the types 0 and 1 of
// "dtype" are as in the block Damage, and the other keys of that block have no effect here. Two more types make the
// damage grow:
//
// - 2: "damage" if the cast isn't charged, and up to "maxDmg" if it is fully charged (by the buff ChargeShoot).
// - 3: to the caster's Damage come "addDmg" for every "length" logic units that he has walked since his last such
//   bullet, in proportion, but at most "maxDmg".
struct SkillComParam_BulletDamage : SkillParamOf<SkillComType::BulletDamage, SkillComParam_Damage> {
    bool Init(const Dictionary& DicParam) override;
    int32_t DamageOf(ObjComSkill& com) const;  // the damage of the bullet that the caster fires now

    int32_t nMoveLength = 0;
    int32_t nAddDamage = 0;
    int32_t nMaxDamage = 0;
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
