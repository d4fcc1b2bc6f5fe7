#pragma once

#include <memory>

#include "base/game/object_types.h"
#include "world/types.h"

namespace VoWorld {

struct ComponentKind {
    ObjComType type;
    ObjComType storedUnder;
    std::unique_ptr<ObjCom> (*create)();     // null for a kind that none has
    void (*cache)(Obj& owner, ObjCom* com);  // keeps it in the object's field of its own, if there is one
};

// Null for a number that is no kind.
const ComponentKind* FindComponentKind(ObjComType type);

}  // namespace VoWorld
