#pragma once

#include <memory>

#include "world/ai/nodes.h"

// The actions that a behaviour tree can give. Each is a function in one of the headers of this folder, and the comments
// there name the attributes of its node in quotes. A missing one is 0 or false. Any action may also have these two:
//
// - "duration": if it was the last action given, it is given again only after so many milliseconds.
// - "tomeet" reverses it: the hero runs, shoots or aims the other way. A condition's "tomeet" is something else.

namespace VoWorld {

// Makes the leaf for that action. Returns null for a flag that is not in the list.
std::unique_ptr<BTNode> NewActionNode(BTActionFlagID nFlagID);

}  // namespace VoWorld
