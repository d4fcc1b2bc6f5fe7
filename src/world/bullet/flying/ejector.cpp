/*
 * Carries an aura to a point, using the flight of ObjComBulletTrack. CreateBullet finds the aura's
 * block and its effect at the time of the cast, Create keeps both, and Execute makes the aura
 * where the bullet then is.
 */
#include "world/bullet/flying/ejector.h"

#include "scheme/play/limits.h"
#include "world/bullet/area/aura.h"

namespace VoWorld {

bool SkillComParam_BulletEjector::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "speed", nSpeed, Limits::speed);
    ReadKey(DicParam, "fid", nFXInfoID);
    SkillComType bulletType{};  // only checked
    // Lowest and highest allowed value are the same, so one type alone is accepted, and the result
    // of this check is that of Init.
    return ReadKey(DicParam, "bType", bulletType, SkillComType::BulletAura, SkillComType::BulletAura);
}

SkillComResult ObjComBulletEjector::CreateBullet(const SkillComParam_BulletEjector& param,
                                                 const BulletCreator& creator) {
    SObjComBulletEjectorInit init;
    init.aura = ExpectParam<SkillComParam_BulletAura>(creator.com);
    if (!init.aura) return SkillComResult::Error;
    creator.BulletInit(init);
    init.nAuraResID = creator.FXID(param.nFXInfoID);
    init.nSpeed = param.nSpeed;
    // The settings have no radius, so it is fixed.
    init.nRadius = G::UNIT;
    init.targetPos = creator.input.pos;
    creator.FireFromCaster<ObjComBulletEjector>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletEjector::Create(const SObjComBulletEjectorInit& init) {
    m_Aura = init.aura;
    m_nAuraResID = init.nAuraResID;
    return ObjComBulletTrack::Create(init);
}

// The target is ignored and the base's Execute isn't called, so neither damage nor buffs are dealt
// here.
void ObjComBulletEjector::Execute(Obj* /*target*/, const ObjComBase& ownerBase) {
    SObjComBulletBuffCircleInit aura;
    aura.nCreatorID = m_nCreatorID;
    aura.nCamp = m_nCamp;
    aura.nResID = m_nAuraResID;
    aura.nRange = m_Aura->nRange;
    // The zone is copied field by field. A further setting of the aura's block takes effect here
    // only if it gets its own line.
    aura.zone.buffIDAry = m_Aura->zone.buffIDAry;
    aura.zone.targetType = m_Aura->zone.targetType;
    aura.zone.nTimeLength = m_Aura->zone.nTimeLength;
    aura.zone.bFollowCreator = m_Aura->zone.bFollowCreator;
    Match().CreateBullet<ObjComBulletAura>(ownerBase.mPosition, ownerBase.mDirection, aura);
}

}  // namespace VoWorld
