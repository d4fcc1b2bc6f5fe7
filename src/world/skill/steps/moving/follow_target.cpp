/*
 * Runs the caster after the first target in the cast's list, which this step reads but doesn't
 * fill. Start may give buffs for a ball of his own side. Execute then calls Chase once a tick and
 * answers Wait until the target is reached or a wall is allowed to end the run. Chase does the
 * moving and reports how the tick ended, and Execute turns that into a pickup attempt, the end
 * buffs or another tick.
 */
#include "world/skill/steps/moving/follow_target.h"

#include <algorithm>

#include "base/math/geometry.h"
#include "scheme/play/limits.h"
#include "world/ball/ball.h"
#include "world/buff/buff_holder.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

namespace {

enum class ChaseEnd { OnTheWay, Blocked, Reached };

// The distance is 64 bits wide because Chase squares it: a reach of 50000 gives 2500000000, which
// is too much for an int32_t.
int64_t ChaseReach(const Obj& runner, const Obj& target) {
    if (target.mType == ObjType::Ball) return runner.mComProp->Get(ObjPropID::PickupRange);
    return int64_t{runner.mComBase->mRadius} + target.mComBase->mRadius;
}

// Moves the runner toward the target by at most `length`.
ChaseEnd Chase(Obj& runner, const Obj& target, int64_t length) {
    ObjComBase& base = *runner.mComBase;
    const KyVector2 goal = target.mComBase->mPosition;
    const int64_t reach = ChaseReach(runner, target);
    KyVector2 heading = G::GetDir(base.mPosition, goal);
    MoveStep step = MoveStep::Of(runner, heading);
    ChaseEnd end = ChaseEnd::OnTheWay;
    // The cap at the distance to the goal keeps a fast runner from overshooting it within one
    // tick. The goal is where the target stood when the tick began.
    GoInSteps(step, heading, std::min<int64_t>(length, G::Distance(base.mPosition, goal)), [&] {
        step.dir = heading;
        // A wall is tested first, so a step that is both blocked and within reach counts as
        // Blocked. Reach is a strict limit: with radii of 300 and 400 the runner has arrived at
        // 699, but not at 700.
        if (runner.Pitch().OnObjCheck(step))
            end = ChaseEnd::Blocked;
        else if (G::SqrMagnitude(step.position, goal) < reach * reach)
            end = ChaseEnd::Reached;
        heading = G::GetDir(step.position, goal);
        return end != ChaseEnd::OnTheWay;
    });
    // The way must be added before SetPosition overwrites the starting point. It is the straight
    // line from start to end, so a runner held in place by a wall adds nothing.
    runner.mComSkill->mMoveLength += G::Distance(base.mPosition, step.position);
    base.SetPosition(step.position, step.dir);
    return end;
}

bool IsBallOfOwnSide(const Obj& target, const Obj& caster) {
    if (target.mType != ObjType::Ball) return false;
    const Obj* lastHolder = caster.Objects().Get(target.mComBall->mLastHolderID);
    // If the last holder can't be found, the ball belongs to no side and gives no start buffs.
    return lastHolder && !caster.IsEnemy(*lastHolder);
}

}  // namespace

bool SkillComParam_FollowTarget::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", nSpeed, Limits::speed);
    ReadKey(DicParam, "hitStop", bHitStop);
    ReadKey(DicParam, "startBuffIDs", nStartBuffIDs);
    ReadKey(DicParam, "endBuffIDs", nEndBuffIDs);
    return true;
}

void SkillComFollowTarget::Start(ObjComSkill& com, SkillInput& /*input*/) const {
    Obj& caster = *com.mOwner;
    if (!com.mCast.mTargetList.empty() && IsBallOfOwnSide(*com.mCast.mTargetList.front(), caster))
        GiveBuffs(caster, Param(com).nStartBuffIDs, caster.mID);
}

SkillComResult SkillComFollowTarget::Execute(ObjComSkill& com, const SkillInput& input) const {
    const auto& param = Param(com);
    Obj& caster = *com.mOwner;
    if (!com.mCast.mTargetList.empty()) {
        const Obj& target = *com.mCast.mTargetList.front();
        const ChaseEnd end = Chase(caster, target, WayLength(param.nSpeed, input.nDeltaTime));
        // Without "hitStop" a blocked run waits like an open one and tries again on the next tick.
        // With it the run ends here without a pickup attempt, but still gives the end buffs.
        if (end == ChaseEnd::OnTheWay || (end == ChaseEnd::Blocked && !param.bHitStop)) return SkillComResult::Wait;
        if (end == ChaseEnd::Reached && target.mType == ObjType::Ball)
            com.Objects().BallPickupCheck(caster, *caster.mComBase, *caster.mComProp, /*bCanRob=*/false,
                                          /*bCanIntercept=*/true, /*bCanPickup=*/true);
    }
    com.RaiseLoop();
    GiveBuffs(caster, param.nEndBuffIDs, caster.mID);
    return SkillComResult::OK;
}

void SkillComFollowTarget::OnInterrupt(ObjComSkill& com) const {
    com.RaiseLoop();
}

void SkillComFollowTarget::OnStop(ObjComSkill& com) const {
    com.RaiseLoop();
}

}  // namespace VoWorld
