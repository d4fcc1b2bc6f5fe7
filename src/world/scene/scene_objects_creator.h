#pragma once

#include <cstdint>

#include "world/types.h"

namespace VoWorld {

// Puts on the pitch what the table of scene objects describes.
struct SceneObjectsCreator {
    // Null, with a line in the log, for a row that isn't there or lacks something. bDontDestroy: it survives the
    // restart of play.
    static Obj* Create(uint32_t nID, MatchWorld& dungeon, bool bDontDestroy);
    static uint32_t GetResID(uint32_t nID);  // what it looks like; 0: nothing to load
};

}  // namespace VoWorld
