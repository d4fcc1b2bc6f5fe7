/*
 * Keeps a shape on the pitch until its time runs out or its object is deleted.
 */
#include "world/scene/timed_shape.h"

#include "world/match_world.h"
#include "world/pitch/pitch.h"

namespace VoWorld {

void ObjComTimedShape::Put(std::shared_ptr<Collision> shape, int32_t nTimeLength) {
    // The pitch and this component share the shape, so OnDelete can still mark it. Put must
    // therefore come before OnDelete.
    m_Collision = shape;
    m_nTimeLength = nTimeLength;
    Pitch().AddCollision(std::move(shape));
}

void ObjComTimedShape::Update(uint32_t nDeltaTime) {
    m_nTimeLength -= static_cast<int32_t>(nDeltaTime);
    if (m_nTimeLength > 0) return;
    mOwner->mInvalid = true;
    mOwner->FireView(VoEventType::ViewEnd);
}

void ObjComTimedShape::OnDelete() {
    m_Collision->mInvalid = true;
}

void ObjComTimedShape::AddTo(StateDigest& state) const {
    ADD_FIELDS(state, m_nTimeLength, m_Collision.get());
}

}  // namespace VoWorld
