/*
 * Carries what the scene needs to show effects and lighting, as plain data with resources given by
 * number.
 */
#pragma once

#include <cstdint>

#include "base/events/event.h"
#include "base/game/camps.h"
#include "base/math/vector.h"

// The records of events about the scene's view.

namespace VoBase {

struct SSceneFXContext : EventRecord<SSceneFXContext> {
    uint32_t nFXID = 0;
    Vector3 pos{};
    Vector3 dir{};
};

struct SSceneLightingContext : EventRecord<SSceneLightingContext> {
    bool bEnable = false;
};

// mGoalTeam starts as Home, so a sender must set it for the away side.
struct SSceneViewBallShotFXContext : EventRecord<SSceneViewBallShotFXContext> {
    TeamType mGoalTeam = TeamType::Home;
    Vector3 position{};
    uint32_t nFXID = 0;
    uint32_t nAudioID = 0;
};

}  // namespace VoBase
