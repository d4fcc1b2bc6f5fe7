#pragma once

#include <cstdint>

namespace VoBase {

// Camps are bit masks, so one bitwise AND tells whether two objects are enemies.
struct ObjCamp {
    enum : uint32_t {
        Camp1 = 1,
        Camp2 = 2,
        Camp3 = 4,
        Camp4 = 8,
        CampNone = 0x7fffffff,  // shares a bit with every side
    };
};

// An enumeration that indexes arrays stands in a struct like this one, so that it converts to a number without a cast.
struct TeamTypes {
    enum Value : int32_t {
        None = -1,
        Home = 0,
        Away = 1,
        Max,
    };
};
using TeamType = TeamTypes::Value;

}  // namespace VoBase
