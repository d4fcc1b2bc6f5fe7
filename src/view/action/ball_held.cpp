/*
 * Shows a ball that goes with another view: at a holder's feet, at a target's position or in a
 * holder's hand. Each action keeps only an id and looks the view up in every step, so a view may
 * vanish between frames. BallKeep then waits with the ball where it is, while the other two end.
 */
#include "view/action/ball_held.h"

#include <algorithm>
#include <utility>

#include "base/script_bridge.h"
#include "view/ball/ball.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

namespace {

constexpr float dribbleSpinFactor = 10;

}  // namespace

// ---- BallKeep

void ViewActionBallKeep::SetHolder(uint32_t nHolderID) {
    // Exit and Enter move the teleport subscription and the team's look to the new holder. Before
    // the first Enter the id alone is enough, since Enter will do the rest.
    if (mHasCallEnter) Exit();
    m_nHolderID = nHolderID;
    if (mHasCallEnter) Enter();
}

void ViewActionBallKeep::Enter() {
    const ObjView* holder = mOwner.mOwnerSceneView.GetObjView(m_nHolderID);
    if (!holder) return;
    if (BallViewMono* model = Model()) {
        model->Move(true);
        model->Close();
        m_bIsClose = true;
    }
    ShowTeamOf(m_nHolderID);
    Base().SetDirection(holder->mViewComBase->mDirection());
    PutAtFeet(*holder->mViewComBase);
    ClearFX();
    ShowFX(FXBallType::Pickup, m_nHolderID);
    // A teleport puts the ball at his feet at once; otherwise a dribble would measure its distance
    // from the old place.
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::ObjView, VoEventType::ObjTeleport, m_nHolderID);
    if (holder->mIsLocalClient && VoHelper::mCommon) VoHelper::mCommon->OnVibrate();
}

void ViewActionBallKeep::Exit() {
    m_subscriptions.Clear();
    ShowNoTeam();
}

bool ViewActionBallKeep::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    if (const ObjViewComBase* holder = mOwner.mOwnerSceneView.GetBase(m_nHolderID)) PutAtFeet(*holder);
    return true;
}

bool ViewActionBallKeep::Update(float fDeltaTime) {
    const ObjView* holder = mOwner.mOwnerSceneView.GetObjView(m_nHolderID);
    if (!holder) return true;
    Base().SetDirection(holder->mViewComBase->mDirection());
    BallViewMono* model = Model();
    if (!model) return true;
    // A decoy is picked up before its model has come, and must look like the real ball all the same.
    if (!std::exchange(m_bIsClose, true)) {
        model->Close();
        ShowTeamOf(m_nHolderID);
    }
    if (holder->mActionManager.GetAction(ViewActionID::Move)) {
        Dribble(*holder->mViewComBase, fDeltaTime);
        model->mMoveSpeed = m_fSpeed * dribbleSpinFactor;
        model->Move(false);
    } else {
        PutAtFeet(*holder->mViewComBase);
        model->Idle();
    }
    return true;
}

// The centres are the two radii apart, so ball and holder just touch. Clearing m_bDribbling makes
// the next run begin with a kick.
void ViewActionBallKeep::PutAtFeet(const ObjViewComBase& holder) {
    m_bDribbling = false;
    m_Offset = 0;
    m_fSpeed = Client().fDribblingSpeed;
    PutAt(holder.mPosition() + holder.mDirection() * (Base().mRadius + holder.mRadius));
}

// A ball that has stopped waits for him, but never more than twice the radii ahead.
void ViewActionBallKeep::Dribble(const ObjViewComBase& holder, float fDeltaTime) {
    const SScpClient& client = Client();
    const float radii = Base().mRadius + holder.mRadius;
    const float distance = Distance(Base().mPosition(), holder.mPosition());
    const bool isAtFeet = distance <= radii;
    // The old flag makes one kick of one contact: while the ball is still within the radii after a
    // kick, it isn't kicked again unless its speed is used up.
    const bool wasAtFeet = std::exchange(m_bDribbling, isAtFeet);
    // In a long frame a fast runner is past the ball's whole way at once, so it never leaves his feet.
    if (isAtFeet && (!wasAtFeet || m_fSpeed == 0)) {
        m_Offset = 0;
        m_fSpeed = client.fDribblingSpeed;
        // A ball that is still in the air gets no second push.
        if (mOwner.mViewComBall->IsOnGround()) mOwner.mViewComBall->AddForce(client.fDribblingForce);
    }
    const float before = m_fSpeed;
    m_fSpeed = std::max(0.f, before + client.fDribblingSpeedA * fDeltaTime);
    const bool rolls = m_fSpeed > 0;
    // While the ball rolls, m_Offset is the way beyond the radii; once it has stopped, it is the
    // whole distance from the holder. With radii of 0.8, a ball that stopped 2 ahead is drawn in
    // to 1.6. When he has run 0.5 closer, it stays at 1.1, and at 0.8 or less the next kick
    // starts.
    m_Offset = rolls ? m_Offset + (before + m_fSpeed) / 2 * fDeltaTime : std::min(distance, 2 * radii);
    // Not PutAt, which would end the hop in every frame.
    Base().SetPosition(holder.mPosition() + holder.mDirection() * (rolls ? radii + m_Offset : m_Offset));
}

// ---- BallFollow

void ViewActionBallFollow::Enter() {
    if (BallViewMono* model = Model()) model->Show();
    ClearFX();
}

bool ViewActionBallFollow::Update(float /*fDeltaTime*/) {
    const ObjViewComBase* target = mOwner.mOwnerSceneView.GetBase(m_nTargetID);
    if (target) PutAt(target->mPosition());
    return target != nullptr;
}

// ---- BallWithAnim

const SceneObject* ViewActionBallWithAnim::Hand() const {
    const ObjViewComBase* holder = mOwner.mOwnerSceneView.GetBase(m_nHolderID);
    return holder ? holder->Mount(MountPoint::Ball) : nullptr;
}

void ViewActionBallWithAnim::Enter() {
    // Without a hand the first Update ends the action, so the model isn't shown for it.
    if (BallViewMono* model = Model(); model && Hand()) model->Show();
}

bool ViewActionBallWithAnim::Update(float /*fDeltaTime*/) {
    const SceneObject* hand = Hand();
    if (hand) PutAt(hand->Position());
    return hand != nullptr;
}

}  // namespace VoView
