#pragma once

#include <cstdint>
#include <deque>
#include <memory>
#include <vector>

#include "match/dungeon.h"

namespace VoScheme {
struct SGuideDungeonHeroInfo;
}

namespace VoWorld {

// A match that is played on this client alone. It makes its own frames out of the player's inputs, as a server would.
class DungeonLocal : public Dungeon {
public:
    DungeonLocal();

    void AddFrame(const LSOpData& data);
    void OnMakeFrame();  // makes a frame out of the inputs in m_OpDataList

    // The heroes of the practice match after the tutorial.
    static std::vector<std::shared_ptr<SMatchHero>> MakeGuideLocalMatchHero();

    uint32_t m_nFrameID = 0;  // the id of the next frame
    std::vector<LSOpData> m_OpDataList;
    std::deque<LockStepServerFrame> mLSFrameList;  // made and not yet played

protected:
    explicit DungeonLocal(DungeonCombatType nDungeonCombatType) : Dungeon(nDungeonCombatType) {}  // adds no statuses

    // The player for an entry of the table GuideDungeon. The local one has the id and name of the login instead.
    static std::shared_ptr<SMatchHero> MakeHero(const SGuideDungeonHeroInfo& info, uint32_t nUserID);
};

class DungeonStatusCombat_Local : public DungeonStatusCombat, public IEventSink {
public:
    using DungeonStatusCombat::DungeonStatusCombat;

    DungeonStatusID mID() const override { return DungeonStatusID::Combat_Local; }
    void Enter() override;
    void Exit() override;
    void Update() override;
    void OnPause(bool bPause) override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;  // CombatPause: the heroes stand still

private:
    TickClock m_clock;
    bool m_wasPaused = false;
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
