#pragma once

#include <array>
#include <cstddef>
#include <cstdint>
#include <map>
#include <optional>

#include "base/events/event.h"
#include "base/game/camps.h"
#include "world/match_world.h"

namespace VoBase {
struct SStatisticsEventArgsContext;
}

namespace VoWorld {

// Keeps the score of a match and decides who wins. It then stores the result in ClientMatch::mCurCombatRecord and fires
// (Combat, CombatWin) on the match's bus.
class StatisticsCenter : public IScoring, public IEventSink {
public:
    explicit StatisticsCenter(MatchWorld& owner);
    void Release() { m_subscriptions.Clear(); }  // later goals and events are ignored
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    int32_t NextGoalScore() const override;
    void DoPickUpLogic(const PickUpBallInfo& info) override;
    void ClearHolderInfo() override { m_lastPickUp.reset(); }
    void ObjDeath(Obj& obj, bool bDeath) override;
    void CombatOverWithWinCamp(uint32_t winCamp);  // the server's decision

    bool mIsDraw() const { return mScore[TeamType::Home] == mScore[TeamType::Away]; }
    void AddTo(StateDigest& state) const override;

    bool mDeathTime = false;                   // time is up, and the next goal wins
    TeamType mLastScoreTeam = TeamType::None;  // None: no goal yet
    size_t nInScoreIndex = 0;                  // goals so far

private:
    void OnGoal(TeamType goal);
    void OnTimeOver();
    void ApplyRules(const SStatisticsEventArgsContext& event);
    void Win(TeamType team);
    void CalculateGameOverData(TeamType winTeam, int32_t winScore, int32_t loseScore) const;

    MatchWorld& mOwner;
    bool m_bCombatEnd = false;
    std::optional<PickUpBallInfo> m_lastPickUp;  // empty after a goal, or after the ball lay idle
    std::array<std::map<uint32_t, bool>, TeamType::Max> m_TeamDeathInfo;  // who is dead, by his object's id
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
