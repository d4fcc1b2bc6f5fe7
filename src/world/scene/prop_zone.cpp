/*
 * Tests a step of a hero or ball against a circle or rectangle and reports a touch to
 * mOnHitCallback; Init must run first, since it makes the shape that OnObjCheck reads.
 */
#include "world/scene/prop_zone.h"

#include "world/object/obj.h"
#include "world/object/property.h"

namespace VoWorld {

void CollisionSceneProp::Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, GroundManager* mgr,
                              uint32_t nSerialNumber) {
    Create(mgr, nSerialNumber);
    if (width <= 0)
        m_ColliderCheck = std::make_unique<ColliderCheck_Circle>(height);
    else
        m_ColliderCheck = std::make_unique<ColliderCheck_Rect>(width, height, dir);
    m_ColliderCheck->mPosition = pos;
}

bool CollisionSceneProp::OnObjCheck(MoveStep& step) {
    const bool isRole = step.obj.mType == ObjType::Role;
    if (!isRole && step.obj.mType != ObjType::Ball) return false;
    int32_t reach = step.nRadius;
    // A hero's pick-up range widens the test: a step radius of 500 and a range of 300 check 800.
    if (isRole && step.obj.mComProp) reach += step.obj.mComProp->Get(ObjPropID::PickupScenePropRange);
    if (mOnHitCallback && m_ColliderCheck->Check(static_cast<uint32_t>(reach), step.position))
        mOnHitCallback->OnObjHit(step);
    return false;
}

}  // namespace VoWorld
