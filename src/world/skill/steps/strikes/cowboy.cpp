/*
 * Finds the targets around the caster and strikes them in one pass: all of them with the plain
 * buffs and damage, and those beyond the inner circle once more with the ring's. The circle, the
 * kind of targets and their number come from the skill's Range block, the strikes from this step's
 * own settings.
 */
#include "world/skill/steps/strikes/cowboy.h"

#include "base/log.h"
#include "base/math/geometry.h"
#include "world/buff/buff_holder.h"
#include "world/hero/damage.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

namespace {

// A damage of 0 or less ends here, so the caster's bonus can't turn it into a hit. The buffs are
// given all the same.
void Lash(Obj& target, const std::vector<uint32_t>& nBuffIDs, int32_t nDamage, const Obj& caster) {
    GiveBuffs(target, nBuffIDs, caster.mID);
    if (nDamage <= 0) return;
    BuffSkillDamage::Hit(target, {.nCreatorID = caster.mID,
                                  .nDamageType = SkillDamageType::Skill,
                                  .nDamage = caster.mComProp->GetRealDamage(nDamage)});
}

}  // namespace

bool SkillComParam_Cowboy::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "buffIDs", nBuffIDs);
    ReadKey(DicParam, "ringBuffIDs", nRingBuffIDs);
    ReadKey(DicParam, "damage", nDamage);
    ReadKey(DicParam, "ringDamage", nRingDamage);
    return true;
}

SkillComResult SkillComCowboy::Execute(ObjComSkill& com, const SkillInput& /*input*/) const {
    const auto* range = com.mCast.mScp->GetParam<SkillComParam_Range>();
    if (!range || range->nRangeType != SkillRangeType::Ring) {
        TRACE::LogError("SkillComCowboy::Execute 技能组件配置错误， 请配置范围组件，并且范围组件的类型为环形搜索");
        // The result is OK even so: a wrong Range block costs the cast this step's effect, but is
        // not reported as an error to the caller.
        return SkillComResult::OK;
    }
    const Obj& caster = *com.mOwner;
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(com.mCurRangeInfo().nNormalRange),
                                                 range->nTargetType, range->nCount);
    scan.includeCreator = range->bIncludeCreator;
    scan.InitWithObj(caster);
    com.mCast.mTargetList.clear();
    com.Objects().Scan(scan, com.mCast.mTargetList);

    const auto& param = Param(com);
    for (Obj* target : com.mCast.mTargetList) {
        Lash(*target, param.nBuffIDs, param.nDamage, caster);
        // The limit itself still counts as inside: with "range2" at 300, a target at 300 is struck
        // once and one at 301 twice.
        if (G::Distance(scan.centerPos, target->mComBase->mPosition) > range->nCircle2Range)
            Lash(*target, param.nRingBuffIDs, param.nRingDamage, caster);
    }
    return SkillComResult::OK;
}

}  // namespace VoWorld
