#pragma once

#include <cstdint>
#include <string_view>

#include "media/resource/held.h"
#include "scheme/display/appearance.h"
#include "view/action/listening.h"

namespace VoView {

// Plays a skin's animation for an occasion, or that of an MVP row, until any other action begins. Its OnRunning events
// (object/animation_cue.h) start the effects and sounds that the row lists under their tags, and SetBall and ResetBall
// put a ball at the mount point Ball and take it away.
class ViewActionAnim : public ListeningAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Anim;

    ViewActionAnim(ObjView& owner, ObjAnimType animType, ESkinAnimType skinAnimType,
                   const VoScheme::SScpHeroMVPInfo* mvpInfo)
        : ListeningAction(owner, ID), m_AnimType(animType), m_SkinAnimType(skinAnimType), m_mvpInfo(mvpInfo) {}
    void Enter() override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& /*action*/) override { return mNeedExit = true; }
    void OnAnimationRunning(std::string_view animName, std::string_view value) override;

protected:
    ViewActionAnim(ObjView& owner, ViewActionID nID) : ListeningAction(owner, nID) {}
    void Play(std::string_view anim);

    ObjAnimType m_AnimType = ObjAnimType::None;
    ESkinAnimType m_SkinAnimType = ESkinAnimType::Idle;
    const VoScheme::SScpHeroMVPInfo* m_mvpInfo = nullptr;

private:
    const VoScheme::AnimEvents* Tags() const;  // what the events of this move start; null without a row
    void TakeBall();

    VoMedia::HeldInstance m_BallObj;
};

// Hides a view for fDelay seconds. Then it appears with an effect, and a hero plays his entrance. With bStart the model
// stays hidden, for a later action of this kind to show it. Other actions run beside it.
class ViewActionBorn final : public ViewActionAnim {
public:
    static constexpr ViewActionID ID = ViewActionID::Born;

    ViewActionBorn(ObjView& owner, bool bStart, float fDelay)
        : ViewActionAnim(owner, ID), m_bStart(bStart), m_fDelay(fDelay) {}
    ~ViewActionBorn() override;
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& /*action*/) override { return true; }

private:
    void Start();
    void PlayEntrance();
    void SetActive(bool isActive) const;
    void ClearBornFX();

    const bool m_bStart;
    float m_fDelay;
    bool m_AlreadyStart = false;
    float m_fClipAltitude = 0;  // rises at the client's fObjBornClipSpeed, and times the effect and the action
    uint32_t m_FX = 0;          // the serial number of the effect in the scene; 0: none
};

}  // namespace VoView
