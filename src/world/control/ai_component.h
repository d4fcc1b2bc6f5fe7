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

// Where an object is controlled from: input and AI decide, actions do. It also times how often a hero may take a ball.
class ObjComAI : public ObjComOf<ObjComType::AI, SObjComAIInit> {
public:
    bool mNeedUpdate() const override { return true; }
    bool Create(const SObjComAIInit& init);
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;
    void OnDelete() override;

    // The player's input. It ends the AI trust.
    void Move(bool bStop, const Vector3& dir);
    void UseSkill(SkillType type, const Vector4& data, bool start);

    // Whether the AI plays for a player who gives no input.
    void OnUseAI(bool bUse);
    bool GetAITrust() const { return m_bAITrust; }
    void GuideResetAI(uint32_t aiID);  // another behaviour tree, for a tutorial

    bool mIsMoving() const { return mActionManager.HasAction(AIActionID::Move); }
    bool mIsBallMoving() const {
        return mActionManager.HasAction(AIActionID::BallMove) || mActionManager.HasAction(AIActionID::BallKeep) ||
               mActionManager.HasAction(AIActionID::BallControl);
    }

    AIActionManager mActionManager;
    bool mUseAI = true;
    bool bAI = false;  // driven by its behaviour tree for the whole match
    ObjAIType m_nAIType = ObjAIType::None;
    uint32_t m_nAIID = 0;  // of the behaviour tree; 0: none

    // Whether it may try, in this tick, to take the ball from a holder, out of the air or off the ground.
    bool m_bCanRob = false;
    bool m_bCanIntercept = false;
    bool m_bCanPickup = false;

private:
    void UpdateWindows(uint32_t nDeltaTime);
    void UpdateAITrust(uint32_t nDeltaTime);
    void SetTree(uint32_t nAIID);
    void DropTree();

    std::array<std::unique_ptr<AIExecutor>, ObjAIType::Max> m_ExecutorList;
    std::vector<std::unique_ptr<AIExecutor>> m_dropped;  // maybe from inside a call on them: they go with the next tick
    bool m_bAITrust = false;
    uint32_t m_nIdleTime = 0;  // without input
    uint32_t m_nAITrustTime = 0;
    uint32_t m_nRobTime = 0;
    uint32_t m_nInterceptTime = 0;
    uint32_t m_nPickupTime = 0;
};

}  // namespace VoWorld
