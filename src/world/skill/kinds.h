#pragma once

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

class SkillCom;

template <class Param>
void RegisterSkillParam() {
    SkillComParam::Family().Register<Param>(Param::Type);
}

// A building block of skills: a step, or settings that others read.
struct SkillKind {
    SkillComType type;
    const SkillCom* com;  // null for settings that are not a step
    void (*registerParam)();
};

// Null for a number that is no kind, and for the bullets, which FindBulletKind finds.
const SkillKind* FindSkillKind(SkillComType type);

// Registers each kind's settings record, so that the tables can read them.
void RegisterSkillKinds();

}  // namespace VoWorld
