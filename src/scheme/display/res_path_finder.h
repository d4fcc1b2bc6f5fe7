#pragma once

#include <cstdint>
#include <string>

#include "scheme/ids.h"

namespace VoScheme {

struct SScpResLoad;

enum class VoResPathType : uint8_t {
    Resources = 0,   // built in
    Streaming = 1,   // came with the client
    Persistent = 2,  // downloaded
    Max = 3,
};

// Turns resource ids into paths. The resource manager implements it.
class IResPathFinder {
public:
    // The configuration bundle: the finder knows it before any table is loaded.
    static constexpr uint32_t SCHEME_BUNDLE_ID = 2;

    // Empty for an unknown id.
    virtual std::string GetPath(uint32_t nID) const = 0;
    // Registers one row of the resource path table. Returns false if its id is registered already.
    virtual bool SetPath(const SScpResLoad& scp) = 0;

protected:
    ~IResPathFinder() = default;
};

}  // namespace VoScheme
