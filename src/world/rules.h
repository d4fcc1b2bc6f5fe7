#pragma once

namespace VoWorld {

// Makes the kinds of the rules known to the tables. Comes before the tables load; again does no harm.
void RegisterRules();

}  // namespace VoWorld
