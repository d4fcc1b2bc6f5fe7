#pragma once

#include "match/statuses.h"

namespace VoWorld {

// After the combat. The scripts leave the match when it fires CombatRelease.
class DungeonStatusCombatEnd : public DungeonStatus {
public:
    using DungeonStatus::DungeonStatus;

    DungeonStatusID mID() const override { return DungeonStatusID::CombatEnd; }
    void Enter() override;
};

}  // namespace VoWorld
