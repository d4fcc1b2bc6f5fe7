/*
 * Carries the caster along a line over several ticks. Start gives the dash buff, offers it to the
 * cast as its slip handler and sends the Slip command. Execute then moves him one tick's length at
 * a time and answers Wait until the covered length reaches mSlipMaxLength or the handler ends the
 * dash. The end, an interrupt and a stop all go through StopDash first and then tell the handler,
 * if there is one. The handler and the covered length live in com.mCast, because the step's
 * methods are const. The random variant changes only the direction and inherits the rest.
 */
#include "world/skill/steps/moving/dash.h"

#include <memory>
#include <string>

#include "base/math/trig.h"
#include "scheme/play/limits.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// An ID of 0 stands for no buff and gives null, so callers can pass a key that wasn't set.
std::shared_ptr<Buff> GiveToDasher(const ObjComSkill& com, uint32_t nBuffID) {
    return nBuffID == 0 ? nullptr : com.mOwner->mComBuff->AddNew(nBuffID, com.mOwner->mID);
}

// Moves the caster by one tick's length. Returns false if the cast's handler ends the dash.
bool DashOn(ObjComSkill& com, MoveStep& step, int64_t length, bool bRoleHit) {
    const Obj& caster = *com.mOwner;
    bool goesOn = true;
    GoInSteps(step, step.dir, length, [&] {
        // The push comes before the pitch check, so that the check is made after other heroes have
        // had their effect on the step.
        if (bRoleHit && !caster.mComProp->HasFlag(ObjFlagID::NoRolePush))
            com.Objects().OnRoleMove(caster, *caster.mComBase, step.position);
        const bool isHit = com.Pitch().OnObjCheck(step);
        // The handler ends the dash by answering OK. It is asked even if the pitch check has just
        // hit something. Such a hit ends only this tick's walk, because goesOn stays true.
        if (com.mCast.mSkillSlipHandler)
            goesOn = com.mCast.mSkillSlipHandler->OnSlip(com, step.position, step.dir) != SkillComResult::OK;
        return isHit || !goesOn;
    });
    // The view isn't told, because it dashes by itself between the commands Slip and StopSlip.
    caster.mComBase->mPosition = step.position;
    return goesOn;
}

void StopDash(ObjComSkill& com, int32_t nSpeed) {
    com.mOwner->mComMove->SendMoveCommand(nSpeed, OCMoveType::StopSlip);
    com.RaiseLoop();
}

KyVector2 TurnedClockwise(KyVector2 dir, int32_t angle) {
    // The angle is in thousandths of a degree. For example, 90000 is a quarter turn with cos 0 and
    // sin 1, which takes (0, 1000) to about (1000, 0).
    const float radians = static_cast<float>(angle) * 0.017453292f / 1000;
    const float cos = Cos(radians);
    const float sin = Sin(radians);
    const auto x = static_cast<float>(dir.x);
    const auto z = static_cast<float>(dir.z);
    return {CeilToInt(cos * x + sin * z), CeilToInt(cos * z - sin * x)};
}

}  // namespace

bool SkillComParam_Slip::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", nSpeed, Limits::speed);
    ReadKey(DicParam, "rolehit", bRoleHit);
    ReadKey(DicParam, "buff", nBuffID);
    ReadKey(DicParam, "endBuff", nEndBuffID);
    ReadKey(DicParam, "missBuff", nNoHitBuffID);
    return true;
}

void SkillComSlip::Start(ObjComSkill& com, SkillInput& /*input*/) const {
    const auto& param = Param(com);
    if (const std::shared_ptr<Buff> buff = GiveToDasher(com, param.nBuffID)) {
        // Only its dash ends a dash buff, so one that can't ride on the dash would stay for good.
        const auto handler = std::dynamic_pointer_cast<ISkillSlipHandler>(buff);
        // A buff that is no slip handler gives a null handler here and stays as an ordinary buff.
        if (!com.SetSlipHandler(handler) && handler) buff->bInvalid = true;
    }
    com.mOwner->mComMove->SendMoveCommand(param.nSpeed, OCMoveType::Slip);
}

SkillComResult SkillComSlip::Execute(ObjComSkill& com, const SkillInput& input) const {
    const auto& param = Param(com);
    const int64_t length = WayLength(param.nSpeed, input.nDeltaTime);
    MoveStep step = MoveStep::Of(*com.mOwner, input.dir);
    if (DashOn(com, step, length, param.bRoleHit)) {
        int32_t& covered = com.mCast.mSlipLength;
        // This adds the planned length, not the way really made, so a wall can't make the dash
        // last longer. With a maximum of 1000 and 300 a tick the total goes 300, 600, 900, 1200,
        // and the fourth tick ends the dash.
        covered = Clamp32(covered + length);
        if (covered < com.mSlipMaxLength) return SkillComResult::Wait;
    }
    StopDash(com, param.nSpeed);
    // OnSlipEnd answers false if the miss buff is due. Without a handler there is no miss buff.
    if (com.mCast.mSkillSlipHandler && !com.mCast.mSkillSlipHandler->OnSlipEnd(com, step.position, step.dir))
        GiveToDasher(com, param.nNoHitBuffID);
    return SkillComResult::OK;
}

void SkillComSlip::OnInterrupt(ObjComSkill& com) const {
    StopDash(com, 0);
    if (com.mCast.mSkillSlipHandler) com.mCast.mSkillSlipHandler->OnSlipInterrupt(com);
}

void SkillComSlip::OnStop(ObjComSkill& com) const {
    StopDash(com, 0);
    if (com.mCast.mSkillSlipHandler) com.mCast.mSkillSlipHandler->OnSlipStop(com);
    GiveToDasher(com, Param(com).nEndBuffID);
}

bool SkillComParam_RandomDirSlip::Init(const Dictionary& DicParam) {
    std::string angles;
    // The angles are read first, and a missing or unreadable list fails the block before the
    // ordinary dash keys are read.
    return ReadKey(DicParam, "angle", angles) && StrConvert::ToIntArray(angles, angle, '|') &&
           SkillComParam_Slip::Init(DicParam);
}

void SkillComRandomDirSlip::Start(ObjComSkill& com, SkillInput& input) const {
    SkillComSlip::Start(com, input);
    const auto* param = dynamic_cast<const SkillComParam_RandomDirSlip*>(&Param(com));
    // An empty list must leave here, because the draw below would ask for an index from 0 to -1.
    if (!param || param->angle.empty()) return;
    const int32_t index = com.Match().mMT.Range(0, static_cast<int32_t>(param->angle.size()) - 1);
    ObjComBase& base = *com.mOwner->mComBase;
    // Execute moves along input.dir and not along the caster's facing, so the drawn direction has
    // to be written back into the input. SetPosition then turns him to match and leaves him where
    // he is.
    input.dir = TurnedClockwise(base.mDirection, param->angle[static_cast<size_t>(index)]);
    base.SetPosition(base.mPosition, input.dir);
}

}  // namespace VoWorld
