/*
 * Lets bullets reach the heroes around them in two ways. Scans fill one list that belongs to the
 * bullet and is used again by the next scan. Shapes are held jointly by the bullet and the pitch,
 * so the bullet can still mark them invalid after handing them over. GiveBySide builds on the
 * scans, and PutZone on PutShape.
 */
#include "world/bullet/area/area_bullet.h"

#include <utility>

#include "world/pitch/pitch.h"

namespace VoWorld {

const std::vector<Obj*>& ObjComAreaBullet::Search(KyVector2 pos, uint32_t radius, const SkillScan& scan) {
    m_targetList.clear();
    ScanAt(pos, radius, scan, m_targetList);
    return m_targetList;
}

const std::vector<Obj*>& ObjComAreaBullet::EnemiesAround(int32_t nRange, int32_t maxCount) {
    const auto scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(nRange), SkillScanTargetType::Enemy, maxCount);
    return Search(mOwner->mComBase->mPosition, G::UNIT, scan);
}

const std::vector<Obj*>& ObjComAreaBullet::EnemiesInBlast(int32_t nRange, bool includeCreator) {
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(nRange), SkillScanTargetType::Enemy);
    scan.includeCreator = includeCreator;
    return Search(mOwner->mComBase->mPosition, 1, scan);
}

// The scan only narrows the field, and area then decides by each hero's radius and position. The
// creator must be in the scan, or the buffs meant for him would not reach him.
void ObjComAreaBullet::GiveBySide(const SBuffsBySide& buffs, KyVector2 pos, int32_t nRange, const ColliderCheck* area) {
    if (buffs.IsEmpty()) return;
    SkillScan scan = SkillScan::CreateCircleScan(static_cast<uint32_t>(nRange), SkillScanTargetType::All);
    scan.includeCreator = true;
    for (Obj* hero : Search(pos, G::UNIT, scan))
        if (!area || area->Check(hero->mComBase->mRadius, hero->mComBase->mPosition))
            buffs.GiveTo(*hero, m_nCreatorID, m_nCamp);
}

void ObjComAreaBullet::PutShape(std::shared_ptr<Collision> shape) {
    // The copy for the bullet comes first, because the move below leaves shape empty.
    m_shapes.push_back(shape);
    Pitch().AddCollision(std::move(shape));
}

void ObjComAreaBullet::PutZone(std::shared_ptr<CollisionInAndOut> zone, KyVector2 pos, KyVector2 dir,
                               int32_t nBallAffixAcceleration, bool bOnlyEnemyBall) {
    const uint32_t nSerialNumber = Match().DrawSerialNumber();
    zone->Init(m_nCreatorID, m_nCamp, pos, dir, nBallAffixAcceleration, bOnlyEnemyBall, &Pitch(), nSerialNumber);
    PutShape(std::move(zone));
}

void ObjComAreaBullet::EndShapes() {
    for (const auto& shape : m_shapes)
        shape->mInvalid = true;
}

// m_targetList stays out, since each search builds it anew.
void ObjComAreaBullet::AddTo(StateDigest& state) const {
    for (const auto& shape : m_shapes)
        state.Add("m_shapes", shape.get());
}

}  // namespace VoWorld
