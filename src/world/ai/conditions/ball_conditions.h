#pragma once

#include "world/ai/leaves.h"

// Conditions on the ball and on decoys; kinds.h says how to read them. Of several balls they mean the one nearest to
// the unit, unless they say otherwise. A ball that is in a goal counts as missing.

namespace VoWorld::Conditions {

// Who has it

bool AIND_C_SelfHoldBall(AIExecutorBT& context, const BTNodeConditions& node);
// These three ignore "tomeet". The unit is not its own friend.
bool AIND_C_FriendHoldBall(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_EnemyHoldBall(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_NoOneHoldBall(AIExecutorBT& context, const BTNodeConditions& node);
// Never met once the ball has forgotten its last holder.
bool AIND_C_LastHolderIsEnemy(AIExecutorBT& context, const BTNodeConditions& node);
// The unit is closer to the holder, of whichever side, than the holder's passes reach.
bool AIND_C_InHolderShootRange(AIExecutorBT& context, const BTNodeConditions& node);

// Where it is, and where it goes

// Its centre is within "range" of that of the unit.
bool AIND_C_BallInRange(AIExecutorBT& context, const BTNodeConditionsRange& node);
// Its centre is farther than "value" from that of the unit.
bool AIND_C_DisWithBall(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// It is within the unit's PickupRange.
bool AIND_C_BallInPickupRange(AIExecutorBT& context, const BTNodeConditions& node);
// The team-mate nearest to the unit is not nearer to the ball than the unit is. The other team-mates don't count.
bool AIND_C_IsNearestBall(AIExecutorBT& context, const BTNodeConditions& node);
// It points more than "value" degrees away from the straight way to the enemy's end line.
bool AIND_C_CompareBallDirAngleToEnemyEndLine(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// The ball nearest to (0, 0) is farther than "value" from the enemy's end line.
bool AIND_C_CompareBallDisEnemyEndLine(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// The speed of the ball nearest to (0, 0) is at least "value"; without "tomeet", at most.
bool AIND_C_CompareBallMoveSpeed(AIExecutorBT& context, const BTNodeConditionsCompare& node);

// Decoys

// One of the decoys is the enemy's. Never met while there is no decoy at all.
bool AIND_C_ExistEnemyFakeBall(AIExecutorBT& context, const BTNodeConditions& node);
// The oldest decoy is farther than "value" from the unit.
bool AIND_C_CompareFakeBallDisWithMe(AIExecutorBT& context, const BTNodeConditionsCompare& node);

}  // namespace VoWorld::Conditions
