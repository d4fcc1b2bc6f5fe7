/*
 * Carries one cast from its skill row to the screen. The constructor chooses the animation, Enter
 * starts it, and the animator's events then trigger effects, sounds, hits and camera shakes, while
 * Update turns the hero. Most endings only set mNeedExit and leave the cleaning up to Exit; Stop
 * also ends the animation at once. Both go through ExitAnim, which works only the first time, so
 * the hero isn't sent back to running or idling twice.
 */
#include "view/action/skill.h"

#include <utility>

#include "base/events/camera_records.h"
#include "base/log.h"
#include "scheme/settings/client.h"
#include "view/action/following.h"
#include "view/action/moving.h"
#include "view/object/animation_cue.h"
#include "view/object/base.h"
#include "view/object/model_look.h"
#include "view/object/skin.h"
#include "view/scene/scene_view.h"
#include "world/object/property.h"
#include "world/skill/view_parameters.h"

namespace VoView {

namespace {

constexpr float castTurnFactor = 4;  // a hero turns this much faster for a cast than on the run
constexpr float leastCastTurn = 1;   // degrees

}  // namespace

ViewActionSkill::ViewActionSkill(ObjView& owner, SkillType nSkillType, const Vector3& pos, const SScpSkill& scp,
                                 uint8_t nAttackAnimIndex)
    : ListeningAction(owner, ID), m_nSkillType(nSkillType), mScp(scp), mPos(pos) {
    // Picks the animation by its place among the row's animation parameters: of three, index 2
    // takes the last. Index 3 finds none, so the cast is marked as over from the beginning.
    size_t index = 0;
    for (const SkillComParam_Anim* anim : scp.GetAllParam<SkillComParam_Anim>())
        if (index++ == nAttackAnimIndex) mAnimParam = anim;
    mNeedExit = !mAnimParam;
    if (mAnimParam) m_szAnim = mAnimParam->szAnim;
}

// A cast that was stopped before its first frame plays nothing, because nothing would stop it again.
void ViewActionSkill::Enter() {
    // The sound and the close-up come before the check below, so a cast without an animation still
    // has both.
    if (const auto* conjure = mScp.GetParam<SkillComParam_OnConjure>()) mOwner.PlayAudio(conjure->nAudioID);
    FireCloseUp(true);
    ObjViewComAnim* anim = mOwner.mViewComAnim;
    if (!mAnimParam || !anim || m_bExitAnim) return;
    anim->SetSpeed(1);
    anim->PlayAnim(*this, ObjAnimType::Skill, m_szAnim);
    // Only a skill that allows running sets a point to look at; ExitAnim clears it again.
    if (mScp.bCanMove) anim->SetLookTargetPos(mPos);
}

void ViewActionSkill::Exit() {
    ExitAnim();
    // A turn that is still pending is finished in one jump, so the hero doesn't stay halfway.
    if (m_RotaDir) mOwner.mViewComBase->SetDirection(*m_RotaDir);
    FireCloseUp(false);
}

// What makes him helpless covers the cast only for a while. Without an end, the animator would then begin it anew.
bool ViewActionSkill::OnActionAdd(const ViewAction& action) {
    using enum ViewActionID;
    // A slide ends the cast only if it is static, which the id alone doesn't tell. During any
    // other slide the cast goes on.
    const auto* slip = dynamic_cast<const ViewActionSlip*>(&action);
    const bool isHelpless = action.mID == Static || action.mID == Weak || (slip && slip->mStatic);
    if (action.mID == Death || action.mID == ID || isHelpless) mNeedExit = true;
    if (action.mID == Move && !mScp.bCanMove) {
        if (mOwner.mViewComAnim) mOwner.mViewComAnim->PlayAnim(ObjAnimType::Run);
        mNeedExit = true;
    }
    // A cast refuses no other action; where the two can't go together, it ends itself.
    return true;
}

void ViewActionSkill::FireCloseUp(bool bStart) const {
    // Enter and Exit both pass this same test, so each close-up that is begun is also ended.
    if (mScp.nCloseUpID == 0 || !mOwner.mIsLocalClient) return;
    const SCameraSkillCloseUpContext closeUp{.bStart = bStart, .nScpID = mScp.nCloseUpID, .nRoleID = mOwner.mID};
    EventEngine::Instance().FireExecute(VoEventID::Camera, VoEventType::SkillCloseUp, 0, closeUp);
}

// ---- Turning

bool ViewActionSkill::LocksOnEnemy() const {
    return mScp.nEnemyRota == 3 && !mTargetList.empty();
}

bool ViewActionSkill::TurnsWhileRunning() const {
    // ViewActionMove leaves the hero's facing alone while this holds. A cast that is about to end
    // no longer counts, so the run can turn him again.
    return !mNeedExit && mScp.bCanMove && LocksOnEnemy();
}

bool ViewActionSkill::Update(float fDeltaTime) {
    // Turns toward the direction set before this frame. The lines below then renew it from the
    // first target's present place, so the hero keeps following a target that moves.
    Turn(fDeltaTime);
    if (const ObjViewComBase* target = LocksOnEnemy() ? mOwner.mOwnerSceneView.GetBase(mTargetList.front()) : nullptr)
        SetRota(Normalized(target->mPosition() - mOwner.mViewComBase->mPosition()));
    return true;
}

void ViewActionSkill::Turn(float fDeltaTime) {
    if (!m_RotaDir) return;
    // With a fRoleRotaSpeed of 360 and a frame of 0.02 seconds the step is 28.8, against 7.2 on
    // the run.
    const float step = mOwner.mOwnerSceneView.Client().fRoleRotaSpeed * fDeltaTime * castTurnFactor;
    // Within one degree the turn counts as done and the small rest is left.
    if (Angle(mOwner.mViewComBase->mDirection(), *m_RotaDir) <= leastCastTurn || TurnToward(mOwner, *m_RotaDir, step))
        m_RotaDir.reset();
}

// ---- The animation

// The animation before it ends, or else it would begin anew after this one.
void ViewActionSkill::PlayAnim(std::string_view szAnim) {
    // Set even if nothing can be played any more. From here on the cast ends with its animation or
    // through another action, not by Stop.
    m_bCanStop = false;
    ObjViewComAnim* anim = mOwner.mViewComAnim;
    if (m_bExitAnim || !anim) return;
    const std::string before = std::exchange(m_szAnim, szAnim);
    if (!mHasCallEnter) return;  // Enter plays it
    anim->PlayAnim(*this, ObjAnimType::Skill, m_szAnim);
    // If the chain repeats the same clip, stopping it by name would end the one just started.
    if (before != m_szAnim) anim->StopAnim(ObjAnimType::Skill, before);
}

void ViewActionSkill::Stop() {
    if (!m_bCanStop) return;
    mNeedExit = true;
    // The hero goes back to running or idling now, without waiting for Exit, whose own call then
    // does nothing.
    ExitAnim();
}

void ViewActionSkill::ExitAnim() {
    ObjViewComAnim* anim = mOwner.mViewComAnim;
    // The flag is set even without an animator, so a later PlayAnim or Enter starts nothing.
    if (std::exchange(m_bExitAnim, true) || !anim) return;
    anim->StopAnim(ObjAnimType::Skill, m_szAnim);
    if (mAnimParam) {
        anim->SetMoveAnimSpeed(1);
        anim->SetLookTargetPos({});
    }
    anim->ClearEventCallback();
    const ViewAction* move = mOwner.mActionManager.GetAction(ViewActionID::Move);
    // A run that is itself about to end doesn't count, or the hero would be left running on the
    // spot.
    if (move && !move->mNeedExit)
        anim->PlayAnim(ObjAnimType::Run);
    else
        anim->Idle();
}

void ViewActionSkill::OnAnimationStart(std::string_view /*animName*/, std::string_view /*value*/) {
    ObjViewComAnim& anim = *mOwner.mViewComAnim;
    if (const auto* pace = mScp.GetParam<SkillComParam_AnimMoveSpeed>()) anim.SetMoveAnimSpeed(pace->fSpeed);
    // An nCoolTime of 1500 is passed on as 1.5. An ultimate leaves the skill speed as it is.
    if (m_nSkillType != SkillType::Ultimate) anim.SetSkillSpeed(static_cast<float>(mScp.nCoolTime) * 0.001f);
}

void ViewActionSkill::OnAnimationEnd(std::string_view /*animName*/, std::string_view /*value*/) {
    // mAnimParam stays that of the first animation, so its bLoop also decides for the later clips
    // of a chain.
    if (!mAnimParam || !mAnimParam->bLoop) mNeedExit = true;
}

// ---- What the animation's events start

void ViewActionSkill::OnAnimationRunning(std::string_view /*animName*/, std::string_view value) {
    switch (ReadAnimationCue(value).kind) {
        case AnimationCue::Effects:
            return ShowEffects(value);
        case AnimationCue::Sounds:
            return PlaySounds(value);
        case AnimationCue::Hit:
            return ShowHits();
        case AnimationCue::Shake:
            return Shake(value);
        case AnimationCue::Speed:
            return ChangeSpeed(value);
        case AnimationCue::SetBall:
            return TakeBall();
        default:
            return;
    }
}

void ViewActionSkill::WarnOfMissing(std::string_view kind, std::string_view value) const {
    TRACE::LogWarning(
        "ViewActionSkill::OnAnimationRunning [{2}] Params == null || Params.Count <= 0, Value={0}, mScp ID={1}", value,
        mScp.nID, kind);
}

// The caster's skin chooses the effect, for the side of the view that shows it.
uint32_t ViewActionSkill::EffectFor(const ObjView& view, uint32_t nFXInfoID) const {
    return mOwner.mViewComSkin ? mOwner.mViewComSkin->GetFXID(nFXInfoID, view.IsSameCampWithLocal()) : 0;
}

void ViewActionSkill::ShowEffects(std::string_view tag) const {
    // Warns only if the row lists no effects at all. A tag that matches none of them passes
    // silently, and one that several share starts them all.
    if (!mScp.GetParam<SkillComParam_FX>()) return WarnOfMissing("FX", tag);
    for (const SkillComParam_FX* effect : mScp.GetAllParam<SkillComParam_FX>())
        if (effect->szTag == tag) mOwner.ShowFX(EffectFor(mOwner, effect->nFXInfoID));
}

void ViewActionSkill::PlaySounds(std::string_view tag) const {
    if (!mScp.GetParam<SkillComParam_Audio>()) return WarnOfMissing("Audio", tag);
    for (const SkillComParam_Audio* sound : mScp.GetAllParam<SkillComParam_Audio>())
        if (sound->szTag == tag) mOwner.PlayAudio(sound->nResID);
}

void ViewActionSkill::ShowHits() const {
    const auto* hit = mScp.GetParam<SkillComParam_Hit>();
    if (!hit) return;
    for (const uint32_t nID : mTargetList) {
        const ObjView* target = mOwner.mOwnerSceneView.GetObjView(nID);
        // A target may have left the scene since the cast began; the others still show their hit.
        if (!target) continue;
        target->ShowFX(EffectFor(*target, hit->nFXInfoID));
        if (ObjIdentification* idf = target->mIdf()) idf->ViewHit();
        // The sound is heard only for hits by the local player, while the effect and the flash
        // show for every caster.
        if (mOwner.mIsLocalClient) target->PlayAudio(hit->nAudioResID);
    }
}

void ViewActionSkill::Shake(std::string_view value) const {
    const auto* shake = mScp.GetParam<SkillComParam_Shake>();
    if (!shake) return WarnOfMissing("shake", value);
    // A shake that needs a target is dropped when the cast has none, and a local one is kept to
    // the caster's own screen.
    if ((shake->bNeedTarget && mTargetList.empty()) || (shake->bLocal && !mOwner.mIsLocalClient)) return;
    EventEngine::Instance().FireExecute(
        VoEventID::Camera, VoEventType::CameraShake, 0,
        SCameraShakeContext{.fAmount = shake->fAmount, .fDuration = shake->fDuration, .fInterval = shake->fInterval});
}

void ViewActionSkill::ChangeSpeed(std::string_view flag) const {
    for (const SkillComParam_AnimSpeed* change : mScp.GetAllParam<SkillComParam_AnimSpeed>()) {
        // Only the first change with this flag is applied.
        if (change->szFlag != flag) continue;
        EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::SetAnimSpeed, mOwner.mID,
                                            ObjCommandSetAnimSpeed{.speed = change->fSpeed});
        return;
    }
}

void ViewActionSkill::TakeBall() const {
    const Obj* hero = mOwner.LogicObj();
    if (!hero) return;
    const int32_t nBallID = hero->mComProp->Get(ObjPropID::BallID);
    // Either sign of a ball is enough, the flag or a positive id. The event is addressed to the
    // ball and names this hero as its holder.
    if (!hero->mComProp->HasFlag(ObjFlagID::HaveBall) && nBallID <= 0) return;
    EventEngine::Instance().FireExecute(VoEventID::ObjView, VoEventType::BallWithAnim, static_cast<uint32_t>(nBallID),
                                        ObjCommandBallWithAnim{.mHolerID = mOwner.mID, .bStart = true});
}

}  // namespace VoView
