#include "world/ai/actions/kinds.h"

#include <type_traits>

#include "world/ai/actions/casting.h"
#include "world/ai/actions/moving.h"
#include "world/ai/actions/passing.h"
#include "world/ai/leaves.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

template <auto action>
class ActionLeaf;

// The leaf that gives `action`. Its class is the one that `action` takes. It succeeds whenever its conditions hold,
// whatever comes of the action. While its flag is the one that was given last, it waits nDuration before it gives it
// again. An action that returns a place sends the hero there.
template <class Node, class Result, Result (*action)(AIExecutorBT&, const Node&)>
class ActionLeaf<action> final : public Node {
    BTResult Update(AIExecutorBT& context, uint32_t nDeltaTime) const override {
        if (!this->CheckConditions(context, nDeltaTime)) return BTResult::Failure;
        if (context.mCurAIFlagID == this->mFlagID && context.mAIActionCD < this->nDuration) return BTResult::Success;
        context.mCurAIFlagID = this->mFlagID;
        context.mAIActionCD = 0;
        if constexpr (std::is_same_v<Result, KyVector2>)
            AIND_A_MoveAction(*context.mOwner, action(context, *this), this->nDirSign_1000());
        else
            action(context, *this);
        return BTResult::Success;
    }
};

template <auto action>
constexpr BTLeafKind<BTActionFlagID> Kind(BTActionFlagID flag) {
    return {flag, []() -> std::unique_ptr<BTNode> { return std::make_unique<ActionLeaf<action>>(); }};
}

// For the flags that trees may name, but that have no effect.
template <class Node>
void DoNothing(AIExecutorBT& /*context*/, const Node& /*node*/) {}

using enum BTActionFlagID;

// Every action, by number.
constexpr BTLeafKind<BTActionFlagID> actions[] = {
    Kind<AIND_A_MoveToNearestTeammate>(A_MoveToNearestTeammate),
    Kind<AIND_A_PassForward>(A_PassForward),
    Kind<AIND_A_PassToTargetWithRebound>(A_PassToTargetWithRebound),
    Kind<AIND_A_EscapeBullet>(A_EscapeBullet),
    Kind<AIND_A_Idle>(A_Idle),
    Kind<AIND_A_MoveToTargetDefense>(A_MoveToTargetDefense),
    Kind<AIND_A_MoveToTargetOffset>(A_MoveToTargetOffset),
    Kind<AIND_A_MoveBehindBall>(A_MoveBehindBall),
    Kind<AIND_A_PassBallForwardOfTarget>(A_PassBallForwardOfTarget),
    Kind<AIND_A_MoveToTargetEscape>(A_MoveToTargetEscape),
    Kind<AIND_A_AttackMove>(A_AttackMove),
    Kind<AIND_A_DefenseMove>(A_DefenseMove),
    Kind<AIND_A_StopSkill>(A_StopSkill),
    Kind<AIND_A_Skill>(A_Skill),
    Kind<AIND_A_SkillToTargetGuess>(A_SkillToTargetGuess),
    Kind<AIND_A_SkillToDoor>(A_SkillToDoor),
    Kind<AIND_A_PassBallForwardByPercent>(A_PassBallForwardByPercent),
    Kind<AIND_A_PassBallToFreeTarget>(A_PassBallToFreeTarget),
    Kind<AIND_A_PassBallToFrontTarget>(A_PassBallToFrontTarget),
    Kind<AIND_A_MoveToFakeBall>(A_MoveToFakeBall),
    Kind<AIND_A_MoveToBall>(A_MoveToBall),
    Kind<AIND_A_MoveToEnemyDoor>(A_MoveToEnemyDoor),
    Kind<AIND_A_ShootDoor>(A_ShootDoor),
    Kind<AIND_A_PassBall>(A_PassBall),
    Kind<AIND_A_MoveToNearestEnemy>(A_MoveToNearestEnemy),
    Kind<AIND_A_MoveToSelfDoor>(A_MoveToSelfDoor),
    Kind<DoNothing<BTNodeAction>>(A_MoveToCreator),
    Kind<DoNothing<BTNodeAction>>(A_MoveToBallInRangeCreator),
    Kind<DoNothing<BTNodeAction>>(A_PassBallToCreator),
    Kind<DoNothing<BTNodeActionSkill>>(A_MoveToCreatorTarget),
    Kind<AIND_A_MoveToTarget>(A_MoveToTarget),
    Kind<AIND_A_PassBallToTarget>(A_PassBallToTarget),
    Kind<AIND_A_SkillToTarget>(A_SkillToTarget),
    Kind<AIND_A_SendFace>(A_SendFace),
    Kind<AIND_A_RandomMoveToDoor>(A_RandomMoveToDoor),
    Kind<AIND_A_MoveToNearestSceneProp>(A_MoveToNearestSceneProp),
};

}  // namespace

std::unique_ptr<BTNode> NewActionNode(BTActionFlagID nFlagID) {
    const auto* kind = FindKind<actions>(nFlagID);
    return kind ? kind->create() : nullptr;
}

}  // namespace VoWorld
