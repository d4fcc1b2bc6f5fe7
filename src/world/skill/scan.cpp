/*
 * Decides which objects a search finds: roles, balls or both, within a circle, sector, ring or
 * rectangle. A Create function sets the shape and the filter, InitWithObj adds the place, camp and
 * size of the searching object, and OnCheck then judges one object at a time. Kind, camp and state
 * are tested before the geometry. Nothing here applies maxCount; it is only stored for the code
 * that gathers the results.
 */
#include "world/skill/scan.h"

#include <algorithm>

#include "world/control/ai_component.h"
#include "world/object/camp.h"
#include "world/object/property.h"

namespace VoWorld {

SkillScan SkillScan::CreateCircleScan(uint32_t nRange, SkillScanTargetType targetType, int32_t maxCount) {
    return {.mType = SkillScanType::CircleScan, .targetType = targetType, .maxCount = maxCount, .nRange = nRange};
}

SkillScan SkillScan::CreateRectScan(KyVector2 dir, int32_t nLength, int32_t nWidth, SkillScanTargetType targetType,
                                    int32_t maxCount) {
    return {.mType = SkillScanType::RectScan,
            .targetType = targetType,
            .maxCount = maxCount,
            .dir = dir,
            .nLength = nLength,
            .nWidth = nWidth};
}

SkillScan SkillScan::CreateCircleBallScan(uint32_t nRange, int32_t maxCount, bool staticBall) {
    // There is no target type to set, since OnCheck lets no role through for this kind of scan.
    return {.mType = SkillScanType::BallScan, .maxCount = maxCount, .nRange = nRange, .bStaticBall = staticBall};
}

SkillScan SkillScan::CreateRoleAndBallScan(uint32_t nRange, SkillScanTargetType targetType, int32_t maxCount) {
    // The shape is that of the circle scan. Only the type differs, which lets balls in and always
    // leaves out the searching object.
    SkillScan scan = CreateCircleScan(nRange, targetType, maxCount);
    scan.mType = SkillScanType::RoleAndBallCircle;
    return scan;
}

SkillScan SkillScan::CreateSectorScan(KyVector2 dir, uint32_t nRange, int32_t nAngle, SkillScanTargetType targetType,
                                      int32_t maxCount) {
    SkillScan scan = CreateCircleScan(nRange, targetType, maxCount);
    scan.mType = SkillScanType::SectorScan;
    scan.dir = dir;
    scan.nAngle = nAngle;
    return scan;
}

SkillScan SkillScan::CreateRoleAndBallRectScan(KyVector2 dir, int32_t nLength, int32_t nWidth,
                                               SkillScanTargetType targetType, int32_t maxCount) {
    SkillScan scan = CreateRectScan(dir, nLength, nWidth, targetType, maxCount);
    // OnRangeCheck treats both rectangle types alike, so only the filter changes.
    scan.mType = SkillScanType::RoleAndBallRect;
    return scan;
}

SkillScan SkillScan::CreateRingScan(uint32_t nBigR, uint32_t nSmallR, SkillScanTargetType targetType,
                                    int32_t maxCount) {
    SkillScan scan = CreateCircleScan(nBigR, targetType, maxCount);
    scan.mType = SkillScanType::RingScan;
    scan.nSmallR = nSmallR;
    return scan;
}

// These are copies: if the object moves or changes camp later, the scan doesn't follow until this
// is called again.
void SkillScan::InitWithObj(const Obj& obj) {
    nScanObjID = obj.mID;
    centerPos = obj.mComBase->mPosition;
    camp = obj.mComCamp->mCamp;
    radius = obj.mComBase->mRadius;
}

bool SkillScan::OnCheck(const Obj& obj) const {
    const bool findsBalls = mType == SkillScanType::BallScan || mType == SkillScanType::RoleAndBallCircle ||
                            mType == SkillScanType::RoleAndBallRect;
    const bool findsRoles = mType != SkillScanType::BallScan;
    // Objects that are neither roles nor balls are never found.
    const bool isMeant = (obj.mType == ObjType::Role && findsRoles && IsRoleMeant(obj)) ||
                         (obj.mType == ObjType::Ball && findsBalls && IsBallMeant(obj));
    return isMeant && OnRangeCheck(obj);
}

bool SkillScan::IsRoleMeant(const Obj& role) const {
    const bool findsBalls = mType == SkillScanType::RoleAndBallCircle || mType == SkillScanType::RoleAndBallRect;
    // A scan that also finds balls never finds the searcher, whatever includeCreator says.
    // BallScan isn't listed above because its roles never get this far.
    const bool findsItself = !findsBalls && (includeCreator || targetType == SkillScanTargetType::TeammateWithSelf);
    // Passing here isn't enough for the searcher: he must still meet the camp, visibility and life
    // tests below.
    if (role.mID == nScanObjID && !findsItself) return false;
    return IsCampMeant(role) && !role.mComProp->HasFlag(ObjFlagID::Invisible) && role.mComProp->IsAlive();
}

bool SkillScan::IsCampMeant(const Obj& role) const {
    switch (targetType) {
        case SkillScanTargetType::Enemy:
            return role.mComCamp->IsEnemy(camp);
        case SkillScanTargetType::Teammate:
        case SkillScanTargetType::TeammateWithSelf:
            // Both values give the same answer here. Whether the searcher himself counts is
            // settled in IsRoleMeant.
            return !role.mComCamp->IsEnemy(camp);
        default:
            return true;
    }
}

bool SkillScan::IsBallMeant(const Obj& ball) const {
    // The ball's movement is asked only if the scan wants resting balls.
    return !ball.mComProp->HasFlag(ObjFlagID::OnGoal) && !(bStaticBall && ball.mComAI->mIsBallMoving());
}

bool SkillScan::OnRangeCheck(const Obj& obj) const {
    if (mType == SkillScanType::RectScan || mType == SkillScanType::RoleAndBallRect) return IsInRect(obj);
    const auto distance = static_cast<uint64_t>(G::SqrMagnitude(centerPos, obj.mComBase->mPosition));
    // Both bodies count, so touching the edge is enough: radii of 500 and 400 with a range of 5000
    // reach 5900. Squares are compared to avoid a root.
    const uint64_t reach = radius + nRange + obj.mComBase->mRadius;
    if (distance > reach * reach) return false;
    // The inner bound ignores the radii. With nSmallR at 2000, a centre at distance 2000 is found
    // and one at 1999 is not.
    if (mType == SkillScanType::RingScan) return distance >= uint64_t{nSmallR} * nSmallR;
    // nAngle is the whole opening in thousandths, so 90000 allows 45 to each side of dir. Only the
    // target's centre counts, not its width.
    if (mType == SkillScanType::SectorScan)
        return G::Angle(G::GetDir(centerPos, obj.mComBase->mPosition), dir) <= nAngle / (2 * G::UNIT);
    return true;
}

// The rectangle begins at centerPos and runs along dir. It is 2000 units longer and wider than nLength and nWidth, but
// the test by distance cuts off its far end.
bool SkillScan::IsInRect(const Obj& obj) const {
    const KyVector2 position = obj.mComBase->mPosition;
    // With a length of 6000, a width of 2000 and a target radius of 400, nothing beyond 6400 is
    // found, though the rectangle below is 8000 long. The searcher's own radius plays no part
    // here.
    const int64_t reach = int64_t{std::max(nWidth, nLength)} + obj.mComBase->mRadius;
    if (G::SqrMagnitude(centerPos, position) > reach * reach) return false;
    // One unit more on each side: a width of 2000 gives a half width of 2000.
    const int32_t halfWidth = nWidth / 2 + G::UNIT;
    const KyVector2 way = dir * (nLength + 2 * G::UNIT);
    const KyVector2 left = centerPos + dir.left() * halfWidth;
    const KyVector2 right = centerPos + dir.right() * halfWidth;
    // The corners must go round the rectangle in order, so the far left one follows the near left
    // one.
    return G::IsINRect(position, left, left + way, right + way, right);
}

}  // namespace VoWorld
