/*
 * Makes a zone that hands out buffs by side for a set time. CreateBullet chooses the place, and
 * Create puts a rectangular shape there that carries the buffs. From then on the bullet itself
 * only counts time, until OnDelete ends the shape along with it.
 */
#include "world/bullet/area/rect_area.h"

#include <memory>

#include "world/skill/skill_component.h"
#include "world/skill/steps/range.h"

namespace VoWorld {

bool SkillComParam_BulletRectArea::Init(const Dictionary& DicParam) {
    ReadKey(DicParam, "teamBuff", zoneBuffs.team);
    ReadKey(DicParam, "enemyBuff", zoneBuffs.enemy);
    ReadKey(DicParam, "selfBuff", zoneBuffs.self);
    ReadKey(DicParam, "duration", nDuration);
    return true;
}

SkillComResult ObjComBulletRectArea::CreateBullet(const SkillComParam_BulletRectArea& param,
                                                  const BulletCreator& creator) {
    SObjComBulletRectAreaInit init;
    init.param = &param;
    init.range = ExpectParam<SkillComParam_Range>(creator.com);
    // Create takes the size of the zone from this block unchecked, so it has to be there.
    if (!init.range) return SkillComResult::Error;
    creator.BulletInit(init);
    // The zone is placed by its middle, so half its length ahead makes it begin at the caster:
    // with a range of 6000 the middle lies 3000 ahead.
    const KyVector2 ahead = creator.Caster().mPosition + creator.input.dir * (init.range->nNormalRange / 2);
    const KyVector2 pos = init.range->nRangeType == SkillRangeType::Rect ? ahead : creator.input.pos;
    creator.com.Match().CreateBullet<ObjComBulletRectArea>(pos, creator.input.dir, init);
    return SkillComResult::OK;
}

bool ObjComBulletRectArea::Create(const SObjComBulletRectAreaInit& init) {
    ObjComBullet::Create(init);
    m_Param = init.param;
    const auto zone = std::make_shared<RectAreaCollisionInAndOut>();
    zone->buffs = m_Param->zoneBuffs;
    zone->nWidth = init.range->nRectWidth;
    // The range is the extent along the bullet's direction, and nRectWidth the one across it.
    zone->nHeight = init.range->nNormalRange;
    PutZone(zone, mOwner->mComBase->mPosition, mOwner->mComBase->mDirection);
    return true;
}

bool ObjComBulletRectArea::InnerUpdate(uint32_t nDeltaTime) {
    m_nTimePass += nDeltaTime;
    // A duration of 0 or less ends the zone in its first update.
    return m_nTimePass < m_Param->nDuration;
}

void ObjComBulletRectArea::OnDelete() {
    EndShapes();
    mOwner->FireView(VoEventType::ViewEnd, nullptr, true);
}

}  // namespace VoWorld
