#pragma once

#include "world/buff/buff.h"
#include "world/skill/service.h"

namespace VoWorld {

// A buff that drives the loop step of its owner's cast, which makes it from the step's key "buff". The kind says in
// OnLoop what a tick of the step does. The buff ends with the step, however that ends.
template <class Base = Buff>
class LoopBuff : public Base, public ISkillLoopHandler {
public:
    void OnLoopStart(ObjComSkill& /*skill*/, const SkillInput& /*input*/) override {}
    void OnLoopEnd(ObjComSkill& /*skill*/, const SkillInput& /*input*/) override { this->bInvalid = true; }
    void OnLoopStop(ObjComSkill& /*skill*/) override { this->bInvalid = true; }
    void OnLoopInterrupt(ObjComSkill& /*skill*/) override { this->bInvalid = true; }
};

template <class Record>
using LoopBuffWith = LoopBuff<BuffWith<Record>>;

}  // namespace VoWorld
