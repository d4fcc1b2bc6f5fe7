/*
 * Keeps roles, balls and bullets inside the pitch's border and out of the walls that stand on it.
 * An OnObjCheck gets the place and direction of a moving object, corrects them through its
 * references and returns true if the wall stopped the object; with false it goes on unchanged.
 * Blocks and circles also mark the cells they cover in the grids by which the teams find ways, and
 * a square is simply four blocks. The water wall is a sector of a ring, which turns back balls and
 * enemies but only reports bullets.
 */
#include "world/walls.h"

#include <algorithm>
#include <cmath>

#include "base/event_records.h"
#include "base/geometry.h"
#include "base/settings.h"
#include "scheme/client.h"
#include "scheme/scenes.h"
#include "world/camp.h"
#include "world/match_world.h"
#include "world/pitch.h"
#include "world/property.h"

namespace VoWorld {

namespace {

// The parameter is 64 bits wide so that a 32-bit distance is widened before it is multiplied:
// 50000 squared is 2500000000, too much for an int32_t.
constexpr int64_t Square(int64_t value) {
    return value * value;
}

// Blocks or frees the cells that a wall covers, and tells those who find ways. inTheWay notes the teams that the wall
// concerns, which cells at the border of the pitch don't count for.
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
                // Only ever set, never cleared: freeing the cells leaves the note about the teams
                // as it was.
                if (bSet && !isAtBorder) inTheWay[team] = true;
            }
        }
    }
    LSEventEngine& events = *pitch.mOwner->mEventEngine;
    // Sent after the last cell is changed, so that who looks for a new way now finds the grid
    // complete. Both teams are told, even if only the cells of one were changed.
    events.FireExecute(VoEventID::Obj, VoEventType::AIPathGridChange, TeamType::Away, nullptr, true);
    events.FireExecute(VoEventID::Obj, VoEventType::AIPathGridChange, TeamType::Home, nullptr, true);
}

}  // namespace

// A role must come with its Prop and a ball with its Camp, since both are used without a check
// further down. Objects of other types pass the border freely.
bool CollisionWall::OnObjCheck(Obj& obj, const ObjComCamp* Camp, ObjComProp* Prop, int32_t nRadius, KyVector2& dir,
                               KyVector2& position, Vector3& normal, KyVector2) {
    if (obj.mType == ObjType::Role) return KeepIn(obj, *Prop, nRadius, position);
    if (obj.mType != ObjType::Ball && obj.mType != ObjType::CollisionBullet) return false;
    return Bounce(obj, Camp, nRadius, dir, position, normal);
}

bool CollisionWall::KeepIn(const Obj& role, ObjComProp& Prop, int32_t nRadius, KyVector2& position) const {
    // The tests below use the bare radius, but the new place adds the gap, so a corrected role no
    // longer touches. With the left border at -1000, a radius of 50 and a gap of 5, a role at -950
    // is moved to -945. Both axes are corrected in one call, which settles a corner at once.
    const int32_t toBorder = nRadius + gap;
    bool isHit = false;
    const auto correct = [&isHit](bool isBeyond, int32_t& coordinate, int32_t inside) {
        if (!isBeyond) return;
        coordinate = inside;
        isHit = true;
    };
    correct(position.x - nRadius <= mLeftX, position.x, mLeftX + toBorder);
    correct(position.x + nRadius >= mRightX, position.x, mRightX - toBorder);
    correct(position.z - nRadius <= mDownZ, position.z, mDownZ + toBorder);
    correct(position.z + nRadius >= mUpZ, position.z, mUpZ - toBorder);
    if (!isHit) return false;

    // Who leans on the border is reported now and then only.
    if (Prop.Get(ObjPropID::HitWallTime) >= Scp<SchemeClient>().mScpClient.nObjHitBorderInterval) {
        // Starts a new wait: the next report is due only when HitWallTime has reached the interval
        // again. The role's place is corrected in either case.
        Prop.ClearHitWallTime();
        FireHit(VoEventType::ObjHitBorder, role, position);
    }
    return true;
}

