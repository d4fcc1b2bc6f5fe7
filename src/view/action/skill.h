#pragma once

#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "view/action/listening.h"
#include "world/types.h"

namespace VoWorld {
struct SkillComParam_Anim;
}

namespace VoView {

// Shows one cast: it plays the skill's animation, turns the hero, and tells of the local player's close-up. It ends
// with an animation that doesn't loop, by Stop, and for a death, another skill, whatever makes the hero helpless, or a
// run that the skill doesn't allow.
//
// The animation's OnRunning events (object/animation_cue.h) start what the skill's row lists
// (world/skill/view_parameters.h): effects and sounds by their tags, the flash, effect and sound of a hit on each
// target, a shake of the camera, and another speed. SetBall puts the ball that he holds at his mount point Ball.
class ViewActionSkill final : public ListeningAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Skill;

    ViewActionSkill(ObjView& owner, SkillType nSkillType, const Vector3& pos, const VoScheme::SScpSkill& scp,
                    uint8_t nAttackAnimIndex);
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& action) override;

    void OnAnimationStart(std::string_view animName, std::string_view value) override;
    void OnAnimationEnd(std::string_view animName, std::string_view value) override;
    void OnAnimationRunning(std::string_view animName, std::string_view value) override;
    void OnAnimationInterrupt() override { mNeedExit = true; }

    void SetRota(const Vector3& rota) { m_RotaDir = rota; }
    void PlayAnim(std::string_view szAnim);  // the next one of a chain; from then on Stop does nothing
    void Stop();
    bool TurnsWhileRunning() const;  // it keeps him facing his target, whichever way he runs

    std::vector<uint32_t> mTargetList;

private:
    bool LocksOnEnemy() const;
    void Turn(float fDeltaTime);
    void ExitAnim();
    void FireCloseUp(bool bStart) const;

    void ShowEffects(std::string_view tag) const;
    void PlaySounds(std::string_view tag) const;
    void ShowHits() const;
    void Shake(std::string_view value) const;
    void ChangeSpeed(std::string_view flag) const;
    void TakeBall() const;
    uint32_t EffectFor(const ObjView& view, uint32_t nFXInfoID) const;
    void WarnOfMissing(std::string_view kind, std::string_view value) const;

    const SkillType m_nSkillType;
    const VoScheme::SScpSkill& mScp;
    const Vector3 mPos;
    const VoWorld::SkillComParam_Anim* mAnimParam = nullptr;
    std::optional<Vector3> m_RotaDir;  // while a turn is pending
    std::string m_szAnim;              // what it plays now; of a chain, the last that was played
    bool m_bCanStop = true;
    bool m_bExitAnim = false;  // ExitAnim has run
};

}  // namespace VoView
