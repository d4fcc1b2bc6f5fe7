#pragma once

#include <memory>

#include "world/ai/nodes.h"

namespace VoWorld {

// Makes the leaf for that condition. Returns null for a flag that is not in the list.
std::unique_ptr<BTNode> NewConditionNode(BTConditionFlagID nFlagID);

}  // namespace VoWorld