// Takes the first border that is touched, in the order left, right, down, up, and mirrors only the
// part of the direction that runs against it. In a corner the side in x therefore wins, and z is
// left to a later check.
bool CollisionWall::Bounce(const Obj& obj, const ObjComCamp* Camp, int32_t nRadius, KyVector2& dir, KyVector2& position,
                           Vector3& normal) const {
    KyVector2 inward;
    TeamType ownSide = TeamType::None;
    if (position.x - nRadius <= mLeftX) {
        inward = {1, 0};
        ownSide = TeamType::Home;
    } else if (position.x + nRadius >= mRightX) {
        inward = {-1, 0};
        ownSide = TeamType::Away;
    } else if (position.z - nRadius <= mDownZ) {
        inward = {0, 1};
    } else if (position.z + nRadius >= mUpZ) {
        inward = {0, -1};
    } else {
        return false;
    }

    int32_t toBorder = nRadius + gap;
    if (obj.mType == ObjType::Ball) {
        // At the end of its own team the ball bounces with a gap of its own, and the goal isn't
        // asked. Elsewhere CheckBallInGoalOrSide may claim the ball, and then nothing is corrected
        // here. Bullets skip both cases.
        if (ownSide != TeamType::None && Camp->mTeam == ownSide)
            toBorder = nRadius + gapBehindOwnGoal;
        else if (mOwner->CheckBallInGoalOrSide(obj, *Camp, position, nRadius))
            return false;
    }
    if (inward.x != 0) {
        // As inward is 1 or -1, it also gives the sign of the shift: at a right border of 1000,
        // with a radius of 20 and a gap of 5, x becomes 1000 - 25 = 975.
        position.x = (inward.x > 0 ? mLeftX : mRightX) + inward.x * toBorder;
        dir.x = -dir.x;
    } else {
        position.z = (inward.z > 0 ? mDownZ : mUpZ) + inward.z * toBorder;
        dir.z = -dir.z;
    }
    normal = {static_cast<float>(inward.x), 0, static_cast<float>(inward.z)};
    if (obj.mType == ObjType::Ball) FireHit(VoEventType::BallHitBorder, obj, position);
    return true;
}

void CollisionWall::FireHit(VoEventType type, const Obj& obj, KyVector2 position) const {
    mOwner->mOwner->mEventEngine->FireExecute(VoEventID::Obj, type, 0,
                                              SObjHitBorder{.position = position, .nID = obj.mID}, true);
}

// The width, the height and bOnlyEffectEnemy must be set before this call, because the box and the
// marked cells are made from them. The box in turn must be ready before MakeGrid.
void CollisionWallBlock::Init(KyVector2 position, KyVector2 forward, GroundManager* ground, uint32_t nCamp) {
    mOwner = ground;
    m_CenterPos = position;
    m_box = TurnedBox(mWidth, mHeight, forward);
    m_nCamp = nCamp;
    SetReach(position, m_box.Reach());
    MakeGrid(true);
}

void CollisionWallBlock::MakeGrid(bool bSet) {
    const int32_t reach = GlobalConfig::Instance().AIGridUnit;
    MarkCells(*mOwner, bSet, !bOnlyEffectEnemy, m_EffectMapGrid,
              [&](KyVector2 cell) { return m_box.Contains(cell - m_CenterPos, reach); });
}

bool CollisionWallBlock::IsInRect(KyVector2& dir, KyVector2& position, bool bReflect) const {
    // The box knows only its own middle, so the place is made relative to it and shifted back
    // after PushOut has moved it to the edge. On a miss neither position nor dir is touched.
    KyVector2 fromCenter = position - m_CenterPos;
    if (!m_box.Contains(fromCenter)) return false;
    const KyVector2 normal = m_box.PushOut(fromCenter);
    position = m_CenterPos + fromCenter;
    if (bReflect) dir = MathUtil::reflect(dir, normal);
    return true;
}

