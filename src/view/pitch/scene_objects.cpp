/*
 * Holds two view components for things on the pitch: an obstacle whose model is switched off by a
 * hit and on again by Reset, and a portal's second mouth, which is loaded and placed once.
 */
#include "view/pitch/scene_objects.h"

#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

ObjViewComSceneKeeper::ObjViewComSceneKeeper(ObjView& owner, uint32_t nHitResID)
    : ObjViewCom(owner), m_nHitFX(nHitResID) {
    Listen(VoEventType::OnHit);
}

void ObjViewComSceneKeeper::Reset() {
    if (SceneObject* model = Base().mInnerObject()) model->SetActive(true);
}

bool ObjViewComSceneKeeper::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    SceneObject* model = Base().mInnerObject();
    // Without a model there is nothing to hide, and the effect is left out as well.
    if (!model) return true;
    model->SetActive(false);
    SceneView().AddFX(m_nHitFX, Base().mPosition(), Base().mDirection());
    return true;
}

ObjViewComScenePortalCircle::ObjViewComScenePortalCircle(ObjView& owner, uint32_t nResID, const Vector3& pos2)
    : ObjViewCom(owner) {
    // The place is converted from logic to world units and captured by value, so the handler
    // doesn't depend on the constructor's argument, which may be gone when the load ends.
    m_InnerObject.Load(nResID, [position = pos2 / G::UNIT](SceneObject& mouth) {
        mouth.SetPosition(position);
        mouth.SetLocalRotation({});
        mouth.SetLocalScale({1, 1, 1});
        mouth.SetActive(true);
    });
}

}  // namespace VoView
