#pragma once

#include <cstdint>

#include "base/events/view_commands.h"
#include "view/action/ball_action.h"

// The view of a ball that nobody holds.

namespace VoView {

// It lies and floats, with the effects that make it easy to find.
class ViewActionBallIdle final : public BallAction {
public:
    static constexpr ViewActionID ID = ViewActionID::BallIdle;

    ViewActionBallIdle(ObjView& owner, bool bInGoal) : BallAction(owner, ID), m_bInGoal(bInGoal) {}
    void Enter() override;

private:
    const bool m_bInGoal;
};

// It flies as the command says, straight or along an arc, without looking at the logic. When it has stopped, it is put
// where its object is.
class ViewActionBallMove final : public BallAction {
public:
    static constexpr ViewActionID ID = ViewActionID::BallMove;

    ViewActionBallMove(ObjView& owner, const ObjCommandBallMove& flight) : BallAction(owner, ID), m_flight(flight) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;

    void OnChangerAccelerationAffix(const Vector3& position, float speed, float fAcceleration);

private:
    void ShowInScene(VoScheme::FXBallType type, const Vector3& dir) const;
    void Fly(float way);
    void PutOnObject() const;

    ObjCommandBallMove m_flight;  // a copy, whose speed and arc change as it flies
};

// A hero steers it from a distance, and turns to watch it. The farther he is, the slower it follows its object.
class ViewActionBallControl final : public BallAction {
public:
    static constexpr ViewActionID ID = ViewActionID::BallControl;

    ViewActionBallControl(ObjView& owner, uint32_t nControlID) : BallAction(owner, ID), m_nControlID(nControlID) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;

    void SetMoveData(bool bIsMove, const Vector3& dir, float fSpeed, float fRange);

private:
    void ShowMotion() const;

    const uint32_t m_nControlID;
    float m_fSpeed = 0;
    float m_fRange = 0;
    bool m_bIsMove = false;
};

}  // namespace VoView
