#pragma once

#include <memory>

#include "world/ai/nodes.h"

// The conditions that a behaviour tree can ask. Each is a function in one of the headers of this folder, and its
// comment states a finding, with the attributes of the node in quotes. The condition is met when the finding equals
// "tomeet", so a node without "tomeet" asks for the opposite. When something that the finding needs is missing (the
// ball, the target, a goal), the condition is not met either way, unless its comment says otherwise.
//
// "The unit" is the hero who runs the tree. Distances are in logic units, times in milliseconds and angles in whole
// degrees. Where a condition looks for anybody "within" a range, it uses a circle scan (skill/scan.h): both radii are
// added to the range, followers count, and the dead and the invisible don't.

namespace VoWorld {

// Makes the leaf for that condition. Returns null for a flag that is not in the list.
std::unique_ptr<BTNode> NewConditionNode(BTConditionFlagID nFlagID);

}  // namespace VoWorld
