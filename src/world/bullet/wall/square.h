#pragma once

#include "world/bullet/wall/block.h"

namespace VoWorld {

struct SObjComnWallSquareInit : SObjComWallBlockInit {};

class ObjComWallSquare : public ObjComTimedShape {
public:
    ObjComType mType() const override { return ObjComType::WallSquare; }
    bool Create(const SObjComInit* ci) override;
};

}  // namespace VoWorld
