#pragma once

#include <array>
#include <cstdint>
#include <functional>

#include "base/events/event_catalogue.h"
#include "world/pitch/shapes.h"

namespace VoWorld {

using RoleHitCallback = std::function<void(Obj& obj, KyVector2 dir)>;

// The border of the pitch. It keeps heroes in and bounces balls off, except where a ball flies into a goal.
class CollisionWall : public Collision {
public:
    bool OnObjCheck(MoveStep& step) override;
    KyVector2 NearestInside(KyVector2 pos, int32_t radius) const;  // where a circle of that radius doesn't cross it
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, mLeftX, mRightX, mUpZ, mDownZ); }

    int32_t mLeftX = 0;
    int32_t mRightX = 0;
    int32_t mUpZ = 0;
    int32_t mDownZ = 0;

private:
    static constexpr int32_t gap = 100;               // left between the border and what met it
    static constexpr int32_t gapBehindOwnGoal = 500;  // of a ball at the end line of its own side

    bool KeepIn(MoveStep& step) const;
    bool Bounce(MoveStep& step) const;
    void FireHit(VoEventType type, const MoveStep& step) const;
};

// A rectangular wall. Set its public fields, then call Init.
class CollisionWallBlock : public Collision {
public:
    void Init(KyVector2 position, KyVector2 forward, GroundManager* ground, uint32_t nCamp);
    bool OnObjCheck(MoveStep& step) override;
    void Release() override { MakeGrid(false); }
    bool IsWall() const override { return true; }
    bool EffectMapGrid(TeamType type) const override { return m_EffectMapGrid[static_cast<size_t>(type)]; }

    void MakeGrid(bool bSet);  // blocks the cells that it covers, or frees them
    bool IsInRect(MoveStep& step, bool bReflect) const;
    void AddTo(StateDigest& state) const override;

    int32_t mWidth = 0;   // across the facing
    int32_t mHeight = 0;  // along it
    bool bOnlyEffectEnemy = false;
    bool bOnlyEffectRole = false;
    CallbackWithBool mHitBallCallback;  // called on a hit, with whether the ball is an enemy's
    RoleHitCallback mRoleHitCallback;   // called on a hit, with the direction in which the hero bounces
    int32_t nBallAffixSpeed = 0;

private:
    KyVector2 m_CenterPos;
    TurnedBox m_box;
    uint32_t m_nCamp = 0;
    std::array<bool, TeamType::Max> m_EffectMapGrid{};
};

class CollisionWallCircle : public Collision {
public:
    void Init(KyVector2 mCenterPos, int32_t nRadius, GroundManager* ground, uint32_t nCamp);
    bool OnObjCheck(MoveStep& step) override;
    void Release() override { MakeGrid(false); }
    bool IsWall() const override { return true; }
    bool EffectMapGrid(TeamType type) const override { return m_EffectMapGrid[static_cast<size_t>(type)]; }

    void MakeGrid(bool bSet);
    bool IsInCircle(KyVector2 cell) const;  // whether it covers the grid cell with that centre
    void AddTo(StateDigest& state) const override;

    KyVector2 mPos;
    int32_t mRadius = 0;
    CallbackWithBool mHitBallCallback;  // called on a hit, with whether the ball is an enemy's
    bool bIgnoreBall = false;

private:
    uint32_t m_nCamp = 0;
    std::array<bool, TeamType::Max> m_EffectMapGrid{};
};

// Four walls around a place.
class CollisionWallSquare : public Collision {
public:
    static constexpr std::array<KyVector2, 4> facings{{{-G::UNIT, 0}, {G::UNIT, 0}, {0, -G::UNIT}, {0, G::UNIT}}};

    void Init(KyVector2 centerPos, int32_t side, int32_t radius, GroundManager* ground);  // radius: the thickness
    bool OnObjCheck(MoveStep& step) override;
    void Release() override;
    bool IsWall() const override { return true; }
    void AddTo(StateDigest& state) const override { ADD_FIELDS(state, m_WallList); }

private:
    std::array<CollisionWallBlock, 4> m_WallList;
};

// A wall along a part of a ring, which moves and turns with its owner.
class CollisionWaterWall : public Collision {
public:
    void Init(int32_t nSmallR, int32_t nBigR, int32_t nAngle, GroundManager* ground, uint32_t nCamp,
              uint32_t serialNumber);
    bool OnObjCheck(MoveStep& step) override;
    void AddTo(StateDigest& state) const override;

    KyVector2 mCenterPos;
    KyVector2 mDirection;
    CallbackWithUInt HitFlyBulletCallback;  // called with the id of a bullet that touches it

private:
    int32_t m_nSmallR = 0;
    int32_t m_nBigR = 0;
    uint32_t m_nCamp = 0;
    int32_t m_nHalfAngle = 0;  // of its opening, in thousandths of a degree
};

}  // namespace VoWorld
