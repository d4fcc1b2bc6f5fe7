/*
 * Shows a ball that lies, flies or is steered by a hero. A flight runs on its own copy of the
 * command: each Update slows it, turns the mean speed into a way and lets Fly go that way, and the
 * logic's position counts only at the end. A steered ball instead goes after its object in each
 * frame, at a speed that depends on the hero's distance.
 */
#include "view/action/ball_free.h"

#include <algorithm>

#include "view/action/following.h"
#include "view/ball/ball.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"
#include "world/ball/ball.h"

namespace VoView {

void ViewActionBallIdle::Enter() {
    if (BallViewMono* model = Model()) model->Idle();
    if (m_bInGoal) return;
    ShowFX(FXBallType::Idle);
    ShowFX(FXBallType::ShowBig);
}

// ---- BallMove

void ViewActionBallMove::Enter() {
    const OCBallBeMoveType type = m_flight.mBeMoveType;
    // This comes before SetPosition, so the effect appears where the ball leaves; the second one
    // below appears where it arrives.
    if (type == OCBallBeMoveType::Portal) ShowInScene(FXBallType::Portal, m_flight.mNormal);
    // Only x and z come from the command. The height stays as shown, so a jump in height is
    // avoided.
    Base().SetPosition({m_flight.mPosition.x, Base().mPosition().y, m_flight.mPosition.z});
    Base().SetDirection(m_flight.mDir);
    SetSpin(m_flight.mSpeed);
    if (BallViewMono* model = Model()) {
        model->Move(true);
        model->mCanOpen = true;
    }
    mOwner.mViewComBall->AddForce(m_flight.fForce);

    ClearFX();
    if (type == OCBallBeMoveType::Portal) ShowInScene(FXBallType::Portal, m_flight.mNormal);
    if (type == OCBallBeMoveType::HitWall) ShowInScene(FXBallType::HitWall, m_flight.mNormal);
    if (type == OCBallBeMoveType::Shoot) ShowInScene(FXBallType::Shoot, m_flight.mDir);
    const Obj* ball = mOwner.LogicObj();
    // The effect Hold has a variant for each side, and without a last holder there is no side to
    // choose.
    if (!ball || ball->mComBall->mLastHolderID == 0) return;
    ShowFX(FXBallType::Hold, ball->mComBall->mLastHolderID);
    ShowFX(FXBallType::ShowSmall);
}

void ViewActionBallMove::ShowInScene(FXBallType type, const Vector3& dir) const {
    mOwner.mOwnerSceneView.AddFX(Client().BallFX[type].nID, Base().mPosition(), dir);
}

// In a flight that has begun, only speed and acceleration take effect, from the next Update on,
// because Fly goes on from the shown position. Before Enter, the position becomes the start.
void ViewActionBallMove::OnChangerAccelerationAffix(const Vector3& position, float speed, float fAcceleration) {
    m_flight.mPosition = position;
    m_flight.mSpeed = speed;
    m_flight.mAcceleration = fAcceleration;
}

bool ViewActionBallMove::Update(float fDeltaTime) {
    // The mean of old and new speed gives the way: from 10 with acceleration -20, a frame of 0.1
    // ends at 8 and goes 0.9. In the frame where the speed reaches 0 the ball goes to its object,
    // but the action still returns true; it ends one step later, unless a new speed has come
    // meanwhile.
    const float before = m_flight.mSpeed;
    m_flight.mSpeed = before > 0 ? std::max(0.f, before + m_flight.mAcceleration * fDeltaTime) : 0;
    if (m_flight.mSpeed > 0) {
        SetSpin(m_flight.mSpeed);
        Fly((before + m_flight.mSpeed) / 2 * fDeltaTime);
        return true;
    }
    ClearFX();
    HideIfInGoal();
    PutOnObject();
    return before > 0;
}

void ViewActionBallMove::Fly(float way) {
    if (way <= 0) return;
    const Vector3 position = Base().mPosition();
    if (!m_flight.mParabola) return Base().SetPosition(position + Normalized(m_flight.mDir) * way);
    // The arc counts in whole logic units. Rounding up makes even a tiny way advance by one.
    const KyVector2 point = m_flight.mParabola->MoveAlong(CeilToInt(way * G::UNIT));
    Base().SetPosition(G::JV2V(point) + Axis3::up * position.y);
}

void ViewActionBallMove::Exit() {
    // Reset also exits actions that were never entered, and those must not move the ball.
    if (mHasCallEnter) PutOnObject();
}

void ViewActionBallMove::PutOnObject() const {
    if (mOwner.mViewComBall->mIsInNet) return;
    if (const Obj* ball = mOwner.LogicObj()) Base().SetPosition(ball->Match().OnFloor(ball->mComBase->mPosition));
}

// ---- BallControl

void ViewActionBallControl::Enter() {
    ShowMotion();
    ShowTeamOf(m_nControlID);
}

void ViewActionBallControl::SetMoveData(bool bIsMove, const Vector3& dir, float fSpeed, float fRange) {
    m_bIsMove = bIsMove;
    m_fSpeed = fSpeed;
    m_fRange = fRange;
    ShowMotion();
    if (bIsMove) Base().SetDirection(dir);
}

void ViewActionBallControl::ShowMotion() const {
    BallViewMono* model = Model();
    if (!model) return;
    if (m_bIsMove)
        model->Move(true);
    else
        model->Idle();
}

bool ViewActionBallControl::Update(float fDeltaTime) {
    ObjViewComBase* hero = mOwner.mOwnerSceneView.GetBase(m_nControlID);
    if (!m_bIsMove || !hero) return true;
    const float distance = Length(Flattened(Base().mPosition() - hero->mPosition()));
    // With speed 5 and range 8, a distance of 2 gives 5 * 6 / 8 = 3.75, and a distance of 8 or
    // more gives 0.5. The first case also catches a range of 0, which would otherwise be a
    // divisor.
    const float speed = m_fSpeed * (distance >= m_fRange ? 0.1f : (m_fRange - distance) / m_fRange);
    CatchUp(mOwner, speed * fDeltaTime);
    // Measured again after CatchUp, so that he looks at the ball's new place.
    hero->SetDirection(Flattened(Base().mPosition() - hero->mPosition()));
    SetSpin(speed);
    return true;
}

void ViewActionBallControl::Exit() {
    if (BallViewMono* model = Model()) model->Idle();
    ShowNoTeam();
    ClearFX();
    if (!HideIfInGoal()) ShowFX(FXBallType::Idle);
}

}  // namespace VoView
