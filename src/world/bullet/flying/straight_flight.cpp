/*
 * Gives straight-flying bullets their aim and speed, and tells them whom they touch and when they
 * are there. Launch fills the init that Create copies, and the callbacks given to Sweep ask
 * MeetEnemies and HasArrived at each step.
 */
#include "world/bullet/flying/straight_flight.h"

#include "base/log.h"
#include "base/text/enum_name.h"

namespace VoWorld {

bool SkillComParam_StraightBullet::Init(const Dictionary& DicParam) {
    constexpr int32_t safeRadius = 150;  // half of the usual step
    SkillComParam_BulletTrack::Init(DicParam);
    // With steps of 300 and a radius of 100, the bullet can stop 150 before the point and then 150
    // past it, and never arrive. The record is accepted all the same.
    if (nRadius < safeRadius)
        TRACE::LogWarning(
            "SkillComParam_{0}::Init radius={1} is under {2}, so the bullet may hover around its aim point",
            EnumName(mType), nRadius, safeRadius);
    return true;
}

bool ObjComStraightBullet::Create(const SObjComStraightBulletInit& init) {
    ObjComBullet::Create(init);
    m_TargetPos = init.targetPos;
    m_nSpeed = init.nSpeed;
    return true;
}

const std::vector<Obj*>& ObjComStraightBullet::MeetEnemies(KyVector2 point, int32_t maxCount) {
    m_TargetList.clear();
    FindEnemies(point, maxCount, m_TargetList);
    std::erase_if(m_TargetList, [this](const Obj* enemy) { return std::ranges::count(m_DamageList, enemy->mID) > 0; });
    for (const Obj* enemy : m_TargetList)
        m_DamageList.push_back(enemy->mID);
    return m_TargetList;
}

bool ObjComStraightBullet::HasArrived(KyVector2 point) const {
    const int64_t radius = mOwner->mComBase->mRadius;
    // The comparison is strict: with radius 150, a distance of 149 arrives and 150 does not.
    return G::SqrMagnitude(m_TargetPos, point) < radius * radius;
}

}  // namespace VoWorld
