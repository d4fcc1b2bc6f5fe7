#include "world/bullet/area/rect_area.h"

#include <memory>

#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_BulletRectArea::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "teamBuff", teamBuffIDs);
    ReadKey(DicParam, "enemyBuff", enemyBuffIDs);
    ReadKey(DicParam, "selfBuff", selfBuffIDs);
    ReadKey(DicParam, "duration", nDuration);
    return true;
}

SkillComResult ObjComBulletRectArea::CreateBullet(const SkillComParam_BulletRectArea& param,
                                                  const BulletCreator& creator) {
    const auto* range = ExpectParam<SkillComParam_Range>(creator.com);
    if (!range) return SkillComResult::Error;
    SObjComBulletRectAreaInit init;
    creator.BulletInit(init);
    init.nWidth = range->nRectWidth;
    init.nHeight = range->nNormalRange;
    init.selfBuffIDs = param.selfBuffIDs;
    init.teamBuffIDs = param.teamBuffIDs;
    init.enemyBuffIDs = param.enemyBuffIDs;
    init.nDuration = param.nDuration;
    const KyVector2 ahead = creator.Caster().mPosition + creator.input.dir * (range->nNormalRange / 2);
    const KyVector2 pos = range->nRangeType == SkillRangeType::Rect ? ahead : creator.input.pos;
    creator.com.Match().CreateBullet<ObjComBulletRectArea>(pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletRectArea::Create(const SObjComBulletRectAreaInit& init) {
    ObjComBullet::Create(init);
    m_nDuration = init.nDuration;
    const auto zone = std::make_shared<RectAreaCollisionInAndOut>();
    zone->nSelfBuff = init.selfBuffIDs;
    zone->nTeamBuff = init.teamBuffIDs;
    zone->nEnemyBuff = init.enemyBuffIDs;
    zone->nWidth = init.nWidth;
    zone->nHeight = init.nHeight;
    PutZone(zone, mOwner->mComBase->mPosition, mOwner->mComBase->mDirection);
    return true;
}

bool ObjComBulletRectArea::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += nDeltaTime;
    return m_nTimePass < m_nDuration;
}

void ObjComBulletRectArea::OnDelete() {
    EndShapes();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
}

}  // namespace VoWorld
