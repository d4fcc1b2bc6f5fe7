#pragma once

#include <string_view>

#include "view/action/listening.h"

namespace VoView {

// A goalie runs after his object, from `pos` on. It refuses all other actions until it is told to end.
class ViewActionGoalieMove final : public ViewAction {
public:
    static constexpr ViewActionID ID = ViewActionID::GoalieMove;

    ViewActionGoalieMove(ObjView& owner, const Vector3& pos) : ViewAction(owner, ID), m_Pos(pos) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;
    bool OnActionAdd(const ViewAction& /*action*/) override { return mNeedExit; }

private:
    const Vector3 m_Pos;
};

// A goalie whom a ball has struck plays Weak once, and then Dizzy until he is stopped.
class ViewActionGoalieWeak final : public ListeningAction {
public:
    static constexpr ViewActionID ID = ViewActionID::GoalieWeak;

    explicit ViewActionGoalieWeak(ObjView& owner) : ListeningAction(owner, ID) {}
    void Enter() override;
    void Exit() override;
    void OnAnimationEnd(std::string_view animName, std::string_view value) override;
};

}  // namespace VoView
