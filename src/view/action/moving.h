#pragma once

#include "base/events/view_commands.h"
#include "view/object/obj_view.h"

// How a hero's view runs, slides and stands. Speeds are world units a second, and times seconds.

namespace VoView {

// Runs after the object and turns as it does, unless a skill keeps him facing an enemy. A death, a slide or a stun ends
// it.
//
// The view goes at the hero's speed, which alone would never close a gap while he runs on. So when it is more than a
// world unit behind, as after a rising wall has pushed his object out, it also makes up the excess within moments.
class ViewActionMove final : public ViewAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Move;

    ViewActionMove(ObjView& owner, float speed) : ViewAction(owner, ID), m_fSpeed(speed) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& action) override;

    void SetMoveData(float speed);  // also sets the pace of the animation

private:
    float m_fSpeed;
};

// Slides after the object, without an animation. Until it is told to stop it lets only a death or a stun begin. A
// static slide, such as a push, also ends his skill.
class ViewActionSlip final : public ViewAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Slip;

    ViewActionSlip(ObjView& owner, float speed, bool bStatic) : ViewAction(owner, ID) { SetSlipData(speed, bStatic); }
    bool Update(float fDeltaTime) override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& action) override;

    void SetSlipData(float speed, bool bStatic);  // one that was about to stop goes on
    void SetStop() { m_bNeedStop = true; }

    bool mStatic = false;

private:
    float m_fSpeed = 0;
    bool m_bNeedStop = false;
};

// Stands dizzy or weak for that time or, if it is 0 or less, until it is stopped. A death, a run or another stun ends
// it, a slide goes beside it, and all else is refused.
class ViewActionStatic final : public ViewAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Static;

    ViewActionStatic(ObjView& owner, float time, ObjStaticViewType view)
        : ViewAction(owner, ID), m_fTime(time), m_nViewType(view) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& action) override;

private:
    ObjAnimType AnimType() const;

    const float m_fTime;
    const ObjStaticViewType m_nViewType;
    float m_fTimePass = 0;
};

// Marks a hero who waits to be rescued. It shows nothing itself.
class ViewActionWeak final : public ViewAction {
public:
    static constexpr ViewActionID ID = ViewActionID::Weak;

    explicit ViewActionWeak(ObjView& owner) : ViewAction(owner, ID) {}
};

}  // namespace VoView
