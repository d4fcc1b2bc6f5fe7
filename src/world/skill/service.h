#pragma once

#include <cstdint>

#include "base/math/vector.h"
#include "scheme/play/skills.h"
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
    int32_t heldTime = 0;  // for how many milliseconds the button was held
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
    // The kind of settings that the step can't run without, or Base for none. If the skill lacks them, that is logged,
    // the cast ends at this step, and none of the methods above is called.
    virtual SkillComType NeededParam(const ObjComSkill& /*com*/) const { return SkillComType::Base; }

protected:
    ~SkillCom() = default;
};

// Returns the first block of settings of that kind in the skill that is being cast. If there is none, it logs an error
// and returns null, and most callers then end the cast.
const SkillComParam* ExpectParam(const ObjComSkill& com, SkillComType type);
template <class Record>
const Record* ExpectParam(const ObjComSkill& com) {
    return dynamic_cast<const Record*>(ExpectParam(com, Record::Type));
}

// A step that reads its settings from a Record of the skill.
template <class Record>
class SkillComWith : public SkillCom {
public:
    SkillComType NeededParam(const ObjComSkill& /*com*/) const override { return Record::Type; }

protected:
    ~SkillComWith() = default;
    static const Record& Param(const ObjComSkill& com) { return *ExpectParam<Record>(com); }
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
