#pragma once

#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/ai/leaves.h"

// The actions that cast a skill or show an emote. Unlike a player's input they check nothing: the tree must ask whether
// the skill is ready (C_SkillPreCheck) and whether another is being cast (C_CanSkill). "skillType" is 0 for the hero's
// attack, 1 for his own skill, 2 for his ultimate and 3 for his pass or shot. "The target" is the hero whom the leaf
// names (leaves.h).

namespace VoWorld {

// Begins a cast that is aimed `distance` along dir. Returns false if the skill can't start.
bool CastForTree(const Obj& hero, SkillType type, KyVector2 dir, int32_t distance);
// The same, with the aim that the skill chooses by itself, times nDirSign.
bool CastWithOwnAim(const Obj& hero, SkillType type, int32_t nDirSign);

void AIND_A_Skill(AIExecutorBT& context, const BTNodeActionSkill& node);  // the skill aims by itself
void AIND_A_SkillToTarget(AIExecutorBT& context, const BTNodeActionSkillWithTarget& node);
// Aims at where the target will be after "value" milliseconds. "range" has no effect.
void AIND_A_SkillToTargetGuess(AIExecutorBT& context, const BTNodeActionSkillToTargetGuess& node);
// Aims at the nearest goal of his own side or, with "enemy", of the other.
void AIND_A_SkillToDoor(AIExecutorBT& context, const BTNodeActionSkillToDoor& node);
// Lets go of the skill's button. That counts as the player's input, so a hero who was taken over is handed back.
void AIND_A_StopSkill(AIExecutorBT& context, const BTNodeActionSkill& node);

// Shows the emoji "face", a row of the table EmojiIcon.
void AIND_A_SendFace(AIExecutorBT& context, const BTNodeActionSendFace& node);

}  // namespace VoWorld
