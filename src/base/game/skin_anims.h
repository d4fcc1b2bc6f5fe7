#pragma once

#include <cstdint>

namespace VoBase {

// The occasions for which a skin has an animation of its own.
struct ESkinAnimTypes {
    enum Value : int32_t {
        Idle = 0,
        Goal = 1,
        Defeat = 2,
        Win = 3,
        OverWin = 4,
        OverFail = 5,
        Show = 6,
        Ready = 7,
        MVP = 8,
        Max,
    };
};
using ESkinAnimType = ESkinAnimTypes::Value;

}  // namespace VoBase
