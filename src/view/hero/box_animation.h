#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "media/resource/held.h"
#include "scheme/display/appearance.h"
#include "view/object/animation_events.h"
#include "view/object/model_look.h"

namespace VoView {

class RoleBox;

// Plays the moves of a RoleBox, one at a time, and does what the values of their events say:
//
//     hide, show          the model's children, except those with "fx" in their name
//     hide;2;5, show;2    those of the model's mLocalFX
//     setball, resetball  puts a ball at the mount point Ball, and takes it away
//     fx_..., a_...       the effects or sounds with that tag in the skin's row, or for Ready and MVP in mHeroMVPInfo
class RoleBoxAnimationCom final : public IAnimationEvent {
public:
    explicit RoleBoxAnimationCom(RoleBox& owner) : mOwner(owner) {}

    void LoadModelDone(SceneObject& model);
    void OnReset();

    void PlayAnimation(std::string_view name, ESkinAnimType type, bool autoToIdle);
    void SetAnimationSpeed(float value);

    void OnAnimationRunning(std::string_view animName, std::string_view value) override;
    void OnAnimationEnd(std::string_view animName, std::string_view value) override;
    void OnMVP(std::string_view animName, std::string_view value) override;
    void OnReady(std::string_view animName, std::string_view value) override { OnMVP(animName, value); }

    std::optional<VoScheme::SScpHeroMVPInfo> mHeroMVPInfo;
    bool bBuyState = false;  // the scripts are told when "Show" has ended

private:
    void SwitchParts(std::string_view value);
    void SetChildActive(bool active);
    void TakeBall();
    void StartTagged(std::string_view tag);

    RoleBox& mOwner;
    Handle<Animator> m_Animator;
    Handle<AnimationEventController> m_forwarder;
    Handle<ObjIdentification> m_Ident;
    std::string m_szAnimationName = "Idle";
    ESkinAnimType m_skinAnimType = ESkinAnimType::Idle;
    bool bAutoToIdle = true;
    VoMedia::HeldInstance m_BallObj;
    std::vector<Handle<SceneObject>> m_hiddenChildren;
};

}  // namespace VoView
