#pragma once

#include <cstdint>
#include <string>

#include "engine/animation/animator.h"
#include "media/resource/held.h"
#include "media/resource/res_reset.h"

// Components on the roots of bullets' models, through which the bullets' views make them move.

namespace VoView {

using namespace VoEngine;

// A hook, which is closed while it flies. Settings: hookAnimator, and its states closeAnimationName, hitAnimationName.
class HookBulletView final : public Component {
public:
    void OnHit(uint32_t /*targetID*/) { Play(hitAnimationName); }

    void Declare(Settings& settings) override;

private:
    void OnEnable() override { Play(closeAnimationName); }
    void Play(const std::string& state);

    std::string closeAnimationName;
    std::string hitAnimationName;
    Handle<Animator> hookAnimator;
};

// A trap. Settings: Anim, an animator with the states "throw", "idle" and "att"; HitObj, which shows once it has
// sprung.
class JokerTrapMono final : public Component, public VoMedia::IVoResReset {
public:
    void Born();
    void Idle();
    void Hit();
    void ResReset() override;

    void Declare(Settings& settings) override;

private:
    Handle<SceneObject> HitObj;
    Handle<Animator> Anim;
};

// A wall made of three effects: one as it rises, one that loops, and one as it falls. The first and the last take as
// long as the mTimeLength of their KyParticleMono. One that doesn't load or has none takes no time.
//
// Settings: nStartResID, nKeepResID, nEndResID.
class SakeTeslaMono final : public Component, public VoMedia::IVoResReset {
public:
    void SetStart();
    void SetEnd();
    bool mIsDone() const { return m_nStatus == TeslaStatus::Done; }
    void Release();
    void ResReset() override { Release(); }

    void Declare(Settings& settings) override;

private:
    enum class TeslaStatus { None = 0, Start = 1, Keep = 2, End = 3, Done = 4 };

    void OnFrame() override;
    void OnDestroy() override { Release(); }

    void LoadRes(VoMedia::HeldInstance& effect, uint32_t nResID, TeslaStatus status);
    void Begin(SceneObject* effect, TeslaStatus status);

    uint32_t nStartResID = 0;
    uint32_t nKeepResID = 0;
    uint32_t nEndResID = 0;
    VoMedia::HeldInstance m_Start;
    VoMedia::HeldInstance m_Keep;
    VoMedia::HeldInstance m_End;
    TeslaStatus m_nStatus = TeslaStatus::None;  // None also while an effect loads
    float m_fTimePass = 0;                      // the seconds that are left of the first or the last effect
};

}  // namespace VoView
