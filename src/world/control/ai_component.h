#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <vector>

#include "base/game/object_types.h"
#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/control/actions.h"
#include "world/control/hero_states.h"
#include "world/object/obj.h"

namespace VoWorld {

struct SObjComAIInit {
    ObjAIType nAIType = ObjAIType::None;
    uint32_t nAIID = 0;
    bool bAI = false;
};

// Controls a hero, follower or ball, whether a player or the computer decides for it. Input goes to an AIExecutor,
// which turns it into actions, and mActionManager runs these. For a hero it also times the windows in which he may take
// a ball (ball/pickup_rob_intercept.cpp).
class ObjComAI : public ObjComOf<ObjComType::AI, SObjComAIInit> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComAIInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;

    // The player's input. It takes the hero back from the computer, if that was playing for him.
    void Move(bool bStop, KyVector2 dir);
    void UseSkill(SkillType type, const SkillAim& aim, bool start);

    // Hands the hero to the computer ("AI trust"), or back to the player. The computer takes over by itself after
    // nAITrustTime without input.
    void OnUseAI(bool bUse);
    bool GetAITrust() const { return m_bAITrust; }
    bool IsPlayedByComputer() const { return bAI || m_bAITrust; }
    void GuideResetAI(uint32_t aiID);  // switches to another behaviour tree, for a tutorial

    bool mIsMoving() const { return mActionManager.HasAction(AIActionID::Move); }
    bool mIsBallMoving() const {
        return mActionManager.HasAction(AIActionID::BallMove) || mActionManager.HasAction(AIActionID::BallKeep) ||
               mActionManager.HasAction(AIActionID::BallControl);
    }
    void AddTo(StateDigest& state) const override;

    AIActionManager mActionManager;
    bool mUseAI = true;
    bool bAI = false;  // driven by its behaviour tree for the whole match
    ObjAIType m_nAIType = ObjAIType::None;
    uint32_t m_nAIID = 0;  // of the behaviour tree; 0: none

    // Whether the hero's window for a rob, an intercept or a pick-up is open in this tick.
    bool m_bCanRob = false;
    bool m_bCanIntercept = false;
    bool m_bCanPickup = false;

private:
    void UpdateWindows(uint32_t nDeltaTime);
    void UpdateAITrust(uint32_t nDeltaTime);
    void SetTree(uint32_t nAIID);
    void DropTree();

    std::array<std::unique_ptr<AIExecutor>, ObjAIType::Max> m_ExecutorList;
    // Executors that were replaced. One may still be running at that moment, so they are freed in the next tick.
    std::vector<std::unique_ptr<AIExecutor>> m_dropped;
    bool m_bAITrust = false;
    uint32_t m_nIdleTime = 0;  // milliseconds since the player's last input
    uint32_t m_nAITrustTime = 0;
    uint32_t m_nRobTime = 0;
    uint32_t m_nInterceptTime = 0;
    uint32_t m_nPickupTime = 0;
};

}  // namespace VoWorld
