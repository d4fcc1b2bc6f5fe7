#pragma once

#include "world/ai/leaves.h"

// Conditions on the unit that runs the tree, and on who and what is around it. kinds.h says how to read them.

namespace VoWorld::Conditions {

// Its own state

// It has more than "percent" percent of its HP.
bool AIND_C_HPPercent(AIExecutorBT& context, const BTNodeConditionsPercent& node);
bool AIND_C_CanMove(AIExecutorBT& context, const BTNodeConditions& node);
// Skills aren't forbidden, and it isn't casting one.
bool AIND_C_CanSkill(AIExecutorBT& context, const BTNodeConditions& node);
// The skill "skillType" is allowed and ready, and the unit has the ball or the energy that it needs. Ignores "tomeet".
bool AIND_C_SkillPreCheck(AIExecutorBT& context, const BTNodeConditionsSkill& node);
// The tree last started the skill "skillType" more than "interval" ago. Ignores "tomeet".
bool AIND_C_SkillInterval(AIExecutorBT& context, const BTNodeConditionsSkillInterval& node);
// Its StealthTime is above "time".
bool AIND_C_SelfStealthTime(AIExecutorBT& context, const BTNodeConditionsStealthTime& node);
// Each of these asks for one action or flag. "Dizzy" is the flag Static.
bool AIND_C_IsMoving(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_IsSkillRunning(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_InEnemyPenalty(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_IsWeak(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_IsDeath(AIExecutorBT& context, const BTNodeConditions& node);
bool AIND_C_SelfIsDizzy(AIExecutorBT& context, const BTNodeConditions& node);

// Around it

// An enemy is within "range".
bool AIND_C_EnemyInRange(AIExecutorBT& context, const BTNodeConditionsRange& node);
// An enemy, or a team-mate, is within the "aiRange" of the skill "skillType".
bool AIND_C_EnemyInMySkillRange(AIExecutorBT& context, const BTNodeConditionsSkill& node);
bool AIND_C_FriendInMySkillRange(AIExecutorBT& context, const BTNodeConditionsSkill& node);
// The nearest enemy's attack reaches the unit. The other enemies don't count.
bool AIND_C_InEnemyAttackRange(AIExecutorBT& context, const BTNodeConditions& node);
// There is no bullet of those that the node names (leaves.h).
bool AIND_C_BulletDisWithMe(AIExecutorBT& context, const BTNodeConditionsBulletCheck& node);
// The nearest such bullet points more than "value" degrees away from the unit.
bool AIND_C_BulletDirWithMe(AIExecutorBT& context, const BTNodeConditionsBulletCheck& node);
// With "tomeet" nobody of either side has a larger z than the unit; without it nobody has a smaller one.
bool AIND_C_SelfHighestZ(AIExecutorBT& context, const BTNodeConditions& node);
// With "tomeet" no team-mate, dead or alive, has a smaller z than the unit; without it none has a larger one.
bool AIND_C_SelfLowestZInMyTeam(AIExecutorBT& context, const BTNodeConditions& node);

}  // namespace VoWorld::Conditions
