/*
 * Gives an object its starting camp and, when the object is the local client's, copies the
 * resulting camp and team into the match's local state.
 */
#include "world/object/camp.h"

#include "base/log.h"
#include "base/text/enum_name.h"
#include "world/match_world.h"

namespace VoWorld {

bool ObjComCamp::Create(const SObjComCampInit& init) {
    m_nFirstCamp = init.nCamp;
    SetCamp(m_nFirstCamp);
    if (mOwner->mIsLocalClient) {
        Match().mLocal.mLocalCamp = mCamp;
        Match().mLocal.mLocalTeam = mTeam;
    }
    TRACE::LogWarning("ObjComCamp::Create ID={0}, Camp={1}, Team={2}", mOwner->mID, mCamp, EnumName(mTeam));
    return true;
}

}  // namespace VoWorld
