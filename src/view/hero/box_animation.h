#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "media/resource/held.h"
#include "scheme/display/appearance.h"
#include "view/object/animation_cue.h"
#include "view/object/animation_events.h"
#include "view/object/model_look.h"

namespace VoView {

class RoleBox;

// Plays the moves of a RoleBox, one at a time. Their OnRunning events (object/animation_cue.h) start the effects and
// sounds that the skin's row, or for Ready and MVP mHeroMVPInfo, lists under their tags. SetBall and ResetBall put a
// ball at the mount point Ball and take it away. An event may also show or hide parts of the model: those that it names
// or, if it names none, all of the model's children but those with "fx" in their name.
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
    void SwitchParts(const AnimationCue& cue, std::string_view text);
    void SetChildActive(bool active);
    void TakeBall();
    const VoScheme::AnimEvents* Tags() const;  // what the events of this move start; null without a row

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
