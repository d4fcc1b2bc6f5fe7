#pragma once

#include <memory>

#include "scheme/play/skill_blocks.h"
#include "world/scene/skills/scene_skill.h"

namespace VoWorld {

bool IsSceneSkillStep(SkillComType type);  // whether the type is in the list

// Makes a step for the skill. Logs an error and returns null for a type that is not in the list.
std::unique_ptr<SceneSkillCom> NewSceneSkillCom(SkillComType type, SceneSkill& sceneSkill);

}  // namespace VoWorld
