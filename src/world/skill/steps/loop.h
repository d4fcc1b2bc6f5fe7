#pragma once

#include <cstdint>

#include "scheme/play/skills.h"
#include "world/skill/service.h"

namespace VoWorld {

struct SkillComParam_Loop : SkillParamOf<SkillComType::Loop> {
    bool Init(const Dictionary& DicParam) override;

    uint32_t nBuffID = 0;
};

// Lasts for as long as the cast's loop handler says, or until ObjComSkill::RaiseLoop is called. The handler is the buff
// that the optional key "buff" gives to the caster (see LoopBuff), or a bullet that an earlier step has fired; with
// such a bullet the step needs no settings. If the buff can't be made or is refused, the step ends at once. Without any
// handler it waits until the cast is stopped.
class SkillComLoop final : public SkillCom {
public:
    void Start(ObjComSkill& com, SkillInput& input) const override;
    SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const override;
    void OnInterrupt(ObjComSkill& com) const override;
    void OnStop(ObjComSkill& com) const override;
    SkillComType NeededParam(const ObjComSkill& com) const override;
};

}  // namespace VoWorld
