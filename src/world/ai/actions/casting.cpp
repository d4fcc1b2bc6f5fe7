/*
 * Carries out the behaviour tree's actions that cast or stop a skill or send a face. The casting
 * handlers work out a direction and a distance from the skill's own aim, a target or a goal, and
 * CastForTree hands them to the hero's action manager as a skill action. If it is accepted, the
 * handler sets that skill's entry in mSkillUseTime to 0; a refused cast leaves the entry alone.
 */
#include "world/ai/actions/casting.h"

#include "world/control/ai_component.h"
#include "world/control/skill_action.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

template <class Node>
void CastAtPlace(AIExecutorBT& context, const Node& node, KyVector2 place) {
    const Obj& hero = *context.mOwner;
    const KyVector2 from = hero.mComBase->mPosition;
    if (CastForTree(hero, node.nSkillType, G::GetDir(from, place) * node.nDirSign_1000(), G::Distance(from, place)))
        context.mSkillUseTime[node.nSkillType] = 0;
}

}  // namespace

bool CastForTree(const Obj& hero, SkillType type, KyVector2 dir, int32_t distance) {
    AIActionManager& actions = hero.mComAI->mActionManager;
    auto skill = actions.NewAction<AIActionSkill>();
    // If SetData refuses, the action isn't added and the caller learns of it through false.
    if (!skill->SetData(true, type, {dir, distance}, true)) return false;
    actions.AddAction(std::move(skill));
    return true;
}

bool CastWithOwnAim(const Obj& hero, SkillType type, int32_t nDirSign) {
    const SkillAim aim = hero.mComSkill->GetSkillUIDir(type, true);
    return CastForTree(hero, type, aim.dir * (nDirSign * G::UNIT), aim.distance * nDirSign);
}

void AIND_A_Skill(AIExecutorBT& context, const BTNodeActionSkill& node) {
    const Obj& hero = *context.mOwner;
    const SkillType type = node.nSkillType;
    const auto& range = hero.mComProp->mSkillRangeInfo[type];
    // This relies on the order of SkillRangeType: only kinds after Circle are aimed. The others,
    // and skills without a range record, are cast with a zero direction and distance.
    const bool isAimed = range && range->nRangeType > SkillRangeType::Circle;
    if (isAimed ? CastWithOwnAim(hero, type, node.nDirSign()) : CastForTree(hero, type, KyVector2::zero, 0))
        context.mSkillUseTime[type] = 0;
}

void AIND_A_SkillToTarget(AIExecutorBT& context, const BTNodeActionSkillWithTarget& node) {
    if (const Obj* target = BTNodeActionGetTarget::GetTarget(context, node))
        CastAtPlace(context, node, target->mComBase->mPosition);
}

void AIND_A_SkillToTargetGuess(AIExecutorBT& context, const BTNodeActionSkillToTargetGuess& node) {
    const Obj* target = BTNodeActionGetTarget::GetTarget(context, node);
    if (!target) return;
    // A target that stands still counts with speed 0, so the guess is its present position.
    const int32_t speed = target->mComAI->mIsMoving() ? target->mComProp->Get(ObjPropID::MoveSpeed) : 0;
    const ObjComBase& base = *target->mComBase;
    // The lead is nValue * speed / G::UNIT: with nValue at half of G::UNIT and a speed of 3000,
    // mDirection is multiplied by 1500. The product is formed in 64 bits so that it can't overflow
    // before the division.
    CastAtPlace(context, node, base.mPosition + base.mDirection * Low32(int64_t{node.nValue} * speed / G::UNIT));
}

void AIND_A_SkillToDoor(AIExecutorBT& context, const BTNodeActionSkillToDoor& node) {
    const Obj& hero = *context.mOwner;
    const CollisionGoal* goal = hero.Pitch().GetGoal(hero.mComCamp->mCamp, hero.mComBase->mPosition, node.bFindEnemy);
    if (goal) CastAtPlace(context, node, goal->mPosition);
}

void AIND_A_StopSkill(AIExecutorBT& context, const BTNodeActionSkill& node) {
    ObjComAI& ai = *context.mOwner->mComAI;
    // UseSkill is called only while the manager has a Skill action, so stopping an idle hero does
    // nothing.
    if (ai.mActionManager.HasAction(AIActionID::Skill)) ai.UseSkill(node.nSkillType, {}, false);
}

void AIND_A_SendFace(AIExecutorBT& context, const BTNodeActionSendFace& node) {
    context.mOwner->Match().BroadcastFace(context.mOwner->mID, static_cast<uint32_t>(node.nFaceID));
}

}  // namespace VoWorld
