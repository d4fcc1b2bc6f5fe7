#pragma once

#include "match/statuses.h"

namespace VoWorld {

// Puts everything on the pitch.
class DungeonStatusLoadScene_Local : public DungeonStatus {
public:
    using DungeonStatus::DungeonStatus;

    DungeonStatusID mID() const override { return DungeonStatusID::LoadScene; }
    void Enter() override;
};

}  // namespace VoWorld
