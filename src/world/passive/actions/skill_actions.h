#pragma once

#include <cstdint>

#include "base/game/skill_types.h"
#include "world/passive/passive_skill.h"

// The actions on one of the hero's skills. "skillType" is 0 for his attack, 1 for his own skill, 2 for his ultimate and
// 3 for his shot. They act each time the passive skill runs while its conditions hold, so they mostly want an event.

namespace VoWorld {

// Takes "time" milliseconds off the cooldown of "skillType". Both keys are required.
struct PassiveSkillParam_SkillCoolDown : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    SkillType nSkillType = SkillType::Attack;
    uint32_t nTime = 0;
};

class PassiveSkillAction_SkillCoolDown final : public PassiveSkillActionWith<PassiveSkillParam_SkillCoolDown> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void AddTo(StateDigest&) const override {}
};

// Makes the hero cast "skillType", unless he is casting already. The skill aims by itself, and neither waits for its
// cooldown nor starts it.
struct PassiveSkillParam_DoSkill : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    SkillType nSkillType = SkillType::Attack;
};

class PassiveSkillAction_DoSkill final : public PassiveSkillActionWith<PassiveSkillParam_DoSkill> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void OnExecute(uint32_t nDeltaTime, bool bStop) override;
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
