#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "scheme/ids.h"

namespace VoScheme {

struct SScpResLoad;

enum class VoResPathType : uint8_t {
    Resources = 0,   // built in
    Streaming = 1,   // came with the client
    Persistent = 2,  // downloaded
    Max,
};

// What the tables need of VoResPathFinder, which stands in a later room.
class IResPathFinder {
public:
    // The configuration bundle: the finder knows it before any table is loaded.
    static constexpr uint32_t SCHEME_BUNDLE_ID = 2;

    // Nothing for an unknown id.
    virtual std::optional<std::string> GetPath(uint32_t nID) const = 0;
    // Registers one row of the resource path table. Returns false if its id is registered already.
    virtual bool SetPath(const SScpResLoad& scp) = 0;

protected:
    ~IResPathFinder() = default;
};

}  // namespace VoScheme
