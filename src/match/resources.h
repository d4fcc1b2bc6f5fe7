#pragma once

#include <cstdint>

namespace VoWorld {

// What a match asks of the resources. They answer by events, also when they have the thing at hand.
class IResources {
public:
    virtual ~IResources() = default;

    virtual bool IsKnown(uint32_t nResID) const = 0;
    // Of a known id. (Resource, ResLoadDone) or ResLoadError follows, from that id.
    virtual void Load(uint32_t nResID) = 0;
    // (SceneView, SceneLoadDone) follows, or (Resource, ResLoadError) from that id.
    virtual void LoadScene(uint32_t nResID) = 0;

    bool bInCombat = false;  // a match needs what it has loaded
};

}  // namespace VoWorld
