/*
 * Keeps a cast in its loop step until the handler in com.mCast.mSkillLoopHandler reports the end
 * or an end is asked for. Start may install a buff as handler, Execute asks it on each run, and
 * OnInterrupt and OnStop pass the ending on to it.
 */
#include "world/skill/steps/loop.h"

#include <memory>

#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_Loop::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "buff", nBuffID);
    return true;
}

SkillComType SkillComLoop::NeededParam(const ObjComSkill& com) const {
    // With a handler already in place, the settings of this step aren't needed.
    return com.mCast.mSkillLoopHandler ? SkillComType::Base : SkillComType::Loop;
}

void SkillComLoop::Start(ObjComSkill& com, SkillInput& input) const {
    const auto* param = com.mCast.mScp->GetParam<SkillComParam_Loop>();
    if (!param || param->nBuffID == 0) return;
    const std::shared_ptr<Buff> buff = com.mOwner->mComBuff->AddNew(param->nBuffID, com.mOwner->mID);
    if (!buff) {
        // A handler set by an earlier step can still drive the loop, so the end is asked for only
        // without one.
        if (!com.mCast.mSkillLoopHandler) com.RaiseLoop();
        return;
    }
    // Only its step ends a loop buff, so one that can't drive the step would stay for good.
    const auto handler = std::dynamic_pointer_cast<ISkillLoopHandler>(buff);
    if (!com.SetLoopHandler(handler) && handler) buff->bInvalid = true;
    // This may be the earlier handler if the new buff wasn't accepted.
    if (com.mCast.mSkillLoopHandler) com.mCast.mSkillLoopHandler->OnLoopStart(com, input);
}

SkillComResult SkillComLoop::Execute(ObjComSkill& com, const SkillInput& input) const {
    ISkillLoopHandler* handler = com.mCast.mSkillLoopHandler.get();
    // A requested end skips OnLoop but still reaches OnLoopEnd. A result other than OK returns
    // without it.
    if (!com.mCast.mIsAskedToEnd) {
        const SkillComResult result = handler ? handler->OnLoop(com, input) : SkillComResult::Wait;
        if (result != SkillComResult::OK) return result;
    }
    if (handler) handler->OnLoopEnd(com, input);
    return SkillComResult::OK;
}

void SkillComLoop::OnInterrupt(ObjComSkill& com) const {
    com.RaiseLoop();
    if (com.mCast.mSkillLoopHandler) com.mCast.mSkillLoopHandler->OnLoopInterrupt(com);
}

void SkillComLoop::OnStop(ObjComSkill& com) const {
    com.RaiseLoop();
    if (com.mCast.mSkillLoopHandler) com.mCast.mSkillLoopHandler->OnLoopStop(com);
}

}  // namespace VoWorld
