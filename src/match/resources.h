#pragma once

#include <cstdint>

namespace VoWorld {

// How a match loads resources. The answer always comes as an event, even when the resource is loaded already.
class IResources {
public:
    virtual ~IResources() = default;

    virtual bool IsKnown(uint32_t nResID) const = 0;
    // nResID must be known. (Resource, ResLoadDone) or ResLoadError follows, with nResID as its source.
    virtual bool Load(uint32_t nResID) = 0;
    // (SceneView, SceneLoadDone) follows, or (Resource, ResLoadError) with nResID as its source.
    virtual void LoadScene(uint32_t nResID) = 0;

    bool bInCombat = false;  // true during a match, which no purge of unused assets may hold up
};

}  // namespace VoWorld
