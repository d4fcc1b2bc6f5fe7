#pragma once

#include <cstdint>

namespace VoBase {

// The links to the servers.
struct NetClientIDs {
    enum Value : uint32_t {
        Login = 0,
        Base = 1,
        Combat = 2,
        Max,
    };
};
using NetClientID = NetClientIDs::Value;

}  // namespace VoBase
