#pragma once

#include <memory>
#include <string>

#include "base/events/event.h"

// The records of events about resources that have loaded.

namespace VoBase {

class SceneObject;
class VoResCache;

struct SResourceLoadContext : EventRecord<SResourceLoadContext> {
    std::shared_ptr<VoResCache> cache{};
};

struct SUILoadDoneContext : EventRecord<SUILoadDoneContext> {
    std::string szUIName{};
    std::shared_ptr<SceneObject> uiObj{};
};

}  // namespace VoBase
