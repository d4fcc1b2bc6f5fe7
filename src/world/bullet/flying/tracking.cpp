/*
 * Fires bullets that follow a target, or a single one toward a point ahead if the cast has no
 * target. InnerUpdate looks the target up by id in each tick, because he can leave the registry
 * during the flight, and moves the bullet until FlyTo reports that it has arrived.
 */
#include "world/bullet/flying/tracking.h"

#include "scheme/play/limits.h"
#include "scheme/play/skills.h"
#include "world/match_world.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/fire_bullet.h"

namespace VoWorld {

bool SkillComParam_BulletTrack::Init(const Dictionary& DicParam) {
    // Both results are ignored, so a record without these keys is accepted too.
    ReadKey(DicParam, "speed", nSpeed, Limits::speed);
    ReadKey(DicParam, "radius", nRadius, Limits::distance);
    return true;
}

SkillComResult ObjComBulletTrack::CreateBullet(const SkillComParam_BulletTrack& param, const BulletCreator& creator) {
    SObjComBulletTrackInit init;
    creator.BulletInit(init);
    init.nSpeed = param.nSpeed;
    init.nRadius = param.nRadius;
    const ObjComSkill& com = creator.com;
    // The loop below does nothing for an empty list, so this cast fires exactly one bullet, whose
    // target id stays 0.
    if (com.mCast.mTargetList.empty()) {
        init.targetPos = creator.PointAhead();
        creator.FireFromCaster<ObjComBulletTrack>(creator.Caster().mDirection, init);
    }
    for (const Obj* target : com.mCast.mTargetList) {
        init.nTargetID = target->mID;
        creator.FireFromCaster<ObjComBulletTrack>(creator.Caster().mDirection, init);
    }
    return SkillComResult::OK;
}

bool ObjComBulletTrack::Create(const SObjComBulletTrackInit& init) {
    ObjComBullet::Create(init);
    m_nTargetID = init.nTargetID;
    m_TargetPos = init.targetPos;
    m_nSpeed = init.nSpeed;
    return true;
}

bool ObjComBulletTrack::InnerUpdate(uint32_t nDeltaTime) {
    Obj* target = nullptr;
    if (m_nTargetID != 0) {
        target = Objects().Get(m_nTargetID);
        if (!target) {
            // The bullet rests for this tick. From the next one on, the id 0 skips the lookup and
            // it flies to m_TargetPos, which no longer changes.
            m_nTargetID = 0;
            return true;
        }
        m_TargetPos = target->mComBase->mPosition;
    }
    if (!FlyTo(m_TargetPos, m_nSpeed, nDeltaTime)) return true;
    // For a bullet that flew to a bare point, target is null here.
    Execute(target, *mOwner->mComBase);
    return false;
}

}  // namespace VoWorld
