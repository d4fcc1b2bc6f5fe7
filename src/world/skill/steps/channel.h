#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/types.h"

namespace VoWorld {

// The settings of a channel: the nChannelTime milliseconds for which a cast is held before it goes on.
struct SkillComParam_Channel : SkillParamOf<SkillComType::Channel> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nChannelTime = 0;
    bool bUnbreak = false;
    bool bStopView = false;
};

}  // namespace VoWorld
