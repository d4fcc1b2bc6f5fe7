#pragma once

#include <memory>
#include <string>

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

struct SUILoadDoneContext : EventRecord<SUILoadDoneContext> {
    std::string szUIName{};
    std::shared_ptr<VoEngine::SceneObject> uiObj{};
};

}  // namespace VoBase
