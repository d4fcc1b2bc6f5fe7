#pragma once

#include <cstdint>

#include "match/dungeon.h"

namespace VoWorld {

// A match that a battle server leads. It opens the battle link and logs in; from then on events move it forward, never
// back. A player who rejoins gets no StartChooseHero.
//
//     (Clients, StartChooseHero)             ChooseHero, which the scripts run
//     (Clients, StartLoad)                   LoadScene
//     (Combat, CombatReadyFromBattleServer)  Combat_LS
//     (Combat, CombatReleaseFromServer)      CombatEnd, after which the scripts release the match
class DungeonLS : public Dungeon {
public:
    DungeonLS();

    bool Create(const SDungeonInit& init) override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void BroadcastFace(uint32_t nUserID, uint32_t nFaceID) override;

private:
    void GoOnTo(DungeonStatusID id);
    void OnReleaseFromServer();
};

// Opens the battle link, and logs in once its handshake is done. The scripts hear of a link that fails, and set the
// time limit.
class DungeonStatusLoginBattle : public DungeonStatus, public IEventSink {
public:
    using DungeonStatus::DungeonStatus;

    DungeonStatusID mID() const override { return DungeonStatusID::LoginBattle; }
    void Enter() override;
    void Exit() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

private:
    Subscriptions m_subscriptions;
};

class DungeonStatusChooseHero : public DungeonStatus {
public:
    using DungeonStatus::DungeonStatus;

    DungeonStatusID mID() const override { return DungeonStatusID::ChooseHero; }
};

// Plays the frames that LockStepMgr has received, and reports the state to the battle server at fixed ticks.
class DungeonStatusCombat_LS : public DungeonStatusCombat {
public:
    using DungeonStatusCombat::DungeonStatusCombat;

    DungeonStatusID mID() const override { return DungeonStatusID::Combat_LS; }
    void Enter() override;
    void Exit() override;
    void Update() override;
    void OnPause(bool bPause) override { m_bPause = bPause; }
    bool LSUpdate(uint32_t nDeltaTime) override;

private:
    void CheckCanCombatGetBox() const;

    uint64_t m_nDataVerifyFrameInterval = 0;  // ticks between two reports; 0: none are sent
    // The player has hidden the client during the match. One that begins while it is hidden plays on, so that he comes
    // back into live play.
    bool m_bPause = false;
};

}  // namespace VoWorld
