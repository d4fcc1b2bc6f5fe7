/*
 * Decodes the description of a finished match and collects the bytes of its record. SCombatVideo
 * reads its own fields, then its users, and then derives the result as the logged-in user sees it.
 * SCRReceiver works separately: SetTotalSize begins a download, and Import adds chunks in the
 * order of arrival until the announced size is reached.
 */
#include "match/online/combat_video.h"

#include <algorithm>

#include "base/game/camps.h"
#include "base/log.h"
#include "base/text/format.h"
#include "net/clients/login.h"

namespace VoWorld {

namespace {

// Blue is the logged-in user's own side. At 3 to 1 for Camp1, a user in Camp2 gets blue 1 and red
// 3. If he isn't among the users, the match's own derived fields are left as they were.
void DeriveResult(SCombatVideo& video) {
    for (SCRUser& user : video.Users) {
        user.bWinCamp = user.nCamp == video.nWinCamp;
        if (user.nUserID != ClientLogin::Instance().mUserID) continue;
        video.bWinCamp = user.bWinCamp;
        video.nLocalCamp = user.nCamp;
        video.nBlueScore = user.nCamp == ObjCamp::Camp1 ? video.nCamp1Score : video.nCamp2Score;
        video.nRedScore = user.nCamp == ObjCamp::Camp1 ? video.nCamp2Score : video.nCamp1Score;
    }
}

}  // namespace

bool SCRUser::Import(PacketIn& packet) {
    uint16_t nCount = 0;
    if (!std::apply([&](auto&... field) { return packet.Read(field..., nCount); }, Fields())) return false;
    // Keys and values grow together, so the same index in both lists belongs to one statistic.
    for (; nCount > 0; --nCount)
        if (!packet.Read(nStatisticsKey.emplace_back(), nStatisticsValue.emplace_back())) return false;
    return true;
}

std::string SCRUser::ToString() const {
    return Format("SCRUser ID:{0}, Name:{1}, HeadIcon:{2}, Camp:{3}, bLocal:{4}, Hero:{5}", nUserID,
                  std::string_view(szName), nHeadIcon, nCamp, bLocal, GetHeroID());
}

bool SCombatVideo::Import(PacketIn& packet, bool bVideos) {
    if (!std::apply([&packet](auto&... field) { return packet.Read(field...); }, Fields())) return false;
    if (bVideos && !packet.Read(nLikes, nViews)) return false;
    // Read only to get to the count behind it.
    uint16_t nIgnored = 0;
    uint8_t nCount = 0;
    if (!packet.Read(nIgnored, nCount)) return false;
    for (; nCount > 0; --nCount)
        if (!Users.emplace_back().Import(packet)) return false;
    DeriveResult(*this);
    return true;
}

// 0 can mean an unknown user, a statistic he doesn't have, or a real 0.
uint32_t SCombatVideo::GetStatisticsCount(uint32_t nUserID, int32_t nType) const {
    for (const SCRUser& user : Users)
        for (size_t i = 0; user.nUserID == nUserID && i < user.nStatisticsKey.size(); ++i)
            if (user.nStatisticsKey[i] == nType) return user.nStatisticsValue[i];
    return 0;
}

std::string SCombatVideo::ToString() const {
    return Format(
        "SCombatVideo Version:{0}, DungeonID:{1}, PlayModel:{2}, VersusType:{3}, GamePlay{4}, SceneID:{5}, "
        "MVPUser:{6}, WinCamp:{7}",
        nVersion, nDungeonID, nPlayModel, nVersusType, nGamePlayID, nSceneID, nMVPUserID, nWinCamp);
}

bool SCRReceiver::SetTotalSize(const Download& download, uint32_t nTotalSize) {
    // The old download is dropped before the size is checked, so after a refusal its late chunks
    // are ignored.
    m_Stream.clear();
    m_download = {};
    if (nTotalSize > MAX_TOTAL_SIZE) {
        TRACE::LogError("SCRReciver::SetTotalSize the record is too large, ID={0}, size={1}, limit={2}",
                        download.nDungeonID, nTotalSize, MAX_TOTAL_SIZE);
        return false;
    }
    m_download = download;
    m_nTotalSize = nTotalSize;
    return true;
}

SCRReceiver::Progress SCRReceiver::Import(const Download& download, std::span<const uint8_t> chunk) {
    if (download != m_download) {
        TRACE::LogWarning("SCRReciver::Import the record is not being downloaded, ID={0}", download.nDungeonID);
        return Progress::Ignored;
    }
    if (chunk.size() > MAX_CHUNK_SIZE) {
        TRACE::LogError("SCRReciver::Import the chunk is too long, ID={0}, size={1}, limit={2}", download.nDungeonID,
                        chunk.size(), MAX_CHUNK_SIZE);
        m_download = {};
        return Progress::Refused;
    }
    // Bytes beyond the announced size are cut off: with 900 of 1000 held, a chunk of 200 adds 100.
    // This also keeps the stream from outgrowing the total, so the subtraction can't wrap.
    chunk = chunk.first(std::min<size_t>(chunk.size(), m_nTotalSize - m_Stream.size()));
    m_Stream.insert(m_Stream.end(), chunk.begin(), chunk.end());
    if (m_Stream.size() < m_nTotalSize) return Progress::Partial;
    // Ends the download but keeps the bytes in m_Stream.
    m_download = {};
    return Progress::Complete;
}

}  // namespace VoWorld
