/*
 * Carries out four kinds of cast step: hurting targets, giving buffs, firing a bullet and slowing
 * the match. The Execute methods take their settings from com.mCurSkillScheme, and the damage and
 * buff steps work on com.mTargetList, so the targets must be chosen before them. The static
 * methods apply the same kinds of settings outside a step, to a receiver given by the call or to
 * the caster and his team. Damage passes through the caster's GetRealDamage before
 * BuffSkillDamage::Hit delivers it.
 */
#include "world/skill/steps/components.h"

#include <algorithm>

#include "base/events/object_records.h"
#include "base/log.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/buff/effects/damage_buffs.h"
#include "world/bullet/creator.h"
#include "world/hero/followers.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/kinds.h"
#include "world/skill/parameters.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Damage

int32_t DamageAt(const SDamageSlope& slope, int32_t value) {
    // Equal ends would make the divisor below zero.
    if (slope.nFrom == slope.nTo) return slope.nDamageFrom;
    // The ends may come in either order, and a value outside them counts as the nearer end. With
    // nFrom 100, nTo 0, damage 0 to 50 and value 30, way is -70 and the result is 0 + -70 * 50 /
    // -100 = 35.
    const int64_t way =
        std::clamp(value, std::min(slope.nFrom, slope.nTo), std::max(slope.nFrom, slope.nTo)) - int64_t{slope.nFrom};
    const int64_t more = int64_t{slope.nDamageTo} - slope.nDamageFrom;
    return Low32(slope.nDamageFrom + way * more / (int64_t{slope.nTo} - slope.nFrom));
}

// The longer the dash the harder.
int32_t SlipDamage(const SkillComParam_Damage& param, const ObjComSkill& com) {
    const int64_t length = com.mRunningData[SkillRunningData::SlipLength];
    const int64_t maxLength = com.mRunningData[SkillRunningData::SlipMaxLength];
    // Without a maximum length there is no ratio to work out, and the division below would fail on
    // zero.
    if (maxLength <= 0) return param.nMinSlipDamage;
    const int64_t more = int64_t{param.nMaxSlipDamage} - param.nMinSlipDamage;
    // With damage 100 to 300 and a dash of 5 out of 20, this gives 100 + 200 * 5 / 20 = 150.
    const int64_t damage = param.nMinSlipDamage + more * length / maxLength;
    // The upper limit is applied first, so the minimum wins if the settings have it above the
    // maximum.
    return Low32(std::max<int64_t>(param.nMinSlipDamage, std::min<int64_t>(damage, param.nMaxSlipDamage)));
}

// The caster pays with hit points, even if he hits nobody.
int32_t ConvertHP(const SkillComParam_Damage& param, ObjComSkill& com) {
    ObjComProp& prop = *com.mOwner->mComProp;
    // The cost is a share of the current hit points, not of the maximum. With 2000 hit points, 10
    // percent and a multiple of 150, the caster pays 200 and the base damage is 300.
    const int32_t cost = Low32(int64_t{prop.Get(ObjPropID::HP)} * param.nHpConvertPercent / 100);
    prop.OnDamage(cost, 0);
    // The team is healed by what the caster paid, before nDmgMultiple is applied. He has paid by
    // then, so if the scan includes him, his own share comes on top of the reduced hit points.
    if (param.bCureTeam) SkillComDamage::OnCureForTeam(com, cost);
    return Low32(int64_t{cost} * param.nDmgMultiple / 100);
}

// The HPConvertDamage case changes the caster's hit points, so this must be called just once for
// each run of the step.
int32_t BaseDamage(const SkillComParam_Damage& param, ObjComSkill& com) {
    switch (param.nDType) {
        case SkillDamageType::Attack:
            return com.mOwner->mComProp->Get(ObjPropID::Damage);
        case SkillDamageType::Skill:
            return param.nSkillDamage;
        case SkillDamageType::HPConvertDamage:
            return ConvertHP(param, com);
        default:
            TRACE::LogError("SkillComDamage::Execute 伤害组件配置出错 技能ID为：{0}", com.mCurSkillScheme->nID);
            return 0;
    }
}

}  // namespace

SkillComResult SkillComDamage::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    const auto* param = com.mCurSkillScheme->GetParam<SkillComParam_Damage>(SkillComType::Damage);
    // A skill without damage settings isn't an error; the cast goes on.
    if (!param) return SkillComResult::OK;
    const Obj& caster = *com.mOwner;
    // Worked out before the loop, so that the hit points are paid once and not for each target.
    const int32_t damage = BaseDamage(*param, com);
    const SBuffSkillDamageInit hit{.nCreatorID = caster.mID,
                                   .nDamageType = param->nDType,
                                   .nDamage = caster.mComProp->GetRealDamage(damage),
                                   .nEnergy = param->nEnergy,
                                   .nSkillType = com.mCurSkillType,
                                   .nSkillCDTime = param->nSkillCDTime};
    for (Obj* target : com.mTargetList)
        if (!target->mComProp->IsDead()) BuffSkillDamage::Hit(*target, hit);
    return SkillComResult::OK;
}

