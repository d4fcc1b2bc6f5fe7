#pragma once

#include <array>
#include <bitset>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <string_view>

#include "base/events/view_commands.h"
#include "view/object/animation_events.h"
#include "view/object/view_com.h"

namespace VoView {

// Drives the Animator of a view's model. To play an animation is to set the bool of its name, and one that doesn't loop
// clears its bool with its OnEnd event. A standard animation, below StdMax, has the name that SetAnim gave it, or else
// the one that the caller gives, or else that of its enumerator.
//
// Where the animator has them, it also keeps the bools "KeepBall" and "Weak", and the float "TargetAngle": 0.5 if the
// look target is straight ahead, less to the left and more to the right. A hero who runs without one looks at the ball.
class ObjViewComAnim final : public ObjViewCom, private IAnimationEvent {
public:
    static constexpr ObjViewComType mType = ObjViewComType::Anim;
    static constexpr size_t standardCount = static_cast<size_t>(ObjAnimType::StdMax);
    using Names = std::array<std::string, standardCount>;  // by ObjAnimType; empty: not renamed

    ObjViewComAnim(ObjView& owner, Animator& animator, AnimationEventController& controller);
    ~ObjViewComAnim() override;
    void Reset() override;
    void Update(float deltaTime) override;
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) override;

    // Returns the name that was used. Idle is refused during a skill, and the name is empty then.
    std::string PlayAnim(ObjAnimType type, std::string_view anim = {});
    // The listener hears that animation in place of an earlier one. It must call RemoveListener before it is destroyed.
    void PlayAnim(IAnimationEventEx& listener, ObjAnimType type, std::string_view anim = {});
    void StopAnim(ObjAnimType type, std::string_view anim = {});  // `anim` counts only for a skill
    void Idle();                                                  // also during a skill, and at the speed 1
    void ResetAnim();                                             // clears all bools
    void SetAnim(const Names& anims);                             // what is playing goes on under its new name
    void SetAnimParameter(std::string_view name, bool value);
    void OnDeath(bool bStart);  // resets it, and halts or restarts the animator

    void RemoveListener(const IAnimationEventEx& listener);
    void ClearEventCallback() { m_EventCallback.clear(); }

    void SetSpeed(float speed);         // bullet time slows it further
    void SetBulletTime(float factor);   // the speed in bullet time
    void SetSkillSpeed(float seconds);  // hurries the current animation, if it would take longer than that
    void SetMoveAnimSpeed(float speed);
    void SetLookTargetPos(const Vector3& position) { m_LookTargetPos = position; }  // zero: none

    Animator* GetAnimator() const;  // null once the model has gone

private:
    void OnAnimationStart(std::string_view animName, std::string_view value) override;
    void OnAnimationEnd(std::string_view animName, std::string_view value) override;
    void OnAnimationRunning(std::string_view animName, std::string_view value) override;
    void OnMVP(std::string_view animName, std::string_view value) override;
    void OnReady(std::string_view animName, std::string_view value) override { OnMVP(animName, value); }

    std::string NameOf(ObjAnimType type, std::string_view anim = {}) const;
    IAnimationEventEx* ListenerOf(std::string_view animName) const;
    bool HasParameter(std::string_view name, ParameterType type) const;
    bool IsLoop(std::string_view animName) const;
    void SetAnimatorSpeed(float speed);
    std::optional<Vector3> LookTarget() const;

    Handle<Animator> m_Animator;
    Handle<AnimationEventController> m_controller;
    ObjAnimType m_nCurAnimType = ObjAnimType::None;  // the last that was asked for
    std::bitset<standardCount> m_isPlaying;          // the standard ones that were played and not stopped
    std::map<std::string, IAnimationEventEx*, std::less<>> m_EventCallback;
    Names m_szAnims;
    float m_BuiltTime = 1;
    Vector3 m_LookTargetPos;
};

}  // namespace VoView
