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

// Null for a kind that isn't there.
const BuffKind* FindBuffKind(BuffType type);

// Lets the table read the parameters of all kinds.
void RegisterBuffKinds();

}  // namespace VoWorld