// The object's radius isn't used: a block stops an object when its centre enters the box, not when
// its edge touches.
bool CollisionWallBlock::OnObjCheck(Obj& obj, const ObjComCamp* Camp, ObjComProp* Prop, int32_t, KyVector2& dir,
                                    KyVector2& position, Vector3&, KyVector2) {
    switch (obj.mType) {
        case ObjType::Role:
            if (Prop->IsDead() || (bOnlyEffectEnemy && !Camp->IsEnemy(m_nCamp))) return false;
            // A role's direction is mirrored only if there is a callback to receive it. Without
            // one the role is just pushed out and keeps its direction.
            if (!IsInRect(dir, position, mRoleHitCallback != nullptr)) return false;
            if (mRoleHitCallback) mRoleHitCallback(obj, dir);
            return true;
        case ObjType::Ball:
            if (bOnlyEffectRole || !IsInRect(dir, position, true)) return false;
            if (mHitBallCallback) mHitBallCallback(Camp->IsEnemy(m_nCamp));
            return true;
        case ObjType::CollisionBullet:
            return !bOnlyEffectRole && IsInRect(dir, position, true);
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

// Adds the square of half a cell's diagonal to that of the radius, so that cells which the rim
// only cuts count too. With a radius of 100 and half a cell of 50 the limit is 15000: a cell's
// middle 120 away (14400) is covered, one 123 away (15129) isn't.
bool CollisionWallCircle::IsInCircle(KyVector2 cell) const {
    return G::SqrMagnitude(cell, mPos) <= 2 * Square(GlobalConfig::Instance().HalfAIGridUnit()) + Square(mRadius);
}

bool CollisionWallCircle::OnObjCheck(Obj& obj, const ObjComCamp* Camp, ObjComProp* Prop, int32_t nRadius,
                                     KyVector2& dir, KyVector2& position, Vector3&, KyVector2 prePos) {
    const int32_t toCenter = nRadius + mRadius;
    if (G::SqrMagnitude(mPos, position) > Square(toCenter)) return false;
    const bool isBall = obj.mType == ObjType::Ball;
    // For a ball bIgnoreBall alone decides; of the rest, only roles and bullets are stopped.
    if (isBall ? bIgnoreBall : obj.mType != ObjType::Role && obj.mType != ObjType::CollisionBullet) return false;
    if (Prop && Prop->IsDead()) return false;

    position = mPos + G::GetDir(mPos, position) * toCenter;
    // The mirror's normal points to where the object came from, since position has just been moved
    // to the rim. A role keeps its direction and slides along.
    if (obj.mType != ObjType::Role) dir = MathUtil::reflect(dir, G::GetDir(mPos, prePos));
    if (isBall && mHitBallCallback) mHitBallCallback(Camp->IsEnemy(m_nCamp));
    return true;
}

void CollisionWallSquare::Init(KyVector2 centerPos, int32_t side, int32_t radius, GroundManager* ground) {
    constexpr std::array<KyVector2, 4> facings{{{-G::UNIT, 0}, {G::UNIT, 0}, {0, -G::UNIT}, {0, G::UNIT}}};
    mOwner = ground;
    // Half the side leads to the middle of a wall, and half the wall's longer measure covers its
    // extent from there; one UNIT is spare. A side of 400 and a radius of 100 give 200 + 200 +
    // UNIT.
    SetReach(centerPos, side / 2 + std::max(side, radius) / 2 + G::UNIT);
    for (size_t i = 0; i < m_WallList.size(); ++i) {
        m_WallList[i].mWidth = side;
        m_WallList[i].mHeight = radius;
        m_WallList[i].Init(centerPos + facings[i] * (side / 2), facings[i], ground, ObjCamp::CampNone);
    }
}

bool CollisionWallSquare::OnObjCheck(Obj& obj, const ObjComCamp* Camp, ObjComProp* Prop, int32_t nRadius,
                                     KyVector2& dir, KyVector2& position, Vector3& normal, KyVector2 prePos) {
    bool isHit = false;
    // All four walls are asked, even after a hit, and each gets the place as the ones before it
    // have corrected it. This matters at the corners, where two walls meet.
    for (CollisionWallBlock& wall : m_WallList)
        isHit |= wall.OnObjCheck(obj, Camp, Prop, nRadius, dir, position, normal, prePos);
    return isHit;
}

void CollisionWallSquare::Release() {
    for (CollisionWallBlock& wall : m_WallList)
        wall.Release();
}

void CollisionWaterWall::Init(int32_t nSmallR, int32_t nBigR, int32_t nAngle, GroundManager* ground, uint32_t nCamp,
                              uint32_t serialNumber) {
    Create(ground, serialNumber);
    m_nSmallR = nSmallR;
    m_nBigR = nBigR;
    // Kept as the half, because the check measures the angle to either side of mDirection: 90
    // means up to 45 each way.
    m_nHalfAngle = nAngle / 2;
    m_nCamp = nCamp;
}

bool CollisionWaterWall::OnObjCheck(Obj& obj, const ObjComCamp* Camp, ObjComProp* Prop, int32_t nRadius, KyVector2& dir,
                                    KyVector2& position, Vector3&, KyVector2 prePos) {
    // The object's radius widens the ring at both rims: with radii of 300 and 500, an object of
    // radius 50 is caught from 250 to 550 away from the centre.
    const int64_t squaredDistance = G::SqrMagnitude(mCenterPos, position);
    const int64_t squaredOuter = Square(int64_t{nRadius} + m_nBigR);
    const int64_t squaredInner = Square(int64_t{m_nSmallR} - nRadius);
    if (squaredDistance > squaredOuter || squaredDistance < squaredInner) return false;

    const bool isBullet = obj.mType == ObjType::CollisionBullet;
    // The dead and the wall's own side walk through, while a ball is stopped whichever team it
    // belongs to. Bullets skip these tests.
    if (!isBullet) {
        if (obj.mType != ObjType::Role && obj.mType != ObjType::Ball) return false;
        if (Prop && Prop->IsDead()) return false;
        if (obj.mType == ObjType::Role && !Camp->IsEnemy(m_nCamp)) return false;
    }
    const KyVector2 outward = G::GetDir(mCenterPos, position);
    if (MathUtil::Angle(mDirection, outward) > m_nHalfAngle) return false;
    // A bullet inside the sector is reported by its ID and flies on; what becomes of it is up to
    // the callback.
    if (isBullet) {
        if (HitFlyBulletCallback) HitFlyBulletCallback(obj.mID);
        return false;
    }

    // The nearer rim is chosen by squared distances, which shifts the divide outwards from the
    // middle. Between 250 and 550 it lies at about 427: an object at 400 is put back to 250, one
    // at 430 out to 550.
    const float fromOuter = std::abs(static_cast<float>(squaredDistance - squaredOuter));
    const float fromInner = std::abs(static_cast<float>(squaredDistance - squaredInner));
    position = mCenterPos + outward * (fromOuter > fromInner ? m_nSmallR - nRadius : m_nBigR + nRadius);
    const SScpScene& scene = *mOwner->mOwner->mSceneScheme;
    // The ring may reach over the border, so the pitch has the last word on where the object ends
    // up.
    position.x = std::max(scene.nLeftX + nRadius, std::min(position.x, scene.nRightX - nRadius));
    position.z = std::max(scene.nDownZ + nRadius, std::min(position.z, scene.nUpZ - nRadius));
    if (obj.mType == ObjType::Ball) dir = MathUtil::reflect(dir, G::GetDir(mCenterPos, prePos));
    return true;
}

// Applies the wall to an object outside its normal move. Only the corrected place is kept; the
// direction is a dummy, which is why a prePos of zero will do.
void CollisionWaterWall::OnObjHit(Obj& obj) {
    KyVector2 dir;
    KyVector2 position = obj.mComBase->mPosition;
    Vector3 normal;
    const auto radius = static_cast<int32_t>(obj.mComBase->mRadius);
    if (OnObjCheck(obj, obj.mComCamp, obj.mComProp, radius, dir, position, normal, KyVector2::zero))
        obj.mComBase->SetPosition(position);
}

}  // namespace VoWorld
