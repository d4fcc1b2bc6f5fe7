#pragma once

#include <array>
#include <cstdint>
#include <map>

#include "base/events/event.h"
#include "base/game/object_types.h"
#include "base/game/statistics_types.h"
#include "world/object/obj.h"

namespace VoBase {
struct ObjCommandDeath;
struct SBallShotContext;
struct SObjDoSkillContext;
struct SObjHPChangeContext;
struct SPickUpBallContext;
}  // namespace VoBase

namespace VoWorld {

// Counts what a hero does in a match. Most counts also fire (Combat, StatisticsEvent), on both the match's bus and the
// client's.
class ObjComStatistics : public ObjComOf<ObjComType::Statistics>, public IEventSink {
public:
    static ObjComStatistics* Find(const MatchWorld& match, uint32_t nID);  // null if that object has no statistics

    bool mNeedUpdate() const override { return true; }
    bool Create();
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;  // the counters stay
    void OnDelete() override { m_subscriptions.Clear(); }
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    int32_t GetValue(EStatisticsType type) const { return m_StatisticsList[type]; }
    // Adds 1 to the counter and fires StatisticsEvent. nToID is the hero that the deed was done to, if any.
    void SetStatisticsValue(EStatisticsType type, uint32_t nToID = 0);

    void ResetShootBallTime(bool bShoot, bool bShootDoor);
    void OnPassBall();
    void OnPassBallPrecise();  // a team-mate took the pass before the ball forgot its last holder
    void OnHoldDoor(uint32_t lastHolderID);
    void GoalFail(bool bKeeper);
    void OnInterceptBall() { SetStatisticsValue(EStatisticsType::GrabBall); }
    void OnRescue() { SetStatisticsValue(EStatisticsType::Rescue); }
    void AddHoldBallTime(uint32_t nTime) {
        m_StatisticsList[EStatisticsType::KeepBallSec] += static_cast<int32_t>(nTime / 1000);
    }
    void AddTo(StateDigest& state) const override;

    std::array<int32_t, EStatisticsType::Max> m_StatisticsList{};

private:
    // What this hero remembers about one other hero.
    struct ObjStatisticsInfo {
        void AddTo(StateDigest& state) const { ADD_FIELDS(state, nkillContinuity, bHaveDmg, nDmgTime); }

        int32_t nkillContinuity = 0;  // how often he killed the other without being killed by him
        bool bHaveDmg = false;
        uint32_t nDmgTime = 0;  // since he last hurt the other
    };

    void FireStatistic(EStatisticsType type, uint32_t nToID) const;
    void OnHPChange(const SObjHPChangeContext& change);
    void OnGoal(const SBallShotContext& goal);
    void OnDeath(const ObjCommandDeath& death);
    void OnKilledBy(uint32_t nKillerID);
    void OnKill(uint32_t nDeadID);
    void OnPickUp(const SPickUpBallContext& pickUp);
    void OnSkill(const SObjDoSkillContext& skill);

    std::map<uint32_t, ObjStatisticsInfo> m_ObjStatisticsInfos;  // by the other's id
    uint32_t m_LastKillerID = 0;                                 // 0 once this hero has killed that one in return
    uint32_t m_killMultiTime = 0;
    bool m_bHaveShoot = false;
    uint32_t m_LastShootTime = 0;  // since his last shot
    Subscriptions m_subscriptions;
};

}  // namespace VoWorld
