// What two runs of a match are compared by.

#include "base/math/digest.h"
#include "world/ball/ball.h"
#include "world/buff/buff.h"
#include "world/buff/buff_holder.h"
#include "world/match_world.h"
#include "world/object/camp.h"
#include "world/object/property.h"
#include "world/object/registry.h"
#include "world/skill/skill_component.h"

namespace VoWorld {

// The place and facing are read without a check, so an object must have its mComBase. The other
// components are optional, and one that is absent adds nothing.
uint64_t Obj::StateDigest() const {
    Digest digest;
    digest.Add(mID);
    digest.Add(mInvalid);
    for (const KyVector2 each : {mComBase->mPosition, mComBase->mDirection}) {
        digest.Add(each.x);
        digest.Add(each.z);
    }
    if (mComCamp) digest.Add(mComCamp->mCurCamp);
    if (mComProp) mComProp->AddTo(digest);
    // A buff counts by its serial number alone; how far it has run doesn't show here.
    if (mComBuff)
        for (const auto& buff : mComBuff->m_BuffList)
            digest.Add(buff->mSerialNumber);
    if (mComSkill)
        for (const int32_t number : mComSkill->mRunningData)
            digest.Add(number);
    if (mComBall) {
        digest.Add(mComBall->mSpeed);
        digest.Add(mComBall->mLastHolderID);
    }
    return digest.Value();
}

uint64_t MatchWorld::StateDigest() const {
    Digest digest;
    digest.Add(nCurTime);
    digest.Add(m_SerialNumber);
    // The position in the state of the Mersenne Twister. A run that has drawn one random number
    // more differs here at once, even while the objects still agree.
    digest.Add(mMT.mti);
    for (const Obj* obj : *mObjManager)
        digest.Add(static_cast<int64_t>(obj->StateDigest()));
    return digest.Value();
}

}  // namespace VoWorld
