/*
 * Moves heroes at once instead of sliding them: one buff puts its owner on an aimed point, the
 * other swaps him with its creator.
 */
#include "world/buff/effects/moving/teleports.h"

#include "base/math/geometry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

void BuffTeleport::OnExecute(uint32_t /*nDeltaTime*/) {
    Obj& owner = Owner();
    MoveStep step = MoveStep::Of(owner, G::GetDir(owner.mComBase->mPosition, m_TargetPos));
    step.position = m_TargetPos;
    // The check works on the step itself, so the position and direction must be read back from it
    // afterwards.
    owner.Pitch().OnObjCheck(step);
    owner.mComBase->SetPosition(step.position, step.dir);
    owner.FireView(VoEventType::ObjTeleport);
}

void BuffSwitchPos::OnExecute(uint32_t /*nDeltaTime*/) {
    const Obj* creator = Creator();
    if (!creator || creator->mComProp->IsDead() || creator->mComProp->HasFlag(ObjFlagID::MoveForbidden)) return;
    // Copied first, because the next line overwrites it.
    const KyVector2 creatorPos = creator->mComBase->mPosition;
    creator->mComBase->SetPosition(Owner().mComBase->mPosition);
    Owner().mComBase->SetPosition(creatorPos);
}

}  // namespace VoWorld
