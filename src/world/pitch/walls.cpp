/*
 * Keeps heroes, balls and bullets out of the border and the obstacles by correcting the MoveStep
 * they are checked with. A check decides by type, camp and distance whether the shape applies,
 * moves step.position just outside it and turns step.dir where the object bounces; hits are
 * reported after that, so listeners see corrected values. Blocks and circles also close cells of
 * the path-finding grids in Init and open them in Release, so their geometry must not change in
 * between. A square hands its work to four blocks, and the ring wall leaves the grids alone.
 */
#include "world/pitch/walls.h"

#include <algorithm>
#include <cmath>

#include "base/events/object_records.h"
#include "base/math/geometry.h"
#include "scheme/settings/client.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

namespace {

// Blocks or frees the grid cells that a wall covers, and fires AIPathGridChange for both teams. It sets inTheWay for
// each team for which it blocks a cell that is not at the border of the pitch.
template <class Covers>
void MarkCells(GroundManager& pitch, bool bSet, bool forHome, std::array<bool, TeamType::Max>& inTheWay,
               Covers covers) {
    for (int32_t x = 0; x < pitch.mGridWidth; ++x) {
        for (int32_t y = 0; y < pitch.mGridHeight; ++y) {
            if (!covers(pitch.GridPos2Vector({x, y}))) continue;
            const bool isAtBorder = x == 0 || y == 0 || x == pitch.mGridWidth - 1 || y == pitch.mGridHeight - 1;
            for (const TeamType team : {TeamType::Home, TeamType::Away}) {
                if (team == TeamType::Home && !forHome) continue;
                pitch.GetGrid(team).SetWalkableAt({x, y}, !bSet);
                if (bSet && !isAtBorder) inTheWay[team] = true;
            }
        }
    }
    // Fired once, after the last cell, and for both teams even if forHome left the home grid
    // unchanged.
    LSEventEngine& events = *pitch.mOwner->mEventEngine;
    events.FireExecute(VoEventID::Obj, VoEventType::AIPathGridChange, TeamType::Away);
    events.FireExecute(VoEventID::Obj, VoEventType::AIPathGridChange, TeamType::Home);
}

}  // namespace

bool CollisionWall::OnObjCheck(MoveStep& step) {
    const ObjType type = step.obj.mType;
    if (type == ObjType::Role) return KeepIn(step);
    return (type == ObjType::Ball || type == ObjType::CollisionBullet) && Bounce(step);
}

// If the pitch is too narrow for the circle, the outer std::max wins and the result keeps to
// mLeftX or mDownZ. Unlike KeepIn, this adds no gap.
KyVector2 CollisionWall::NearestInside(KyVector2 pos, int32_t radius) const {
    return {std::max(mLeftX + radius, std::min(pos.x, mRightX - radius)),
            std::max(mDownZ + radius, std::min(pos.z, mUpZ - radius))};
}

bool CollisionWall::KeepIn(MoveStep& step) const {
    const int32_t toBorder = step.nRadius + gap;
    KyVector2& position = step.position;
    bool isHit = false;
    // Each border is tested by itself, so a hero in a corner is corrected in x and z within one
    // step.
    const auto correct = [&isHit](bool isBeyond, int32_t& coordinate, int32_t inside) {
        if (!isBeyond) return;
        coordinate = inside;
        isHit = true;
    };
    // With mLeftX = -10000 and a radius of 500, a hero at -9600 reaches -10100 and is put at
    // -9400. Without the gap his edge would lie exactly on the border, which counts as a hit
    // again.
    correct(position.x - step.nRadius <= mLeftX, position.x, mLeftX + toBorder);
    correct(position.x + step.nRadius >= mRightX, position.x, mRightX - toBorder);
    correct(position.z - step.nRadius <= mDownZ, position.z, mDownZ + toBorder);
    correct(position.z + step.nRadius >= mUpZ, position.z, mUpZ - toBorder);
    if (!isHit) return false;

    // For a hero who keeps pushing against the border, ObjHitBorder fires only once per nObjHitBorderInterval.
    if (step.obj.mComProp->Get(ObjPropID::HitWallTime) >= Match().mClientScheme->nObjHitBorderInterval) {
        step.obj.mComProp->ClearHitWallTime();
        FireHit(VoEventType::ObjHitBorder, step);
    }
    return true;
}

