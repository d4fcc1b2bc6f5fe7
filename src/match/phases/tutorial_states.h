#pragma once

#include <cstdint>
#include <vector>

#include "match/phases/combat_states.h"

// The phases of play in the tutorial. They set up the current step (DungeonGuide::nDungeonGuideIndex) instead of a
// kick-off. A step that doesn't fit the match, by its number or by its heroes, is logged and set up as far as it goes.

namespace VoWorld {

// Shows the line-up without followers, and has the scripts fly the camera.
class CombatGuide_Preview final : public Extends<CombatStatePreview> {
public:
    using Extends::Extends;

    void OnEnter() override;
    void OnExit() override;
    void AddTo(StateDigest&) const override {}
};

// Clears the pitch and waits. Then it loads the step's behaviour trees one after the other, and puts the heroes, the
// balls and the step's scene objects in their places.
class CombatGuide_Ready final : public CombatStateBase, public IEventSink {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::Ready; }
    void OnEnter() override;
    void OnExit() override;
    void Update(uint32_t nDeltaTime) override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override;

    void StartOver();  // makes this phase begin in the next tick, even if it is the current one

private:
    void Begin();
    void GetAIList();
    void OnAILoad();
    void SetGuideInfo() const;

    std::vector<uint32_t> m_AIID;  // the trees that are still to be loaded
    int64_t m_nDungeonReadyTime = 0;
    bool m_bGetAIList = false;  // true once m_AIID has been filled
    bool m_bLoadingAI = false;  // true while the first of m_AIID is loading
    bool m_isToStartOver = false;
    Subscriptions m_subscriptions;
};

// Gives the ball to the hero who begins the step with it.
class CombatGuide_StartCD final : public Extends<CombatStateStartCD> {
public:
    using Extends::Extends;

    void OnEnter() override;
    void AddTo(StateDigest&) const override {}
};

// Gives the heroes the step's buffs. Time is never over, and the first goal is celebrated, however many balls there
// are.
class CombatGuide_Playing final : public Extends<CombatStatePlaying> {
public:
    using Extends::Extends;

    void OnEnter() override;
    void Update(uint32_t nDeltaTime) override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest&) const override {}
};

// Ends in the tick after the delay with which a celebration begins.
class CombatGuide_Celebrate final : public Extends<CombatStateCelebrate> {
public:
    using Extends::Extends;

    void OnEnter() override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
