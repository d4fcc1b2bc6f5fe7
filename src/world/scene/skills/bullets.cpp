/*
 * Puts a bullet on each target that an earlier step left in mTargetList. OnExecute chooses the
 * kind of bullet from the Bullet block, and FollowTargets or FollowBalls then builds one init
 * record per target. BulletInit fills in what both kinds share, ExplodeInit adds the explosion,
 * and the match creates the bullet from the record. The bullet gets its target's id, not a
 * pointer. The step keeps nothing between runs.
 */
#include "world/scene/skills/bullets.h"

#include <algorithm>
#include <iterator>

#include "base/log.h"
#include "base/text/enum_name.h"
#include "scheme/display/appearance.h"
#include "scheme/play/scenes.h"
#include "world/bullet/area/ball_explosion.h"
#include "world/bullet/area/following_explosion.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

bool SceneSkillComBullet::OnExecute() {
    const auto* param = mOwner.mScp->GetParam<SkillComParam_Bullet>();
    if (!param) {
        TRACE::LogError("SceneSkillComBullet::OnExcute 没有找到对应的子弹组件 场景技能ID为{0}", mOwner.mScp->nID);
        return false;
    }
    if (param->nBulletType == SkillComType::BulletFollowAOE)
        FollowTargets(*param);
    else if (param->nBulletType == SkillComType::BulletFollowBall)
        FollowBalls(*param);
    else
        TRACE::LogError("场景技能还不支持这种子弹，子弹类型为：{0}", SkillComName(param->nBulletType));
    // True even if no bullet came of it. The run then counts and the interval begins anew, while
    // false would bring the same error back in the next tick.
    return true;
}

void SceneSkillComBullet::FollowTargets(const SkillComParam_Bullet& param) const {
    // nBulletType only names the kind of bullet. Its radius is in a block of its own, which the
    // same row must also have.
    const auto* blast = mOwner.mScp->GetParam<SkillComParam_BulletFollowAOE>();
    if (!blast) {
        TRACE::LogError("SceneSkillComBullet::OnExcute scene skill {0} lacks the block of its bullet",
                        mOwner.mScp->nID);
        return;
    }
    for (const Obj* target : mOwner.mTargetList) {
        SObjComBulletFollowAOEInit init;
        BulletInit(init, param);
        init.param = blast;
        init.nRadius = blast->nRadius;
        ExplodeInit(init.nExplodeResID, init.nExplodeAudioID);
        init.nFollowID = target->mID;
        mOwner.Match().CreateBullet<ObjComBulletFollowAOE>(target->mComBase->mPosition, KyVector2::zero, init);
    }
}

void SceneSkillComBullet::FollowBalls(const SkillComParam_Bullet& param) const {
    for (const Obj* target : mOwner.mTargetList) {
        // Targets are heroes if the row's Range block scans for them. Bullets already made for
        // earlier targets stay.
        if (target->mType != ObjType::Ball) {
            TRACE::LogError("场景技能搜索出来的目标有问题 技能ID为：{0}", mOwner.mScp->nID);
            return;
        }
        SObjComBulletFollowBallInit init;
        BulletInit(init, param);
        ExplodeInit(init.nExplodeResID, init.nExplodeAudioID);
        init.nFollowID = target->mID;
        // Place and direction are zero, since nFollowID alone says which ball to ride on.
        mOwner.Match().CreateBullet<ObjComBulletFollowBall>(KyVector2::zero, KyVector2::zero, init);
    }
}

void SceneSkillComBullet::BulletInit(SObjComBulletInit& init, const SkillComParam_Bullet& param) const {
    const SScpSceneSkill& skill = *mOwner.mScp;
    // A block of the row counts only if paramTypes names it too. With paramTypes 7 and 8, for
    // example, a block 1006 in the row has no effect.
    const auto takes = [&param](SkillComType type) { return std::ranges::count(param.paramTypes, type) > 0; };
    init.nCamp = skill.nCamp;
    init.nResID = FXID(param.nFXInfoID);
    if (takes(SkillComType::BulletDamage)) DamageInit(init);
    if (takes(SkillComType::BulletBuff))
        std::ranges::copy(skill.GetAllParam<SkillComParam_BulletBuff>(), std::back_inserter(init.buffParam));
    if (const auto* hit = skill.GetParam<SkillComParam_BulletHit>(); hit && takes(SkillComType::BulletHit)) {
        init.bHit = true;
        init.nHitResID = FXID(hit->nFXInfoID);
        init.nAudioID = hit->nAudioResID;
    }
}

// All other types of damage are computed from a caster.
void SceneSkillComBullet::DamageInit(SObjComBulletInit& init) const {
    const auto* damage = mOwner.mScp->GetParam<SkillComParam_BulletDamage>();
    if (!damage) return;
    init.nDamageType = damage->nDType;
    // With another type the bullet is still made, but nCreatorDamage keeps its default.
    if (damage->nDType == SkillDamageType::Skill)
        init.nCreatorDamage = damage->nSkillDamage;
    else
        TRACE::LogError("场景技能不支持这种伤害 伤害类型为：{0}", EnumName(damage->nDType));
}

// Not subject to paramTypes: the block counts whenever the row has it. Without it both numbers
// stay as the caller had them.
void SceneSkillComBullet::ExplodeInit(uint32_t& nExplodeResID, uint32_t& nExplodeAudioID) const {
    const auto* explode = mOwner.mScp->GetParam<SkillComParam_BulletExplode>();
    if (!explode) return;
    nExplodeResID = FXID(explode->nFXInfoID);
    nExplodeAudioID = explode->nAudioResID;
}

uint32_t SceneSkillComBullet::FXID(uint32_t nFXInfoID) const {
    const MatchWorld& match = mOwner.Match();
    // Compares the skill's side, not the target's, so one viewer sees the same effect on heroes of
    // both sides.
    const bool isSameCamp = match.mLocal.IsSameCampWithLocal(mOwner.mScp->nCamp);
    return match.Scp<SchemeSkinResInfo>().GetSceneSkillFXResID(nFXInfoID, isSameCamp);
}

}  // namespace VoWorld
