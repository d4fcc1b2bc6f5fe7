#include "world/match_world.h"

#include "base/digest.h"
#include "scheme/scenes.h"
#include "world/camp.h"
#include "world/obj.h"
#include "world/pitch.h"
#include "world/property.h"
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
    for (const Obj* obj : *mObjManager) {
        const ObjComBase& base = *obj->mComBase;
        for (int64_t value : {int64_t{obj->mID}, int64_t{base.mPosition.x}, int64_t{base.mPosition.z},
                              int64_t{base.mDirection.x}, int64_t{base.mDirection.z}, int64_t{obj->mInvalid}})
            digest.Add(value);
        if (obj->mComCamp) digest.Add(obj->mComCamp->mCurCamp);
        if (obj->mComProp) obj->mComProp->AddTo(digest);
    }
    return digest.Value();
}

}  // namespace VoWorld
