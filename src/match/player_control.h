#pragma once

#include <cstddef>
#include <cstdint>
#include <vector>

namespace VoWorld {

// The player at this client: who he is in the match and whom his camera follows.
class PlayerControl {
public:
    static PlayerControl& Instance();

    // Said before each match. Without control he only watches.
    void SetLocalUserID(uint32_t nUserID, bool bCanControl, bool bGuide, bool bGuideDungeon);
    void SetCameraFollowInfo(size_t nIndex, std::vector<uint32_t> ids);

    uint32_t mLocalID = 0;
    bool m_bCanControl = false;
    bool m_bGuide = false;         // the tutorial
    bool m_bGuideDungeon = false;  // the practice match after it
    bool bShowRoleLine = true;

    std::vector<uint32_t> m_nUserIDList;  // whom the camera may follow, and who it is now
    size_t m_nCurIndex = 0;
    uint32_t nCameraFollowID = 0;
};

}  // namespace VoWorld
