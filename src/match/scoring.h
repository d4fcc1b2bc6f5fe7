#pragma once

#include <cstdint>

#include "base/event.h"
#include "base/game_types.h"
#include "world/match_world.h"

namespace VoWorld {

class Dungeon;

// Keeps the score of a match and decides it.
class StatisticsCenter : public IScoring, public IEventSink {
public:
    bool Create(Dungeon& owner, const SScpDungeon& scheme);
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    int32_t NextGoalScore() const override;
    void DoPickUpLogic(const PickUpBallInfo&) override {}
    void ClearHolderInfo() override {}
    void ObjDeath(Obj&, bool) override {}
    void CombatOverWithWinCamp(uint32_t winCamp);  // the server's decision

    const SScpDungeon* mScheme = nullptr;
    TeamType mLastScoreTeam = TeamType::None;
    size_t nInScoreIndex = 0;  // goals so far

private:
    void Win(TeamType team);

    Dungeon* mOwner = nullptr;
    bool m_bCombatEnd = false;
    Subscriptions m_Subscriptions;
};

}  // namespace VoWorld
