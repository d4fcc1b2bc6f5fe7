#include "view/hero/box_animation.h"

#include <algorithm>
#include <charconv>
#include <utility>

#include "base/log.h"
#include "base/script_bridge.h"
#include "base/text/convert.h"
#include "scheme/manager.h"
#include "scheme/settings/client.h"
#include "view/hero/role_box.h"
#include "view/hero/stage_layer.h"

namespace VoView {

using namespace VoScheme;

namespace {

bool ContainsAnimationWord(std::string_view text, std::string_view word) {
    for (size_t start = 0; start < text.size(); ++start)
        if (IsAnimationWord(text.substr(start, word.size()), word)) return true;
    return false;
}

}  // namespace

void RoleBoxAnimationCom::LoadModelDone(SceneObject& model) {
    m_Animator = model.Get<Animator>();
    m_forwarder = model.Get<AnimationEventController>();
    if (m_forwarder) m_forwarder->Owner = this;
    m_Ident = model.Get<ObjIdentification>();
    PlayAnimation(m_szAnimationName, m_skinAnimType, bAutoToIdle);
}

// The model goes back to a pool from which matches take it too, so nothing of the show may stay on it.
void RoleBoxAnimationCom::OnReset() {
    if (const Handle<Animator> animator = std::exchange(m_Animator, nullptr)) {
        animator->mSpeed = 1;
        animator->SetBool(m_szAnimationName, false);
    }
    if (m_forwarder) std::exchange(m_forwarder, nullptr)->Owner = nullptr;
    if (const Handle<ObjIdentification> ident = std::exchange(m_Ident, nullptr))
        m_hiddenChildren.insert(m_hiddenChildren.end(), ident->mLocalFX.begin(), ident->mLocalFX.end());
    for (const Handle<SceneObject>& part : std::exchange(m_hiddenChildren, {}))
        if (part) part->SetActive(true);
    m_BallObj.Release();
    m_szAnimationName = "Idle";
    bAutoToIdle = true;
}

void RoleBoxAnimationCom::PlayAnimation(std::string_view name, ESkinAnimType type, bool autoToIdle) {
    if (name.empty()) return;
    if (m_Animator) {
        m_BallObj.Release();
        m_Animator->SetBool(m_szAnimationName, false);
        mOwner.ClearFx();
        m_Animator->SetBool(name, true);
    }
    m_szAnimationName = name;
    m_skinAnimType = type;
    bAutoToIdle = autoToIdle;
}

void RoleBoxAnimationCom::SetAnimationSpeed(float value) {
    if (m_Animator) m_Animator->mSpeed = value;
}

void RoleBoxAnimationCom::OnAnimationRunning(std::string_view /*animName*/, std::string_view value) {
    if (ContainsAnimationWord(value, "hide") || ContainsAnimationWord(value, "show")) SwitchParts(value);
    if (IsAnimationWord(value, "setball"))
        TakeBall();
    else if (IsAnimationWord(value, "resetball"))
        m_BallObj.Release();
    else if (value.find("fx_") != value.npos || value.find("a_") != value.npos)
        StartTagged(value);
}

void RoleBoxAnimationCom::SwitchParts(std::string_view value) {
    const bool active = ContainsAnimationWord(value, "show");
    const auto parts = Split(value, ';');
    if (parts.size() < 2 || parts[1].empty()) return SetChildActive(active);
    for (size_t place = 1; place < parts.size(); ++place) {
        size_t index = SIZE_MAX;
        std::from_chars(parts[place].data(), parts[place].data() + parts[place].size(), index);
        if (m_Ident && index < m_Ident->mLocalFX.size() && m_Ident->mLocalFX[index])
            m_Ident->mLocalFX[index]->SetActive(active);
        else
            TRACE::LogError("RoleBoxAnimationCom::OnAnimationRunning the model lacks a part of {0}", value);
    }
}

void RoleBoxAnimationCom::SetChildActive(bool active) {
    const SceneObject* model = mOwner.Model();
    for (int index = 0; model && index < model->ChildCount(); ++index) {
        SceneObject* child = model->Child(index);
        if (!child || child->IsActive() == active || ContainsAnimationWord(child->Name(), "fx")) continue;
        child->SetActive(active);
        if (active)
            std::erase(m_hiddenChildren, child);
        else
            m_hiddenChildren.emplace_back(child);
    }
}

void RoleBoxAnimationCom::TakeBall() {
    m_BallObj.Load(Scp<SchemeClient>().mScpClient.nShowBallResID, [this](SceneObject& ball) {
        if (SceneObject* hand = m_Ident ? FindMountPoint(m_Ident->Object(), MountPoint::Ball) : nullptr)
            ShowOnStage(ball, *hand);
        else
            m_BallObj.Release();
    });
}

void RoleBoxAnimationCom::StartTagged(std::string_view tag) {
    const bool isOfShow = m_skinAnimType == ESkinAnimType::Ready || m_skinAnimType == ESkinAnimType::MVP;
    if (isOfShow && !mHeroMVPInfo)
        return TRACE::LogError("RoleBox::RoleBoxAnimationCom::OnAnimationRunning 没有设置MVP信息");
    if (!isOfShow && !mOwner.SkinScp()) return;
    const AnimEvents& tags = isOfShow ? mHeroMVPInfo->animFXs : mOwner.SkinScp()->animFXs.at(m_skinAnimType);
    const auto tagged = std::ranges::find(tags, tag, &SAnimFXAudioInfo::szTag);
    if (tagged == tags.end()) return;
    if (tag.find("fx_") != tag.npos) return mOwner.AddFx(tagged->nFID);
    for (const uint32_t nAudioID : tagged->nAID)
        mOwner.PlayAudio(nAudioID);
}

// The scripts are told last, because they may release the box.
void RoleBoxAnimationCom::OnAnimationEnd(std::string_view animName, std::string_view /*value*/) {
    if (!bAutoToIdle) return;
    PlayAnimation("Idle", ESkinAnimType::Idle, true);
    if (animName == "Show" && bBuyState) VoHelper::FreshUI({"RoleBoxOnAnimationEnd"});
}

void RoleBoxAnimationCom::OnMVP(std::string_view /*animName*/, std::string_view /*value*/) {
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraMVPDone);
}

}  // namespace VoView
