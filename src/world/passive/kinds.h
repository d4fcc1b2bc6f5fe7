#pragma once

#include <memory>

#include "world/passive/passive_skill.h"

namespace VoWorld {

// Makes the action that a block of the table describes. Returns null for a type that is not in the list.
std::unique_ptr<PassiveSkillAction> NewPassiveSkillAction(const PassiveSkillParam& param);

// Registers the record of each event, condition and action, so that the table of passive skills can read them.
void RegisterPassiveSkillKinds();

}  // namespace VoWorld
