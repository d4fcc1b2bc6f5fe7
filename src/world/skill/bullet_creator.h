#pragma once

#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Bullet;

// Fires the bullets of one kind. Like the steps of skills it keeps nothing.
class BulletCreator {
public:
    virtual SkillComResult CreateBullet(const SkillComParam_Bullet& param, ObjComSkill& com,
                                        const SkillInput& input) const = 0;

protected:
    ~BulletCreator() = default;
};

}  // namespace VoWorld
