#pragma once

#include <cstddef>
#include <cstdint>

#include "base/event.h"
#include "base/game_types.h"
#include "world/match_world.h"

namespace VoWorld {

class Dungeon;

// Keeps the score of a match and decides it: (Combat, CombatWin) on the match's bus tells the rest, and the result is
// in ClientMatch::mCurCombatRecord by then.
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

    bool mIsDraw() const { return mScore[TeamType::Home] == mScore[TeamType::Away]; }

    const SScpDungeon* mScheme = nullptr;      // the points of each goal, and the score that wins
    bool mDeathTime = false;                   // time is up, and the next goal wins
    TeamType mLastScoreTeam = TeamType::None;  // None: no goal yet
    size_t nInScoreIndex = 0;                  // goals so far

private:
    void OnGoal(TeamType goal);
    void OnTimeOver();
    void Win(TeamType team);

    Dungeon* mOwner = nullptr;
    bool m_bCombatEnd = false;
    Subscriptions m_Subscriptions;
};

}  // namespace VoWorld
