// What happens when a moving object touches another: heroes are pushed apart, balls bounce off each other, and goalies
// and moving walls push both aside.

#include "scheme/play/scenes.h"
#include "world/ball/ball.h"
#include "world/ball/ball_actions.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/goalie.h"
#include "world/pitch/walls.h"

namespace VoWorld {

namespace {

// A ball can be hit by another if it lies free or flies, outside the goals, and nobody steers it.
bool CanBeHit(const Obj& ball) {
    const ObjComBall& com = *ball.mComBall;
    return !ball.mComProp->HasFlag(ObjFlagID::OnGoal) && (!com.mHolder || com.mSpeed != 0) && !com.mController;
}

struct Knock {
    KyVector2 moving;
    KyVector2 other;
};

// The velocities of two balls after they collide. They swap their speeds along the line between them, and keep those
// across it. Unlike in physics, one part of each result is laid along dir or dir.right(), not along that line or across
// it.
Knock KnockTogether(KyVector2 normal, KyVector2 dir, int64_t speed, KyVector2 otherDir, int64_t otherSpeed) {
    const int64_t squaredNormal = int64_t{normal.x} * normal.x + int64_t{normal.z} * normal.z;
    const auto along = [squaredNormal](KyVector2 axis, KyVector2 way, int64_t length) {
        return Low32((int64_t{axis.x} * way.x + int64_t{axis.z} * way.z) * length / squaredNormal);
    };
    const KyVector2 left = normal.left();
    return {.moving = dir * along(normal, otherDir, otherSpeed) + left * along(left, dir, speed),
            .other = normal * along(normal, dir, speed) + dir.right() * along(normal.right(), otherDir, otherSpeed)};
}

}  // namespace

bool ObjManager::OnRoleMove(const Obj& role, const ObjComBase& base, KyVector2& pos) const {
    bool isPushed = false;
    for (const Slot& slot : m_ObjList) {
        if (slot.nType != ObjType::Role || slot.obj == &role) continue;
        const ObjComBase& other = *slot.obj->mComBase;
        const KyVector2 theirs = other.mPosition;
        const int64_t touching = int64_t{base.mRadius} + other.mRadius;
        if (!G::IsWithin(pos, theirs, touching)) continue;
        const int64_t overlap = touching - G::Distance(pos, theirs);
        if (overlap <= 0 || slot.obj->mComProp->HasFlag(ObjFlagID::NoRolePush)) continue;
        pos += G::GetDir(theirs, pos) * Low32(overlap + 1);
        isPushed = true;
    }
    return isPushed;
}

void ObjManager::OnGoalieMove(CollisionGoalie& goalie) {
    for (Obj* obj : *this)
        if (obj->mType == ObjType::Role || obj->mType == ObjType::Ball) goalie.OnObjHit(*obj);
}

void ObjManager::OnWaterWallMove(CollisionWaterWall& waterWall) {
    for (Obj* obj : *this) {
        if (obj->mType == ObjType::Role || obj->mType == ObjType::Ball || obj->mType == ObjType::CollisionBullet)
            waterWall.OnObjHit(*obj);
    }
}

bool ObjManager::OnBallMove(const Obj& ball, ObjComBall& comBall, const ObjComBase& base, KyVector2& dir,
                            KyVector2& pos) const {
    for (Obj* other : mBallList) {
        if (other == &ball || !CanBeHit(*other)) continue;
        const KyVector2 theirs = other->mComBase->mPosition;
        const int64_t reach = int64_t{base.mRadius} + other->mComBase->mRadius;
        const int64_t distance = G::Distance(theirs, pos);
        if (distance > reach) continue;

        auto* flight = other->mComAI->mActionManager.GetAction<AIActionBallMove>();
        const bool isMoving = other->mComAI->mIsBallMoving();
        const KyVector2 normal = G::GetDir(theirs, pos);
        const Knock knock = KnockTogether(normal, dir, comBall.mSpeed,
                                          isMoving && flight ? flight->mMoveDir : KyVector2{}, other->mComBall->mSpeed);
        dir = knock.moving.normalized();
        pos += normal * Low32(reach - distance + 10);
        comBall.mSpeed = G::Distance(knock.moving, KyVector2::zero);

        const int32_t theirSpeed = G::Distance(knock.other, KyVector2::zero);
        if (!isMoving) {
            other->mComBall->Shoot({.dir = knock.other.normalized(),
                                    .nSpeed = theirSpeed,
                                    .nA = -static_cast<int32_t>(mOwner->mDungeonScheme->nBallDropA)});
        } else if (flight) {
            flight->mMoveDir = knock.other.normalized();
            other->mComBall->mSpeed = theirSpeed;
            other->mComBall->FireFlight(MoveStep::Of(*other, flight->mMoveDir), OCBallBeMoveType::None);
        }
        return true;
    }
    return false;
}

}  // namespace VoWorld
