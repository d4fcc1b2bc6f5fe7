/*
 * Turns the number of a condition into a leaf that a behaviour tree can run. A table fixed at
 * compile time pairs flags with small creator functions; NewConditionNode looks the flag up there
 * and runs the creator it finds. The leaf derives from the node class that its check takes as
 * second parameter, so the attributes the check reads are the leaf's own. When the tree updates
 * the leaf, it hands itself to the check and turns the answer into Success or Failure. A new
 * condition therefore needs a check with a fitting signature and an entry in the table, but no
 * class of its own.
 */
#include "world/ai/conditions/kinds.h"

#include "world/ai/conditions/ball_conditions.h"
#include "world/ai/conditions/match_conditions.h"
#include "world/ai/conditions/target_conditions.h"
#include "world/ai/conditions/unit_conditions.h"
#include "world/ai/leaves.h"
#include "world/kind_list.h"

namespace VoWorld {

namespace {

// Only declared, never defined: the specialization below does the work. A function whose signature
// doesn't fit that one, say with a result other than bool or a node that isn't const, then stops
// the build instead of giving a leaf that does something else.
template <auto check>
class ConditionLeaf;

// The leaf that asks `check`. Its class is the one that `check` takes.
template <class Node, class Context, bool (*check)(Context&, const Node&)>
class ConditionLeaf<check> final : public Node {
    // A condition is settled within the call, so the leaf returns just these two results and has
    // no use for the elapsed time. It adds no fields to Node and the method is const, so nothing
    // is remembered in the leaf from one update to the next.
    BTResult Update(AIExecutorBT& context, uint32_t /*nDeltaTime*/) const override {
        return check(context, *this) ? BTResult::Success : BTResult::Failure;
    }
};

// Pairs a flag with the creator of its leaf. The check is a template argument and not a captured
// value, so the lambda captures nothing and the table can be constexpr. Nothing here compares the
// names of the two: the entry alone decides which check a flag runs.
template <auto check>
constexpr BTLeafKind<BTConditionFlagID> Kind(BTConditionFlagID flag) {
    // The return type is spelt out because the lambda would otherwise return a pointer to its own
    // ConditionLeaf, a different type for each check. As it stands all creators share one
    // signature and the caller gets a BTNode that it owns.
    return {flag, []() -> std::unique_ptr<BTNode> { return std::make_unique<ConditionLeaf<check>>(); }};
}

// For the flags that trees may name, but that are never met, with or without bToMeet.
template <class Node>
bool NeverMet(AIExecutorBT& /*context*/, const Node& /*node*/) {
    // Returns the result directly and not through Meets, which would turn a false finding into a
    // met condition for a node without bToMeet. The node parameter goes unread but still matters,
    // since it chooses the class, and so the attributes, of the leaf.
    return false;
}

using namespace Conditions;
using enum BTConditionFlagID;

// Every condition, by number.
constexpr BTLeafKind<BTConditionFlagID> conditions[] = {
    Kind<AIND_C_HPPercent>(C_HPPercent),
    Kind<AIND_C_CanMove>(C_CanMove),
    Kind<AIND_C_EnemyInRange>(C_EnemyInRange),
    Kind<AIND_C_RealPlayerInMyTeam>(C_RealPlayerInMyTeam),
    Kind<AIND_C_CompareSurviveInMyTeam>(C_CompareSurviveInMyTeam),
    Kind<AIND_C_CompareBallMoveSpeed>(C_CompareBallMoveSpeed),
    Kind<AIND_C_BallInRange>(C_BallInRange),
    Kind<AIND_C_BallInPickupRange>(C_BallInPickupRange),
    Kind<AIND_C_DoorInEnemyRange>(C_DoorInEnemyRange),
    Kind<AIND_C_Probability>(C_Probability),
    Kind<AIND_C_CanSkill>(C_CanSkill),
    Kind<AIND_C_EnemyOnShootWay>(C_EnemyOnShootWay),
    Kind<AIND_C_SkillPreCheck>(C_SkillPreCheck),
    Kind<AIND_C_CompareEnemyGoalieZ>(C_CompareEnemyGoalieZ),
    Kind<AIND_C_CompareBallDisEnemyEndLine>(C_CompareBallDisEnemyEndLine),
    Kind<AIND_C_IsMoving>(C_IsMoving),
    Kind<AIND_C_IsSkillRunning>(C_IsSkillRunning),
    Kind<AIND_C_InEnemyPenalty>(C_InEnemyPenalty),
    Kind<AIND_C_InSelfPenalty>(C_InSelfPenalty),
    Kind<AIND_C_ExistEnemyFakeBall>(C_ExistEnemyFakeBall),
    Kind<AIND_C_CompareFakeBallDisWithMe>(C_CompareFakeBallDisWithMe),
    Kind<AIND_C_IsWeak>(C_IsWeak),
    Kind<AIND_C_SelfHoldBall>(C_SelfHoldBall),
    Kind<AIND_C_FriendHoldBall>(C_FriendHoldBall),
    Kind<AIND_C_EnemyHoldBall>(C_EnemyHoldBall),
    Kind<AIND_C_NoOneHoldBall>(C_NoOneHoldBall),
    Kind<AIND_C_BulletDisWithMe>(C_BulletDisWithMe),
    Kind<AIND_C_BulletDirWithMe>(C_BulletDirWithMe),
    Kind<AIND_C_CompareBallDirAngleToEnemyEndLine>(C_CompareBallDirAngleToEnemyEndLine),
    Kind<AIND_C_DoorInMyRange>(C_DoorInMyRange),
    Kind<AIND_C_EnemyInMySkillRange>(C_EnemyInMySkillRange),
    Kind<AIND_C_FriendInMySkillRange>(C_FriendInMySkillRange),
    Kind<AIND_C_IsDeath>(C_IsDeath),
    Kind<AIND_C_InEnemyAttackRange>(C_InEnemyAttackRange),
    Kind<AIND_C_IsNearestBall>(C_IsNearestBall),
    Kind<AIND_C_EnemyCountInRange>(C_EnemyCountInRange),
    Kind<AIND_C_InHolderShootRange>(C_InHolderShootRange),
    Kind<AIND_C_SkillInterval>(C_SkillInterval),
    Kind<NeverMet<BTNodeConditions>>(C_OutOfRangeCreator),
    Kind<NeverMet<BTNodeConditions>>(C_BehindCreator),
    Kind<NeverMet<BTNodeConditions>>(C_BallInRangeCreator),
    Kind<NeverMet<BTNodeConditions>>(C_InPickUpRangeCreator),
    Kind<NeverMet<BTNodeConditionsSkill>>(C_TargetInRangeCreator),
    Kind<NeverMet<BTNodeConditionsSkill>>(C_TargetInSkillRange),
    Kind<AIND_C_TargetIsLastHolder>(C_TargetIsLastHolder),
    Kind<AIND_C_TargetInRangeHaveEnemy>(C_TargetInRangeHaveEnemy),
    Kind<AIND_C_TargetInRangeHaveTeammate>(C_TargetInRangeHaveTeammate),
    Kind<AIND_C_TargetNearestWithMeInMyTeam>(C_TargetNearestWithMeInMyTeam),
    Kind<AIND_C_TargetHPPercent>(C_TargetHPPercent),
    Kind<AIND_C_TargetHoldBall>(C_TargetHoldBall),
    Kind<AIND_C_TargetOutOfMyRange>(C_TargetOutOfMyRange),
    Kind<AIND_C_TargetXDistance>(C_TargetXDistance),
    Kind<AIND_C_TargetSelfDoorAngle>(C_TargetSelfDoorAngle),
    Kind<AIND_C_TargetEnemyDoorAngle>(C_TargetEnemyDoorAngle),
    Kind<AIND_C_TargetHoldBallTime>(C_TargetHoldBallTime),
    Kind<NeverMet<BTNodeConditions>>(C_DogIsAttack),
    Kind<AIND_C_SelfIsDizzy>(C_SelfIsDizzy),
    Kind<AIND_C_SelfHighestZ>(C_SelfHighestZ),
    Kind<AIND_C_SelfStealthTime>(C_SelfStealthTime),
    Kind<AIND_C_SelfLowestZInMyTeam>(C_SelfLowestZInMyTeam),
    Kind<AIND_C_TargetZ>(C_TargetZ),
    Kind<AIND_C_TargetDisSelfEndLine>(C_TargetDisSelfEndLine),
    Kind<AIND_C_TargetIsAI>(C_TargetIsAI),
    Kind<AIND_C_TargetDisMyDoor>(C_TargetDisMyDoor),
    Kind<AIND_C_TargetIsWeak>(C_TargetIsWeak),
    Kind<AIND_C_TargetAndBallDisWithMe>(C_TargetAndBallDisWithMe),
    Kind<AIND_C_TargetDisEnemyEndLine>(C_TargetDisEnemyEndLine),
    Kind<AIND_C_TargetIsControlBall>(C_TargetIsControlBall),
    Kind<AIND_C_TargetNearestWithMe>(C_TargetNearestWithMe),
    Kind<AIND_C_TargetIsHoldFakeBall>(C_TargetIsHoldFakeBall),
    Kind<AIND_C_TargetLastShootTime>(C_TargetLastShootTime),
    Kind<AIND_C_TargetLastPassBallTime>(C_TargetLastPassBallTime),
    Kind<AIND_C_TargetBeBlind>(C_TargetBeBlind),
    Kind<AIND_C_TargetBeReverse>(C_TargetBeReverse),
    Kind<AIND_C_TargetIsSlip>(C_TargetIsSlip),
    Kind<AIND_C_TargetDirAngleWithMe>(C_TargetDirAngleWithMe),
    Kind<AIND_C_TargetDirToMeAngleZ>(C_TargetDirToMeAngleZ),
    Kind<AIND_C_TargetDirToMeAngleX>(C_TargetDirToMeAngleX),
    Kind<AIND_C_LastHolderIsEnemy>(C_LastHolderIsEnemy),
    Kind<AIND_C_CombatTime>(C_CombatTime),
    Kind<AIND_C_CombatTime2>(C_CombatTime2),
    Kind<AIND_C_CombatSelfScore>(C_CombatSelfScore),
    Kind<AIND_C_CombatEnemyScore>(C_CombatEnemyScore),
    Kind<AIND_C_CombatScoreSub>(C_CombatScoreSub),
    Kind<AIND_C_DisWithBall>(C_DisWithBall),
    Kind<AIND_C_GoalieMoveDir>(C_GoalieMoveDir),
    Kind<AIND_C_TargetIsStealth>(C_TargetIsStealth),
    Kind<AIND_C_TargetDisEnemyDoor>(C_TargetDisEnemyDoor),
    Kind<AIND_C_IsNearestSceneProp>(C_IsNearestSceneProp),
    Kind<AIND_C_IsNearestScenePropInBothTeams>(C_IsNearestScenePropInBothTeams),
};

}  // namespace

std::unique_ptr<BTNode> NewConditionNode(BTConditionFlagID nFlagID) {
    // A flag without an entry gives a null kind, which has to be tested before its creator is
    // called. That differs from a flag listed with NeverMet: there the caller gets a real leaf
    // that fails at each update, here an empty pointer. Each successful call makes a new leaf.
    const auto* kind = FindKind<conditions>(nFlagID);
    return kind ? kind->create() : nullptr;
}

}  // namespace VoWorld
