#pragma once

#include <memory>

#include "base/events/event.h"

// The records of events about resources that have loaded.

namespace VoEngine {
class SceneObject;
}
namespace VoMedia {
class VoResCache;
}

namespace VoBase {

struct SResourceLoadContext : EventRecord<SResourceLoadContext> {
    std::shared_ptr<VoMedia::VoResCache> cache{};
};

}  // namespace VoBase
