/*
 * Reads the buff settings of a skill and gives the buffs they name. Execute goes through the
 * blocks in order, picks a row for each, tests the conditions and passes every single gift through
 * Give. AddBuff and AddBuffForMySelf do this for one receiver with fewer tests, and
 * StrikeWithSkill joins AddBuff with the skill's damage. The targets come from
 * com.mCast.mTargetList, which must be filled before Execute runs.
 */
#include "world/skill/steps/give_buffs.h"

#include <algorithm>
#include <utility>

#include "base/log.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/hero/followers.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// Possession of the ball outranks hit points: with a ball buff set, the choice is between that and
// nBuffID alone.
uint32_t ChooseBuff(const SkillComParam_Buff& param, const Obj& caster) {
    const ObjComProp& prop = *caster.mComProp;
    if (param.nCreatorKeepBallBuffID != 0)
        return prop.HasFlag(ObjFlagID::HaveBall) ? param.nCreatorKeepBallBuffID : param.nBuffID;
    const bool dependsOnHP = param.nCreatorHPPercentLess != 0 && param.nCreatorHPPercentBuffID != 0;
    // The limit is unsigned, so it is widened to keep the comparison signed. With a limit of 50,
    // exactly 50 percent still selects the alternative.
    return dependsOnHP && prop.GetHPPercent() <= int64_t{param.nCreatorHPPercentLess} ? param.nCreatorHPPercentBuffID
                                                                                      : param.nBuffID;
}

// Without a positive flag everybody qualifies, even a receiver who has no buff holder.
bool IsFlagged(const SkillComParam_Buff& param, const Obj& receiver) {
    return param.nTargetBuffFlag <= 0 || (receiver.mComBuff && receiver.mComBuff->CheckHaveFlag(param.nTargetBuffFlag));
}

// Gives the receiver a buff from the row scp. Returns false if the row makes no buff.
bool Give(Obj& receiver, const SScpBuff* scp, const Obj& caster, KyVector2 dir, KyVector2 pos) {
    const uint32_t nSerialNumber = caster.Match().DrawSerialNumber();
    std::shared_ptr<Buff> buff = scp ? Buff::NewBuff(caster.Match(), *scp, caster.mID, nSerialNumber) : nullptr;
    if (!buff) return false;
    // The aim must be set first, because the move below gives the pointer away.
    buff->SetParam(dir, pos);
    // No holder means no buff, but not a failure, so the caller goes on with the next receiver.
    if (receiver.mComBuff) receiver.mComBuff->Add(std::move(buff));
    return true;
}

bool IsBallAsked(const SkillComParam_Buff& param, const ObjComSkill& com) {
    if (!param.bTargetKeepBall) return true;
    // One target with either ball property above 0 is enough. No targets count as no ball.
    const bool keepsBall = std::ranges::any_of(com.mCast.mTargetList, [](const Obj* target) {
        return target->mComProp->Get(ObjPropID::BallID) > 0 || target->mComProp->Get(ObjPropID::BallControlID) > 0;
    });
    return keepsBall == *param.bTargetKeepBall;
}

// Returns true when there are no followers, and stops at the first one for whom the row makes no
// buff.
bool GiveToFollowers(const SScpBuff& scp, const Obj& caster, const SkillInput& input) {
    for (Obj* follower : LivingFollowers(caster))
        if (follower->mComBuff && !Give(*follower, &scp, caster, input.dir, input.pos)) return false;
    return true;
}

}  // namespace

bool SkillComParam_Buff::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "target", nTargetType);
    ReadKey(DicParam, "minTargetNum", nMinTargetCount);
    ReadKey(DicParam, "targetBuffFlag", nTargetBuffFlag);
    ReadKey(DicParam, "creatorKeepBallBuffID", nCreatorKeepBallBuffID);
    ReadKey(DicParam, "creatorHPPercentLess", nCreatorHPPercentLess);
    ReadKey(DicParam, "creatorHPPercentBuffID", nCreatorHPPercentBuffID);
    bool keepsBall = false;
    // Set only when the key is present, so that an explicit False, which demands that no target
    // has a ball, differs from no condition at all.
    if (ReadKey(DicParam, "targetKeepBall", keepsBall)) bTargetKeepBall = keepsBall;
    return ReadKey(DicParam, "buff", nBuffID);
}

