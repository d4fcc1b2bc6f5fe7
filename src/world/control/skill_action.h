#pragma once

#include <cstdint>

#include "base/game/skill_types.h"
#include "base/math/vector.h"
#include "world/control/actions.h"

namespace VoWorld {

// One cast of a skill, from the press of its button to its end.
class AIActionSkill final : public AIActionOf<AIActionID::Skill> {
public:
    // With start, this begins the cast; add the action only if it returns true. Without start, it reports that the
    // button was released. data is as in AIExecutor::UseSkill.
    bool SetData(bool start, SkillType type, const Vector4& data, bool resetSkillCD);
    void ChangeSkillDir(const Vector4& data);  // aims anew while the cast runs
    bool CheckIsSlip() const;                  // whether the cast's current step is a dash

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
    KyVector2 m_SkillDir;
    KyVector2 m_SkillPos;  // the aimed point, for skills that have one
    int32_t m_SkillDataY = 0;
    bool m_bDefaultDir = false;  // the player gave no aim, so the hero's facing is used
    int32_t m_nLongPassTime = 0;
    bool m_bDragSkill = false;
    bool m_bShootDoor = false;  // the cast is a shot at goal, not a pass
    bool m_isMoveLocked = false;
    ObjComSkill* m_ComSkill = nullptr;
};

}  // namespace VoWorld
