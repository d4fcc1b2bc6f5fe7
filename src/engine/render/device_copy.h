#pragma once

#include <memory>

#include "engine/scene/roster.h"

namespace VoEngine {

// What the graphics device has made of a texture, a mesh or a shader. The original owns it, so it is freed with the
// original; a device that ends first frees them all, and another device makes them anew.
class DeviceCopy {
public:
    virtual ~DeviceCopy() = default;

    Roster<std::unique_ptr<DeviceCopy>>::Place mPlace;
};

}  // namespace VoEngine
