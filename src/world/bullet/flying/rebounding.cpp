/*
 * Flies a bullet that bounces off walls and strikes enemies as they come into touch. In each tick
 * InnerUpdate checks the age and the caster, Fly moves the bullet and gathers the touched enemies
 * in m_TmpList, and StrikeNewContacts compares them with m_DamageList from the tick before. An
 * enemy who stays in touch is therefore struck once, and again only after a tick without contact.
 */
#include "world/bullet/flying/rebounding.h"

#include <algorithm>

#include "scheme/play/limits.h"
#include "world/object/movement.h"
#include "world/object/property.h"
#include "world/pitch/pitch.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

bool SkillComParam_BulletRebound::Init(const Dictionary& DicParam) {
    // The chain stops at the first key that fails, and the record is then refused. Only
    // "deleteDeath" may be absent.
    const bool isComplete =
        ReadKey(DicParam, "speed", nSpeed, Limits::speed) && ReadKey(DicParam, "maxSpeed", nMaxSpeed, Limits::speed) &&
        ReadKey(DicParam, "speedA", nSpeedA, Limits::speedChange) && ReadKey(DicParam, "time", nTimeLength) &&
        ReadKey(DicParam, "radius", nRadius, Limits::distance);
    if (isComplete) ReadKey(DicParam, "deleteDeath", bDeleteDeath);
    return isComplete;
}

SkillComResult ObjComBulletRebound::CreateBullet(const SkillComParam_BulletRebound& param,
                                                 const BulletCreator& creator) {
    // BulletInit would use up the distance that the caster has walked.
    if (creator.com.mCast.mTargetList.empty()) return SkillComResult::OK;
    SObjComBulletReboundInit init;
    creator.BulletInit(init);
    init.param = &param;
    init.nRadius = param.nRadius;
    for (const Obj* target : creator.com.mCast.mTargetList) {
        const KyVector2 dir = G::GetDir(creator.Caster().mPosition, target->mComBase->mPosition);
        creator.FireFromCaster<ObjComBulletRebound>(dir, init);
    }
    return SkillComResult::OK;
}

bool ObjComBulletRebound::Create(const SObjComBulletReboundInit& init) {
    m_Param = init.param;
    m_nSpeed = m_Param->nSpeed;
    return ObjComBullet::Create(init);
}

bool ObjComBulletRebound::InnerUpdate(uint32_t nDeltaTime) {
    m_nPassTime += nDeltaTime;
    // The limit itself still counts as flight: with a time of 100 and ticks of 50, the bullet
    // flies at 50 and 100 and ends at 150.
    if (m_nPassTime > static_cast<uint32_t>(m_Param->nTimeLength)) return false;
    if (const Obj* creator = Creator(); m_Param->bDeleteDeath && creator && creator->mComProp->IsDead()) return false;
    Fly(nDeltaTime);
    StrikeNewContacts();
    return true;
}

void ObjComBulletRebound::Fly(uint32_t nDeltaTime) {
    ObjComBase& base = *mOwner->mComBase;
    m_TmpList.clear();
    // The walls see the start of the tick as the previous position in every step.
    MoveStep step = MoveStep::Of(*mOwner, base.mDirection);
    bool hasBounced = false;
    GoInSteps(Match(), step.position, step.dir, WayLength(m_nSpeed, nDeltaTime), [&](KyVector2 /*previous*/) {
        // Walls come before enemies, so the step that bounces touches nobody. Returning true stops
        // the walk, so a tick has at most one bounce and drops the rest of its way.
        hasBounced = Pitch().OnObjCheck(step);
        if (!hasBounced) MeetEnemies(step.position);
        return hasBounced;
    });
    base.mPosition = step.position;
    base.mDirection = step.dir;
    if (!hasBounced) return;
    // From speed 3000 with speedA 500 and maxSpeed 3200, a bounce gives 3200. The lower bound
    // stops a negative speedA at 0.
    m_nSpeed = std::clamp(m_nSpeed + m_Param->nSpeedA, 0, m_Param->nMaxSpeed);
    base.UpdatePosition();
}

void ObjComBulletRebound::MeetEnemies(KyVector2 point) {
    m_ScanList.clear();
    FindEnemies(point, 0, m_ScanList);
    // Several steps of one tick can touch the same enemy. He must be listed once, or
    // StrikeNewContacts would strike him twice.
    for (Obj* enemy : m_ScanList)
        if (std::ranges::count(m_TmpList, enemy) == 0) m_TmpList.push_back(enemy);
}

void ObjComBulletRebound::StrikeNewContacts() {
    for (Obj* enemy : m_TmpList)
        if (std::ranges::count(m_DamageList, enemy) == 0) Strike(*enemy);
    m_DamageList.swap(m_TmpList);
}

}  // namespace VoWorld
