#pragma once

#include <cstdint>
#include <optional>

#include "base/events/view_commands.h"
#include "base/game/camps.h"
#include "base/game/object_types.h"
#include "base/math/curves.h"
#include "world/object/obj.h"

namespace VoWorld {

// How a ball leaves: a shot, a pass or a drop.
struct SBallShot {
    KyVector2 dir;
    int32_t nSpeed = 0;
    int32_t nA = 0;                    // acceleration; negative slows the ball down
    int32_t nSpeedAffix = 0;           // added to the speed of the ball's next shot, not of this one
    bool bSelfShoot = false;           // the holder shot it himself
    uint32_t nInterceptBallCD = 0;     // milliseconds in which opponents can't intercept it
    uint32_t nPickupCD = 0;            // milliseconds in which team-mates can't catch a shot at goal
    bool bShootDoor = false;           // true for a shot at goal, false for a pass or a drop
    int32_t nForce = 0;                // how hard the shot looks; only the view reads it
    std::optional<KyCircle> bezier{};  // the arc of a curved shot
};

// The state of a ball: its holder, its flight and whether it has scored. It doesn't move by itself: the actions in
// ball_actions.h call DecelerateMove and ControlMove. The rule for taking a ball is in pickup_rob_intercept.cpp. Speeds
// are in logic units per second, and times in milliseconds.
class ObjComBall : public ObjComOf<ObjComType::Ball> {
public:
    bool mNeedUpdate() const override { return true; }
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;

    // Whether nobody may take the ball: it is in a goal, has the flag CantPickUp, or is a decoy that has vanished.
    bool IsOutOfPlay() const;
    // Whether a hook or a skill of the hero nID may snatch the ball. A hero's own rob goes by CanPickup.
    bool CanSnatch(uint32_t nID) const;
    // Whether the hero nID robs, intercepts or picks up the ball now. The three flags say which windows are open.
    bool CanPickup(uint32_t nID, const ObjComCamp& targetCamp, const ObjComBase& targetBase,
                   const ObjComProp& targetProp, bool bCanRob, bool bCanIntercept, bool bCanPickup) const;
    void PickUp(Obj& obj);

    void Shoot(const SBallShot& shot);
    // Sends a ball that is in flight along dir, straight and faster by nAddSpeed. It stays the same shot, so whatever
    // protected it still does. Returns false if the ball is not in flight.
    bool Deflect(KyVector2 dir, int32_t nAddSpeed, int32_t nA);
    void RandomShoot();  // drops the ball in a random direction
    void RandomShoot(int32_t speed, int32_t speedA);
    void Control(Obj& obj);  // lets obj steer the ball from a distance
    void ClearController();
    void BallFollow(const Obj& followTarget);  // makes the ball ride on followTarget
    void BallStopFollow(bool bInterrupt);

    void DecelerateMove(KyVector2& MoveDir, uint32_t nDeltaTime);
    void ControlMove(KyVector2 MoveDir, int32_t nSpeed, uint32_t nDeltaTime, bool bUpdateView);
    // Tells the view how the ball flies on. Whoever turns a ball in flight has to call it.
    void FireFlight(const MoveStep& step, OCBallBeMoveType type) const;

    bool OnGoal(TeamType type);  // type is the team whose goal it entered. False for a decoy or a repeat
    void SetLastHolder(const Obj& owner);
    void ClearHolder();
    void ClearLastHolderID();

    void SetSpeed(int32_t nSpeed, int32_t nA);
    void SetMoveChange(int32_t nSpeedChange, int32_t nMaxChange);  // call it before Shoot
    void AddAffixAcceleration(int32_t value);
    void DelAffixAcceleration(int32_t value) { AddAffixAcceleration(-value); }
    int32_t mAcceleration() const { return m_NormalAcceleration + m_AccelerationAffix; }
    uint32_t mHoldInvincibleTime() const;  // what is left of the holder's protection from robs

    virtual void Disappeared(bool /*bClear*/) {}
    // Called when the ball's holder is about to take a decoy. Returns true if he keeps this ball instead.
    virtual bool OnAnotherBallPickUp() { return true; }
    void AddTo(StateDigest& state) const override;

    Obj* mHolder = nullptr;
    Obj* mController = nullptr;
    uint32_t mLastHolderID = 0;  // the hero who held or touched it last; 0: nobody
    int32_t mSpeed = 0;
    int32_t mSpeedAffix = 0;           // left by the last shot, and added to the speed of the next
    uint32_t mSpeedAffixOwnerID = 0;   // who left mSpeedAffix; both are cleared when he takes the ball again
    int32_t m_nSpeedChange = 0;        // percent by which a bounce off a wall changes the speed
    int32_t m_nMaxChangeCount = 0;     // how many more bounces do that
    std::optional<KyCircle> m_Circle;  // the arc that it flies along

protected:
    // Gives the ball to obj. Returns false if obj doesn't get it, as when a decoy vanishes.
    virtual bool OnPickUp(Obj& obj);
    static void LoseBall(const Obj& holder);  // clears the holder's HaveBall and BallID, but not mHolder

private:
    void ForgetShooterOutOfReach();
    // What the ball ran into in this step of its flight, if anything. OCBallBeMoveType::None means another ball.
    std::optional<OCBallBeMoveType> Meet(MoveStep& step);
    void HitWall();

    Obj* mShooter = nullptr;  // can't take the ball until it has left his reach once
    int32_t m_NormalAcceleration = 0;
    int32_t m_AccelerationAffix = 0;  // added by the areas that it is in and the props that it has hit
    bool m_bIsWillGoal = false;       // the flight is a shot at goal
    // Each CD is for how long that way of taking the ball is barred, and each PassTime is how much of it has passed.
    uint32_t m_nInterceptBallCD = 0;
    uint32_t m_nInterceptBallPassTime = 0;
    uint32_t m_nRobBallCD = 0;
    uint32_t m_nRobBallPassTime = 0;
    uint32_t m_nPickupCD = 0;
    uint32_t m_nPickupPassTime = 0;
};

// The ball or decoy that a hero holds; null when he has none.
Obj* HeldBall(const Obj& hero);

}  // namespace VoWorld
