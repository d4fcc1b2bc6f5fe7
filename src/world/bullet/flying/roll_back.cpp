/*
 * Flies a bullet out to its aim point and back to its caster, with m_bForward telling the two
 * halves apart. On the way back InnerUpdate aims m_TargetPos at the caster anew in each tick
 * before Sweep moves the bullet.
 */
#include "world/bullet/flying/roll_back.h"

#include "world/object/property.h"

namespace VoWorld {

bool SkillComParam_BulletRollBack::Init(const Dictionary& DicParam) {
    SkillComParam_StraightBullet::Init(DicParam);
    ReadKey(DicParam, "keepAudio", nKeepAudioID);
    return true;
}

SkillComResult ObjComBulletRollBack::CreateBullet(const SkillComParam_BulletRollBack& param,
                                                  const BulletCreator& creator) {
    SObjComBulletRollBackInit init;
    init.param = &param;
    return Launch<ObjComBulletRollBack>(creator, param, init);
}

bool ObjComBulletRollBack::InnerUpdate(uint32_t nDeltaTime) {
    if (!m_bForward) {
        const Obj* creator = Creator();
        if (!creator || creator->mComProp->IsDead()) {
            mOwner->FireView(VoEventType::ViewEnd);
            return false;
        }
        m_TargetPos = creator->mComBase->mPosition;
    }
    return Sweep(nDeltaTime, [this](KyVector2 point, int32_t /*length*/) {
        for (Obj* enemy : MeetEnemies(point))
            Strike(*enemy);
        if (!HasArrived(point)) return AfterStep::FlyOn;
        if (!m_bForward) return AfterStep::End;
        m_bForward = false;
        // Forgetting the enemies met so far lets them be struck again on the way back. StayHere
        // keeps the bullet at this point, and the next tick aims at the caster.
        m_DamageList.clear();
        return AfterStep::StayHere;
    });
}

}  // namespace VoWorld
