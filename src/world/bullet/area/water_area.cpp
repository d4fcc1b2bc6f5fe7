#include "world/bullet/area/water_area.h"

#include <memory>

#include "scheme/play/limits.h"
#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_WaterArea::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "teamBuff", teamBuffIDs);
    ReadKey(DicParam, "enemyBuff", enemyBuffIDs);
    ReadKey(DicParam, "selfBuff", selfBuffIDs);
    ReadKey(DicParam, "duration", nDuration);
    ReadKey(DicParam, "fid", nFXID);
    ReadKey(DicParam, "moveSpeed", nMoveSpeed, Limits::speed);
    ReadKey(DicParam, "audioID", nAudioID);
    ReadKey(DicParam, "teamBuff2", teamBuffIDs2);
    ReadKey(DicParam, "enemyBuff2", enemyBuffIDs2);
    ReadKey(DicParam, "selfBuff2", selfBuffIDs2);
    return true;
}

SkillComResult ObjComBulletWaterArea::CreateBullet(const SkillComParam_WaterArea& param, const BulletCreator& creator) {
    const auto* range = ExpectParam<SkillComParam_Range>(creator.com);
    if (!range) return SkillComResult::Error;
    SObjComBulletWaterAreaInit init;
    creator.BulletInit(init);
    init.teamBuffIDs = param.teamBuffIDs;
    init.enemyBuffIDs = param.enemyBuffIDs;
    init.selfBuffIDs = param.selfBuffIDs;
    init.teamBuffIDs2 = param.teamBuffIDs2;
    init.enemyBuffIDs2 = param.enemyBuffIDs2;
    init.selfBuffIDs2 = param.selfBuffIDs2;
    init.nRange = range->nCircle2Range;
    init.nDuration = param.nDuration;
    init.nFXID = creator.FXID(param.nFXID);
    init.targetPos = creator.input.pos;
    init.nMoveSpeed = param.nMoveSpeed;
    init.nAudioID2 = param.nAudioID;
    creator.FireFromCaster<ObjComBulletWaterArea>(creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletWaterArea::Create(const SObjComBulletWaterAreaInit& init) {
    ObjComBullet::Create(init);
    m_zoneBuffs = {.self = init.selfBuffIDs, .team = init.teamBuffIDs, .enemy = init.enemyBuffIDs};
    m_landingBuffs = {.self = init.selfBuffIDs2, .team = init.teamBuffIDs2, .enemy = init.enemyBuffIDs2};
    m_nRange = init.nRange;
    m_nDuration = init.nDuration;
    m_targetPos = init.targetPos;
    m_nMoveSpeed = init.nMoveSpeed;
    return true;
}

bool ObjComBulletWaterArea::InnerUpdate(uint32_t nDeltaTime) {
    if (m_Status == EStatus::Delay) {
        m_nTimePass += nDeltaTime;
        return m_nTimePass < m_nDuration;
    }
    if (FlyTo(m_targetPos, m_nMoveSpeed, nDeltaTime)) {
        m_Status = EStatus::Delay;
        CreateWaterArea();
    }
    return true;
}

void ObjComBulletWaterArea::CreateWaterArea() {
    const auto zone = std::make_shared<CircleAreaCollisionInAndOut>();
    zone->nSelfBuff = m_zoneBuffs.self;
    zone->nTeamBuff = m_zoneBuffs.team;
    zone->nEnemyBuff = m_zoneBuffs.enemy;
    zone->nRadius = m_nRange;
    PutZone(zone, m_targetPos, KyVector2::zero);
    GiveBySide(m_landingBuffs, m_targetPos, m_nRange);
}

void ObjComBulletWaterArea::OnDelete() {
    EndShapes();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
}

void ObjComBulletWaterArea::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_zoneBuffs, m_landingBuffs, m_nRange, m_nDuration, m_targetPos, m_nMoveSpeed, m_nTimePass,
               m_Status);
}

}  // namespace VoWorld
