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
    int32_t nSpeedAffix = 0;           // makes the next shot faster
    bool bSelfShoot = false;           // the holder shot it himself
    uint32_t nInterceptBallCD = 0;     // for how long opponents can't intercept it
    uint32_t nPickupCD = 0;            // for how long team-mates can't catch a shot at goal
    bool bShootDoor = false;           // at goal
    int32_t nForce = 0;                // for the view
    std::optional<KyCircle> bezier{};  // the arc of a curved shot
};

// A ball: who has it, who may take it, how it flies and whether it scored. The ball's actions step its movements.
class ObjComBall : public ObjComOf<ObjComType::Ball> {
public:
    bool mNeedUpdate() const override { return true; }
    void Update(uint32_t nDeltaTime) override;
    void Reset() override;

    bool CanRob(uint32_t nID) const;
    bool CanPickup(uint32_t nID, const ObjComCamp& targetCamp, const ObjComBase& targetBase,
                   const ObjComProp& targetProp, bool bCanRob, bool bCanIntercept, bool bCanPickup) const;
    void PickUp(Obj& obj);

    void Shoot(const SBallShot& shot);
    void RandomShoot();  // drops it
    void RandomShoot(int32_t speed, int32_t speedA);
    void Control(Obj& obj);  // obj steers it from a distance
    void ClearController();
    void BallFollow(const Obj& followTarget);  // rides on it
    void BallStopFollow(bool bInterrupt);

    void DecelerateMove(KyVector2& MoveDir, uint32_t nDeltaTime);
    void ControlMove(KyVector2 MoveDir, int32_t nSpeed, uint32_t nDeltaTime, bool bUpdateView);

    bool OnGoal(TeamType type);  // type: whose goal it went into. True when it counts
    void SetLastHolder(const Obj& owner);
    void ClearHolder();
    void ClearLastHolderID();

    void SetSpeed(int32_t nSpeed, int32_t nA);
    void SetMoveChange(int32_t nSpeedChange, int32_t nMaxChange);  // before a shot
    void AddAffixAcceleration(int32_t value);
    void DelAffixAcceleration(int32_t value) { AddAffixAcceleration(-value); }
    int32_t mAcceleration() const { return m_NormalAcceleration + m_AccelerationAffix; }
    uint32_t mHoldInvincibleTime() const;  // until the holder can be robbed

    virtual void Disappeared(bool /*bClear*/) {}
    // Its holder takes another ball. True when he keeps this one.
    virtual bool OnAnohterBallPickUp() { return true; }

    Obj* mHolder = nullptr;
    Obj* mController = nullptr;
    uint32_t mLastHolderID = 0;  // who held or touched it last; 0: nobody
    int32_t mSpeed = 0;
    int32_t mSpeedAffix = 0;  // from the last shot, for the next one
    uint32_t mSpeedAffixOwnerID = 0;
    int32_t m_nSpeedChange = 0;        // in percent, at a bounce off a wall
    int32_t m_nMaxChangeCount = 0;     // for so many more bounces
    std::optional<KyCircle> m_Circle;  // the arc that it flies along

protected:
    // Gives the ball to obj. False when there is nothing to have.
    virtual bool OnPickUp(Obj& obj, const ObjComCamp& objCamp, const ObjComCamp& ballCamp);
    static void LoseBall(const Obj& holder);  // on the holder's side

private:
    bool IsOutOfPlay() const;
    void ForgetShooterOutOfReach();
    // What the ball ran into with a step of its flight; None: another ball.
    std::optional<OCBallBeMoveType> Meet(MoveStep& step);
    void HitWall();
    void TellFlight(const MoveStep& step, OCBallBeMoveType type) const;

    Obj* mShooter = nullptr;  // can't take the ball until it has left his reach once
    int32_t m_NormalAcceleration = 0;
    int32_t m_AccelerationAffix = 0;  // from the areas that it is in
    bool m_bIsWillGoal = false;       // the flight is a shot at goal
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
