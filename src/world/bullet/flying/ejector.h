#pragma once

#include <cstdint>
#include <memory>

#include "scheme/play/skill_blocks.h"
#include "world/bullet/flying/tracking.h"

namespace VoWorld {

// An ejector flies to the aimed point and leaves an aura there.
struct SObjComBulletEjectorInit : SObjComBulletTrackInit {
    std::shared_ptr<const SkillComParam> bulletParam;
    SkillComType bulletType = SkillComType::Base;
    uint32_t nBulletResID = 0;
};

}  // namespace VoWorld
