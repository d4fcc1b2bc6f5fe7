/*
 * Kicks the ball that the caster holds, or calls back one that he has played. Both kicks set the
 * effect of bounces with SetMoveChange, then build a shot from the block's keys and the caster's
 * properties and hand it to the ball's Shoot. A pass gets its speed from the way it has to roll,
 * whereas a shot at goal and a call back start from the property ShootSpeed. ShootA is passed on
 * negated, so a positive value slows the ball.
 */
#include "world/skill/steps/shoot.h"

#include <algorithm>
#include <optional>

#include "base/log.h"
#include "scheme/play/limits.h"
#include "scheme/settings/client.h"
#include "world/ball/ball.h"
#include "world/ball/shot_curve.h"
#include "world/control/ai_component.h"
#include "world/match_world.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/scan.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

// The starting speed with which a ball comes to rest after exactly that length.
int32_t PassSpeed(int32_t slowing, int32_t length) {
    // This is v = sqrt(2 * a * s). A slowing of 2000 over a length of 4000 gives sqrt(16000000) =
    // 4000. The product is taken in 64 bits because large values would overflow an int32_t, and
    // rounding up keeps the pass from falling short.
    return CeilToInt(Sqrt(static_cast<float>(int64_t{slowing} * 2 * length)));
}

// The direction to the nearest team-mate in range, or to where he is running. Returns nothing if there is none.
std::optional<KyVector2> DirectionToMate(ObjComSkill& com, int32_t range) {
    const Obj& caster = *com.mOwner;
    // The mate is put in the cast's own target list, where later steps can find him.
    caster.Objects().GetNearestObj(caster, range, SkillScanTargetType::Teammate, com.mCast.mTargetList, 1);
    if (com.mCast.mTargetList.empty()) return std::nullopt;
    const Obj& mate = *com.mCast.mTargetList.front();
    const KyVector2 aim =
        mate.mComAI->mIsMoving() ? MeetingPoint(caster, mate, caster.mComProp->mShootTime()) : mate.mComBase->mPosition;
    return G::GetDir(caster.mComBase->mPosition, aim);
}

}  // namespace

bool SkillComParam_Shoot::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speedchange", nSpeedChange, Limits::percentChange);
    ReadKey(DicParam, "maxchange", nMaxChange);
    ReadKey(DicParam, "speedaffix", nSpeedAffix, Limits::speedChange);
    ReadKey(DicParam, "shootDoor", bShootDoor);
    ReadKey(DicParam, "force", nForce);
    return true;
}

