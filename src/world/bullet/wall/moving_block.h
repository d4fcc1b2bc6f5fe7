#pragma once

#include <cstdint>
#include <memory>

#include "world/bullet/wall/block.h"

namespace VoWorld {

struct SObjComMoveWallBlockInit : SObjComWallBlockInit {
    int32_t nMoveSpeed = 0;
    int32_t nMoveLength = 0;
    KyVector2 moveDir;
};

// A wall that moves to and fro, and pushes aside the heroes and balls in its way.
class ObjComBulletMoveWallBlock
    : public ObjComOf<ObjComType::MoveWallBlock, SObjComMoveWallBlockInit, ObjComTimedShape> {
public:
    static constexpr BulletForm form{ObjType::Bullet, BulletView::OfItsKind};

    bool Create(const SObjComMoveWallBlockInit& init);
    void Update(uint32_t nDeltaTime) override;
    void AddTo(StateDigest& state) const override;

private:
    std::shared_ptr<CollisionGoalie> m_Collision;
    int32_t m_nSpeed = 0;
    KyVector2 m_Dir;
    int32_t m_nTotalMoveLength = 0;  // the distance from one turning point to the other
    int32_t m_nCurMoveLength = 0;
};

}  // namespace VoWorld
