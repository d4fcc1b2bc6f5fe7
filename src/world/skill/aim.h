#pragma once

#include <cstdint>

#include "base/math/vector.h"
#include "world/types.h"

namespace VoWorld {

// Where a cast is to go, whoever chose it: the player, the computer or the skill itself.
struct SkillAim {
    KyVector2 dir;         // of length 1000; (0, 0) lets the skill aim by itself
    int32_t distance = 0;  // in logic units
    int32_t heldTime = 0;  // for how many milliseconds the player held the button
};

}  // namespace VoWorld
