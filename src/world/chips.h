#pragma once

#include <cstdint>

#include "world/obj.h"

namespace VoWorld {

// The chips that a hero has picked up on the pitch since he was last knocked out.
class ObjComSceneEpigraph : public ObjCom {
public:
    virtual void AddChip(uint32_t nChipID) = 0;
};

}  // namespace VoWorld
