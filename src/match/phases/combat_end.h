#pragma once

#include <cstdint>
#include <vector>

#include "base/events/event.h"
#include "base/game/camps.h"
#include "base/math/vector.h"
#include "match/phases/statuses.h"

namespace VoWorld {

// After the combat the winners pose, and then the best player is shown. A replay skips both. At the end it fires
// CombatRelease, on which the scripts leave the match.
class DungeonStatusCombatEnd : public DungeonStatus, public IEventSink {
public:
    using DungeonStatus::DungeonStatus;

    DungeonStatusID mID() const override { return DungeonStatusID::CombatEnd; }
    void Enter() override;
    void Exit() override;
    void Update() override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

private:
    enum class EndStatusType : int32_t { None = 0, Delay = 1, EndPreview = 2, MVP = 3, MVPSlow = 4 };

    void Step(uint32_t nDeltaTime);
    void StartPhase(EndStatusType type);
    void StartPreview();
    void StartMVP();
    void StartMVPSlow();
    void Release();
    void Pose(TeamType winner, const std::vector<Vector3>& places);
    void HideLosers();

    EndStatusType m_Type = EndStatusType::Delay;
    uint32_t m_nCurTime = 0;  // milliseconds spent in this phase
    bool m_bJump = false;     // the player has asked to skip the rest
    TickClock m_clock;
    Subscriptions m_subscriptions;
    // The winners are seen at their places a frame after they were put there. Two things wait for that:
    uint32_t m_nPreviewID = 0;         // the camera that shows them
    std::vector<const Obj*> m_losers;  // those who are then hidden
};

}  // namespace VoWorld
