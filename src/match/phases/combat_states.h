#pragma once

#include <array>
#include <cstdint>
#include <memory>

#include "base/events/event.h"
#include "base/math/state_digest.h"
#include "world/types.h"

namespace VoBase {
struct SBallShotContext;
struct SCombatWinContext;
}  // namespace VoBase

namespace VoWorld {

class Dungeon;
class DungeonStatusCombat;

enum class ECombatStateType : int32_t {
    None = 0,
    Preview = 1,    // the line-ups are shown
    Ready = 2,      // a pause before the kick-off
    StartCD = 3,    // all stand in their places and count down
    Playing = 4,    // until the balls are in the goals, or the match is decided
    Celebrate = 5,  // then the next kick-off, or the end
    End = 6,
    Max,
};

// One phase of play.
class CombatStateBase : public StateHolder {
public:
    explicit CombatStateBase(DungeonStatusCombat& dungeon) : m_Dungeon(dungeon) {}
    virtual ~CombatStateBase() = default;
    CombatStateBase(const CombatStateBase&) = delete;
    CombatStateBase& operator=(const CombatStateBase&) = delete;

    virtual ECombatStateType mType() const { return ECombatStateType::None; }
    // Both call the scripts. An override calls them as its last step.
    virtual void OnEnter();
    virtual void OnExit();
    virtual void Update(uint32_t /*nDeltaTime*/) {}

protected:
    Dungeon& Match() const;
    void ChangeState(ECombatStateType type) const;
    // Fires an event of the group Combat on the client's bus.
    static void Announce(VoEventType type, std::shared_ptr<const IEventContext> context = nullptr);

    DungeonStatusCombat& m_Dungeon;
};

// The phases of play, stepped once per tick by the combat status that owns them. It begins with the preview. Its times
// are the match's own, so that a slow motion slows them too.
class CombatStateManager : public IEventSink {
public:
    explicit CombatStateManager(DungeonStatusCombat& owner);

    void Update(uint32_t nDeltaTime);
    void ChangeState(ECombatStateType type) { m_NextStateType = type; }  // takes effect in the next tick
    void Release();
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;

    // Null when the state is of another class.
    template <class State>
    State* Get(ECombatStateType type) const {
        return dynamic_cast<State*>(m_StateList[static_cast<size_t>(type)].get());
    }
    void AddTo(StateDigest& state) const;

    std::shared_ptr<const SCombatWinContext> mWinContext;  // null until the match is decided

private:
    DungeonStatusCombat& m_Owner;
    std::array<std::unique_ptr<CombatStateBase>, static_cast<size_t>(ECombatStateType::Max)> m_StateList;
    CombatStateBase* m_CurState = nullptr;  // null during a state's OnExit, and after Release
    ECombatStateType m_NextStateType = ECombatStateType::Preview;
    Subscriptions m_subscriptions;
};

// The phase before the preview.
class CombatStateNone : public CombatStateBase {
public:
    using CombatStateBase::CombatStateBase;
    void AddTo(StateDigest&) const override {}
};

class CombatStatePreview : public CombatStateBase {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::Preview; }
    void OnEnter() override;
    void OnExit() override;
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDungeonPreviewTime); }

protected:
    void LineUp(bool withFollowers);  // places heroes and balls, and starts the time

private:
    int64_t m_nDungeonPreviewTime = 0;  // milliseconds left, like the times of the other states
};

class CombatStateReady : public CombatStateBase {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::Ready; }
    void OnEnter() override;
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDungeonReadyTime); }

private:
    int64_t m_nDungeonReadyTime = 0;
};

class CombatStateStartCD : public CombatStateBase {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::StartCD; }
    void OnEnter() override;
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDungeonStartTime); }

protected:
    int64_t m_nDungeonStartTime = 0;

private:
    void PlaceBalls() const;
};

// Its clock is the match's nCurTime, which runs on from one kick-off to the next.
class CombatStatePlaying : public CombatStateBase, public IEventSink {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::Playing; }
    void OnEnter() override;
    void OnExit() override;
    void Update(uint32_t nDeltaTime) override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDungeonTime); }

protected:
    void KeepGoal(const IEventContext* context) const;  // hands the record of a BallShot to the celebration

private:
    uint32_t m_nDungeonTime = 0;
    uint32_t m_nUIPassTime = 0;  // milliseconds since the last "CombatTime" refresh
    Subscriptions m_subscriptions;
};

class CombatStateCelebrate : public CombatStateBase {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::Celebrate; }
    void OnEnter() override;
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override;

    std::shared_ptr<const SBallShotContext> m_Context;  // the last goal; null before the first

protected:
    int64_t m_nDungeonCelebrateTime = 0;

private:
    enum class CelebrateStatusType : int32_t { Delay = 0, Play = 1 };

    int64_t m_nDelayTime = 0;
    CelebrateStatusType m_StatusType = CelebrateStatusType::Delay;
};

class CombatStateEnd : public CombatStateBase {
public:
    using CombatStateBase::CombatStateBase;

    ECombatStateType mType() const override { return ECombatStateType::End; }
    void OnEnter() override;
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nDelayPass, m_bExecute); }

private:
    void LeaveCombat() const;

    uint32_t m_nDelayPass = 0;
    bool m_bExecute = false;
};

}  // namespace VoWorld
