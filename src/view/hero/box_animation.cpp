/*
 * Plays the animations of a hero on show in a role box and acts on the events they send back.
 * LoadModelDone ties the component to a model and OnReset unties it. In between, PlayAnimation
 * switches the animator's flags, and OnAnimationRunning turns a text cue into parts shown or
 * hidden, effects, sounds or a ball. The animation's name, type and idle flag are stored even
 * without an animator, so a request made before the model has come is played when it does.
 */
#include "view/hero/box_animation.h"

#include <algorithm>
#include <cctype>
#include <utility>

#include "base/log.h"
#include "base/script_bridge.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "view/hero/role_box.h"
#include "view/hero/stage_layer.h"

namespace VoView {

using namespace VoScheme;

namespace {

bool IsEffect(const SceneObject& part) {
    // The letter is taken as unsigned char because std::tolower is undefined for the negative
    // values that a plain char can hold. Names such as "Hit_FX" and "fxGlow" both match.
    const auto small = [](unsigned char letter) { return std::tolower(letter); };
    return !std::ranges::search(part.Name(), std::string_view("fx"), {}, small).empty();
}

}  // namespace

void RoleBoxAnimationCom::LoadModelDone(SceneObject& model) {
    m_Animator = model.Get<Animator>();
    // The previous model's forwarder must let go first, or its events would still arrive here.
    if (m_forwarder) m_forwarder->Owner = nullptr;
    m_forwarder = model.Get<AnimationEventController>();
    if (m_forwarder) m_forwarder->Owner = this;
    m_Ident = model.Get<ObjIdentification>();
    PlayAnimation(m_szAnimationName, m_skinAnimType, bAutoToIdle);
}

// The model goes back to a pool from which matches take it too, so nothing of the show may stay on it.
void RoleBoxAnimationCom::OnReset() {
    if (const Handle<Animator> animator = std::exchange(m_Animator, nullptr)) {
        animator->mSpeed = 1;
        // This needs the name of the running animation, so it has to come before the name goes
        // back to "Idle" below.
        animator->SetBool(m_szAnimationName, false);
    }
    if (m_forwarder) std::exchange(m_forwarder, nullptr)->Owner = nullptr;
    // SwitchParts does not record which parts of mLocalFX it switches off, so all of them join the
    // list and are switched on again.
    if (const Handle<ObjIdentification> ident = std::exchange(m_Ident, nullptr))
        m_hiddenChildren.insert(m_hiddenChildren.end(), ident->mLocalFX.begin(), ident->mLocalFX.end());
    for (const Handle<SceneObject>& part : std::exchange(m_hiddenChildren, {}))
        if (part) part->SetActive(true);
    m_BallObj.Release();
    m_szAnimationName = "Idle";
    bAutoToIdle = true;
}

void RoleBoxAnimationCom::PlayAnimation(std::string_view name, ESkinAnimType type, bool autoToIdle) {
    // An empty name changes nothing: the current animation, its type and its idle flag stay.
    if (name.empty()) return;
    if (m_Animator) {
        m_BallObj.Release();
        // The old flag is cleared before the new one is set. When the same name is played again,
        // the other order would leave it false.
        m_Animator->SetBool(m_szAnimationName, false);
        mOwner.ClearFx();
        m_Animator->SetBool(name, true);
    }
    m_szAnimationName = name;
    m_skinAnimType = type;
    bAutoToIdle = autoToIdle;
}

// The value is not stored: without an animator the call has no effect, and OnReset puts the speed
// back to 1.
void RoleBoxAnimationCom::SetAnimationSpeed(float value) {
    if (m_Animator) m_Animator->mSpeed = value;
}

void RoleBoxAnimationCom::OnAnimationRunning(std::string_view /*animName*/, std::string_view value) {
    const AnimationCue cue = ReadAnimationCue(value);
    // The parts are handled apart from the kind, so one cue can switch parts and also start an
    // effect, a sound or the ball.
    if (cue.shows) SwitchParts(cue, value);
    switch (cue.kind) {
        case AnimationCue::Effects:
            return mOwner.AddFx(FindTag(Tags(), value).nFID);
        case AnimationCue::Sounds:
            for (const uint32_t nAudioID : FindTag(Tags(), value).nAID)
                mOwner.PlayAudio(nAudioID);
            return;
        case AnimationCue::SetBall:
            return TakeBall();
        case AnimationCue::ResetBall:
            return m_BallObj.Release();
        default:
            return;
    }
}

void RoleBoxAnimationCom::SwitchParts(const AnimationCue& cue, std::string_view text) {
    // A cue that names no parts applies to the model's direct children as a whole.
    if (cue.parts.empty()) return SetChildActive(*cue.shows);
    for (const uint32_t index : cue.parts) {
        // With three parts, index 3 is logged as missing, and the other indices of the cue are
        // still carried out.
        if (m_Ident && index < m_Ident->mLocalFX.size() && m_Ident->mLocalFX[index])
            m_Ident->mLocalFX[index]->SetActive(*cue.shows);
        else
            TRACE::LogError("RoleBoxAnimationCom::OnAnimationRunning the model lacks a part of {0}", text);
    }
}

void RoleBoxAnimationCom::SetChildActive(bool active) {
    const SceneObject* model = mOwner.Model();
    for (int index = 0; model && index < model->ChildCount(); ++index) {
        SceneObject* child = model->Child(index);
        // A child already in the wanted state is skipped, so m_hiddenChildren holds only what was
        // hidden here, and OnReset does not switch on a child that was off before. Children named
        // as effects are left alone.
        if (!child || child->IsActive() == active || IsEffect(*child)) continue;
        child->SetActive(active);
        if (active)
            std::erase(m_hiddenChildren, child);
        else
            m_hiddenChildren.emplace_back(child);
    }
}

void RoleBoxAnimationCom::TakeBall() {
    m_BallObj.Load(Scp<SchemeClient>().mScpClient.nShowBallResID, [this](SceneObject& ball) {
        // The hand is looked up when the ball arrives, not when it is asked for, because the model
        // may have changed or gone by then. Without a hand the ball goes straight back.
        if (SceneObject* hand = m_Ident ? FindMountPoint(m_Ident->Object(), MountPoint::Ball) : nullptr)
            ShowOnStage(ball, *hand);
        else
            m_BallObj.Release();
    });
}

// Ready and MVP take their tags from mHeroMVPInfo, the other types from the skin's scheme. The
// result is null if that source is not there.
const AnimEvents* RoleBoxAnimationCom::Tags() const {
    if (m_skinAnimType != ESkinAnimType::Ready && m_skinAnimType != ESkinAnimType::MVP)
        return mOwner.SkinScp() ? &mOwner.SkinScp()->animFXs.at(m_skinAnimType) : nullptr;
    if (mHeroMVPInfo) return &mHeroMVPInfo->animFXs;
    TRACE::LogError("RoleBox::RoleBoxAnimationCom::OnAnimationRunning 没有设置MVP信息");
    return nullptr;
}

// The scripts are told last, because they may release the box.
void RoleBoxAnimationCom::OnAnimationEnd(std::string_view animName, std::string_view /*value*/) {
    // Without the idle flag the box stays in the animation that has ended, and the scripts are not
    // told either.
    if (!bAutoToIdle) return;
    PlayAnimation("Idle", ESkinAnimType::Idle, true);
    if (animName == "Show" && bBuyState) VoHelper::FreshUI({"RoleBoxOnAnimationEnd"});
}

void RoleBoxAnimationCom::OnMVP(std::string_view /*animName*/, std::string_view /*value*/) {
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraMVPDone);
}

}  // namespace VoView
