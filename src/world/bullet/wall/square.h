#pragma once

#include "world/bullet/wall/block.h"

namespace VoWorld {

struct SObjComnWallSquareInit : SObjComWallBlockInit {};

class ObjComWallSquare : public ObjComOf<ObjComType::WallSquare, SObjComnWallSquareInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComnWallSquareInit& init);
};

}  // namespace VoWorld
