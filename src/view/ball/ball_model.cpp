/*
 * Runs a ball's small motions as a state machine, and sets its glow and its material. Born, Idle,
 * Move and Show go through Begin, which records the motion in m_CurAnim and puts mObjMove at the
 * starting height. From then on OnFrame advances the motion through Step, and falls back to Idle
 * when Step reports that it is over. Heights and the spin belong to mObjMove, while colour,
 * material and animator states belong to mObjRota.
 */
#include "view/ball/ball_model.h"

#include <utility>

#include "base/log.h"
#include "base/script_bridge.h"
#include "engine/animation/animator.h"
#include "engine/assets/settings.h"
#include "engine/render/drawable.h"
#include "view/scene/scene_view.h"
#include "world/match_world.h"

namespace VoView {

namespace {

constexpr float ballBornWait = 0.5f;
// Drop divides by mBornADown, so the range has to stay above zero.
constexpr Within ballAcceleration{0.01, 10000};

}  // namespace

void BallViewMono::Declare(Settings& settings) {
    settings.Add("mObjMove", mObjMove);
    settings.Add("mObjRota", mObjRota);
    settings.Expect(mObjMove && mObjRota, "mObjMove", "an object for it, and one for mObjRota");
    settings.Add("mY", mY);
    settings.Add("mIdleSpeed", mIdleSpeed);
    settings.Add("mIdleTop", mIdleTop);
    settings.Add("mIdleDown", mIdleDown);
    settings.Add("mBornSpeed", mBornSpeed);
    settings.Add("mBornStart", mBornStart);
    settings.Add("mBornStopTop", mBornStopTop);
    settings.Add("mBornStopDown", mBornStopDown);
    settings.Add("mBornADown", mBornADown, ballAcceleration);
    settings.Add("mBornAUp", mBornAUp, ballAcceleration);
    settings.Add("mMoveParam", mMoveParam);
    settings.Add("mNormalColor", mNormalColor);
    settings.Add("mHomeColor", mHomeColor);
    settings.Add("mAwayColor", mAwayColor);
    settings.Add("BallScoreMaterial", BallScoreMaterial);
}

void BallViewMono::OnWake() {
    m_subscriptions.Add(EventEngine::Instance(), this, VoEventID::Combat, VoEventType::CombatReady);
}

void BallViewMono::ResReset() {
    // With no motion recorded, the next Born or Idle starts afresh, where Begin would otherwise
    // refuse it as already running.
    m_CurAnim = Motion::None;
    mMoveSpeed = 0;
    mCanOpen = true;
    nTimeScale = 1;
    SetBallTeam(TeamType::None);
}

// ---- Looks

void BallViewMono::Play(std::string_view state) {
    if (auto* animator = mObjRota->Get<Animator>()) animator->Play(state);
}

void BallViewMono::Close() {
    // Keeps a later Idle from playing "open" until mCanOpen is set again, as ResReset does.
    mCanOpen = false;
    Play("Base Layer.close");
}

void BallViewMono::SetBallTeam(TeamType type) {
    auto* renderer = mObjRota->Get<Renderer>();
    if (!renderer || !renderer->SharedMaterial() || type < TeamType::None || type > TeamType::Away) return;
    const Color& sideColor = type == TeamType::Home ? mHomeColor : mAwayColor;
    renderer->OwnMaterial()->SetColor("_EmissionColor", type == TeamType::None ? mNormalColor : sideColor);
}

// The scripts are told last, because they may destroy the ball.
bool BallViewMono::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) {
    auto* renderer = mObjRota ? mObjRota->Get<Renderer>() : nullptr;
    const MatchWorld* match = VoSceneView::Instance().mOwner();
    if (!renderer || BallScoreMaterial.empty() || !match) return true;
    const int32_t points = match->mStatisticsCenter->NextGoalScore();
    // Points count from 1 and the list from 0: with three materials, 3 points take entry 2, while
    // 0 points, 4 points or an empty entry log the error. The scripts get the number in either
    // case.
    if (points >= 1 && points <= std::ssize(BallScoreMaterial) && BallScoreMaterial[points - 1])
        renderer->SetMaterial(BallScoreMaterial[points - 1]);
    else
        TRACE::LogError("球上的脚本设置异常，球得分数 > BallScoreMaterial的长度");
    VoHelper::FreshUI({"OnSendBallScore", int64_t{points}});
    return true;
}

// ---- Motions

