/*
 * Puts up a wall at the owner's place and takes it down when an enemy's ball hits it. The size and
 * camp are kept from Create so that Reset can build the same wall again, whether the old one still
 * stands or not.
 */
#include "world/scene/keeper.h"

#include "world/match_world.h"
#include "world/pitch/pitch.h"
#include "world/pitch/walls.h"

namespace VoWorld {

bool ObjComSceneKeeper::Create(const SObjComSceneKeeperInit& init) {
    m_nWidth = init.nWidth;
    m_nHeight = init.nHeight;
    m_nCamp = init.nCamp;
    CreateCollision();
    return true;
}

void ObjComSceneKeeper::CreateCollision() {
    const ObjComBase& base = *mOwner->mComBase;
    GroundManager& pitch = Pitch();
    const auto onBallHit = [this](bool bEnemy) { OnBallHit(bEnemy); };
    if (m_nWidth <= 0) {
        const auto wall = std::make_shared<CollisionWallCircle>();
        // Set before Init and AddCollision, so the wall can report from its first hit.
        wall->mHitBallCallback = onBallHit;
        wall->Init(base.mPosition, m_nHeight, &pitch, m_nCamp);
        m_Collision = wall;
    } else {
        const auto wall = std::make_shared<CollisionWallBlock>();
        wall->mWidth = m_nWidth;
        wall->mHeight = m_nHeight;
        wall->mHitBallCallback = onBallHit;
        wall->Init(base.mPosition, base.mDirection, &pitch, m_nCamp);
        m_Collision = wall;
    }
    pitch.AddCollision(m_Collision);
}

void ObjComSceneKeeper::OnBallHit(bool bEnemy) {
    if (!bEnemy) return;
    mOwner->FireView(VoEventType::OnHit, nullptr, true);
    // This runs inside the wall's own check. The pitch shares the wall, so giving up m_Collision
    // here does not destroy it.
    DropCollision();
}

void ObjComSceneKeeper::DropCollision() {
    if (m_Collision) m_Collision->mInvalid = true;
    m_Collision = nullptr;
}

void ObjComSceneKeeper::Reset() {
    DropCollision();
    CreateCollision();
}

void ObjComSceneKeeper::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nWidth, m_nHeight, m_nCamp, m_Collision.get());
}

}  // namespace VoWorld
