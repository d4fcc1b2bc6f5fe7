#pragma once

#include "scheme/settings/client.h"
#include "view/object/obj_view.h"

namespace VoView {

class BallViewMono;

// The base of the actions of a ball's view. A ball does one thing at a time, so each ends when any other is added.
// Speeds are world units a second.
class BallAction : public ViewAction {
public:
    using ViewAction::ViewAction;
    bool OnActionAdd(const ViewAction& action) final;

    bool IsReplaced() const { return m_isReplaced; }  // a later action has been added, so this one must not go on

protected:
    ObjViewComBase& Base() const { return *mOwner.mViewComBase; }
    BallViewMono* Model() const;  // null while there is none
    const VoScheme::SScpClient& Client() const;

    void PutAt(const Vector3& position) const;  // also ends a hop of the model
    void SetSpin(float speed) const;            // as a ball that rolls at that speed
    void ShowTeamOf(uint32_t nHeroID) const;
    void ShowNoTeam() const;
    void ShowFX(VoScheme::FXBallType type) const;
    void ShowFX(VoScheme::FXBallType type, uint32_t nHeroID) const;  // the variant for that hero's side
    void ClearFX() const;
    bool HideIfInGoal() const;  // returns whether it is

private:
    bool IsOfLocalSide(uint32_t nHeroID) const;

    bool m_isReplaced = false;
};

}  // namespace VoView
