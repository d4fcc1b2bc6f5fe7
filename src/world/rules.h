#pragma once

namespace VoWorld {

// Registers the records into which the tables read buffs, skills, bullets, conditions and passive skills, and the
// store for behaviour trees. Call it before the tables load. Calling it again does no harm.
void RegisterRules();

}  // namespace VoWorld
