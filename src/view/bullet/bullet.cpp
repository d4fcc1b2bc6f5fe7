#include "view/bullet/bullet.h"

#include "view/object/model_look.h"
#include "view/scene/scene_view.h"
#include "world/bullet/bullet.h"

namespace VoView {

SObjViewComBulletInit SObjViewComBulletInit::Of(const SObjComBulletInit& init, int32_t nViewRange) {
    return {init.bHit, init.nHitResID, init.nAudioID, init.nCreatorID, nViewRange};
}

void ObjViewComBullet::Update(float deltaTime) {
    if (!InnerUpdate(deltaTime)) mOwner.mInvalid = true;
}

void ObjViewComBullet::Execute(uint32_t nTargetID) const {
    const ObjView* target = SceneView().GetObjView(nTargetID);
    if (!target) return;
    if (m_bullet.bHit && target->mIdf()) target->mIdf()->ViewHit();
    target->ShowFX(m_bullet.nHitResID);
    if (m_bullet.nCreatorID == SceneView().Match().mLocal.mLocalID) target->PlayAudio(m_bullet.nAudioResID);
}

}  // namespace VoView
