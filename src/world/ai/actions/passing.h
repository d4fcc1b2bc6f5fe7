#pragma once

#include "world/ai/leaves.h"

// The actions that play the ball. Each only aims the skill Shoot, which decides by itself whether that is a pass or a
// shot at goal. The tree must ask first whether the hero has the ball and may cast (casting.h). "The target" is the
// hero whom the leaf names (leaves.h), and "forward" is along x, toward the enemy's end line.

namespace VoWorld {

// Aims beside the middle of the enemy's goal, by a z between "min" and "max" that is drawn anew each time.
void AIND_A_ShootDoor(AIExecutorBT& context, const BTNodeActionShoot& node);

void AIND_A_PassBall(AIExecutorBT& context, const BTNodeAction& node);     // the skill aims by itself
void AIND_A_PassForward(AIExecutorBT& context, const BTNodeAction& node);  // forward, as far as it goes

void AIND_A_PassBallToTarget(AIExecutorBT& context, const BTNodeActionWithTarget& node);
// Only if the target is at least "range" away, and has no enemy within "value".
void AIND_A_PassBallToFreeTarget(AIExecutorBT& context, const BTNodeActionPassBallToFreeTarget& node);
// Only if the target is at most "range" away, and at least "value" farther forward.
void AIND_A_PassBallToFrontTarget(AIExecutorBT& context, const BTNodeActionPassBallToFrontTarget& node);
// Aims forward of the target by "percent" percent of the distance to him, and only if that is at least "range".
void AIND_A_PassBallForwardByPercent(AIExecutorBT& context, const BTNodeActionPassBallForwardByPercent& node);
// Aims "value" forward of the target.
void AIND_A_PassBallForwardOfTarget(AIExecutorBT& context, const BTNodeActionWithTargetCompare& node);
// Plays off the nearer touch line, as hard as it goes.
void AIND_A_PassToTargetWithRebound(AIExecutorBT& context, const BTNodeActionWithTarget& node);

}  // namespace VoWorld
