/*
 * Gives the ball's actions their common steps: placing the ball, spinning its model, showing a
 * team and choosing effects from the client's settings. Sides are meant as the local player sees
 * them. The model is looked up at each call, and without one the steps that need it do nothing.
 */
#include "view/action/ball_action.h"

#include "view/ball/ball.h"
#include "view/object/base.h"
#include "view/object/effects.h"
#include "view/object/model_look.h"
#include "view/scene/scene_view.h"

namespace VoView {

bool BallAction::OnActionAdd(const ViewAction& /*action*/) {
    // DeleteAction sets mNeedExit too, so only m_isReplaced tells that a newer action is the
    // cause.
    mNeedExit = m_isReplaced = true;
    return true;
}

BallViewMono* BallAction::Model() const {
    return mOwner.mViewComBall->mBallMono.Get();
}

const SScpClient& BallAction::Client() const {
    return mOwner.mOwnerSceneView.Client();
}

bool BallAction::IsOfLocalSide(uint32_t nHeroID) const {
    const ObjView* hero = mOwner.mOwnerSceneView.GetObjView(nHeroID);
    // A hero without a view counts as the other side: ShowTeamOf then gives Away, and ShowFX takes
    // nEID.
    return hero && hero->IsSameCampWithLocal();
}

void BallAction::PutAt(const Vector3& position) const {
    Base().SetPosition(position);
    Base().SetInnerObjPosition({});
}

void BallAction::SetSpin(float speed) const {
    if (BallViewMono* model = Model()) model->mMoveSpeed = speed * Client().fBallRotaX;
}

void BallAction::ShowTeamOf(uint32_t nHeroID) const {
    if (BallViewMono* model = Model()) model->SetBallTeam(IsOfLocalSide(nHeroID) ? TeamType::Home : TeamType::Away);
}

void BallAction::ShowNoTeam() const {
    if (BallViewMono* model = Model()) model->SetBallTeam(TeamType::None);
}

void BallAction::ShowFX(FXBallType type) const {
    mOwner.ShowFX(Client().BallFX[type].nID);
}

void BallAction::ShowFX(FXBallType type, uint32_t nHeroID) const {
    const SFXID& effect = Client().BallFX[type];
    mOwner.ShowFX(IsOfLocalSide(nHeroID) ? effect.nID : effect.nEID);
}

void BallAction::ClearFX() const {
    if (mOwner.mViewComFX) mOwner.mViewComFX->Clear();
}

bool BallAction::HideIfInGoal() const {
    const bool isInGoal = mOwner.mViewComBall->bInGoal;
    if (isInGoal && mOwner.mIdf()) mOwner.mIdf()->SetVisible(false);
    return isInGoal;
}

}  // namespace VoView
