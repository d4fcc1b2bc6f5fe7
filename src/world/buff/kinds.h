#pragma once

#include <memory>

#include "scheme/play/buff_types.h"
#include "world/types.h"

namespace VoWorld {

struct BuffKind {
    BuffType type;
    std::shared_ptr<Buff> (*create)();
    void (*registerParam)(BuffType type);  // null: it takes nothing from the row's parameters
};

// Returns null for a type that is not in the list.
const BuffKind* FindBuffKind(BuffType type);

// Registers each kind's parameter record, so that the table of buffs can read them.
void RegisterBuffKinds();

}  // namespace VoWorld
