/*
 * Holds a cast at its channel step until ObjComSkill::AdvanceChannel reports that the time is up.
 * Start may give the caster a protecting buff, and Execute then waits from call to call and
 * finally sets mIsChannelDone in the cast. OnStop reads that flag to tell a stopped channel from a
 * finished one.
 */
#include "world/skill/steps/channel.h"

#include "scheme/settings/client.h"
#include "world/buff/buff_holder.h"
#include "world/object/property.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

void FireChannelDone(const ObjComSkill& com) {
    com.Events().FireExecute(VoEventID::Obj, VoEventType::SkillChannelDone, com.mOwner->mID, nullptr, false);
}

}  // namespace

bool SkillComParam_Channel::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "UnBreak", bUnbreak);
    ReadKey(DicParam, "StopView", bStopView);
    // Only "time" decides whether the settings are valid; the two switches stay false when their
    // keys are absent.
    return ReadKey(DicParam, "time", nChannelTime);
}

void SkillComChannel::Start(ObjComSkill& com, SkillInput& /*input*/) const {
    const Obj& caster = *com.mOwner;
    if (Param(com).bUnbreak && caster.mComBuff)
        caster.mComBuff->AddNew(com.Match().mClientScheme->nBuff_ChannelUnbreak, caster.mID);
}

SkillComResult SkillComChannel::Execute(ObjComSkill& com, const SkillInput& input) const {
    if (!com.AdvanceChannel(input.nDeltaTime)) return SkillComResult::Wait;
    com.mCast.mIsChannelDone = true;
    if (Param(com).bStopView) com.RaiseLoop();
    return SkillComResult::OK;
}

void SkillComChannel::OnInterrupt(ObjComSkill& com) const {
    const auto& param = Param(com);
    if (param.bUnbreak) FireChannelDone(com);
    if (param.bStopView) com.RaiseLoop();
}

void SkillComChannel::OnStop(ObjComSkill& com) const {
    ObjComProp& prop = *com.mOwner->mComProp;
    // Only an ultimate whose channel is unfinished gets the energy, as much as MaxEnergy.
    if (!com.mCast.mIsChannelDone && com.mCast.mType == SkillType::Ultimate)
        prop.Add(ObjPropID::Energy, prop.Get(ObjPropID::MaxEnergy));
    if (Param(com).bUnbreak) FireChannelDone(com);
}

}  // namespace VoWorld