// Handles one border per step, x before z. In a corner the other axis has to wait for a later
// step.
bool CollisionWall::Bounce(MoveStep& step) const {
    KyVector2& position = step.position;
    const int32_t radius = step.nRadius;
    KyVector2 inward;
    TeamType ownSide = TeamType::None;
    if (position.x - radius <= mLeftX) {
        // Of length 1 rather than G::UNIT, because it serves as a plain sign in the sums below.
        inward = {1, 0};
        ownSide = TeamType::Home;
    } else if (position.x + radius >= mRightX) {
        inward = {-1, 0};
        ownSide = TeamType::Away;
    } else if (position.z - radius <= mDownZ) {
        inward = {0, 1};
    } else if (position.z + radius >= mUpZ) {
        inward = {0, -1};
    } else {
        return false;
    }

    const bool isBall = step.obj.mType == ObjType::Ball;
    int32_t toBorder = radius + gap;
    if (isBall) {
        // At its own team's end a ball skips the goal check and is put 500 from the border.
        // Elsewhere, side lines included, the pitch is asked first, and if it returns true there
        // is no bounce.
        if (ownSide != TeamType::None && step.obj.mComCamp->mTeam == ownSide)
            toBorder = radius + gapBehindOwnGoal;
        else if (mOwner->CheckBallInGoalOrSide(step))
            return false;
    }
    if (inward.x != 0) {
        // With mRightX = 20000 and a radius of 300, a ball is put at 20000 - 400 = 19600.
        position.x = (inward.x > 0 ? mLeftX : mRightX) + inward.x * toBorder;
        step.dir.x = -step.dir.x;
    } else {
        position.z = (inward.z > 0 ? mDownZ : mUpZ) + inward.z * toBorder;
        step.dir.z = -step.dir.z;
    }
    step.normal = {static_cast<float>(inward.x), 0, static_cast<float>(inward.z)};
    if (isBall) FireHit(VoEventType::BallHitBorder, step);
    return true;
}

void CollisionWall::FireHit(VoEventType type, const MoveStep& step) const {
    Events().FireExecute(VoEventID::Obj, type, 0, SObjHitBorder{.position = step.position, .nID = step.obj.mID});
}

void CollisionWallBlock::Init(KyVector2 position, KyVector2 forward, GroundManager* ground, uint32_t nCamp) {
    mOwner = ground;
    m_CenterPos = position;
    // MakeGrid asks the box about each cell and reaches the grids through mOwner, so both must be
    // set before it runs.
    m_box = TurnedBox(mWidth, mHeight, forward);
    m_nCamp = nCamp;
    SetReach(position, m_box.Reach());
    MakeGrid(true);
}

// bOnlyEffectEnemy leaves the home grid alone. It must keep its value from Init to Release, or
// home cells that were blocked would not be freed.
void CollisionWallBlock::MakeGrid(bool bSet) {
    const int32_t reach = Match().mSettings.AIGridUnit;
    MarkCells(*mOwner, bSet, !bOnlyEffectEnemy, m_EffectMapGrid,
              [&](KyVector2 cell) { return m_box.Contains(cell - m_CenterPos, reach); });
}

// The box works relative to its centre, so the point is shifted there and back. step.nRadius plays
// no part, as the box is already grown.
bool CollisionWallBlock::IsInRect(MoveStep& step, bool bReflect) const {
    KyVector2 fromCenter = step.position - m_CenterPos;
    if (!m_box.Contains(fromCenter)) return false;
    const KyVector2 normal = m_box.PushOut(fromCenter);
    step.position = m_CenterPos + fromCenter;
    if (bReflect) step.dir = MathUtil::reflect(step.dir, normal);
    return true;
}

bool CollisionWallBlock::OnObjCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    switch (obj.mType) {
        case ObjType::Role:
            if (obj.mComProp->IsDead() || (bOnlyEffectEnemy && !obj.mComCamp->IsEnemy(m_nCamp))) return false;
            // Without a callback a hero is merely pushed out and keeps his direction. With one,
            // step.dir is reflected first, since the callback receives it.
            if (!IsInRect(step, mRoleHitCallback != nullptr)) return false;
            if (mRoleHitCallback) mRoleHitCallback(step.obj, step.dir);
            return true;
        case ObjType::Ball:
            // bOnlyEffectEnemy has no say here: balls of either side bounce.
            if (bOnlyEffectRole || !IsInRect(step, true)) return false;
            if (mHitBallCallback) mHitBallCallback(obj.mComCamp->IsEnemy(m_nCamp));
            return true;
        case ObjType::CollisionBullet:
            return !bOnlyEffectRole && IsInRect(step, true);
        default:
            return false;
    }
}

void CollisionWallCircle::Init(KyVector2 mCenterPos, int32_t nRadius, GroundManager* ground, uint32_t nCamp) {
    mOwner = ground;
    mPos = mCenterPos;
    mRadius = nRadius;
    m_nCamp = nCamp;
    SetReach(mCenterPos, nRadius);
    MakeGrid(true);
}

void CollisionWallCircle::MakeGrid(bool bSet) {
    MarkCells(*mOwner, bSet, true, m_EffectMapGrid, [this](KyVector2 cell) { return IsInCircle(cell); });
}

// Adds squares, not lengths: a half unit of 500 and a radius of 1000 give 1500000, a distance of
// about 1224. The 64 bits are needed because a radius of 50000 squared exceeds 32.
bool CollisionWallCircle::IsInCircle(KyVector2 cell) const {
    const int64_t half = Match().mSettings.HalfAIGridUnit();
    return G::SqrMagnitude(cell, mPos) <= 2 * half * half + int64_t{mRadius} * mRadius;
}

