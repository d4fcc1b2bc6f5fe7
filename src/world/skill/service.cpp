/*
 * Runs one tick of a cast: it finds the step that mStep points at and hands it the caster's state.
 * Update checks that the step exists and has its settings, starts it when its kind differs from
 * the last one started, executes it, and turns the result into whether the cast goes on.
 * Interrupting and stopping look the step up the same way, and pass over one whose settings are
 * absent, because SkillComWith::Param would dereference null.
 */
#include "world/skill/service.h"

#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "scheme/play/skills.h"
#include "world/skill/kinds.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The kind of the cast's current step, or SkillComType::Base for a skill without steps.
SkillComType CurrentType(const ObjComSkill& com) {
    // FinishStep keeps mStep inside a list that has entries, so only a null row and an empty list
    // need a test.
    if (!com.mCast.mScp || com.mCast.mScp->mOrderList.empty()) return SkillComType::Base;
    return static_cast<SkillComType>(com.mCast.mScp->mOrderList[com.mCast.mStep]);
}

bool LacksParam(const SkillCom& step, const ObjComSkill& com) {
    const SkillComType needed = step.NeededParam(com);
    return needed != SkillComType::Base && !com.mCast.mScp->GetParam(needed);
}

void LogMissingParam(const ObjComSkill& com, SkillComType type) {
    TRACE::LogError("Skill::Update skill {0} has no block {1}", com.mCast.mScp->nID, EnumName(type));
}

}  // namespace

const SkillComParam* ExpectParam(const ObjComSkill& com, SkillComType type) {
    const SkillComParam* param = com.mCast.mScp->GetParam(type);
    if (!param) LogMissingParam(com, type);
    return param;
}

const SkillCom* Skill::GetCom(SkillComType type) {
    const SkillKind* kind = FindSkillKind(type);
    return kind ? kind->com : nullptr;
}

bool Skill::Update(ObjComSkill& com, SkillInput& input) {
    const SkillComType type = CurrentType(com);
    const SkillCom* step = GetCom(type);
    if (!step) {
        TRACE::LogError("Skill::Update Get Skill Com Is NULL, type={0}", EnumName(type));
        return false;
    }
    if (LacksParam(*step, com)) {
        LogMissingParam(com, step->NeededParam(com));
        return false;
    }
    // Kinds are compared, not positions, so two steps of one kind in a row share one Start.
    if (com.mCast.mStartedType != type) {
        com.mCast.mStartedType = type;
        step->Start(com, input);
    }
    switch (step->Execute(com, input)) {
        case SkillComResult::OK:
            // FinishStep returns true after the last step; otherwise the next step waits for the
            // next tick.
            return !com.FinishStep();
        case SkillComResult::Wait:
            return true;
        case SkillComResult::Error:
            return false;
    }
    return false;
}

void Skill::OnInterrupt(ObjComSkill& com) {
    const SkillCom* step = GetCom(CurrentType(com));
    if (!step) return;
    if (!LacksParam(*step, com)) step->OnInterrupt(com);
    if (com.mOwner->mIsLocalClient) VoHelper::FreshUI({"SkillInterrupt"});
}

void Skill::OnStop(ObjComSkill& com) {
    const SkillCom* step = GetCom(CurrentType(com));
    if (step && !LacksParam(*step, com)) step->OnStop(com);
}

}  // namespace VoWorld
