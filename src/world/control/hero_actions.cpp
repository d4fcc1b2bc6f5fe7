/*
 * Carries out idling, walking and dizziness as actions that AIActionManager runs. Idling gives way
 * to whatever is added, while walking goes on beside other actions and yields only to death.
 * Dizziness has no end of its own and lasts until something clears or stops it.
 */
#include "world/control/hero_actions.h"

#include <memory>

#include "base/events/view_commands.h"
#include "world/object/movement.h"
#include "world/object/property.h"

namespace VoWorld {

// Idle

void AIActionIdle::Enter() {
    mOwner->FireView(VoEventType::PlayAnim, ObjCommandAnim{.mType = ObjAnimType::Idle});
}

bool AIActionIdle::OnActionAdd(const AIAction& /*action*/) {
    mNeedExit = true;
    return true;
}

// Move

void AIActionMove::Walk(AIActionManager& actions, KyVector2 dir) {
    // A walk that is under way only gets the new direction, so Enter doesn't send its move command
    // again.
    if (auto* running = actions.GetAction<AIActionMove>()) {
        running->SetMoveData(false, dir);
        return;
    }
    auto move = actions.NewAction<AIActionMove>();
    move->SetMoveData(false, dir);
    actions.AddAction(std::move(move));
}

void AIActionMove::Enter() {
    mOwner->mComMove->SendMoveCommand(mOwner->mComProp->Get(ObjPropID::MoveSpeed), OCMoveType::Move);
}

void AIActionMove::Exit() {
    ObjComMove& move = *mOwner->mComMove;
    move.nMoveTotalLength = 0;
    move.SendMoveCommand(mOwner->mComProp->Get(ObjPropID::MoveSpeed), OCMoveType::StopMove);
}

bool AIActionMove::OnActionAdd(const AIAction& action) {
    if (action.mID == AIActionID::Death) mNeedExit = true;
    return true;
}

bool AIActionMove::LS_Update(uint32_t nDeltaTime) {
    const ObjComProp& prop = *mOwner->mComProp;
    // Returning false makes the manager call Exit in the same tick, which sends StopMove.
    if (m_bStop || prop.HasFlag(ObjFlagID::MoveForbidden)) return false;
    // The reversal is worked out anew in each tick and m_MoveDir keeps the chosen direction, so
    // the hero walks the right way again once the flag goes.
    mOwner->mComMove->Move(prop.HasFlag(ObjFlagID::ReverseAction) ? m_MoveDir.back() : m_MoveDir, nDeltaTime);
    return true;
}

// Weak

void AIActionWeak::Enter() {
    mOwner->mComProp->AddFlag(ObjFlagID::CantRotate);
    mOwner->FireView(VoEventType::SetAnims, ObjCommandSetAnim{.szIdle = "Dizzy", .szRun = "Dizzy"});
    mOwner->FireView(VoEventType::Weak, ObjCommandWeak{.bStart = true}, true);
}

void AIActionWeak::Exit() {
    mOwner->FireView(VoEventType::Weak, ObjCommandWeak{.bStart = false}, true);
    mOwner->FireView(VoEventType::SetAnims, ObjCommandSetAnim{.bReset = true});
    // Reset may call Exit before Enter ran, and this would then remove a flag that the action
    // never added.
    if (mHasCallEnter) mOwner->mComProp->DelFlag(ObjFlagID::CantRotate);
}

}  // namespace VoWorld
