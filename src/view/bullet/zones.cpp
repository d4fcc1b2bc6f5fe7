/*
 * Keeps bullets that don't fly: areas that may follow their creator, a music box and a wall of
 * water. The area sets its place anew in each update, while the other two act on one event each.
 */
#include "view/bullet/zones.h"

#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

bool ObjViewComZone::InnerUpdate(float /*deltaTime*/) {
    // If the creator has no view, the area stays where he was last seen.
    const ObjViewComBase* creator = m_bFollowCreator ? SceneView().GetBase(m_bullet.nCreatorID) : nullptr;
    if (creator) Base().SetPosition(creator->mPosition());
    return true;
}

ObjViewComBulletMusicBox::ObjViewComBulletMusicBox(ObjView& owner, const SObjViewComBulletInit& init,
                                                   uint32_t nDestroyFXID)
    : ObjViewComBullet(owner, init), m_nDestroyFXID(nDestroyFXID) {
    Listen(VoEventType::ViewEnd);
}

// The logic may send ViewEnd twice.
bool ObjViewComBulletMusicBox::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    Explode(m_nDestroyFXID);
    // The false ends the listening, so a second ViewEnd doesn't show the effect again.
    return false;
}

ObjViewComBulletWaterWall::ObjViewComBulletWaterWall(ObjView& owner, const SObjViewComBulletInit& init,
                                                     float fOffsetLength)
    : ObjViewComBullet(owner, init), m_fOffsetLength(fOffsetLength) {
    Listen(VoEventType::ObjResLoadDone);
}

bool ObjViewComBulletWaterWall::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    // This waits for ObjResLoadDone because the offset applies to the model, not to the view
    // itself.
    Base().SetInnerObjPosition({0, 0, m_fOffsetLength});
    return false;
}

}  // namespace VoView
