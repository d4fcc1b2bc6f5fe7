#include "match/player_control.h"

#include <utility>

namespace VoWorld {

PlayerControl& PlayerControl::Instance() {
    static PlayerControl control;
    return control;
}

void PlayerControl::SetLocalUserID(uint32_t nUserID, bool bCanControl, bool bGuide, bool bGuideDungeon) {
    mLocalID = nUserID;
    m_bCanControl = bCanControl;
    m_bGuide = bGuide;
    m_bGuideDungeon = bGuideDungeon;
    bShowRoleLine = !bGuide;
}

void PlayerControl::SetCameraFollowInfo(size_t nIndex, std::vector<uint32_t> ids) {
    m_nUserIDList = std::move(ids);
    m_nCurIndex = nIndex;
    nCameraFollowID = m_nUserIDList.at(nIndex);
}

}  // namespace VoWorld
