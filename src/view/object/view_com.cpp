/*
 * Gives the components their way to the owner's scene, to its Base component and to events, whose
 * subscriptions are kept in the component itself.
 */
#include "view/object/view_com.h"

#include <stdexcept>

#include "view/object/obj_view.h"

namespace VoView {

VoSceneView& ObjViewCom::SceneView() const {
    return mOwner.mOwnerSceneView;
}

ObjViewComBase& ObjViewCom::Base() const {
    if (!mOwner.mViewComBase) throw std::logic_error("the view has no Base component");
    return *mOwner.mViewComBase;
}

// Passing the owner's mID as the source ties the subscription to this one view.
void ObjViewCom::Listen(VoEventType type) {
    Listen(VoEventID::ObjView, type, mOwner.mID);
}

void ObjViewCom::Listen(VoEventID group, VoEventType type, uint32_t nSrcID) {
    m_subscriptions.Add(EventEngine::Instance(), this, group, type, nSrcID);
}

}  // namespace VoView
