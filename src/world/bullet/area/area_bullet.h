#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "world/buff/buff_holder.h"
#include "world/bullet/bullet.h"
#include "world/pitch/areas.h"

namespace VoWorld {

// The base of bullets that act on the heroes around them: at one moment, by a scan, or for a while, through shapes that
// they put on the pitch. The shapes end with the bullet.
class ObjComAreaBullet : public Extends<ObjComBullet> {
public:
    void OnDelete() override { EndShapes(); }
    void AddTo(StateDigest& state) const override;

protected:
    // These two return the enemies around the bullet, the nearest first, in a list that is good until the next search.
    // EnemiesAround reaches a metre beyond nRange; EnemiesInBlast doesn't.
    const std::vector<Obj*>& EnemiesAround(int32_t nRange, int32_t maxCount = 0);
    const std::vector<Obj*>& EnemiesInBlast(int32_t nRange, bool includeCreator = false);
    // Gives each hero within nRange of pos, and up to a metre beyond, the buffs for his side. With area, only those
    // inside it get them.
    void GiveBySide(const SBuffsBySide& buffs, KyVector2 pos, int32_t nRange, const ColliderCheck* area = nullptr);

    void PutShape(std::shared_ptr<Collision> shape);
    // Opens a zone, whose size and buffs are set already, in the name of the bullet's creator.
    void PutZone(std::shared_ptr<CollisionInAndOut> zone, KyVector2 pos, KyVector2 dir,
                 int32_t nBallAffixAcceleration = 0, bool bOnlyEnemyBall = false);
    void EndShapes();

private:
    const std::vector<Obj*>& Search(KyVector2 pos, uint32_t radius, const SkillScan& scan);

    std::vector<std::shared_ptr<Collision>> m_shapes;
    std::vector<Obj*> m_targetList;  // kept to reuse its memory
};

}  // namespace VoWorld
