/*
 * Adds to the straight flight what happens at each step of a tick: Sweep calls the function below,
 * whose answer ends the bullet or lets it fly on.
 */
#include "world/bullet/flying/collider.h"

namespace VoWorld {

SkillComResult ObjComBulletCollider::CreateBullet(const SkillComParam_BulletCollider& param,
                                                  const BulletCreator& creator) {
    SObjComStraightBulletInit init;
    return Launch<ObjComBulletCollider>(creator, param, init);
}

bool ObjComBulletCollider::InnerUpdate(uint32_t nDeltaTime) {
    return Sweep(nDeltaTime, [this](KyVector2 point, int32_t length) {
        // Enemies come before arrival, so one at the very end of the way is still struck. His
        // buffs count only the steps before this one.
        if (const std::vector<Obj*>& enemies = MeetEnemies(point, 1); !enemies.empty()) {
            Strike(*enemies.front());
            return AfterStep::End;
        }
        m_nMoveLength += length;
        // Unlike HasArrived, this compares the rounded distance.
        const bool hasArrived = G::Distance(m_TargetPos, point) < int64_t{mOwner->mComBase->mRadius};
        return hasArrived ? AfterStep::End : AfterStep::FlyOn;
    });
}

}  // namespace VoWorld
