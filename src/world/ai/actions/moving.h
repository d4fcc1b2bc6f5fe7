#pragma once

#include "base/math/vector.h"
#include "world/ai/leaves.h"

// The actions that move a hero. Each names the place that he walks to, or (0, 0) if there is none, which leaves him
// walking as he was. He only takes the direction: he doesn't stop on arrival, and doesn't turn until an action is given
// again. "The target" is the hero whom the leaf names (leaves.h). Lengths are in logic units.

namespace VoWorld {

// Sends the hero on the way to that place. With an nDirSign_1000 of -1000 he flees it.
void AIND_A_MoveAction(const Obj& hero, KyVector2 place, int32_t nDirSign_1000);

void AIND_A_Idle(AIExecutorBT& context, const BTNodeAction& node);  // stops him

KyVector2 AIND_A_MoveToNearestTeammate(AIExecutorBT& context, const BTNodeAction& node);
KyVector2 AIND_A_MoveToNearestEnemy(AIExecutorBT& context, const BTNodeAction& node);
KyVector2 AIND_A_MoveToNearestSceneProp(AIExecutorBT& context, const BTNodeAction& node);

KyVector2 AIND_A_MoveToBall(AIExecutorBT& context, const BTNodeAction& node);
KyVector2 AIND_A_MoveToFakeBall(AIExecutorBT& context, const BTNodeAction& node);  // the oldest decoy
// As far behind the ball as it will still roll.
KyVector2 AIND_A_MoveBehindBall(AIExecutorBT& context, const BTNodeAction& node);

KyVector2 AIND_A_MoveToEnemyDoor(AIExecutorBT& context, const BTNodeAction& node);
KyVector2 AIND_A_MoveToSelfDoor(AIExecutorBT& context, const BTNodeAction& node);
// Beside the nearest goal of his own side or, with "enemy", of the other, by a z between "min" and "max" that is drawn
// anew each time.
KyVector2 AIND_A_RandomMoveToDoor(AIExecutorBT& context, const BTNodeActionRandomMoveToDoor& node);
// Spreads a team before the enemy's goal: its lowest and highest hero go below and above the goal, unless the target is
// in that third of the pitch. At a "percent" of 0 they go to the touch lines, at 100 to the goal itself.
KyVector2 AIND_A_AttackMove(AIExecutorBT& context, const BTNodeActionAttackMove& node);

KyVector2 AIND_A_MoveToTarget(AIExecutorBT& context, const BTNodeActionWithTarget& node);
// "offsetY" ahead of the target and "offsetX" to his right.
KyVector2 AIND_A_MoveToTargetOffset(AIExecutorBT& context, const BTNodeActionMoveOffset& node);
// These two go between the target and the own goal: "value" from him, or "percent" percent of the hero's present
// distance to him.
KyVector2 AIND_A_MoveToTargetDefense(AIExecutorBT& context, const BTNodeActionWithTargetCompare& node);
KyVector2 AIND_A_DefenseMove(AIExecutorBT& context, const BTNodeActionAttackMove& node);

// These two go away from the target, or from the nearest bullet that the leaf names (leaves.h). With "vertical" they go
// round it anticlockwise instead.
KyVector2 AIND_A_MoveToTargetEscape(AIExecutorBT& context, const BTNodeMoveToTargetEscape& node);
KyVector2 AIND_A_EscapeBullet(AIExecutorBT& context, const BTNodeActionEscapeBullet& node);

}  // namespace VoWorld
