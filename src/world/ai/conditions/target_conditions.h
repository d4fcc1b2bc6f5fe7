#pragma once

#include "world/ai/leaves.h"

// Conditions on the hero that the node names (GetTargetObj in leaves.h); kinds.h says how to read them. A target who is
// dead or weak counts as missing.

namespace VoWorld::Conditions {

// His state

// He has more than "value" percent of his HP.
bool AIND_C_TargetHPPercent(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// The computer plays him, also if only because his player has left him to it.
bool AIND_C_TargetIsAI(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He is dead or weak, which no target is: only a node without "tomeet" is ever met.
bool AIND_C_TargetIsWeak(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// His cast is at a dash. Never met while he isn't casting.
bool AIND_C_TargetIsSlip(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He is hidden. A missing target counts as not hidden.
bool AIND_C_TargetIsStealth(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He has the flag BeBlind, or the flag ReverseAction.
bool AIND_C_TargetBeBlind(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
bool AIND_C_TargetBeReverse(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);

// He and the ball

// He holds a real ball.
bool AIND_C_TargetHoldBall(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He holds a decoy. A missing target counts as holding none.
bool AIND_C_TargetIsHoldFakeBall(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He steers a ball from a distance.
bool AIND_C_TargetIsControlBall(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He was the last to hold the ball nearest to (0, 0).
bool AIND_C_TargetIsLastHolder(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He has held the ball for "value" or longer.
bool AIND_C_TargetHoldBallTime(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// His last shot at goal, or his last pass, was more than "value" ago.
bool AIND_C_TargetLastShootTime(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
bool AIND_C_TargetLastPassBallTime(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He is farther from the unit than the ball is.
bool AIND_C_TargetAndBallDisWithMe(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);

// He and the unit

// He is farther than "value" from the unit.
bool AIND_C_TargetOutOfMyRange(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// Of all within "value" of the unit, he is the nearest. Never met if nobody is within it.
bool AIND_C_TargetNearestWithMe(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// Of those of the unit's side within "value" of him, the unit is the nearest. Never met if none of them is within it.
bool AIND_C_TargetNearestWithMeInMyTeam(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He faces more than "value" degrees away from the unit.
bool AIND_C_TargetDirAngleWithMe(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// The way from the unit to him is more than "value" degrees off +z, or off +x.
bool AIND_C_TargetDirToMeAngleZ(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
bool AIND_C_TargetDirToMeAngleX(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);

// Those around him

// One of his enemies, or of his team-mates, is within "value" of him.
bool AIND_C_TargetInRangeHaveEnemy(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
bool AIND_C_TargetInRangeHaveTeammate(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// More than "value" of his enemies are within "range" of him.
bool AIND_C_EnemyCountInRange(AIExecutorBT& context, const BTNodeConditionsEnemyCountInRange& node);
// With "tomeet" nobody within "value" of him is farther than he from the end line that the unit attacks; without it
// nobody is nearer.
bool AIND_C_TargetDisEnemyEndLine(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);

// His place on the pitch. "My" and "Self" mean the unit's side.

// His z is above "value".
bool AIND_C_TargetZ(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He is farther than "value" from the end line that the unit defends.
bool AIND_C_TargetDisSelfEndLine(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// He is farther than "value" from that goal.
bool AIND_C_TargetDisMyDoor(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
bool AIND_C_TargetDisEnemyDoor(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// Along x he is more than "value" nearer to the enemy's goal than the unit is.
bool AIND_C_TargetXDistance(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
// Seen from the unit, he and that goal are more than "value" degrees apart.
bool AIND_C_TargetSelfDoorAngle(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);
bool AIND_C_TargetEnemyDoorAngle(AIExecutorBT& context, const BTNodeConditionsTargetCheck& node);

}  // namespace VoWorld::Conditions
