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

// Lets the tables read the settings of all kinds.
void RegisterBulletKinds();

}  // namespace VoWorld
