/*
 * Moves objects over the pitch for walking, dashes, belts and drags, all through the shared helper
 * Go. Go advances in short steps, and after each one lets the other objects react and then checks
 * portals and walls, until something stops it or the length is used up. The callers differ in
 * where the speed comes from, which MoveKind they pass and how they store the end position. Forced
 * moves use SetPosition, which also tells the view, while a walk writes the position directly
 * unless a portal carried the object.
 */
#include "world/object/movement.h"

#include "world/hero/followers.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// How the ways of moving differ.
struct MoveKind {
    bool takesPortals;
    bool isTurned;  // goes on along the direction that a wall or portal has turned
};
constexpr MoveKind walk{.takesPortals = true, .isTurned = false};
constexpr MoveKind dogWalk{.takesPortals = false, .isTurned = false};
constexpr MoveKind slip{.takesPortals = true, .isTurned = true};
constexpr MoveKind belt{.takesPortals = true, .isTurned = true};
constexpr MoveKind drag{.takesPortals = false, .isTurned = true};

// Where and how a move ended.
struct MoveEnd {
    KyVector2 position;
    bool isStopped = false;   // by a wall or a portal
    bool isTeleport = false;  // the portal carried it
};

// Returns where the move ended but leaves storing it to the caller, so the object's own mPosition
// is not written here.
MoveEnd Go(Obj& obj, KyVector2 dir, int64_t length, MoveKind kind) {
    const ObjManager& objects = obj.Objects();
    GroundManager& ground = obj.Pitch();
    MoveStep step = MoveStep::Of(obj, dir);
    bool isStopped = false;
    // GoInSteps holds the direction by reference. Given step.dir, later steps follow any turn that
    // a check makes; given dir, they keep to the first line.
    GoInSteps(step, kind.isTurned ? step.dir : dir, length, [&] {
        if (!obj.mComProp->HasFlag(ObjFlagID::NoRolePush)) objects.OnRoleMove(obj, *obj.mComBase, step.position);
        // The portal comes first, and if it stops the move, the wall check is skipped for that
        // step.
        isStopped = (kind.takesPortals && ground.OnPortalCheck(step)) || ground.OnObjCheck(step);
        return isStopped;
    });
    return {.position = step.position, .isStopped = isStopped, .isTeleport = step.isPortal};
}

int64_t WalkLength(const Obj& obj, uint32_t nDeltaTime) {
    // A speed of 3000 over 33 ms gives 99 units. The division drops the fraction, so a speed of 50
    // gives 1, not 1.65.
    return WayLength(obj.mComProp->Get(ObjPropID::MoveSpeed), nDeltaTime);
}

void Face(const Obj& obj, KyVector2 dir) {
    // With CantRotate the object still moves along dir, but keeps its old facing.
    if (!obj.mComProp->HasFlag(ObjFlagID::CantRotate)) obj.mComBase->mDirection = dir;
}

}  // namespace

void ObjComMove::Move(KyVector2 MoveDir, uint32_t nDeltaTime) {
    ObjComBase& base = *mOwner->mComBase;
    Face(*mOwner, MoveDir);
    const KyVector2 start = base.mPosition;
    const MoveEnd end = Go(*mOwner, MoveDir, WalkLength(*mOwner, nDeltaTime), walk);
    if (end.isTeleport)
        base.SetPosition(end.position);
    else
        base.mPosition = end.position;

    // Measured from start to end rather than planned, so a walk that a wall cuts short counts only
    // the ground gained.
    const int32_t length = G::Distance(start, end.position);
    nMoveTotalLength += length;
    if (mOwner->mComSkill && mOwner->mComProp->IsAlive()) mOwner->mComSkill->mMoveLength += length;
}

// The facing stays as it was, since SetPosition with one argument keeps mDirection. bHit is set
// for a portal as well as for a wall.
int32_t ObjComMove::Slip(KyVector2 dir, uint32_t nDeltaTime, int32_t nSpeed, bool& bHit) {
    const int64_t length = WayLength(nSpeed, nDeltaTime);
    const MoveEnd end = Go(*mOwner, dir, length, slip);
    mOwner->mComBase->SetPosition(end.position);
    bHit = end.isStopped;
    return Low32(length);
}

bool ObjComMove::BeConveyorBelt(KyVector2 dir, uint32_t nDeltaTime, int32_t nSpeed) {
    const MoveEnd end = Go(*mOwner, dir, WayLength(nSpeed, nDeltaTime), belt);
    mOwner->mComBase->SetPosition(end.position);
    return end.isStopped;
}

bool ObjComMove::Drag(KyVector2 dir, uint32_t nDeltaTime, int32_t nSpeed) {
    // As drag takes no portals, a true result means that OnObjCheck stopped it.
    const MoveEnd end = Go(*mOwner, dir, WayLength(nSpeed, nDeltaTime), drag);
    mOwner->mComBase->SetPosition(end.position);
    return end.isStopped;
}

void ObjComMove::SendMoveCommand(int32_t nSpeed, OCMoveType type) const {
    ObjCommandMove command;
    // The view gets the speed in thousandths turned into whole units: 4500 becomes 4.5.
    command.mSpeed = static_cast<float>(nSpeed * 0.001);
    command.mType = type;
    mOwner->FireView(VoEventType::ObjMove, command);
}

// Unlike the base's walk, this adds nothing to nMoveTotalLength and sends no position to the view.
void ObjComDogMove::Move(KyVector2 MoveDir, uint32_t nDeltaTime) {
    ObjComBase& base = *mOwner->mComBase;
    Face(*mOwner, MoveDir);
    int64_t length = WalkLength(*mOwner, nDeltaTime);
    // The cap holds only in the Default status: with 200 units to walk and 120 to the follow
    // position, the dog goes 120.
    const auto* follow = mOwner->GetCom<ObjComFollow_Dog>();
    if (follow && follow->mDogStatus == EDogStatus::Default)
        length = std::min<int64_t>(length, G::Distance(base.mPosition, follow->mFollowPos));
    base.mPosition = Go(*mOwner, MoveDir, length, dogWalk).position;
}

}  // namespace VoWorld
