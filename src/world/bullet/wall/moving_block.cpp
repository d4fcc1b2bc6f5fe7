/*
 * Carries a wall to and fro along a straight track. Create hands the shape to the timed-shape
 * base, but also keeps a pointer to it, because Update has to move it. Update shifts the owner
 * first, then the shape, and then reports the shape's move.
 */
#include "world/bullet/wall/moving_block.h"

#include "world/match_world.h"
#include "world/object/movement.h"
#include "world/object/registry.h"
#include "world/pitch/goalie.h"

namespace VoWorld {

bool ObjComBulletMoveWallBlock::Create(const SObjComMoveWallBlockInit& init) {
    m_nSpeed = init.nMoveSpeed;
    m_nTotalMoveLength = init.nMoveLength;
    m_Dir = init.moveDir;
    const ObjComBase& base = *mOwner->mComBase;
    m_Collision = std::make_shared<CollisionGoalie>();
    m_Collision->Init(ObjCamp::CampNone, init.nWidth, init.nHeight, base.mDirection, &Pitch(), nullptr);
    m_Collision->SetPosition(base.mPosition);
    Put(m_Collision, init.nTimeLength);
    return true;
}

void ObjComBulletMoveWallBlock::Update(uint32_t nDeltaTime) {
    ObjComTimedShape::Update(nDeltaTime);
    ObjComBase& base = *mOwner->mComBase;
    const int32_t step = Low32(WayLength(m_nSpeed, nDeltaTime));
    // With a track of 1000, 900 done and a step of 150, the wall goes the last 100 and turns; the
    // other 50 are dropped, so the turning points stay put.
    if (m_nCurMoveLength + step < m_nTotalMoveLength) {
        base.mPosition += m_Dir * step;
        m_nCurMoveLength += step;
    } else {
        base.mPosition += m_Dir * (m_nTotalMoveLength - m_nCurMoveLength);
        m_Dir = m_Dir.back();
        m_nCurMoveLength = 0;
    }
    m_Collision->SetPosition(base.mPosition);
    Objects().OnGoalieMove(*m_Collision);
}

void ObjComBulletMoveWallBlock::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_Collision.get(), m_nSpeed, m_Dir, m_nTotalMoveLength, m_nCurMoveLength);
}

}  // namespace VoWorld
