/*
 * Strikes the first target of the cast once and then gives it buffs. The damage starts from the
 * caster's property or the skill's Damage block, and is multiplied first for a hit from behind and
 * then for stealth. The same two conditions decide which buffs follow.
 */
#include "world/skill/steps/strikes/backstab.h"

#include "base/math/geometry.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/give_buffs.h"

namespace VoWorld {

bool SkillComParam_Backstab::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "multiple", nMultiple);
    ReadKey(DicParam, "smultiple", nStealthMultiple);
    ReadKey(DicParam, "sbuff", nStealthBuffID);
    return true;
}

SkillComResult SkillComBackstab::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    // A missing or dead target is no error, but a skill without a Damage block is.
    if (com.mCast.mTargetList.empty() || com.mCast.mTargetList.front()->mComProp->IsDead()) return SkillComResult::OK;
    const auto* hit = ExpectParam<SkillComParam_Damage>(com);
    if (!hit) return SkillComResult::Error;
    const auto& param = Param(com);
    const Obj& caster = *com.mOwner;
    Obj& target = *com.mCast.mTargetList.front();

    const bool isStealthy = com.mCast.mIsFromStealth || caster.mComProp->HasFlag(ObjFlagID::Stealth);
    const bool isFromBehind = G::Angle(caster.mComBase->mDirection, target.mComBase->mDirection) < 90;
    const int64_t multiple = isFromBehind ? param.nMultiple : 1;
    const bool isAttack = hit->nDType == SkillDamageType::Attack;
    // The product is taken in 64 bits and clamped, so big multipliers can't wrap around. A base of
    // 300 with "multiple" 2 gives 600, and stealth with "smultiple" 3 then makes it 1800.
    int32_t damage = Clamp32(multiple * (isAttack ? caster.mComProp->Get(ObjPropID::Damage) : hit->nSkillDamage));
    if (isStealthy) damage = Clamp32(int64_t{damage} * param.nStealthMultiple);
    BuffSkillDamage::Hit(
        target, {.nCreatorID = caster.mID, .nDamageType = hit->nDType, .nDamage = damage, .nEnergy = hit->nEnergy});

    // A target that can't hold buffs has still taken the damage above.
    if (!target.mComBuff) return SkillComResult::OK;
    const auto* buff = com.mCast.mScp->GetParam<SkillComParam_Buff>();
    if (multiple != 1 && buff) target.mComBuff->AddNew(buff->nBuffID, caster.mID);
    if (isStealthy) target.mComBuff->AddNew(param.nStealthBuffID, caster.mID);
    return SkillComResult::OK;
}

}  // namespace VoWorld