bool CollisionWallCircle::OnObjCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    const int32_t toCenter = step.nRadius + mRadius;
    if (!G::IsWithin(mPos, step.position, toCenter)) return false;
    const ObjType type = obj.mType;
    const bool isBall = type == ObjType::Ball;
    if (isBall ? bIgnoreBall : type != ObjType::Role && type != ObjType::CollisionBullet) return false;
    if (obj.mComProp && obj.mComProp->IsDead()) return false;

    step.position = mPos + G::GetDir(mPos, step.position) * toCenter;
    // The normal points to where the object stood before the step, so it faces the side it came
    // from even if the step went past the centre.
    if (type != ObjType::Role) step.dir = MathUtil::reflect(step.dir, G::GetDir(mPos, step.prePos));
    if (isBall && mHitBallCallback) mHitBallCallback(obj.mComCamp->IsEnemy(m_nCamp));
    return true;
}

void CollisionWallSquare::Init(KyVector2 centerPos, int32_t side, int32_t radius, GroundManager* ground) {
    mOwner = ground;
    // The centre of each block lies side / 2 away, and its own reach comes on top. A side of 4000
    // and a thickness of 600 give 2000 + 2000 + 1000 = 5000.
    SetReach(centerPos, side / 2 + std::max(side, radius) / 2 + G::UNIT);
    for (size_t i = 0; i < m_WallList.size(); ++i) {
        m_WallList[i].mWidth = side;
        m_WallList[i].mHeight = radius;
        m_WallList[i].Init(centerPos + facings[i] * (side / 2), facings[i], ground, ObjCamp::CampNone);
    }
}

bool CollisionWallSquare::OnObjCheck(MoveStep& step) {
    bool isHit = false;
    // There is no early exit, because a push out of one wall can put the object into its
    // neighbour, which must then correct the same step.
    for (CollisionWallBlock& wall : m_WallList)
        isHit |= wall.OnObjCheck(step);
    return isHit;
}

void CollisionWallSquare::Release() {
    for (CollisionWallBlock& wall : m_WallList)
        wall.Release();
}

// Sets no reach, since a fixed place would go stale as the centre moves.
void CollisionWaterWall::Init(int32_t nSmallR, int32_t nBigR, int32_t nAngle, GroundManager* ground, uint32_t nCamp,
                              uint32_t serialNumber) {
    Create(ground, serialNumber);
    m_nSmallR = nSmallR;
    m_nBigR = nBigR;
    m_nHalfAngle = nAngle / 2;
    m_nCamp = nCamp;
}

bool CollisionWaterWall::OnObjCheck(MoveStep& step) {
    const Obj& obj = step.obj;
    KyVector2& position = step.position;
    const int32_t radius = step.nRadius;
    // The object's radius widens the ring both ways: radii of 3000 and 4000 stop an object of
    // radius 500 between 2500 and 4500.
    const int64_t outer = int64_t{m_nBigR} + radius;
    const int64_t inner = int64_t{m_nSmallR} - radius;
    const int64_t squaredDistance = G::SqrMagnitude(mCenterPos, position);
    if (squaredDistance > outer * outer || squaredDistance < inner * inner) return false;

    const ObjType type = obj.mType;
    const bool isBullet = type == ObjType::CollisionBullet;
    if (!isBullet) {
        if (type != ObjType::Role && type != ObjType::Ball) return false;
        if (obj.mComProp && obj.mComProp->IsDead()) return false;
        // Heroes of the wall's own side pass, but balls are stopped whoever they belong to.
        if (type == ObjType::Role && !obj.mComCamp->IsEnemy(m_nCamp)) return false;
    }
    const KyVector2 outward = G::GetDir(mCenterPos, position);
    if (MathUtil::Angle(mDirection, outward) > m_nHalfAngle) return false;
    // A bullet is only reported and flies on.
    if (isBullet) {
        if (HitFlyBulletCallback) HitFlyBulletCallback(obj.mID);
        return false;
    }

    // Compares differences of squares, which shifts the middle outwards. Between 2500 and 4500 it
    // lies near 3640, so an object at 3600 still goes to the inner edge.
    const float fromOuter = std::abs(static_cast<float>(squaredDistance - outer * outer));
    const float fromInner = std::abs(static_cast<float>(squaredDistance - inner * inner));
    position = mCenterPos + outward * Low32(fromOuter > fromInner ? inner : outer);
    // IsWall is false for this class, so it has to keep the object inside the border itself.
    position = mOwner->mWall->NearestInside(position, radius);
    if (type == ObjType::Ball) step.dir = MathUtil::reflect(step.dir, G::GetDir(mCenterPos, step.prePos));
    return true;
}

void CollisionWallBlock::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mWidth, mHeight, bOnlyEffectEnemy, bOnlyEffectRole, nBallAffixSpeed, m_CenterPos, m_box, m_nCamp,
               m_EffectMapGrid);
}

void CollisionWallCircle::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mPos, mRadius, bIgnoreBall, m_nCamp, m_EffectMapGrid);
}

void CollisionWaterWall::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mCenterPos, mDirection, m_nSmallR, m_nBigR, m_nCamp, m_nHalfAngle);
}

}  // namespace VoWorld
