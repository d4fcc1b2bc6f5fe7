#pragma once

#include "match/statuses.h"

namespace VoWorld {

// Loading of a match that is played on this client alone: puts everything on the pitch, then goes on to play by itself.
class DungeonStatusLoadScene_Local : public DungeonStatus {
public:
    DungeonStatusLoadScene_Local(Dungeon& owner, DungeonStatusID nCombatStatusID)
        : DungeonStatus(owner), m_nCombatStatusID(nCombatStatusID) {}

    DungeonStatusID mID() const override { return DungeonStatusID::LoadScene; }
    void Enter() override;

private:
    const DungeonStatusID m_nCombatStatusID;
};

}  // namespace VoWorld
