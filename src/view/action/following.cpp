/*
 * Moves and turns a view toward the place and direction of its logic object, by a limited step or
 * all at once. Logic positions are converted to world units on the ground, and the height is taken
 * from the view.
 */
#include "view/action/following.h"

#include <limits>

#include "base/script_bridge.h"
#include "view/object/base.h"
#include "world/object/obj.h"

namespace VoView {

float LagBehindObject(const ObjView& view) {
    const VoWorld::Obj* obj = view.LogicObj();
    return obj ? Distance(Flattened(view.mViewComBase->mPosition()), G::JV2V(obj->mComBase->mPosition)) : 0;
}

void CatchUp(const ObjView& view, float step) {
    const VoWorld::Obj* obj = view.LogicObj();
    if (!obj) return;
    const Vector3 position = view.mViewComBase->mPosition();
    const Vector3 target = G::JV2V(obj->mComBase->mPosition) + Axis3::up * position.y;
    const float distance = Distance(position, target);
    // With distance 5 and step 2 the view goes 2 / 5 of the way. The second test keeps a distance
    // near 0 from becoming the divisor.
    const bool arrives = distance <= step || distance <= 0.001f;
    view.mViewComBase->SetPosition(arrives ? target : position + (target - position) * (step / distance));
}

void SnapToObject(const ObjView& view) {
    CatchUp(view, std::numeric_limits<float>::max());
}

void FaceAsObject(const ObjView& view) {
    if (const VoWorld::Obj* obj = view.LogicObj()) view.mViewComBase->SetDirection(G::JV2V(obj->mComBase->mDirection));
}

bool TurnToward(const ObjView& view, const Vector3& direction, float step) {
    ObjViewComBase& base = *view.mViewComBase;
    const bool arrives = Angle(base.mDirection(), direction) <= step;
    if (arrives)
        base.SetDirection(direction);
    else
        base.TurnBy(Cross(base.mDirection(), direction).y > 0 ? step : -step);
    return arrives;
}

void ResetMoveData(const ObjView& view) {
    if (view.mIsLocalClient) VoHelper::FreshUI({"ResetMoveData"});
}

}  // namespace VoView
