/*
 * Reports heroes and balls inside a fixed zone to mOnHitCallback and never stops them. Init must
 * run first, as it creates the area that the check uses.
 */
#include "world/prop_zone.h"

#include "world/obj.h"
#include "world/property.h"

namespace VoWorld {

void CollisionSceneProp::Init(KyVector2 pos, KyVector2 dir, int32_t width, int32_t height, GroundManager* mgr,
                              uint32_t nSerialNumber) {
    Create(mgr, nSerialNumber);
    // Without a width, height is the radius of a circle and dir goes unused.
    if (width <= 0)
        m_ColliderCheck = std::make_unique<ColliderCheck_Circle>(height);
    else
        m_ColliderCheck = std::make_unique<ColliderCheck_Rect>(width, height, dir);
    m_ColliderCheck->mPosition = pos;
}

bool CollisionSceneProp::OnObjCheck(Obj& obj, const ObjComCamp* Camp, ObjComProp* Prop, int32_t nRadius, KyVector2& dir,
                                    KyVector2& position, Vector3& normal, KyVector2 prePos) {
    if (obj.mType != ObjType::Role && obj.mType != ObjType::Ball) return false;
    // Heroes are noticed from further away, by their pickup range; balls only by their radius.
    if (obj.mType == ObjType::Role && Prop) nRadius += Prop->Get(ObjPropID::PickupScenePropRange);
    if (mOnHitCallback && m_ColliderCheck->Check(static_cast<uint32_t>(nRadius), position))
        mOnHitCallback->OnObjHit(obj, Camp, Prop, dir, position, normal, prePos);
    return false;
}

}  // namespace VoWorld
