#pragma once

#include "world/ai/leaves.h"

// Conditions on the goals, the pitch, the clock, the score and the unit's team, and the one that is met by chance.
// kinds.h says how to read them.

namespace VoWorld::Conditions {

// Goals and pitch

// The enemy's goal is closer than ShootDoorRange percent of the unit's passing range.
bool AIND_C_DoorInMyRange(AIExecutorBT& context, const BTNodeConditions& node);
// The same for the enemy who holds the ball. Never met while no enemy holds it.
bool AIND_C_DoorInEnemyRange(AIExecutorBT& context, const BTNodeConditions& node);
// An enemy stands on the straight way from the unit to the enemy's goal.
bool AIND_C_EnemyOnShootWay(AIExecutorBT& context, const BTNodeConditions& node);
// The z of the enemy's goalie is at least "value"; without "tomeet", at most.
bool AIND_C_CompareEnemyGoalieZ(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// The enemy's goalie walks toward +z.
bool AIND_C_GoalieMoveDir(AIExecutorBT& context, const BTNodeConditions& node);
// The unit is in its own penalty area.
bool AIND_C_InSelfPenalty(AIExecutorBT& context, const BTNodeConditions& node);
// A pick-up lies within "range", and no dead hero of the unit's side is nearer to it. The living don't count.
bool AIND_C_IsNearestSceneProp(AIExecutorBT& context, const BTNodeConditionsRange& node);
// The same with the dead of both sides.
bool AIND_C_IsNearestScenePropInBothTeams(AIExecutorBT& context, const BTNodeConditionsRange& node);

// Clock, score and team

// More than "value" has been played.
bool AIND_C_CombatTime(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// The time played, modulo "percent", is above "value". Despite its name "percent" is a time too, and with 0 or less the
// condition is never met.
bool AIND_C_CombatTime2(AIExecutorBT& context, const BTNodeConditionsCombatTime2& node);
// The score of the unit's side, the enemy's score, or the first less the second, is above "value".
bool AIND_C_CombatSelfScore(AIExecutorBT& context, const BTNodeConditionsCompare& node);
bool AIND_C_CombatEnemyScore(AIExecutorBT& context, const BTNodeConditionsCompare& node);
bool AIND_C_CombatScoreSub(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// A person plays one of his team-mates. A hero whom his player has left to the computer doesn't count.
bool AIND_C_RealPlayerInMyTeam(AIExecutorBT& context, const BTNodeConditions& node);
// At least "value" team-mates are alive; without "tomeet", at most.
bool AIND_C_CompareSurviveInMyTeam(AIExecutorBT& context, const BTNodeConditionsCompare& node);
// A number from 0 to 1000, drawn from the match's generator, is above "probability". So it is without "tomeet" that
// "probability" is about the chance in a thousand.
bool AIND_C_Probability(AIExecutorBT& context, const BTNodeConditionsProbability& node);

}  // namespace VoWorld::Conditions
