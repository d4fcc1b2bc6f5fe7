/*
 * Moves a goalie's box to and fro along a patrol line and turns back the balls and heroes that get
 * into it. ObjComGoalie works out the position in Update and passes it to its CollisionGoalie,
 * which the pitch asks about moving objects. The way back is a callback: a fast ball makes the box
 * call StopMove, and Update then counts the stun instead of moving.
 */
#include "world/pitch/goalie.h"

#include "base/events/view_commands.h"
#include "base/math/geometry.h"
#include "scheme/play/scenes.h"
#include "scheme/settings/client.h"
#include "world/ball/ball.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

void CollisionGoalie::Init(uint32_t camp, int32_t width, int32_t height, KyVector2 dir, GroundManager* ground,
                           CallbackVoid callback) {
    mOwner = ground;
    nCamp = camp;
    m_box = TurnedBox(width, height, dir);
    HitBallCallback = std::move(callback);
}

bool CollisionGoalie::OnObjCheck(MoveStep& step) {
    Obj& obj = step.obj;
    const bool isBall = obj.mType == ObjType::Ball;
    if (!isBall && obj.mType != ObjType::Role) return false;
    KyVector2 fromCenter = step.position - m_Position;
    if (!m_box.Contains(fromCenter)) return false;
    // PushOut changes fromCenter itself, so the position is rebuilt from it afterwards.
    const KyVector2 normal = m_box.PushOut(fromCenter);
    step.position = m_Position + fromCenter;
    step.dir = MathUtil::reflect(step.dir, normal);

    if (isBall) {
        // A ball at exactly nStopGoalieSpeed bounces off without stunning.
        const bool isFast = int64_t{obj.mComBall->mSpeed} > Match().mClientScheme->nStopGoalieSpeed;
        if (isFast && HitBallCallback) HitBallCallback();
    } else if (obj.mComProp->IsAlive() && obj.mComCamp->IsEnemy(nCamp)) {
        // Comes after the reflection, so the buff is aimed the way the hero bounces. Heroes who
        // are dead or no enemies are only pushed.
        Punch(obj, step.dir);
    }
    return true;
}

void CollisionGoalie::Punch(Obj& hero, KyVector2 dir) const {
    GiveAimedBuffs(hero, hero.Match().mDungeonScheme->nGoalieBuffID, 0, dir);
}

bool ObjComGoalie::Create(const SObjComGoalieInit& init) {
    const MatchWorld& match = Match();
    const SScpScene& scene = *match.mSceneScheme;
    mSpeed = match.mDungeonScheme->nGoalieSpeed;
    m_nPatrolCenter = init.sp;
    m_PatrolDir = G::GetDir(init.sp, init.ep);
    m_nPatrolLength = scene.nPatrolLength;
    m_nPatrolSpeed = scene.nPatrolSpeed;
    m_nGoalieDizzTime = scene.nGoalieDizzTime;

    GroundManager& pitch = Pitch();
    m_Collision = std::make_shared<CollisionGoalie>();
    m_Collision->Init(init.camp, scene.nGoalieWidth, scene.nGoalieLength, m_PatrolDir, &pitch, [this] { StopMove(); });
    m_Collision->SetPosition(init.sp);
    pitch.AddCollision(m_Collision);
    return true;
}

void ObjComGoalie::Update(uint32_t nDeltaTime) {
    // The call that ends the stun doesn't move him yet. With a nGoalieDizzTime of 1000 and steps
    // of 400 the count goes 400, 800, 1200: the third call ends the stun and the fourth moves him.
    if (m_bStopMove) {
        m_nStopTime += nDeltaTime;
        if (m_nStopTime < m_nGoalieDizzTime) return;
        m_bStopMove = false;
        mOwner->FireView(VoEventType::GoalieWeak, ObjCommandGoalieWeak{.bStart = false});
        return;
    }
    const int64_t halfPatrol = m_nPatrolLength / 2;
    // Aims at the centre instead of reversing, so that an overshoot can't turn him outward again.
    // With a length of 4000, an offset of 2100 is past the half of 2000, and he heads back through
    // the centre.
    if (G::SqrMagnitude(m_PatrolOffset, KyVector2::zero) > halfPatrol * halfPatrol)
        m_PatrolDir = G::GetDir(m_PatrolOffset, KyVector2::zero);
    m_PatrolOffset += m_PatrolDir * Low32(int64_t{nDeltaTime} * m_nPatrolSpeed / 1000);

    const KyVector2 position = m_nPatrolCenter + m_PatrolOffset;
    mOwner->mComBase->mPosition = position;
    m_Collision->SetPosition(position);
    Objects().OnGoalieMove(*m_Collision);
    if (m_bFireEvent) return;
    m_bFireEvent = true;
    const Vector3 start = Match().OnFloor(position);
    mOwner->FireView(VoEventType::GoalieMove, ObjCommandGoalieMove{.pos = start, .bStart = true});
}

void ObjComGoalie::Reset() {
    m_bFireEvent = false;
    m_bStopMove = false;
}

// Another fast hit during the stun starts the count again from 0. With m_bFireEvent cleared, the
// first move after the stun is announced to the view again.
void ObjComGoalie::StopMove() {
    m_bStopMove = true;
    m_nStopTime = 0;
    m_bFireEvent = false;
    mOwner->FireView(VoEventType::GoalieMove, ObjCommandGoalieMove{.bStart = false});
    mOwner->FireView(VoEventType::GoalieWeak, ObjCommandGoalieWeak{.bStart = true});
}

void ObjComGoalie::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, mSpeed, m_PatrolDir, m_Collision.get(), m_bFireEvent, m_bStopMove, m_nStopTime, m_nPatrolCenter,
               m_PatrolOffset, m_nPatrolLength, m_nPatrolSpeed, m_nGoalieDizzTime);
}

}  // namespace VoWorld