// Returns false if that motion is running already.
bool BallViewMono::Begin(Motion motion, float height) {
    // A repeated call must leave the height alone, or a floating ball would jump back to mY.
    // Callers set up legs, speed and wait only after a true, for the same reason.
    if (std::exchange(m_CurAnim, motion) == motion) return false;
    mObjMove->SetLocalPosition({0, height, 0});
    // Also brings the ball back into sight when another motion cuts Born short during its hidden
    // wait.
    mObjMove->SetActive(motion != Motion::Born);
    return true;
}

void BallViewMono::Born() {
    if (!Begin(Motion::Born, mBornStart)) return;
    mObjRota->SetLocalRotation({});
    m_nStatus = Leg::Wait;
    m_fCurSpeed = mBornSpeed;
    m_fWaitTime = ballBornWait;
}

void BallViewMono::Idle() {
    if (!Begin(Motion::Idle, mY)) return;
    m_nStatus = Leg::Down;
    if (mCanOpen) Play("Base Layer.open");
}

void BallViewMono::Move(bool bRandomRota) {
    if (bRandomRota) {
        for (const Vector3& axis : {Axis3::right, Axis3::up, Axis3::forward})
            mObjRota->Rotate(axis * static_cast<float>(Chance::Integer(1, 360)));
    }
    Begin(Motion::Move, mY);
}

void BallViewMono::Show() {
    if (!Begin(Motion::Show, 0)) return;
    mObjMove->SetLocalRotation({});
    mObjRota->SetLocalRotation({});
}

void BallViewMono::OnFrame() {
    if (!Step(FrameTime::deltaTime)) Idle();
}

bool BallViewMono::Step(float seconds) {
    switch (m_CurAnim) {
        case Motion::Born:
            return Drop(seconds);
        case Motion::Idle:
            Float(seconds);
            return true;
        case Motion::Move:
            if (mMoveSpeed <= 0) return false;
            // With mMoveSpeed 3, mMoveParam 100, nTimeScale 2 and a frame of 0.02 s, it turns by 3
            // * 100 * 0.02 / 2 = 3 degrees. The lower limit of 1 keeps a zero or negative
            // nTimeScale from breaking the division.
            mObjMove->Rotate({mMoveSpeed * mMoveParam * seconds / static_cast<float>(std::max(nTimeScale, 1)), 0, 0});
            return true;
        default:
            // Motion::None counts as over, so a ball that was reset turns idle on its next frame.
            // Show holds still until another motion begins.
            return m_CurAnim == Motion::Show;
    }
}

float BallViewMono::Lift(float way) {
    mObjMove->SetLocalPosition(mObjMove->LocalPosition() + Axis3::up * way);
    return mObjMove->LocalPosition().y;
}

void BallViewMono::Float(float seconds) {
    if (m_nStatus == Leg::Down) {
        // The height is not clamped: a step may pass the limit a little, and the next frame heads
        // back.
        if (Lift(-mIdleSpeed * seconds) <= mIdleDown) m_nStatus = Leg::Up;
    } else if (Lift(mIdleSpeed * seconds) >= mIdleTop) {
        m_nStatus = Leg::Down;
    }
}

// The speed carries over from leg to leg. The way of the rise too is divided by mBornADown, and not by mBornAUp.
bool BallViewMono::Drop(float seconds) {
    if (m_nStatus == Leg::Wait) {
        m_fWaitTime -= seconds;
        if (m_fWaitTime > 0) return true;
        // The frame that ends the wait just shows the ball at its starting height. The fall begins
        // with the next one.
        m_nStatus = Leg::Down;
        mObjMove->SetActive(true);
        return true;
    }
    const float before = m_fCurSpeed;
    m_fCurSpeed += (m_nStatus == Leg::Up ? -mBornAUp : mBornADown) * seconds;
    // The way follows from the change of the squared speed. With both accelerations 10 and a frame
    // of 0.1 s, a fall from speed 2 to 3 gives (4 - 9) / 20 = -0.25, and a rise from 3 to 2 gives
    // +0.25, so the sign needs no case of its own.
    const float height = Lift((before * before - m_fCurSpeed * m_fCurSpeed) / (2 * mBornADown));
    // False at mY or below makes OnFrame call Idle, whose Begin sets the height to exactly mY and
    // so removes any overshoot.
    if (m_nStatus == Leg::Down2) return height > mY;
    if (m_nStatus == Leg::Down && height <= mBornStopDown)
        m_nStatus = Leg::Up;
    else if (m_nStatus == Leg::Up && (m_fCurSpeed <= 0 || height >= mBornStopTop))
        m_nStatus = Leg::Down2;
    return true;
}

}  // namespace VoView
