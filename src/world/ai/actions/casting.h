#pragma once

#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/ai/leaves.h"

// The actions that cast a skill or show an emote. Unlike a player's input they check nothing: the tree must ask whether
// the skill is ready (C_SkillPreCheck) and whether another is being cast (C_CanSkill).

namespace VoWorld {

// Begins a cast that is aimed `distance` along dir. Returns false if the skill can't start.
bool CastForTree(const Obj& hero, SkillType type, KyVector2 dir, int32_t distance);
// The same, with the aim that the skill chooses by itself, times nDirSign.
bool CastWithOwnAim(const Obj& hero, SkillType type, int32_t nDirSign);

void AIND_A_Skill(AIExecutorBT& context, const BTNodeActionSkill& node);  // the skill aims by itself
void AIND_A_SkillToTarget(AIExecutorBT& context, const BTNodeActionSkillWithTarget& node);
// Aims at where the target will be after nValue milliseconds.
void AIND_A_SkillToTargetGuess(AIExecutorBT& context, const BTNodeActionSkillToTargetGuess& node);
void AIND_A_SkillToDoor(AIExecutorBT& context, const BTNodeActionSkillToDoor& node);
// Lets go of the skill's button. That counts as the player's input, so a hero who was taken over is handed back.
void AIND_A_StopSkill(AIExecutorBT& context, const BTNodeActionSkill& node);

void AIND_A_SendFace(AIExecutorBT& context, const BTNodeActionSendFace& node);

}  // namespace VoWorld
