/*
 * Turns a skill's settings and the state of the cast into what a bullet's record needs. A kind's
 * CreateBullet calls BulletInit for the common fields, adds its own, perhaps with the help of the
 * aiming methods, and then fires. The blocks for damage, buffs and hits are read only if the
 * bullet's paramTypes lists them.
 */
#include "world/bullet/creator.h"

#include <algorithm>
#include <iterator>

#include "scheme/play/skills.h"
#include "world/hero/damage.h"
#include "world/hero/skin.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/fire_bullet.h"
#include "world/skill/steps/give_buffs.h"
#include "world/skill/view_parameters.h"

namespace VoWorld {

bool SkillComParam_BulletBuff::Init(const Dictionary& DicParam) {
    SkillComParam_Buff::Init(DicParam);
    ReadKey(DicParam, "updateTime", bUpdateTime);
    ReadKey(DicParam, "minTime", mMinTime);
    ReadKey(DicParam, "maxTime", mMaxTime);
    ReadKey(DicParam, "maxLength", mMaxLength);
    return true;
}

int32_t SkillComParam_BulletBuff::TimeLength(int32_t nMoveLength) const {
    // This also catches a "maxLength" of 0, so that the division below can't be by zero for a way
    // of 0 or more.
    if (nMoveLength >= mMaxLength) return mMaxTime;
    // The share of the way is scaled by G::UNIT first, because whole numbers would round it to 0.
    // With times of 1000 to 3000 and a "maxLength" of 8000, a way of 2000 is a quarter, which adds
    // about 500 to 1000.
    return mMinTime + nMoveLength * G::UNIT / mMaxLength * (mMaxTime - mMinTime) / G::UNIT;
}

namespace {

uint8_t MountPointOfCast(const ObjComSkill& com) {
    // Counts down to the block of the current animation: with index 1 the first block lowers it to
    // 0 and the second one matches. An index beyond the blocks falls through to the default.
    int32_t index = com.mCurAnimIndex;
    for (const auto* anim : com.mCast.mScp->GetAllParam<SkillComParam_Anim>())
        if (index-- == 0) return static_cast<uint8_t>(anim->nMount);
    return 2;  // the middle of the body
}

}  // namespace

void BulletCreator::BulletInit(SObjComBulletInit& init) const {
    const Obj& caster = *com.mOwner;
    const SScpSkill& skill = *com.mCast.mScp;
    init.nCreatorID = caster.mID;
    init.nCamp = caster.mComCamp->mCamp;
    init.nFlag = param.nFlag;
    init.nResID = FXID(param.nFXInfoID);
    init.nMountPoint = MountPointOfCast(com);
    for (const SkillComType type : param.paramTypes) {
        if (type == SkillComType::BulletDamage) {
            const auto* damage = skill.GetParam<SkillComParam_BulletDamage>();
            // A type that is listed without its block leaves the record's defaults, here a damage
            // of 0.
            if (!damage) continue;
            init.nDamageType = damage->nDType;
            init.nCreatorDamage = damage->DamageOf(com);
            init.nCreatorEnergy = damage->nEnergy;
            init.nDamageSkillType = com.mCast.mType;
            init.nSkillCoolTime = damage->nSkillCDTime;
        } else if (type == SkillComType::BulletBuff) {
            // Clearing first keeps a type that is listed twice from giving each buff twice.
            init.buffParam.clear();
            std::ranges::copy(skill.GetAllParam<SkillComParam_BulletBuff>(), std::back_inserter(init.buffParam));
        } else if (type == SkillComType::BulletHit) {
            const auto* hit = skill.GetParam<SkillComParam_BulletHit>();
            if (!hit) continue;
            init.bHit = true;
            init.nHitResID = FXID(hit->nFXInfoID);
            init.nAudioID = hit->nAudioResID;
        }
    }
}

const ObjComBase& BulletCreator::Caster() const {
    return *com.mOwner->mComBase;
}

Obj* BulletCreator::FirstTarget() const {
    return com.mCast.mTargetList.empty() ? nullptr : com.mCast.mTargetList.front();
}

void BulletCreator::ExplodeInit(uint32_t& nExplodeResID, uint32_t& nExplodeAudioID) const {
    const auto* explode = com.mCast.mScp->GetParam<SkillComParam_BulletExplode>();
    // Without the block both values stay as the caller set them, so he must initialise them.
    if (!explode) return;
    nExplodeResID = com.mOwner->mComSkin->GetFXID(explode->nFXInfoID);
    nExplodeAudioID = explode->nAudioResID;
}

uint32_t BulletCreator::FXID(uint32_t nFXInfoID) const {
    const Obj& caster = *com.mOwner;
    return caster.mComSkin->GetFXID(nFXInfoID, caster.Match().mLocal.IsSameCampWithLocal(caster.mComCamp->mCamp));
}

KyVector2 BulletCreator::PointAhead() const {
    return Caster().mPosition + Caster().mDirection * com.mCurRangeInfo().nNormalRange;
}

KyVector2 BulletCreator::PointAimedAt() const {
    const KyVector2 start = Caster().mPosition;
    const Obj* target = FirstTarget();
    // The target gives only the direction. If he stands 3000 away and the range is 8000, the point
    // lies 8000 away, behind him.
    const KyVector2 dir = target ? G::GetDir(start, target->mComBase->mPosition) : input.dir;
    return start + dir * com.mCurRangeInfo().nNormalRange;
}

}  // namespace VoWorld
