#pragma once

#include "world/bullet/wall/block.h"

namespace VoWorld {

struct SObjComnWallSquareInit : SObjComWallBlockInit {};

// Four walls that enclose a square for nTimeLength milliseconds. nWidth is its side, and nHeight their thickness.
class ObjComWallSquare : public ObjComOf<ObjComType::WallSquare, SObjComnWallSquareInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::Simple};

    bool Create(const SObjComnWallSquareInit& init);
    void AddTo(StateDigest&) const override {}
};

}  // namespace VoWorld
