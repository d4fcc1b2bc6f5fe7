#pragma once

#include <memory>

#include "match/manager.h"
#include "match/online/match_client.h"
#include "match/phases/combat_end.h"
#include "match/phases/scene_loading.h"
#include "match/player_control.h"
#include "support/match_services.h"

namespace VoWorld {

// A match of the sort that a battle server leads, without one: each rendered frame is a tick.
class NetworkMatch : public Dungeon {
public:
    explicit NetworkMatch(DungeonCombatType type = DungeonCombatType::Normal) : Dungeon(type) {
        AddStatus<DungeonStatusLoadScene>();
        AddStatus<Combat>();
        AddStatus<DungeonStatusCombatEnd>();
    }

    // Of the heroes that a practice match would have.
    static NetworkMatch& Start(MatchServices& services, DungeonCombatType type = DungeonCombatType::Normal) {
        DungeonManager& manager = DungeonManager::Instance();
        services.Practice(VersusType::_1VS1);
        manager.Release();
        auto match = std::make_unique<NetworkMatch>(type);
        NetworkMatch& created = *match;
        created.Create({.nGamePlayID = 1, .nSceneID = 1});
        manager.mCurDungeon = std::move(match);
        services.mNetwork.Open(NetClientID::Combat);
        services.mCalls.clear();
        return created;
    }
    void GoTo(DungeonStatusID id, MatchServices& services) {
        mNextStatusID = id;
        services.Frame();
    }

private:
    struct Combat : DungeonStatusCombat {
        using DungeonStatusCombat::DungeonStatusCombat;
        DungeonStatusID mID() const override { return DungeonStatusID::Combat_LS; }
        void Update() override { LSUpdate(16); }
    };
};

}  // namespace VoWorld
