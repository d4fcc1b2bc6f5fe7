#pragma once

#include <cstdint>

#include "base/math/vector.h"
#include "scheme/play/skill_blocks.h"
#include "world/types.h"

namespace VoWorld {

enum class SkillComResult : int32_t {
    OK = 0,     // the step is done
    Wait = 1,   // it goes on in the next tick
    Error = 2,  // the cast ends
};

// What is asked of a cast in one tick.
struct SkillInput {
    uint32_t nDeltaTime = 0;
    bool bDefaultDir = false;  // the player gave no direction of his own
    KyVector2 dir;
    KyVector2 pos;  // aimed at
    bool bChargeEnd = false;
    int32_t longPassTime = 0;  // for how long the button was held
};

// One kind of step of a skill. A single instance serves every caster in every match, so it has no state: that of a cast
// is in the caster's ObjComSkill.
class SkillCom {
public:
    // Called before the first Execute. Its changes to the aim in input hold for the rest of the cast.
    virtual void Start(ObjComSkill& /*com*/, SkillInput& /*input*/) const {}
    virtual SkillComResult Execute(ObjComSkill& com, const SkillInput& input) const = 0;
    virtual void OnInterrupt(ObjComSkill& /*com*/) const {}  // OnStop follows
    virtual void OnStop(ObjComSkill& /*com*/) const {}

protected:
    ~SkillCom() = default;
};

// Drives a dash.
class ISkillSlipHandler {
public:
    virtual ~ISkillSlipHandler() = default;
    virtual SkillComResult OnSlip(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) = 0;  // OK ends the dash
    virtual bool OnSlipEnd(ObjComSkill& skill, KyVector2 pos, KyVector2 dir) = 0;         // whether it hit anybody
    virtual void OnSlipStop(ObjComSkill& skill) = 0;
    virtual void OnSlipInterrupt(ObjComSkill& skill) = 0;
};

// Drives a step that lasts for as long as its handler says.
class ISkillLoopHandler {
public:
    virtual ~ISkillLoopHandler() = default;
    virtual void OnLoopStart(ObjComSkill& skill, const SkillInput& input) = 0;
    virtual SkillComResult OnLoop(ObjComSkill& skill, const SkillInput& input) = 0;
    virtual void OnLoopEnd(ObjComSkill& skill, const SkillInput& input) = 0;
    virtual void OnLoopStop(ObjComSkill& skill) = 0;
    virtual void OnLoopInterrupt(ObjComSkill& skill) = 0;
};

// Runs the cast of a skill. The skill's row lists its steps in mOrderList, and at most one of them runs per tick.
class Skill {
public:
    static bool Update(ObjComSkill& com, SkillInput& input);  // false when the cast is over
    static void OnInterrupt(ObjComSkill& com);
    static void OnStop(ObjComSkill& com);              // after every cast, however it ended
    static const SkillCom* GetCom(SkillComType type);  // null for a kind that is no step
};

}  // namespace VoWorld
