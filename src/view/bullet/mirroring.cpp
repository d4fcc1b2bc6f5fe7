/*
 * Makes views follow their logic objects. Both classes note the height of their Base component
 * once, when they are built, and then hand it to MirrorLogic in each update, which takes the place
 * on the pitch from the logic. The Base component must therefore exist and stand at its height
 * before either of them is made.
 */
#include "view/bullet/mirroring.h"

#include "base/events/view_records.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"
#include "world/object/obj.h"
#include "world/object/registry.h"

namespace VoView {

namespace {

// Without a logic object, or while that has no mComBase, the view stays where it was last put.
void MirrorLogic(ObjViewComBase& base, float height) {
    const VoWorld::Obj* obj = base.mOwner.LogicObj();
    if (obj && obj->mComBase) base.SetPosition(G::JV2V(obj->mComBase->mPosition) + Axis3::up * height);
}

}  // namespace

ObjViewComBulletRebound::ObjViewComBulletRebound(ObjView& owner, const SObjViewComBulletInit& init)
    : ObjViewComBullet(owner, init), m_fHeight(Base().mPosition().y) {
    Listen(VoEventType::OnHit);
    Listen(VoEventType::ViewEnd);
}

// An object that is made late in a tick joins the match only in the next one, and is not gone meanwhile.
bool ObjViewComBulletRebound::InnerUpdate(float /*deltaTime*/) {
    MirrorLogic(Base(), m_fHeight);
    return SceneView().Match().mObjManager->IsUsed(mOwner.mID);
}

bool ObjViewComBulletRebound::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    // The context decides about a hit and the type about the end, so an event without a hit
    // context skips Execute.
    if (const auto* hit = As<SObjViewOnHitContext>(context)) Execute(hit->nID);
    if (nSrcType == VoEventType::ViewEnd) mOwner.mInvalid = true;
    return true;
}

ObjViewComBulletMoveWallBlock::ObjViewComBulletMoveWallBlock(ObjView& owner)
    : ObjViewCom(owner), m_fHeight(Base().mPosition().y) {}

void ObjViewComBulletMoveWallBlock::Update(float /*deltaTime*/) {
    MirrorLogic(Base(), m_fHeight);
}

}  // namespace VoView
