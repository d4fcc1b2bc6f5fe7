#pragma once

#include <cstdint>

#include "engine/scene/object.h"
#include "view/action/ball_action.h"

// The view of a ball that goes with another view.

namespace VoView {

// It lies before its holder's feet. While he runs he dribbles: each time he reaches it he kicks it ahead at the
// client's fDribblingSpeed, relative to himself, and fDribblingSpeedA, which is negative, slows it.
class ViewActionBallKeep final : public BallAction, private IEventSink {
public:
    static constexpr ViewActionID ID = ViewActionID::BallKeep;

    ViewActionBallKeep(ObjView& owner, uint32_t nHolderID) : BallAction(owner, ID), m_nHolderID(nHolderID) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;
    void Exit() override;

    void SetHolder(uint32_t nHolderID);

private:
    bool OnEventExecute(VoEventID, VoEventType, uint32_t, const IEventContext*) override;  // the holder has teleported

    void PutAtFeet(const ObjViewComBase& holder);
    void Dribble(const ObjViewComBase& holder, float fDeltaTime);

    uint32_t m_nHolderID;
    bool m_bIsClose = false;
    bool m_bDribbling = false;  // it has been kicked, and has not left his feet yet
    float m_Offset = 0;         // how far it has rolled since
    float m_fSpeed = 0;
    Subscriptions m_subscriptions;
};

// It stands where another view does, and ends when that one is gone.
class ViewActionBallFollow final : public BallAction {
public:
    static constexpr ViewActionID ID = ViewActionID::BallFollow;

    ViewActionBallFollow(ObjView& owner, uint32_t nTargetID) : BallAction(owner, ID), m_nTargetID(nTargetID) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;

private:
    const uint32_t m_nTargetID;
};

// It goes with the mount point Ball of its holder's model, and ends if there is none.
class ViewActionBallWithAnim final : public BallAction {
public:
    static constexpr ViewActionID ID = ViewActionID::BallWithAnim;

    ViewActionBallWithAnim(ObjView& owner, uint32_t nHolderID) : BallAction(owner, ID), m_nHolderID(nHolderID) {}
    void Enter() override;
    bool Update(float fDeltaTime) override;

private:
    const SceneObject* Hand() const;

    const uint32_t m_nHolderID;
};

}  // namespace VoView
