#pragma once

#include "scheme/play/skill_blocks.h"
#include "world/skill/service.h"

namespace VoWorld {

struct BulletCreator;

// A kind of bullet that skills can fire.
struct BulletKind {
    SkillComType type;
    SkillComResult (*fire)(const BulletCreator& creator);
    void (*registerParam)();
};

// Null for a number that is no bullet.
const BulletKind* FindBulletKind(SkillComType type);

// Registers each kind's settings record, so that the tables can read them.
void RegisterBulletKinds();

}  // namespace VoWorld
