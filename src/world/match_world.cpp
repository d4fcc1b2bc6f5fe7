#include "world/match_world.h"

#include "base/digest.h"
#include "scheme/scenes.h"
#include "world/camp.h"
#include "world/obj.h"
#include "world/pitch.h"
#include "world/registry.h"

namespace VoWorld {

MatchWorld::MatchWorld() = default;
MatchWorld::~MatchWorld() = default;

uint32_t MatchWorld::mCurSerialNumber() {
    do {
        if (++m_SerialNumber >= 500000) m_SerialNumber = 100000;
    } while (mObjManager && mObjManager->IsUsed(m_SerialNumber));
    return m_SerialNumber;
}

Vector3 MatchWorld::OnFloor(KyVector2 place) const {
    Vector3 position = G::JV2V(place);
    position.y = static_cast<float>(mSceneScheme->nFloorY);
    return position;
}

uint64_t MatchWorld::StateDigest() const {
    Digest digest;
    digest.Add(m_SerialNumber);
    digest.Add(mMT.mti);
    for (const Obj* obj : *mObjManager)
        digest.Add(static_cast<int64_t>(obj->StateDigest()));
    return digest.Value();
}

}  // namespace VoWorld