// Works out the damage for one target, unlike Execute, which uses one amount for all. The base is
// the dash damage, the caster's Damage property or nSkillDamage, in that order of preference, and
// the bonuses are added to it. It takes no hit points from the caster and passes neither skill
// type nor cooldown time to the hit.
void SkillComDamage::Damage(Obj& target, ObjComSkill& com, SkillComType nDamageType) {
    const auto* param = com.mCurSkillScheme->GetParam<SkillComParam_Damage>(nDamageType);
    if (!param || target.mComProp->IsDead()) return;
    const Obj& caster = *com.mOwner;
    const ObjComProp& prop = *caster.mComProp;
    int32_t damage = param->nSkillDamage;
    if (param->bSlipDamage)
        damage = SlipDamage(*param, com);
    else if (param->nDType == SkillDamageType::Attack)
        damage = prop.Get(ObjPropID::Damage);
    // This bonus depends on the target's state, while the two slopes below read the caster's hit
    // points and speed.
    if (param->nBlindDamage > 0 && target.mComProp->HasFlag(ObjFlagID::BeBlind)) damage += param->nBlindDamage;
    if (param->mWithHPPercent) damage += DamageAt(*param->mWithHPPercent, prop.GetHPPercent());
    if (param->mWithMoveSpeed) damage += DamageAt(*param->mWithMoveSpeed, prop.Get(ObjPropID::MoveSpeed));
    BuffSkillDamage::Hit(target, {.nCreatorID = caster.mID,
                                  .nDamageType = param->nDType,
                                  .nDamage = prop.GetRealDamage(damage),
                                  .nEnergy = param->nEnergy});
}

void SkillComDamage::OnCureForTeam(ObjComSkill& com, int32_t nCureValue) {
    const auto* param = com.mCurSkillScheme->GetParam<SkillComParam_Range>(SkillComType::Range);
    // The settings only say whether the caster is included, since the radius comes from
    // mCurRangeInfo, but without them nobody is healed.
    if (!param) {
        TRACE::LogError("SkillComDamage::OnCure 没有找到范围搜索组件");
        return;
    }
    const Obj& caster = *com.mOwner;
    MatchWorld& match = *caster.mOwnerDungeon;
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(com.mCurRangeInfo.nNormalRange),
                                                 SkillScanTargetType::Teammate);
    scan.includeCreator = param->bIncludeCreator;
    scan.InitWithObj(caster);
    std::vector<Obj*> team;
    match.mObjManager->Scan(scan, team);
    for (const Obj* mate : team) {
        ObjComProp& prop = *mate->mComProp;
        // Each mate's own BeCurePercent scales the healing: a value of 200 at 150 percent restores
        // 300.
        prop.OnHPRecover(Low32(int64_t{nCureValue} * prop.Get(ObjPropID::BeCurePercent) / 100));
        match.mEventEngine->FireExecute(VoEventID::Obj, VoEventType::ObjCure, 0,
                                        SBuffCureContext{.nCreatorID = caster.mID, .nBeCureID = mate->mID});
    }
}

// Buffs

namespace {

// The ball setting comes first: once nCreatorKeepBallBuffID is set, the hit point settings are
// ignored, even while the caster has no ball. The hit point choice needs both of its settings, and
// its limit is inclusive: with 30, a caster at 30 percent gets the other buff and one at 31 gets
// nBuffID.
uint32_t ChooseBuff(const SkillComParam_Buff& param, const Obj& caster) {
    const ObjComProp& prop = *caster.mComProp;
    if (param.nCreatorKeepBallBuffID != 0)
        return prop.HasFlag(ObjFlagID::HaveBall) ? param.nCreatorKeepBallBuffID : param.nBuffID;
    const bool dependsOnHP = param.nCreatorHPPercentLess != 0 && param.nCreatorHPPercentBuffID != 0;
    return dependsOnHP && prop.GetHPPercent() <= int64_t{param.nCreatorHPPercentLess} ? param.nCreatorHPPercentBuffID
                                                                                      : param.nBuffID;
}

// A flag of 0 or less sets no condition. Otherwise a receiver without a buff holder fails the
// test.
bool IsFlagged(const SkillComParam_Buff& param, const Obj& receiver) {
    return param.nTargetBuffFlag <= 0 || (receiver.mComBuff && receiver.mComBuff->CheckHaveFlag(param.nTargetBuffFlag));
}

// False when that row makes no buff.
bool Give(Obj& receiver, const SScpBuff* scp, const Obj& caster, KyVector2 dir, KyVector2 pos) {
    const uint32_t nSerialNumber = caster.mOwnerDungeon->mCurSerialNumber();
    std::shared_ptr<Buff> buff = scp ? Buff::NewBuff(*scp, caster.mID, nSerialNumber) : nullptr;
    if (!buff) return false;
    buff->SetParam(dir, pos);
    // A receiver without a buff holder gets nothing, yet the result is still true, because it
    // tells only whether the row made a buff.
    if (receiver.mComBuff) receiver.mComBuff->Add(std::move(buff));
    return true;
}

// An unset bTargetKeepBall sets no condition. With an empty target list nobody has a ball, so true
// fails and false passes.
bool IsBallAsked(const SkillComParam_Buff& param, const ObjComSkill& com) {
    if (!param.bTargetKeepBall) return true;
    const bool keepsBall = std::ranges::any_of(com.mTargetList, [](const Obj* target) {
        return target->mComProp->Get(ObjPropID::BallID) > 0 || target->mComProp->Get(ObjPropID::BallControlID) > 0;
    });
    return keepsBall == *param.bTargetKeepBall;
}

// Followers without a buff holder are passed over. A failure ends the loop, but the followers
// before it keep their buffs.
bool GiveToFollowers(const SScpBuff& scp, const Obj& caster, const SkillInput& input) {
    for (Obj* follower : LivingFollowers(caster))
        if (follower->mComBuff && !Give(*follower, &scp, caster, input.dir, input.pos)) return false;
    return true;
}

}  // namespace

