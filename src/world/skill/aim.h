#pragma once

#include <cstdint>

#include "base/math/state_digest.h"
#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

// Where a cast is to go, whoever chose it: the player, the computer or the skill itself. Without a direction most
// skills go straight ahead.
struct SkillAim {
    void AddTo(StateDigest& state) const { ADD_FIELDS(state, dir, distance, heldTime); }

    KyVector2 dir;         // about 1000 long, or (0, 0) if nobody aimed
    int32_t distance = 0;  // in logic units
    int32_t heldTime = 0;  // for how many milliseconds the player held the button
};

}  // namespace VoWorld
