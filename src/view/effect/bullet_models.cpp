/*
 * Drives the models of three kinds of bullet. The hook and the trap turn each call straight into
 * an animator state. SakeTeslaMono is a small state machine: SetStart and SetEnd load an effect,
 * Begin sets the status and the clock once the load has succeeded or failed, and OnFrame runs the
 * clock down and moves on to the loop or to Done.
 */
#include "view/effect/bullet_models.h"

#include "engine/assets/settings.h"
#include "view/effect/timed_effect.h"

namespace VoView {

void HookBulletView::Declare(Settings& settings) {
    settings.Add("closeAnimationName", closeAnimationName);
    settings.Add("hitAnimationName", hitAnimationName);
    settings.Add("hookAnimator", hookAnimator);
}

// An empty state name leaves the animator as it is.
void HookBulletView::Play(const std::string& state) {
    if (hookAnimator && !state.empty()) hookAnimator->Play(state);
}

// ---- JokerTrapMono

void JokerTrapMono::Declare(Settings& settings) {
    settings.Add("HitObj", HitObj);
    settings.Add("Anim", Anim);
}

void JokerTrapMono::Born() {
    if (Anim) Anim->Play("Base Layer.throw");
}

void JokerTrapMono::Idle() {
    if (Anim) Anim->Play("Base Layer.idle");
}

void JokerTrapMono::Hit() {
    if (HitObj) HitObj->SetActive(true);
    if (Anim) Anim->Play("Base Layer.att");
}

// Hides what Hit has shown, so that the next user of the model gets a trap that has not sprung.
void JokerTrapMono::ResReset() {
    if (HitObj) HitObj->SetActive(false);
}

// ---- SakeTeslaMono

void SakeTeslaMono::Declare(Settings& settings) {
    settings.Add("nStartResID", nStartResID);
    settings.Add("nKeepResID", nKeepResID);
    settings.Add("nEndResID", nEndResID);
}

void SakeTeslaMono::SetStart() {
    // A falling effect left from an earlier use would show beside the rising wall.
    m_End.Release();
    LoadRes(m_Start, nStartResID, TeslaStatus::Start);
}

// An earlier effect that came after the last one would bring the wall back.
void SakeTeslaMono::SetEnd() {
    if (m_Start.IsLoading()) m_Start.Release();
    if (m_Keep.IsLoading()) m_Keep.Release();
    LoadRes(m_End, nEndResID, TeslaStatus::End);
}

void SakeTeslaMono::Release() {
    m_Start.Release();
    m_Keep.Release();
    m_End.Release();
    m_nStatus = TeslaStatus::None;
}

void SakeTeslaMono::LoadRes(VoMedia::HeldInstance& effect, uint32_t nResID, TeslaStatus status) {
    // OnFrame does nothing in the state None. If Start stayed set during the load, each frame
    // would ask for the looping effect again.
    m_nStatus = TeslaStatus::None;
    effect.Load(
        nResID, [this, status](SceneObject& loaded) { Begin(&loaded, status); },
        [this, status] { Begin(nullptr, status); });
}

void SakeTeslaMono::Begin(SceneObject* effect, TeslaStatus status) {
    const KyParticleMono* timer = effect ? effect->Get<KyParticleMono>() : nullptr;
    m_nStatus = status;
    m_fTimePass = timer ? timer->mTimeLength : 0;
    if (effect) ShowAt(*effect, Object());
    // The loop stays until the last effect is there or has failed, so the wall does not vanish
    // while that loads.
    if (status == TeslaStatus::End) m_Keep.Release();
}

void SakeTeslaMono::OnFrame() {
    constexpr float overlap = 0.2f;  // seconds in which the looping effect can load unnoticed
    m_fTimePass -= FrameTime::deltaTime;
    // With a mTimeLength of 1 second the loop is requested about 0.8 seconds after Begin. With 0
    // it is requested in the first frame after it.
    if (m_nStatus == TeslaStatus::Start && m_fTimePass <= overlap) LoadRes(m_Keep, nKeepResID, TeslaStatus::Keep);
    if (m_nStatus == TeslaStatus::End && m_fTimePass <= 0) m_nStatus = TeslaStatus::Done;
}

}  // namespace VoView
