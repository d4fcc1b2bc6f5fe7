/*
 * Bats the balls around the caster: the one he holds goes where he faces, and others go straight
 * away from him if they lie in the sector around his aim. Execute finds them with a circular scan
 * and tests the sector itself, so the skill needs a Range block for the angle. Bat then picks the
 * speed by who has the ball, moves it and adds its effects.
 */
#include "world/skill/steps/strikes/baseball.h"

#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/ball/effects.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/object/camp.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

namespace {

void Bat(const Obj& ball, KyVector2 dir, const Obj& caster, const SkillComParam_Baseball& param) {
    ObjComBall& state = *ball.mComBall;
    const bool isOwn = state.mHolder == &caster;
    // A ball that nobody holds may still have a controller, who then counts as its keeper.
    Obj* keeper = state.mHolder ? state.mHolder : state.mController;
    int32_t speed = isOwn ? param.nSpeed2 : param.nSpeed1;
    if (keeper && !isOwn) {
        // Leaving here skips the buffs, the strike and the ball's effects alike, so a kept ball
        // that isn't an enemy's stays untouched.
        if (!caster.IsEnemy(ball)) return;
        GiveAimedBuffs(*keeper, param.nKeeperBuffIDs, caster.mID, dir, keeper->mComBase->mPosition);
        speed = param.nSpeed3;
    }
    // A speed of 0 leaves the ball's motion alone but still lets the effects below be added. Shoot
    // is used only if Deflect answers false.
    if (speed > 0 && !state.Deflect(dir, speed, -param.nSpeedA))
        state.Shoot({.dir = dir,
                     .nSpeed = speed,
                     .nA = -param.nSpeedA,
                     .bSelfShoot = isOwn,
                     .nForce = isOwn ? param.nForce : 0});
    if (!param.nBallBuffIDs.empty())
        ball.GetCom<ObjComBallEffect>()->AddEffect(caster.mID, caster.mComCamp->mCamp, param.nBallBuffIDs, {}, 0);
}

}  // namespace

bool SkillComParam_Baseball::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "keeperBuffIDs", nKeeperBuffIDs);
    ReadKey(DicParam, "ballBuffIDs", nBallBuffIDs);
    ReadKey(DicParam, "speed1", nSpeed1, Limits::speed);
    ReadKey(DicParam, "speed2", nSpeed2, Limits::speed);
    ReadKey(DicParam, "speed3", nSpeed3, Limits::speed);
    ReadKey(DicParam, "speedA", nSpeedA, Limits::speed);
    ReadKey(DicParam, "force", nForce);
    return true;
}

SkillComResult SkillComBaseball::Execute(ObjComSkill& com, const SkillInput& input) const {
    const auto* range = ExpectParam<SkillComParam_Range>(com);
    if (!range) return SkillComResult::Error;
    const Obj& caster = *com.mOwner;
    SkillScan scan = SkillScan::CreateCircleBallScan(static_cast<uint32_t>(com.mCurRangeInfo().nNormalRange));
    scan.InitWithObj(caster);
    com.mCast.mTargetList.clear();
    com.Objects().Scan(scan, com.mCast.mTargetList);

    // The opening is halved because the angle is measured to either side of the aim. An opening of
    // 90 * UNIT allows 45 degrees, and one of 45 * UNIT allows 22, as the division drops the rest.
    const int32_t halfAngle = range->nSectorAngle / (2 * G::UNIT);  // in whole degrees
    for (const Obj* ball : com.mCast.mTargetList) {
        const KyVector2 away = G::GetDir(caster.mComBase->mPosition, ball->mComBase->mPosition);
        // The held ball is tested first and skips the sector, so it is batted wherever the aim
        // points.
        if (ball == HeldBall(caster))
            Bat(*ball, caster.mComBase->mDirection, caster, Param(com));
        else if (G::Angle(away, input.dir) <= halfAngle)
            Bat(*ball, away, caster, Param(com));
    }
    return SkillComResult::OK;
}

}  // namespace VoWorld
