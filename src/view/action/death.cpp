/*
 * Shows a hero's death and revival. Enter either lets the model fall with a force drawn from the
 * killer's properties, or hides it; Exit brings it back, shows the birth effect and tells
 * listeners that the revival is done. m_hasFallen links Enter, Exit and the destructor, so that a
 * fallen model is set upright once, whichever comes first.
 */
#include "view/action/death.h"

#include "base/settings.h"
#include "scheme/settings/client.h"
#include "view/action/following.h"
#include "view/object/animation.h"
#include "view/object/base.h"
#include "view/object/effects.h"
#include "view/object/model_look.h"
#include "view/scene/scene_view.h"
#include "world/object/property.h"
#include "world/object/registry.h"

namespace VoView {

// The model must not go back to its pool as a corpse.
ViewActionDeath::~ViewActionDeath() {
    // After a normal Exit the flag is already false, and nothing happens here.
    if (m_hasFallen) SetFallen(false);
}

void ViewActionDeath::Enter() {
    mOwner.mViewComBase->ClearYFly();
    if (GlobalConfig::Instance().FXQualityGood && !mOwner.mIsFollowObj)
        SetFallen(true, KillForce());
    else if (ObjIdentification* idf = mOwner.mIdf())
        idf->SetVisible(false);

    const SScpClient& client = mOwner.mOwnerSceneView.Client();
    // The reset must come before ShowFX, or it would take the new death effect away as well.
    if (mOwner.mViewComFX) mOwner.mViewComFX->Reset();
    mOwner.ShowFX(client.RoleFX[FXRoleType::Death].nID);
    mOwner.PlayAudio(client.AudioResID[SysAudioResType::HeroDeath]);
}

// The player may have lowered the quality while the hero lay there.
void ViewActionDeath::Exit() {
    mOwner.mViewComBase->ClearYFly();
    if (m_hasFallen || GlobalConfig::Instance().FXQualityGood)
        SetFallen(false);
    else if (ObjIdentification* idf = mOwner.mIdf())
        idf->SetVisible(true);

    mOwner.ShowFX(mOwner.mOwnerSceneView.Client().RoleFX[FXRoleType::Born].nID);
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::RoleReviveDone, mOwner.mID,
                                        SRoleReviveDoneContext{.nUserID = mOwner.mID});
    ResetMoveData(mOwner);
}

void ViewActionDeath::SetFallen(bool hasFallen, const Vector3& force) {
    m_hasFallen = hasFallen;
    if (ObjIdentification* idf = mOwner.mIdf()) idf->ViewDeath(hasFallen, force);
    if (mOwner.mViewComAnim) mOwner.mViewComAnim->OnDeath(hasFallen);
}

Vector3 ViewActionDeath::KillForce() const {
    const VoSceneView& scene = mOwner.mOwnerSceneView;
    const Obj* killer = m_nKillerID != 0 ? scene.Match().mObjManager->Get(m_nKillerID) : nullptr;
    // Only a hero throws his victim. For any other killer, or none, the force is zero and the
    // model just falls.
    if (!killer || killer->mType != ObjType::Role) return {};
    const auto draw = [](int32_t least, int32_t end) { return static_cast<float>(Chance::Integer(least, end)); };
    const ObjComProp& prop = *killer->mComProp;
    const float ahead = draw(prop.Get(ObjPropID::KillForceHMin), prop.Get(ObjPropID::KillForceHMax));
    const float upward = draw(prop.Get(ObjPropID::KillForceVMin), prop.Get(ObjPropID::KillForceVMax));
    const ObjViewComBase* killerView = scene.GetBase(m_nKillerID);
    // Without a view of the killer there is no direction away from him, so one is drawn at random.
    const Vector3 away =
        killerView ? mOwner.mViewComBase->mPosition() - killerView->mPosition() : Vector3{draw(-1, 1), 0, draw(-1, 1)};
    // The direction is normalized before it is flattened, so a difference in height weakens the
    // push along the ground: (3, 4, 0) becomes (0.6, 0.8, 0), and of an ahead of 10 only 6 remain.
    return Flattened(Normalized(away)) * ahead + Axis3::up * upward;
}

}  // namespace VoView
