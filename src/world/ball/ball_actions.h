#pragma once

#include <cstdint>
#include <optional>

#include "base/events/event.h"
#include "base/math/curves.h"
#include "base/math/vector.h"
#include "world/control/actions.h"

namespace VoWorld {

// The base of a ball's actions. A ball does one thing at a time, so adding an action ends the one that runs.
template <AIActionID id>
class AIActionOfBall : public AIActionOf<id> {
public:
    bool OnActionAdd(const AIAction& /*action*/) override {
        this->mNeedExit = true;
        return true;
    }
};

// The ball flies until its speed is 0, and then lies idle.
class AIActionBallMove final : public AIActionOfBall<AIActionID::BallMove> {
public:
    void SetMoveDir(bool bIsShoot, KyVector2 dir, float fForce, const std::optional<KyCircle>& parabola);

    void Enter() override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mMoveDir, m_bIsShoot, m_fForce, m_Parabola); }

    KyVector2 mMoveDir;

private:
    bool m_bIsShoot = false;
    float m_fForce = 0;                  // of a hero's own shot, for the view
    std::optional<KyCircle> m_Parabola;  // the arc of a curved shot
};

// A hero carries the ball in front of him. He drops it when he dies or gets the flag CantHoldBall.
class AIActionBallKeep final : public AIActionOfBall<AIActionID::BallKeep>, public IEventSink {
public:
    bool SetHolder(Obj* holder) {
        mHolder = holder;
        return holder != nullptr;
    }
    bool SetHolder(uint32_t nHolderID);

    void Enter() override;
    void Exit() override;
    bool LS_Update(uint32_t nDeltaTime) override;
    bool OnEventExecute(VoEventID nEventID, VoEventType nSrcType, uint32_t nSrcID,
                        const IEventContext* context) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mHolder, m_bEnter); }

    Obj* mHolder = nullptr;

private:
    void FireKeep(bool bStart) const;

    bool m_bEnter = false;  // Enter ran in full, so Exit has something to undo
    Subscriptions m_subscriptions;
};

// The ball lies free. After nBallIdleClearTime it forgets its last holder, and after nBallIdleResetTime it goes back to
// the centre of the pitch.
class AIActionBallIdle final : public AIActionOfBall<AIActionID::BallIdle> {
public:
    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const AIAction& action) override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override;

private:
    void PutBack() const;

    uint32_t m_nTimePass = 0;
    uint32_t m_nTimeLength = 0;
    bool m_bClear = false;
    uint32_t m_nResetTimePass = 0;
    uint32_t m_nResetTime = 0;
};

// A hero steers the ball from a distance.
class AIActionBallControl final : public AIActionOfBall<AIActionID::BallControl> {
public:
    void SetController(Obj* controller) { m_Controller = controller; }
    void SetMoveDir(bool bStop, KyVector2 dir);

    void Enter() override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_Controller, m_bStop, m_MoveDir); }

private:
    int32_t Speed() const;

    Obj* m_Controller = nullptr;
    bool m_bStop = false;
    KyVector2 m_MoveDir;
};

// The ball rides on another object, such as a hook. It stays at the border while that object is beyond it, so that it
// is never dropped out of everybody's reach.
class AIActionBallFollowObj final : public AIActionOfBall<AIActionID::BallFollowObj> {
public:
    void SetTarget(uint32_t nTargetID) { m_nTargetID = nTargetID; }

    void Enter() override;
    void Exit() override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_nTargetID); }

private:
    uint32_t m_nTargetID = 0;
};

}  // namespace VoWorld
