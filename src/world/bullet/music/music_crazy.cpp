/*
 * Each tick of a music frenzy moves the centre along with its caster, if it rides on him, and then
 * lets Draw act on the match's balls in turn until one has reached the centre. A loose ball that
 * is being drawn carries the flag CantPickUp, recorded in m_balls. The flag is given back when the
 * ball arrives, leaves the range or gets a controller, and for those still listed when the frenzy
 * is deleted.
 */
#include "world/bullet/music/music_crazy.h"

#include <algorithm>

#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/control/ai_component.h"
#include "world/object/camp.h"
#include "world/object/movement.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_MusicCrazy::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "range", nRange);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "roleSpeed", nRoleSpeed, Limits::speed);
    ReadKey(DicParam, "ballSpeed", nBallSpeed, Limits::speed);
    ReadKey(DicParam, "enemyBuff", nEnemyBuffIDs);
    ReadKey(DicParam, "enemyBuff2", nEnemyBuffIDs2);
    return true;
}

SkillComResult ObjComBulletMusicCrazy::CreateBullet(const SkillComParam_MusicCrazy& param,
                                                    const BulletCreator& creator) {
    SObjComBulletMusicCrazyInit init;
    creator.BulletInit(init);
    init.param = &param;
    Play<ObjComBulletMusicCrazy>(*creator.com.mOwner, init);
    return SkillComResult::OK;
}

bool ObjComBulletMusicCrazy::Create(const SObjComBulletMusicCrazyInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    Begin(m_Param->nDuration, init.bFollowCreator);
    return true;
}

bool ObjComBulletMusicCrazy::InnerUpdate(uint32_t nDeltaTime) {
    if (CountDown(nDeltaTime)) return false;
    // The centre moves first, so that Draw measures from where the caster is now.
    Follow();
    for (Obj* ball : Objects().mBallList)
        if (Draw(*ball, nDeltaTime)) break;
    return true;
}

// Acts on one ball for one tick. Returns true if that ball has reached the centre.
bool ObjComBulletMusicCrazy::Draw(Obj& ball, uint32_t nDeltaTime) {
    if (ball.mComProp->HasFlag(ObjFlagID::OnGoal)) return false;
    // A ball that something else has locked is left alone. The frenzy's own lock must be excepted,
    // or it would drop each ball after the first tick of pulling.
    if (ball.mComProp->HasFlag(ObjFlagID::CantPickUp) && !Holds(ball)) return false;
    const int32_t distance = G::Distance(mOwner->mComBase->mPosition, ball.mComBase->mPosition);
    // Widening the unsigned range to 64 bits keeps the comparison signed.
    if (ball.mComBall->mController || distance > int64_t{m_Param->nRange}) {
        LetGo(ball);
        return false;
    }
    const bool hasArrived = distance < int64_t{ball.mComBase->mRadius} + G::UNIT;
    if (Obj* holder = ball.mComBall->mHolder) {
        // A holder on the caster's side isn't pulled, and even at the centre his ball doesn't stop
        // the search for others.
        if (!holder->mComCamp->IsEnemy(m_nCamp)) return false;
        if (hasArrived)
            GiveBuffs(*holder, m_Param->nEnemyBuffIDs, m_nCreatorID);
        else
            PullHolder(*holder, nDeltaTime);
    } else if (hasArrived) {
        // The lock comes off before anyone picks the ball up. If the frenzy plays on a box, or its
        // caster is dead or already has a ball, the ball is simply left free at the centre.
        LetGo(ball);
        Obj* taker = m_followed ? Creator() : nullptr;
        if (taker && taker->mComProp->IsAlive() && taker->mComProp->Get(ObjPropID::BallID) <= 0)
            ball.mComBall->PickUp(*taker);
    } else {
        PullBall(ball, distance, nDeltaTime);
    }
    return hasArrived;
}

void ObjComBulletMusicCrazy::PullHolder(Obj& holder, uint32_t nDeltaTime) const {
    if (!holder.mComMove) return;
    const KyVector2 dir = G::GetDir(holder.mComBase->mPosition, mOwner->mComBase->mPosition);
    holder.mComMove->BeConveyorBelt(dir, nDeltaTime, m_Param->nRoleSpeed);
    GiveBuffs(holder, m_Param->nEnemyBuffIDs2, m_nCreatorID);
}

void ObjComBulletMusicCrazy::PullBall(Obj& ball, int32_t distance, uint32_t nDeltaTime) {
    // The lock is taken once per ball, not in every tick, so that a single GiveBack undoes it.
    if (!Holds(ball)) {
        DrawnBall& drawn = m_balls.emplace_back();
        drawn.ball = &ball;
        drawn.held.Flag(ball, ObjFlagID::CantPickUp);
    }
    AIActionManager& actions = ball.mComAI->mActionManager;
    if (!actions.HasAction(AIActionID::BallIdle)) actions.AddAction(actions.NewAction(AIActionID::BallIdle));
    // The ball never goes past the centre, because no wall would keep it on the pitch.
    const int32_t way = Low32(std::min<int64_t>(WayLength(m_Param->nBallSpeed, nDeltaTime), distance));
    const KyVector2 pos = ball.mComBase->mPosition;
    ball.mComBase->SetPosition(pos + G::GetDir(pos, mOwner->mComBase->mPosition) * way);
}

bool ObjComBulletMusicCrazy::Holds(const Obj& ball) const {
    return std::ranges::find(m_balls, &ball, &DrawnBall::ball) != m_balls.end();
}

// Draw calls this without knowing whether the ball is held, so a ball that isn't listed is
// ignored.
void ObjComBulletMusicCrazy::LetGo(const Obj& ball) {
    const auto drawn = std::ranges::find(m_balls, &ball, &DrawnBall::ball);
    if (drawn == m_balls.end()) return;
    drawn->held.GiveBack();
    m_balls.erase(drawn);
}

void ObjComBulletMusicCrazy::OnDelete() {
    for (DrawnBall& drawn : m_balls)
        drawn.held.GiveBack();
    m_balls.clear();
    // The base still has to end the shapes, the subscriptions and the view.
    ObjComBulletTune::OnDelete();
}

}  // namespace VoWorld
