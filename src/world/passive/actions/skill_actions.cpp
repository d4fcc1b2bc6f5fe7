/*
 * Shortens a skill's cooldown or makes the hero cast a skill, in both cases only on runs where the
 * conditions hold. A cast is not carried out here: it is handed as an action to the hero's AI
 * action manager, which also tells whether a skill action is already there.
 */
#include "world/passive/actions/skill_actions.h"

#include <utility>

#include "world/control/ai_component.h"
#include "world/control/skill_action.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

// SkillCoolDown

bool PassiveSkillParam_SkillCoolDown::Init(const Dictionary& DicParam) {
    return ReadKey(DicParam, "skillType", nSkillType, SkillType::Attack, SkillType::Passive) &&
           ReadKey(DicParam, "time", nTime);
}

void PassiveSkillAction_SkillCoolDown::OnExecute(uint32_t /*nDeltaTime*/, bool bStop) {
    if (!bStop) mOwner->mComSkill->ReduceCD(Param().nSkillType, Param().nTime);
}

// DoSkill

bool PassiveSkillParam_DoSkill::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "skillType", nSkillType, SkillType::Attack, SkillType::Passive);
    return true;
}

void PassiveSkillAction_DoSkill::OnExecute(uint32_t /*nDeltaTime*/, bool bStop) {
    AIActionManager& actions = mOwner->mComAI->mActionManager;
    if (bStop || actions.HasAction(AIActionID::Skill)) return;
    const SkillType type = Param().nSkillType;
    const auto& range = mOwner->mComProp->mSkillRangeInfo[type];
    // Relies on the order of SkillRangeType: values from Sector on are aimed. A skill without
    // range info gets a default aim.
    const bool isAimed = range && range->nRangeType >= SkillRangeType::Sector;
    const SkillAim aim = isAimed ? mOwner->mComSkill->GetSkillUIDir(type, true) : SkillAim{};
    auto cast = actions.NewAction<AIActionSkill>();
    // If SetData refuses, the new action is dropped.
    if (cast->SetData(true, type, aim, false)) actions.AddAction(std::move(cast));
}

}  // namespace VoWorld
