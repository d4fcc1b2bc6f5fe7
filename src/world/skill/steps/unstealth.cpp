/*
 * Announces the end of the caster's stealth by an event and turns "break" into the result of the
 * step. The flag Stealth is only read here; clearing it is left to those who handle the event.
 */
#include "world/skill/steps/unstealth.h"

#include "world/match_world.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_UnStealth::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "damage", nDamage);
    ReadKey(DicParam, "break", bBreak);
    return true;
}

SkillComResult SkillComUnStealth::Execute(ObjComSkill& com, const SkillInput&) const {
    const Obj& caster = *com.mOwner;
    const auto& param = Param(com);
    if (!caster.mComProp->HasFlag(ObjFlagID::Stealth)) return SkillComResult::OK;
    caster.Events().FireExecute(VoEventID::Obj, VoEventType::ObjUnStealth, caster.mID, nullptr, false);
    // Reached only by a caster who was hidden, so "break" never stops the cast of a visible one.
    return param.bBreak ? SkillComResult::Error : SkillComResult::OK;
}

}  // namespace VoWorld
