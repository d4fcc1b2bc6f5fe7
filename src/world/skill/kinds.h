#pragma once

#include "scheme/play/skill_blocks.h"
#include "world/types.h"

namespace VoWorld {

class BulletCreator;
class SkillCom;

// A building block of skills: a step, a bullet that a step fires, or settings that others read.
struct SkillKind {
    SkillComType type;
    const SkillCom* com;           // null: no step
    const BulletCreator* creator;  // null: no bullet
    void (*registerParam)(SkillComType type);
};

// Null for a number that is no kind.
const SkillKind* FindSkillKind(SkillComType type);

// Lets the tables read the settings of all kinds.
void RegisterSkillKinds();

}  // namespace VoWorld
