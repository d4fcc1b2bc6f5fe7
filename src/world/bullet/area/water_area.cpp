/*
 * Runs a bullet with two phases, a flight and a wait, which m_Status tells apart. CreateBullet
 * gathers the settings, the range block and the aimed point in the record; Create keeps them, and
 * InnerUpdate moves the bullet from then on. CreateWaterArea runs once, on the tick of landing,
 * and the bullet then lives on until the duration is over. Its end also ends the shapes, in
 * OnDelete.
 */
#include "world/bullet/area/water_area.h"

#include <memory>

#include "scheme/play/limits.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_WaterArea::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "teamBuff", zoneBuffs.team);
    ReadKey(DicParam, "enemyBuff", zoneBuffs.enemy);
    ReadKey(DicParam, "selfBuff", zoneBuffs.self);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "fid", nFXID);
    ReadKey(DicParam, "moveSpeed", nMoveSpeed, Limits::speed);
    ReadKey(DicParam, "audioID", nAudioID);
    ReadKey(DicParam, "teamBuff2", landingBuffs.team);
    ReadKey(DicParam, "enemyBuff2", landingBuffs.enemy);
    ReadKey(DicParam, "selfBuff2", landingBuffs.self);
    return true;
}

SkillComResult ObjComBulletWaterArea::CreateBullet(const SkillComParam_WaterArea& param, const BulletCreator& creator) {
    SObjComBulletWaterAreaInit init;
    init.param = &param;
    init.range = ExpectParam<SkillComParam_Range>(creator.com);
    // The range block holds the radius of both the zone and the landing buffs, so without it the
    // cast fails before anything is fired.
    if (!init.range) return SkillComResult::Error;
    creator.BulletInit(init);
    init.nFXID = creator.FXID(param.nFXID);
    init.targetPos = creator.input.pos;
    creator.FireFromCaster<ObjComBulletWaterArea>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletWaterArea::Create(const SObjComBulletWaterAreaInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    m_Range = init.range;
    m_targetPos = init.targetPos;
    return true;
}

bool ObjComBulletWaterArea::InnerUpdate(uint32_t nDeltaTime) {
    if (m_Status == EStatus::Delay) {
        // The landing tick itself adds nothing here. With a duration of 1000 and ticks of 100, the
        // tenth tick after landing brings 1000, which is no longer less than the duration, and the
        // bullet ends.
        m_nTimePass += nDeltaTime;
        return m_nTimePass < m_Param->nDuration;
    }
    if (FlyTo(m_targetPos, m_Param->nMoveSpeed, nDeltaTime)) {
        m_Status = EStatus::Delay;
        CreateWaterArea();
    }
    return true;
}

void ObjComBulletWaterArea::CreateWaterArea() {
    const auto zone = std::make_shared<CircleAreaCollisionInAndOut>();
    zone->buffs = m_Param->zoneBuffs;
    zone->nRadius = m_Range->nCircle2Range;
    PutZone(zone, m_targetPos, KyVector2::zero);
    // Unlike the zone's buffs, these are handed out just this once, within the same radius.
    GiveBySide(m_Param->landingBuffs, m_targetPos, m_Range->nCircle2Range);
}

void ObjComBulletWaterArea::OnDelete() {
    EndShapes();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
}

}  // namespace VoWorld
