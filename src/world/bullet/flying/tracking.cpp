#include "world/bullet/flying/tracking.h"

#include <algorithm>

#include "scheme/play/skills.h"
#include "world/match_world.h"
#include "world/object/movement.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/fire_bullet.h"

namespace VoWorld {

bool SkillComParam_BulletTrack::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", nSpeed);
    ReadKey(DicParam, "radius", nRadius);
    return true;
}

bool ObjComBulletTrack::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComBulletTrackInit*>(ci);
    if (!init || !ObjComBullet::Create(ci)) return false;
    m_nTargetID = init->nTargetID;
    m_TargetPos = init->targetPos;
    m_nSpeed = init->nSpeed;
    return true;
}

bool ObjComBulletTrack::InnerUpdate(uint32_t nDeltaTime) {
    Obj* target = nullptr;
    if (m_nTargetID != 0) {
        target = mOwner->mOwnerDungeon->mObjManager->Get(m_nTargetID);
        if (!target) {
            m_nTargetID = 0;
            return true;
        }
        m_TargetPos = target->mComBase->mPosition;
    }
    ObjComBase& base = *mOwner->mComBase;
    const int64_t way = WayLength(m_nSpeed, nDeltaTime);
    const int64_t distance = G::Distance(m_TargetPos, base.mPosition);
    base.mDirection = G::GetDir(base.mPosition, m_TargetPos);
    base.mPosition += base.mDirection * static_cast<int32_t>(std::min(way, distance));
    if (distance >= way) return true;
    Execute(target, base);
    return false;
}

SkillComResult BulletCreator_BulletTrack::CreateBullet(const SkillComParam_Bullet& param, ObjComSkill& com,
                                                       const SkillInput& /*input*/) const {
    const auto* track = com.mCurSkillScheme->GetParam<SkillComParam_BulletTrack>(SkillComType::BulletTrack);
    if (!track) return SkillComResult::Error;
    SObjComBulletTrackInit init;
    BulletInit(param, com, init);
    init.nMountPoint = MountPoint(com);
    init.nSpeed = track->nSpeed;
    init.nRadius = track->nRadius;
    const ObjComBase& caster = *com.mOwner->mComBase;
    MatchWorld& match = *com.mOwner->mOwnerDungeon;
    if (com.mTargetList.empty()) {
        init.targetPos = PointAhead(com);
        match.CreateBullet(ObjComType::BulletTrack, caster.mPosition, caster.mDirection, init);
    }
    for (const Obj* target : com.mTargetList) {
        init.nTargetID = target->mID;
        match.CreateBullet(ObjComType::BulletTrack, caster.mPosition, caster.mDirection, init);
    }
    return SkillComResult::OK;
}

}  // namespace VoWorld
