#pragma once

#include <cstdint>

#include "base/event.h"
#include "world/types.h"

namespace VoWorld {

class DungeonStatusCombat;

// The phases of play. It is played from the first tick until the match is decided.
class CombatStateManager : public IEventSink {
public:
    explicit CombatStateManager(DungeonStatusCombat& owner);

    void Update(uint32_t nDeltaTime);  // once per tick
    void Release();
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

private:
    DungeonStatusCombat& m_Owner;
    bool m_bPlaying = false;
    Subscriptions m_Subscriptions;
};

}  // namespace VoWorld
