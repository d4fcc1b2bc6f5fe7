/*
 * Turns requests to play, stop or rename a move into bools of the model's Animator, and carries
 * the clips' events back to whoever asked. NameOf settles the name of a move, which is both the
 * bool that is set and the key of its listener, so the events must bring the same name. The
 * animator is fetched through GetAnimator, since the model may go while the component lives on.
 * The type that was asked for last decides whether Idle is refused.
 */
#include "view/object/animation.h"

#include "base/events/view_records.h"
#include "base/script_bridge.h"
#include "base/text/enum_name.h"
#include "view/object/base.h"
#include "view/scene/scene_view.h"

namespace VoView {

namespace {

bool IsStandardAnim(ObjAnimType type) {
    // Guards the indices into m_isPlaying and m_szAnims. A negative value becomes huge in the cast
    // and fails too.
    return static_cast<size_t>(type) < ObjViewComAnim::standardCount;
}

}  // namespace

ObjViewComAnim::ObjViewComAnim(ObjView& owner, Animator& animator, AnimationEventController& controller)
    : ObjViewCom(owner), m_Animator(animator), m_controller(controller) {
    controller.Owner = this;
    Listen(VoEventType::HoldBall);
    Listen(VoEventType::RoleRevive);
}

// The model's next user must find it as it was made, even if the view ends in death or in bullet time.
ObjViewComAnim::~ObjViewComAnim() {
    // Another view may have put itself in as Owner by now, and must go on hearing the events.
    if (m_controller && m_controller->Owner == this) m_controller->Owner = nullptr;
    // Enables an animator that a death has halted. The reset leaves its speed alone, so the speeds
    // are set back afterwards.
    OnDeath(false);
    SetAnimatorSpeed(1);
    SetMoveAnimSpeed(1);
}

void ObjViewComAnim::Reset() {
    ResetAnim();
    ClearEventCallback();
    m_szAnims = {};
    m_BuiltTime = 1;
}

void ObjViewComAnim::OnDeath(bool bStart) {
    Reset();
    if (Animator* animator = GetAnimator()) animator->SetEnabled(!bStart);
}

bool ObjViewComAnim::OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext* context) {
    if (const auto* hold = As<SHoldBallContext>(context)) SetAnimParameter("KeepBall", hold->bIsHold);
    // A revive that starts with bEnter sets "Weak" and one that ends clears it; a start without
    // bEnter changes nothing.
    if (const auto* revive = As<SReviveContext>(context); revive && (!revive->bStart || revive->bEnter)) {
        SetAnimParameter("Weak", revive->bStart);
        if (mOwner.mIsLocalClient) VoHelper::FreshUI({"ResetMoveData"});
    }
    return true;
}

// ---- The animator

// An effect that serves as a model goes back to its pool by itself, and may then belong to another view.
Animator* ObjViewComAnim::GetAnimator() const {
    return mOwner.mViewComBase && mOwner.mViewComBase->mInnerObject() ? m_Animator.Get() : nullptr;
}

bool ObjViewComAnim::HasParameter(std::string_view name, ParameterType type) const {
    const Animator* animator = GetAnimator();
    return animator && animator->GetController() && animator->GetController()->FindParameter(name, type);
}

bool ObjViewComAnim::IsLoop(std::string_view animName) const {
    const Animator* animator = GetAnimator();
    const Controller* controller = animator ? animator->GetController().get() : nullptr;
    const std::optional<size_t> state = controller ? controller->FindState(animName) : std::nullopt;
    return state && controller->States()[*state].loop;
}

void ObjViewComAnim::SetAnimParameter(std::string_view name, bool value) {
    if (Animator* animator = GetAnimator()) animator->SetBool(name, value);
}

void ObjViewComAnim::ResetAnim() {
    m_isPlaying.reset();
    Animator* animator = GetAnimator();
    if (!animator) return;
    // Going by the animator's own list also catches skills and names that are no longer in
    // m_szAnims.
    for (const Controller::Parameter& parameter : animator->Parameters())
        if (parameter.type == ParameterType::Bool) animator->SetBool(parameter.name, false);
}

// ---- Playing

std::string ObjViewComAnim::NameOf(ObjAnimType type, std::string_view anim) const {
    if (!IsStandardAnim(type)) return std::string(anim);
    if (const std::string& renamed = m_szAnims[static_cast<size_t>(type)]; !renamed.empty()) return renamed;
    return anim.empty() ? EnumName<0, standardCount>(type) : std::string(anim);
}

std::string ObjViewComAnim::PlayAnim(ObjAnimType type, std::string_view anim) {
    // Playing a move of another type, or Idle(), lifts this refusal. StopAnim and Reset don't, as
    // they leave m_nCurAnimType alone.
    if (type == ObjAnimType::Idle && m_nCurAnimType == ObjAnimType::Skill) return {};
    m_nCurAnimType = type;
    if (IsStandardAnim(type)) m_isPlaying.set(static_cast<size_t>(type));
    std::string name = NameOf(type, anim);
    SetAnimParameter(name, true);
    return name;
}

void ObjViewComAnim::PlayAnim(IAnimationEventEx& listener, ObjAnimType type, std::string_view anim) {
    const std::string name = PlayAnim(type, anim);
    if (name.empty()) return;
    // The entry is written after this call, so the earlier listener may remove itself in it. A
    // listener that plays the same move twice is interrupted too.
    if (IAnimationEventEx* earlier = ListenerOf(name)) earlier->OnAnimationInterrupt();
    m_EventCallback[name] = &listener;
}

