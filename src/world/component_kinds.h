#pragma once

#include <memory>

#include "base/object_types.h"
#include "world/types.h"

namespace VoWorld {

struct ComponentKind {
    ObjComType type;
    const char* name;
    ObjComType storedUnder;
    std::unique_ptr<ObjCom> (*create)();
    void (*cache)(Obj& owner, ObjCom* com);  // keeps it in the object's field of its own, if there is one
};

// Null for a number without a component.
const ComponentKind* FindComponentKind(ObjComType type);

}  // namespace VoWorld
