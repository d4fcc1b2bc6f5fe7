/*
 * Gives the bullet kinds their common services: ending the view, showing hits, exploding, and
 * finding a ball. Update runs the kind's InnerUpdate and turns a false into mInvalid on the owner.
 * Targets are looked up by id at the moment of use, so one that has gone is skipped.
 */
#include "view/bullet/bullet.h"

#include "view/ball/ball.h"
#include "view/object/base.h"
#include "view/object/model_look.h"
#include "view/scene/scene_view.h"
#include "world/bullet/bullet.h"

namespace VoView {

SObjViewComBulletInit SObjViewComBulletInit::Of(const SObjComBulletInit& init, int32_t nViewRange) {
    // The values are matched by position, so their order must follow the fields of
    // SObjViewComBulletInit.
    return {init.bHit, init.nHitResID, init.nAudioID, init.nCreatorID, nViewRange};
}

void ObjViewComBullet::Update(float deltaTime) {
    if (!InnerUpdate(deltaTime)) mOwner.mInvalid = true;
}

void ObjViewComBullet::Execute(uint32_t nTargetID) const {
    const ObjView* target = SceneView().GetObjView(nTargetID);
    if (!target) return;
    if (m_bullet.bHit) Flash(nTargetID);
    target->ShowFX(m_bullet.nHitResID);
    if (m_bullet.nCreatorID == SceneView().Match().mLocal.mLocalID) target->PlayAudio(m_bullet.nAudioResID);
}

void ObjViewComBullet::Flash(uint32_t nTargetID) const {
    // A target without mIdf gets no flash, though Execute still goes on to its effect and sound.
    if (const ObjView* target = SceneView().GetObjView(nTargetID); target && target->mIdf()) target->mIdf()->ViewHit();
}

void ObjViewComBullet::Explode(uint32_t nResID, uint32_t nAudioID, const Vector3& dir) const {
    if (nResID != 0) SceneView().AddFX(nResID, Base().mPosition(), dir);
    if (nAudioID != 0) SceneView().PlayAudioAtScenePoint(nAudioID, Base().mPosition());
}

std::optional<Vector3> ObjViewComBullet::BallPosition(uint32_t nBallID) const {
    const ObjViewComBase* base = SceneView().GetBase(nBallID);
    if (!base) return std::nullopt;
    const ObjViewComBall* ball = base->mOwner.mViewComBall;
    const bool hasModel = ball && ball->mBallMono && ball->mBallMono->mObjMove;
    // A ball whose model is not there yet still has a position, that of its base, so a charge
    // riding on it does not end early.
    return hasModel ? ball->mBallMono->mObjMove->Position() : base->mPosition();
}

}  // namespace VoView
