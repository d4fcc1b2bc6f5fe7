/*
 * Entering this status fires CombatRelease on the global engine, without a context.
 */
#include "match/combat_end.h"

#include "base/event.h"

namespace VoWorld {

void DungeonStatusCombatEnd::Enter() {
    EventEngine::Instance().FireExecute(VoEventID::Combat, VoEventType::CombatRelease, 0, nullptr, true);
}

}  // namespace VoWorld
