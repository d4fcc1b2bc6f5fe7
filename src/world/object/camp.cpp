#include "world/object/camp.h"

#include "base/log.h"
#include "base/text/enum_name.h"
#include "world/match_world.h"

namespace VoWorld {

bool ObjComCamp::Create(const SObjComInit* ci) {
    const auto* init = dynamic_cast<const SObjComCampInit*>(ci);
    if (!init) return false;
    mCamp = init->nCamp;
    SetCamp(mCamp);
    if (mOwner->mIsLocalClient) {
        mOwner->mOwnerDungeon->mLocal.mLocalCamp = mCamp;
        mOwner->mOwnerDungeon->mLocal.mLocalTeam = mTeam;
    }
    TRACE::LogWarning("ObjComCamp::Create ID={0}, Camp={1}, Team={2}", mOwner->mID, mCamp, EnumName(mTeam));
    return true;
}

}  // namespace VoWorld
