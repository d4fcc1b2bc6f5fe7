#pragma once

#include "view/object/obj_view.h"

// The steps by which actions bring a view after its object. Those that read the logic do nothing once the object has
// left the match. Lengths are world units and angles degrees.

namespace VoView {

float LagBehindObject(const ObjView& view);     // over the ground; 0 without an object
void CatchUp(const ObjView& view, float step);  // goes that far toward the object at most, and keeps its height
void SnapToObject(const ObjView& view);         // goes all the way
void FaceAsObject(const ObjView& view);
bool TurnToward(const ObjView& view, const Vector3& direction, float step);  // returns whether it has arrived

// Tells the scripts to send the stick's direction again, if this is the local player's view.
void ResetMoveData(const ObjView& view);

}  // namespace VoView
