#pragma once

#include <cstdint>
#include <map>
#include <string>

#include "world/types.h"

namespace VoWorld {

// Watches a whole match for objects that are stuck in a state that should pass. One tick doesn't show that, so the
// watch in support/sense_watch.h can't. These may not last:
//
// - a hero and a ball disagree on whether he holds or steers it, or he and his dog on whether he steers it;
// - a living hero has a flag that hinders or protects him, but no buff and no cast that could have raised it;
// - a hero is dead, or a ball can't be picked up.
class LastingWatch {
public:
    // Call it after every tick. It names the first object that is stuck, and is empty when none is.
    std::string FindFault(const MatchWorld& match);

private:
    // The state that an object is in, known by how long it may last. Times are milliseconds of play.
    struct Since {
        uint32_t nLongest = 0;
        uint32_t nStartTime = 0;
    };

    std::map<uint32_t, Since> m_states;  // by the object's id
};

}  // namespace VoWorld