SkillComResult SkillComBuff::Execute(ObjComSkill& com, const SkillInput& input) const {
    if (!ExpectParam<SkillComParam_Buff>(com)) return SkillComResult::OK;
    Obj& caster = *com.mOwner;
    for (const auto* block : com.mCast.mScp->GetAllParam<SkillComParam_Buff>()) {
        const SkillComParam_Buff& param = *block;
        // The signed size matches the signed setting. A minimum of 3 with 2 targets skips the
        // block, and 0 or less turns the test off.
        if (param.nMinTargetCount > 0 && std::ssize(com.mCast.mTargetList) < param.nMinTargetCount) continue;
        const uint32_t nBuffID = ChooseBuff(param, caster);
        const SScpBuff* scp = Buff::GetBuffInit(com.Match(), nBuffID);
        // A missing row fails the step before the receivers are looked at, so it shows up even
        // when nobody would have qualified.
        if (!scp) {
            TRACE::LogError("SkillComBuff::Execute GetBuffInit init = null, id={0}", nBuffID);
            return SkillComResult::Error;
        }
        if (param.nTargetType == param.Caster || param.nTargetType == param.Both) {
            // This continue leaves the whole block, so with Both the targets get nothing either.
            if (!IsFlagged(param, caster) || !IsBallAsked(param, com)) continue;
            if (!Give(caster, scp, caster, input.dir, input.pos)) return SkillComResult::Error;
        }
        if (param.nTargetType == param.Targets || param.nTargetType == param.Both) {
            // Without targets, the skill's remaining blocks of buff settings are skipped too.
            if (com.mCast.mTargetList.empty()) return SkillComResult::OK;
            for (Obj* target : com.mCast.mTargetList) {
                // Here only the one target is passed over, and the others still get the buff.
                if (target->mComProp->IsDead() || !IsFlagged(param, *target)) continue;
                if (!Give(*target, scp, caster, input.dir, input.pos)) return SkillComResult::Error;
            }
        }
        if (param.nTargetType == param.Followers && !GiveToFollowers(*scp, caster, input)) return SkillComResult::Error;
    }
    return SkillComResult::OK;
}

// The alternatives of ChooseBuff depend on the caster's state, the flag test on the target's.
// Target count and ball conditions aren't tested, and the result of Give is dropped, so one bad
// row doesn't hold up the next block.
void SkillComBuff::AddBuff(Obj& target, ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos) {
    for (const auto* block : com.mCast.mScp->GetAllParam<SkillComParam_Buff>(nBuffType)) {
        const SkillComParam_Buff& param = *block;
        if (param.nTargetType != param.Caster && IsFlagged(param, target))
            Give(target, Buff::GetBuffInit(com.Match(), ChooseBuff(param, *com.mOwner)), *com.mOwner, dir, pos);
    }
}

// Blocks for Both are left to AddBuff, so calling the two methods doesn't handle a block twice.
// The buff is nBuffID whatever the caster's ball or hit points.
void SkillComBuff::AddBuffForMySelf(ObjComSkill& com, SkillComType nBuffType, KyVector2 dir, KyVector2 pos) {
    for (const auto* block : com.mCast.mScp->GetAllParam<SkillComParam_Buff>(nBuffType)) {
        const SkillComParam_Buff& param = *block;
        if (param.nTargetType == param.Caster)
            Give(*com.mOwner, Buff::GetBuffInit(com.Match(), param.nBuffID), *com.mOwner, dir, pos);
    }
}

void StrikeWithSkill(Obj& target, ObjComSkill& com, KyVector2 dir, KyVector2 pos) {
    // The damage comes first, so it is worked out before the target has the buffs of this strike.
    SkillComDamage::Damage(target, com, SkillComType::Damage);
    SkillComBuff::AddBuff(target, com, SkillComType::Buff, dir, pos);
}

}  // namespace VoWorld
