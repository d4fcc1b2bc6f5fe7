#pragma once

#include <cstdint>
#include <vector>

#include "world/bullet/wall/block.h"

namespace VoWorld {

// A pen of four separate blocks around the aimed point, along the axes of the pitch. Its side is the "width" of the
// skill's range block. For "duration" milliseconds it stops heroes, but not balls or bullets. A hero of either side who
// runs into a block gets "enemyBuffIDs", and if there are any, "hitDestroy" makes that block break. The blocks are on
// nobody's side, so with "onlyEffectEnemy" they stop nobody.
struct SkillComParam_WallSquare : SkillParamOf<SkillComType::WallSquare> {
    bool Init(const Dictionary& DicParam) override;

    std::vector<uint32_t> nEnemyBuffIDs;
    int32_t nDuration = 0;
    bool bHitDestroy = false;
    bool bOnlyEffectEnemy = false;
};

struct SObjComWallSquareInit : SObjComWallBlockInit {};

// Four walls that enclose a square for nTimeLength milliseconds. nWidth is its side, and nHeight their thickness.
class ObjComWallSquare : public ObjComOf<ObjComType::WallSquare, SObjComWallSquareInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    // Makes the four blocks of a pen, and no object of this class.
    static SkillComResult CreateBullet(const SkillComParam_WallSquare& param, const BulletCreator& creator);
    bool Create(const SObjComWallSquareInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
