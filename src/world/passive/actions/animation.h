#pragma once

#include <string>

#include "world/passive/passive_skill.h"

namespace VoWorld {

// Sets a parameter of the animator of the hero's view. It does nothing without a name or a view.
void SetAnimParameter(const Obj& hero, const std::string& szAnim, bool bValue);

// Keeps the animator's parameter "anim" true while the conditions hold, and false while they don't.
struct PassiveSkillParam_SetAnim : PassiveSkillParam {
    bool Init(const Dictionary& DicParam) override;

    std::string szAnim;
};

class PassiveSkillAction_SetAnim final : public PassiveSkillActionWith<PassiveSkillParam_SetAnim> {
    using PassiveSkillActionWith::PassiveSkillActionWith;
    void OnExecute(uint32_t /*nDeltaTime*/, bool bStop) override { SetAnimParameter(*mOwner, Param().szAnim, !bStop); }
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
