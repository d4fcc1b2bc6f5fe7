/*
 * Ties a ball's view to the physics body of its model. Events drive it: the model's arrival
 * supplies the body, and without one kicks do nothing. Other events mark goals and begin or end
 * bullet time. Gravity belongs to the physics of the whole scene, so Reset, the destructor and the
 * end of bullet time each put the normal value back.
 */
#include "view/ball/ball.h"

#include <cmath>

#include "base/events/match_records.h"
#include "base/log.h"
#include "engine/physics/colliders.h"
#include "engine/physics/physics.h"
#include "scheme/settings/client.h"
#include "view/action/ball_free.h"
#include "view/object/base.h"
#include "view/object/model_look.h"
#include "view/scene/scene_view.h"
#include "world/object/property.h"

namespace VoView {

namespace {

constexpr Vector3 normalGravity{0, -9.8f, 0};
constexpr float highestKick = 6;  // world units above the ground

}  // namespace

ObjViewComBall::ObjViewComBall(ObjView& owner) : ObjViewCom(owner) {
    using enum VoEventType;
    for (const VoEventType type : {ObjResLoadDone, ViewEnd, BulletTimeStart, BulletTimeEnd, ObjSetPos})
        Listen(type);
    Listen(VoEventID::ObjView, ObjMove);  // from the source 0 it tells of a goal
}

ObjViewComBall::~ObjViewComBall() {
    // A ball removed during bullet time would otherwise leave the scene with weak gravity.
    ThePhysics().mGravity = normalGravity;
}

void ObjViewComBall::Reset() {
    if (mBallMono) mBallMono->Idle();
    bInGoal = mIsInNet = false;
    ThePhysics().mGravity = normalGravity;
}

bool ObjViewComBall::OnEventExecute(VoEventID, VoEventType nSrcType, uint32_t, const IEventContext* context) {
    if (nSrcType == VoEventType::ObjResLoadDone) OnModel();
    if (nSrcType == VoEventType::ViewEnd) mOwner.mInvalid = true;
    if (nSrcType == VoEventType::BulletTimeStart) StartBulletTime();
    if (nSrcType == VoEventType::BulletTimeEnd) EndBulletTime();
    if (nSrcType == VoEventType::ObjSetPos) LeaveGoal();
    // The goal is told to every ball's view, so the id decides whose it was.
    if (const auto* goal = As<SBallShotContext>(context); goal && goal->nBallID == mOwner.mID) bInGoal = true;
    return true;
}

void ObjViewComBall::OnModel() {
    const SceneObject* model = Base().mInnerObject();
    mBallMono = model ? model->Get<BallViewMono>() : nullptr;
    if (!mBallMono) TRACE::LogError("ObjViewComBall::OnEventExecute mBallMono == null, id={0}", mOwner.mID);
    if (!model) return;
    m_Rigidbody = model->Get<Body>();
    // Taken once, when the model arrives; AddForce measures the height of later kicks from here.
    m_BaseY = model->Position().y;
}

// With several balls, play goes on after a goal, and the ball that was shot is put back onto the pitch.
void ObjViewComBall::LeaveGoal() {
    const Obj* ball = mOwner.LogicObj();
    // A new position alone doesn't prove that play goes on: while the object still has OnGoal, the
    // view stays in the goal.
    if (!bInGoal || !ball || ball->mComProp->HasFlag(ObjFlagID::OnGoal)) return;
    bInGoal = mIsInNet = false;
    if (ObjIdentification* idf = mOwner.mIdf()) idf->SetVisible(true);
    mOwner.mActionManager.AddAction<ViewActionBallIdle>(/*bInGoal=*/false);
}

void ObjViewComBall::AddForce(float fForce) {
    // With an m_BaseY of 0.2, kicks work below a height of 6.2.
    if (!m_Rigidbody || std::abs(m_Rigidbody->Object().Position().y - m_BaseY) >= highestKick) return;
    const SScpClient& client = SceneView().Client();
    if (auto* collider = m_Rigidbody->Object().Get<CapsuleCollider>()) collider->mBounciness = client.fBallBounciness;
    m_Rigidbody->mMass = client.fBallMass;
    // At a time scale of 2 a force of 300 becomes 150, to suit the slower flight.
    m_Rigidbody->AddForce({0, fForce / static_cast<float>(mOwner.nTimeScale()), 0});
}

bool ObjViewComBall::IsOnGround() const {
    // Judged by movement, not height. Without a body the answer is false.
    return m_Rigidbody && !m_Rigidbody->IsMoving();
}

void ObjViewComBall::StartBulletTime() {
    const auto scale = static_cast<float>(mOwner.nTimeScale());
    // Dividing by the square keeps the path the same: at a scale of 2 gravity is -2.45, and a fall
    // takes twice as long over the same distance.
    ThePhysics().mGravity = normalGravity / (scale * scale);
    m_nTimer = FrameTime::time;
    if (mBallMono) mBallMono->nTimeScale = mOwner.nTimeScale();
}

// The view's scale is 1 again by now, so the force is 0 unless the next bullet time has begun already.
void ObjViewComBall::EndBulletTime() {
    ThePhysics().mGravity = normalGravity;
    const auto scale = static_cast<float>(mOwner.nTimeScale());
    const auto seconds = static_cast<float>(FrameTime::time - m_nTimer);
    // If the scale is 2 and half a second has passed, the force is 0.5 * -9.8 * -1 / 2, or 2.45
    // upward.
    if (m_Rigidbody) m_Rigidbody->AddForce({0, seconds * normalGravity.y * (1 - scale) / scale, 0});
    if (mBallMono) mBallMono->nTimeScale = 1;
}

}  // namespace VoView
