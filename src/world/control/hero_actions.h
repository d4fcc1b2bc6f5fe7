#pragma once

#include <cstdint>

#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/control/actions.h"

namespace VoWorld {

// The simple actions of heroes and followers. Casting is in skill_action.h, and dying in hero/death.h.

class AIActionIdle final : public AIActionOf<AIActionID::Idle> {
public:
    void Enter() override;
    bool OnActionAdd(const AIAction& action) override;
    void AddTo(StateDigest&) const override {}
};

class AIActionMove final : public AIActionOf<AIActionID::Move> {
public:
    // Makes the hero walk that way, whether he is walking already or not.
    static void Walk(AIActionManager& actions, KyVector2 dir);
    void SetMoveData(bool stop, KyVector2 dir) {
        m_bStop = stop;
        m_MoveDir = dir;
    }

    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const AIAction& action) override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_bStop, m_MoveDir); }

    bool m_bStop = false;
    KyVector2 m_MoveDir;
};

class AIActionWeak final : public AIActionOf<AIActionID::Weak> {
public:
    void Enter() override;
    void Exit() override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
