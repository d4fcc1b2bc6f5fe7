#pragma once

#include <cstdint>
#include <optional>

#include "base/events/event.h"
#include "base/math/curves.h"
#include "base/math/vector.h"
#include "world/control/actions.h"

namespace VoWorld {

// What a ball does. It does one thing at a time: each of these makes room for the next.
template <AIActionID id>
class AIActionOfBall : public AIActionOf<id> {
public:
    bool OnActionAdd(const AIAction& /*action*/) override {
        this->mNeedExit = true;
        return true;
    }
};

// Flies until it stops.
class AIActionBallMove final : public AIActionOfBall<AIActionID::BallMove> {
public:
    void SetMoveDir(bool bIsShoot, KyVector2 dir, float fForce, const std::optional<KyCircle>& parabola);

    void Enter() override;
    bool LS_Update(uint32_t nDeltaTime) override;

    KyVector2 mMoveDir;

private:
    bool m_bIsShoot = false;
    float m_fForce = 0;                  // of a hero's own shot, for the view
    std::optional<KyCircle> m_Parabola;  // the arc of a curved shot
};

// Is carried by a hero.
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

    Obj* mHolder = nullptr;

private:
    void TellKeep(bool bStart) const;

    bool m_bEnter = false;  // the ball really was taken
    Subscriptions m_subscriptions;
};

// Lies free. After a while it forgets who held it, and later it goes back to the centre.
class AIActionBallIdle final : public AIActionOfBall<AIActionID::BallIdle> {
public:
    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const AIAction& action) override;
    bool LS_Update(uint32_t nDeltaTime) override;

private:
    uint32_t m_nTimePass = 0;
    uint32_t m_nTimeLength = 0;
    bool m_bClear = false;
    uint32_t m_nResetTimePass = 0;
    uint32_t m_nResetTime = 0;
};

// Is steered by a hero from a distance.
class AIActionBallControl final : public AIActionOfBall<AIActionID::BallControl> {
public:
    void SetController(Obj* controller) { m_Controller = controller; }
    void SetMoveDir(bool bStop, KyVector2 dir);

    void Enter() override;
    bool LS_Update(uint32_t nDeltaTime) override;

private:
    int32_t Speed() const;

    Obj* m_Controller = nullptr;
    bool m_bStop = false;
    KyVector2 m_MoveDir;
};

// Rides on another object.
class AIActionBallFollowObj final : public AIActionOfBall<AIActionID::BallFollowObj> {
public:
    void SetTarget(uint32_t nTargetID) { m_nTargetID = nTargetID; }

    void Enter() override;
    void Exit() override;
    bool LS_Update(uint32_t nDeltaTime) override;

private:
    uint32_t m_nTargetID = 0;
};

}  // namespace VoWorld