// Works through the blocks in their order. A condition that fails skips one block, while an error
// ends the step and leaves the buffs already given in place.
SkillComResult SkillComBuff::Execute(ObjComSkill& com, const SkillInput& input) const {
    Obj& caster = *com.mOwner;
    for (const auto& block : com.mCurSkillScheme->GetAllParam(SkillComType::Buff)) {
        const auto& param = static_cast<const SkillComParam_Buff&>(*block);
        if (param.nMinTargetCount > 0 && std::ssize(com.mTargetList) < param.nMinTargetCount) continue;
        const uint32_t nBuffID = ChooseBuff(param, caster);
        const SScpBuff* scp = Buff::GetBuffInit(nBuffID);
        if (!scp) {
            TRACE::LogError("SkillComBuff::Execute GetBuffInit init = null, id={0}", nBuffID);
            return SkillComResult::Error;
        }
        if (param.nTargetType == param.Caster || param.nTargetType == param.Both) {
            // For Both, a caster who fails these tests also costs the targets this block, because
            // the whole block is skipped.
            if (!IsFlagged(param, caster) || !IsBallAsked(param, com)) continue;
            if (!Give(caster, scp, caster, input.dir, input.pos)) return SkillComResult::Error;
        }
        if (param.nTargetType == param.Targets || param.nTargetType == param.Both) {
            // Without targets the settings that follow don't count either.
            if (com.mTargetList.empty()) return SkillComResult::OK;
            for (Obj* target : com.mTargetList) {
                if (target->mComProp->IsDead() || !IsFlagged(param, *target)) continue;
                if (!Give(*target, scp, caster, input.dir, input.pos)) return SkillComResult::Error;
            }
        }
        if (param.nTargetType == param.Followers && !GiveToFollowers(*scp, caster, input)) return SkillComResult::Error;
    }
    return SkillComResult::OK;
}

// Takes each block that isn't for Caster, without testing the target count or the ball, and
// ignores a row that makes no buff. The static_cast is unchecked, so nBuffType must name settings
// of type SkillComParam_Buff.
void SkillComBuff::AddBuff(Obj& target, ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos) {
    for (const auto& block : com.mCurSkillScheme->GetAllParam(nBuffType)) {
        const auto& param = static_cast<const SkillComParam_Buff&>(*block);
        if (param.nTargetType != param.Caster && IsFlagged(param, target))
            Give(target, Buff::GetBuffInit(ChooseBuff(param, *com.mOwner)), *com.mOwner, dir, pos);
    }
}

// Takes only blocks for Caster, not those for Both, and gives nBuffID directly, so the
// alternatives of ChooseBuff and the flag test don't apply.
void SkillComBuff::AddBuffForMySelf(ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos) {
    for (const auto& block : com.mCurSkillScheme->GetAllParam(nBuffType)) {
        const auto& param = static_cast<const SkillComParam_Buff&>(*block);
        if (param.nTargetType == param.Caster)
            Give(*com.mOwner, Buff::GetBuffInit(param.nBuffID), *com.mOwner, dir, pos);
    }
}

// Bullets and bullet time

SkillComResult SkillComBullet::Execute(ObjComSkill& com, const SkillInput& input) const {
    const auto* param = com.mCurSkillScheme->GetParam<SkillComParam_Bullet>(SkillComType::Bullet);
    const SkillKind* kind = param ? FindSkillKind(param->nBulletType) : nullptr;
    // Missing settings, an unknown kind and a kind without a creator all fail the step.
    if (!kind || !kind->creator) return SkillComResult::Error;
    return kind->creator->CreateBullet(*param, com, input);
}

SkillComResult SkillComBulletTime::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    const auto* param = com.mCurSkillScheme->GetParam<SkillComParam_BulletTime>(SkillComType::BulletTime);
    // Without settings the match keeps its speed and the cast goes on.
    if (param)
        com.mOwner->mOwnerDungeon->StartBulletTime(param->nWaitTime, param->nStartSpeed, param->nMinTimeScale,
                                                   param->nDuration);
    return SkillComResult::OK;
}

}  // namespace VoWorld
