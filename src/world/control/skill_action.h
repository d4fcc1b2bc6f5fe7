#pragma once

#include <cstdint>

#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/control/actions.h"
#include "world/skill/aim.h"

namespace VoWorld {

// One cast of a skill, from the press of its button to its end.
class AIActionSkill final : public AIActionOf<AIActionID::Skill> {
public:
    // With start, this begins the cast; add the action only if it returns true. Without start, it reports that the
    // button was released.
    bool SetData(bool start, SkillType type, const SkillAim& aim, bool resetSkillCD);
    void ChangeSkillDir(KyVector2 dir);  // aims anew while the cast runs
    bool CheckIsSlip() const;            // whether the cast's current step is a dash

    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const AIAction& action) override;
    bool LS_Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override;

    SkillType mSkillType = SkillType::Attack;

private:
    enum class EOPType : int32_t { Start = 0, ChargeEnd = 1, End = 2 };

    bool StartSkill();
    bool Release(SkillType type);
    void SkillDataModify();
    bool IsShotAtGoal() const;
    void ResetStick() const;

    EOPType m_OPType = EOPType::Start;  // what was asked of the cast last
    SkillAim m_aim;
    KyVector2 m_SkillPos;        // the aimed point, for skills that have one
    bool m_bDefaultDir = false;  // the player gave no aim, so the hero's facing is used
    bool m_bDragSkill = false;
    bool m_bShootDoor = false;  // the cast is a shot at goal, not a pass
    bool m_isMoveLocked = false;
    ObjComSkill* m_ComSkill = nullptr;
};

}  // namespace VoWorld