SkillComResult SkillComShoot::Execute(ObjComSkill& com, const SkillInput& input) const {
    const Obj& caster = *com.mOwner;
    const ObjComProp& prop = *caster.mComProp;
    const ObjComBase& base = *caster.mComBase;
    const auto& param = Param(com);
    // A caster without range info for Shoot gets a default one, so the kick still goes ahead.
    const SSkillRangeInfo range = prop.mSkillRangeInfo[SkillType::Shoot].value_or(SSkillRangeInfo{});

    KyVector2 dir = input.dir;
    // Only a default direction gives way to a team-mate; a kick that was aimed keeps its aim. If
    // no mate is in range, the default direction stands.
    if (input.bDefaultDir) {
        if (const auto toMate = DirectionToMate(com, range.nNormalRange)) {
            dir = *toMate;
            com.FireDirection(dir);
        }
    }
    const Obj* ball = HeldBall(caster);
    if (!ball) {  // robbed while he drew back
        TRACE::LogWarning("SkillComShoot::Execute Ball == null .....");
        return SkillComResult::Error;
    }
    // The ball is set down in front of the caster along the kick, with the edges of the two
    // touching. This must come before the distance is taken, because a pass is measured from the
    // ball and not from the caster's centre.
    ball->mComBase->mPosition = base.mPosition + dir * (ball->mComBase->mRadius + base.mRadius);
    ball->mComBall->SetMoveChange(param.nSpeedChange + prop.Get(ObjPropID::ShootreBoundSpeed), param.nMaxChange);

    const int32_t slowing = prop.Get(ObjPropID::ShootA);
    const int32_t distance = G::Distance(ball->mComBase->mPosition, input.pos);
    SBallShot shot{.dir = dir,
                   .nA = -slowing,
                   .nSpeedAffix = param.nSpeedAffix,
                   .bSelfShoot = true,
                   .nPickupCD = static_cast<uint32_t>(prop.Get(ObjPropID::ShootInvincibleTeam)),
                   .bShootDoor = param.bShootDoor,
                   .nForce = param.nForce + prop.Get(ObjPropID::ShootForce)};
    if (range.nRangeType == SkillRangeType::ParabolaShoot) {
        // The setting counts in thousandths: a distance of 8000 and a setting of 500 give a
        // control length of 4000. The product is 64 bits wide so that it can't overflow before the
        // division.
        const int64_t controlLength = int64_t{distance} * com.Match().mClientScheme->nShootBallDisPercent / 1000;
        shot.bezier =
            ShotCurve(*com.Match().mClientScheme, base.mPosition, input.pos, base.mDirection, Low32(controlLength));
    }
    if (param.bShootDoor) {
        shot.nSpeed = prop.GetRealShootDoorSpeed(prop.Get(ObjPropID::ShootSpeed));
        shot.nInterceptBallCD = static_cast<uint32_t>(prop.Get(ObjPropID::ShootInvincibleEnemy));
    } else {
        // A curved pass rolls along its curve, so its speed is worked out from the curve's length.
        // The straight distance would let it stop before the aimed point.
        shot.nSpeed = PassSpeed(slowing, shot.bezier ? shot.bezier->length : distance);
        shot.nInterceptBallCD = static_cast<uint32_t>(prop.Get(ObjPropID::PassInvincible));
    }
    ball->mComBall->Shoot(shot);
    return SkillComResult::OK;
}

SkillComResult SkillComShoot2::Execute(ObjComSkill&, const SkillInput&) const {
    return SkillComResult::OK;
}

SkillComResult SkillComReverseShoot::Execute(ObjComSkill& com, const SkillInput&) const {
    const Obj& caster = *com.mOwner;
    const ObjComProp& prop = *caster.mComProp;
    const auto& param = Param(com);
    com.mCast.mTargetList.clear();
    // The huge radius covers the whole pitch, so the ball is found however far it has rolled.
    SkillScan scan = SkillScan::CreateCircleBallScan(INT32_MAX);
    scan.InitWithObj(caster);
    caster.Objects().Scan(scan, com.mCast.mTargetList);
    // If several moving balls were last held by the caster, the first in the order of the scan is
    // taken.
    const auto played = std::ranges::find_if(com.mCast.mTargetList, [&caster](const Obj* ball) {
        return ball->mComBall->mLastHolderID == caster.mID && ball->mComAI->mIsBallMoving();
    });
    // Having no ball to call back is no error, and the cast goes on.
    if (played == com.mCast.mTargetList.end()) return SkillComResult::OK;

    const Obj& ball = **played;
    ball.mComBall->SetMoveChange(param.nSpeedChange + prop.Get(ObjPropID::ShootreBoundSpeed), param.nMaxChange);
    // The ball is sent to where the caster stands at this moment. It gets his ShootSpeed, not a
    // speed fitted to the distance as in a pass.
    ball.mComBall->Shoot({.dir = G::GetDir(ball.mComBase->mPosition, caster.mComBase->mPosition),
                          .nSpeed = prop.Get(ObjPropID::ShootSpeed),
                          .nA = -prop.Get(ObjPropID::ShootA),
                          .nSpeedAffix = param.nSpeedAffix,
                          .bSelfShoot = true,
                          .nInterceptBallCD = static_cast<uint32_t>(prop.Get(ObjPropID::PassInvincible)),
                          .nForce = param.nForce + prop.Get(ObjPropID::ShootForce)});
    return SkillComResult::OK;
}

}  // namespace VoWorld
