#pragma once

#include <cstdint>
#include <memory>

#include "base/math/vector.h"
#include "world/control/actions.h"

namespace VoBase {
struct ObjCommandDeath;
}

namespace VoWorld {

// Takes a killed hero or follower out of play until he revives. He loses his buffs, refuses every other action, and
// waits for the match's nDeathTime. Then he comes back with full hit points at his team's revival point. A follower
// also waits until his hero lives, and comes back behind him.
class AIActionDeath final : public AIActionOf<AIActionID::Death> {
public:
    void SetKillerID(uint32_t nKillerID) { m_nKillerID = nKillerID; }

    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const AIAction& action) override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override;

private:
    std::shared_ptr<const ObjCommandDeath> DeathCommand(bool bStart) const;
    KyVector2 RevivePosition() const;

    uint32_t m_nWaitTime = 0;
    uint32_t m_nWaitPass = 0;
    uint32_t m_nKillerID = 0;
    bool m_bRevive = false;  // true if he waited the full time, false if he was revived early
};

}  // namespace VoWorld