void ObjViewComAnim::StopAnim(ObjAnimType type, std::string_view anim) {
    if (IsStandardAnim(type)) m_isPlaying.reset(static_cast<size_t>(type));
    const std::string name = IsStandardAnim(type) ? NameOf(type) : std::string(anim);
    m_EventCallback.erase(name);
    SetAnimParameter(name, false);
}

void ObjViewComAnim::Idle() {
    SetAnimatorSpeed(1);
    // PlayAnim would refuse Idle while this still said Skill.
    m_nCurAnimType = ObjAnimType::Idle;
    PlayAnim(ObjAnimType::Idle);
}

// The old names are cleared, because StopAnim can't reach them later. A skill plays Run or Idle itself when it ends.
void ObjViewComAnim::SetAnim(const Names& anims) {
    std::vector<ObjAnimType> renamed;
    for (size_t index = 0; index < standardCount; ++index)
        if (m_isPlaying[index] && anims[index] != m_szAnims[index]) renamed.push_back(static_cast<ObjAnimType>(index));
    // NameOf reads m_szAnims, so the old names must be cleared before the new ones are stored. All
    // are cleared before any is set: if two moves swap the names "A" and "B", doing them one by
    // one would clear a bool that was just set.
    for (const ObjAnimType type : renamed)
        SetAnimParameter(NameOf(type), false);
    m_szAnims = anims;
    if (m_nCurAnimType == ObjAnimType::Skill) return;
    for (const ObjAnimType type : renamed)
        SetAnimParameter(NameOf(type), true);
}

// ---- Speeds

void ObjViewComAnim::SetAnimatorSpeed(float speed) {
    if (Animator* animator = GetAnimator()) animator->mSpeed = speed;
}

void ObjViewComAnim::SetSpeed(float speed) {
    // With a bullet time of 0.5, a speed of 1.5 becomes 0.75.
    SetAnimatorSpeed(m_BuiltTime * speed);
}

void ObjViewComAnim::SetBulletTime(float factor) {
    m_BuiltTime = factor;
    // Replaces the whole speed: a hurry from SetSkillSpeed is gone, and the animator runs at the
    // factor alone.
    SetSpeed(1);
}

void ObjViewComAnim::SetSkillSpeed(float seconds) {
    const Animator* animator = GetAnimator();
    // A move of 1.2 seconds that gets 0.8 runs at 1.5. A time of zero or less is ignored, which
    // also keeps zero out of the division.
    if (animator && seconds > 0 && seconds < animator->CurrentLength()) SetSpeed(animator->CurrentLength() / seconds);
}

void ObjViewComAnim::SetMoveAnimSpeed(float speed) {
    if (Animator* animator = GetAnimator()) animator->SetFloat("MoveSpeed", speed);
}

// ---- The clips' events

IAnimationEventEx* ObjViewComAnim::ListenerOf(std::string_view animName) const {
    const auto found = m_EventCallback.find(animName);
    return found == m_EventCallback.end() ? nullptr : found->second;
}

void ObjViewComAnim::RemoveListener(const IAnimationEventEx& listener) {
    std::erase_if(m_EventCallback, [&](const auto& entry) { return entry.second == &listener; });
}

void ObjViewComAnim::OnAnimationStart(std::string_view animName, std::string_view value) {
    if (IAnimationEventEx* listener = ListenerOf(animName)) listener->OnAnimationStart(animName, value);
}

void ObjViewComAnim::OnAnimationRunning(std::string_view animName, std::string_view value) {
    if (IAnimationEventEx* listener = ListenerOf(animName)) listener->OnAnimationRunning(animName, value);
}

void ObjViewComAnim::OnAnimationEnd(std::string_view animName, std::string_view value) {
    // The listener stays in the map after the end, and hears the move again if it is played once
    // more.
    if (IAnimationEventEx* listener = ListenerOf(animName)) listener->OnAnimationEnd(animName, value);
    if (!IsLoop(animName)) SetAnimParameter(animName, false);
}

void ObjViewComAnim::OnMVP(std::string_view /*animName*/, std::string_view /*value*/) {
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::CameraMVPDone);
}

// ---- Looking

std::optional<Vector3> ObjViewComAnim::LookTarget() const {
    if (m_LookTargetPos != Vector3{}) return m_LookTargetPos;
    // An animator without this bool goes on to the ball. Where it has one, HasParameter has shown
    // that GetAnimator isn't null.
    if (HasParameter("Run", ParameterType::Bool) && !GetAnimator()->GetBool("Run")) return std::nullopt;
    const std::vector<uint32_t>& balls = SceneView().GetAllBallIDs();
    const ObjViewComBase* ball = balls.empty() ? nullptr : SceneView().GetBase(balls.front());
    return ball ? std::optional(ball->mPosition()) : std::nullopt;
}

void ObjViewComAnim::Update(float /*deltaTime*/) {
    constexpr std::string_view parameter = "TargetAngle";
    if (!HasParameter(parameter, ParameterType::Float) || !GetAnimator()->Object().IsActiveInHierarchy()) return;
    const std::optional<Vector3> target = LookTarget();
    if (!target) return;
    const Vector3 facing = Flattened(Base().mDirection());
    const Vector3 offset = Flattened(*target - Base().mPosition());
    float angle = Angle(facing, offset);
    // For a target right behind him, rounding could choose either side: he looks over his right shoulder then.
    if (Cross(facing, offset).y < 0 && angle < 179.999f) angle = -angle;
    Animator& animator = *GetAnimator();
    // Maps -180 to 180 degrees onto 0 to 1, so 90 degrees to the right is 0.75. Each update covers
    // half of the way that is left: from 0.5 it reaches 0.625, then 0.6875.
    animator.SetFloat(parameter, Lerp(animator.GetFloat(parameter), (angle + 180) / 360, 0.5f));
}

}  // namespace VoView
