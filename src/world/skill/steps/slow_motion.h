#pragma once

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_BulletTime : SkillParamOf<SkillComType::BulletTime> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nWaitTime = 0;
    uint32_t nStartSpeed = 0;
    uint32_t nMinTimeScale = 0;
    uint32_t nDuration = 0;
};

// Slows the whole match down to "timeScale" percent. That begins after "waitTime" milliseconds, comes on by
// "startSpeed" percent points a second, and lasts for "duration" milliseconds. Nothing happens if the last slow motion
// began less than the client setting nBulletTimeCD ago.
class SkillComBulletTime final : public SkillComWith<SkillComParam_BulletTime> {
public:
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
};

}  // namespace VoWorld
