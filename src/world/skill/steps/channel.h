#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Channel : SkillParamOf<SkillComType::Channel> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nChannelTime = 0;
    bool bUnbreak = false;
    bool bStopView = false;
};

// Holds the cast for "time" milliseconds (required) before it goes on. With "UnBreak" the caster gets the buff that
// keeps stuns off him, which ends when the cast stops at this step, and otherwise by its own time. With "StopView" the
// cast's view is ended with the cast, and a later loop step ends at once. An ultimate that is stopped before its
// channel is over gives its energy back.
class SkillComChannel final : public SkillComWith<SkillComParam_Channel> {
public:
    void Start(ObjComSkill& com, SkillInput& input) const override;
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
    void OnInterrupt(ObjComSkill& com) const override;
    void OnStop(ObjComSkill& com) const override;
};

}  // namespace VoWorld
