#pragma once

// A recorded match as the video server lists it. The entry holds what the first line of a record file needs, and the
// result for the screens. The frames are downloaded separately.

#include <array>
#include <cstdint>
#include <span>
#include <string>
#include <tuple>
#include <vector>

#include "base/game/players.h"
#include "base/math/vector.h"
#include "base/packet.h"
#include "net/messages/ids.h"

namespace VoWorld {

using namespace VoNet;

// One player of a listed match.
struct SCRUser {
    // On the wire these are followed by a count as u16, and by that many statistics: a key as u16, a value as u32.
    auto Fields() {
        return std::tie(nUserID, szName, nHeadIcon, nIgnored, nCptveLevel, nCamp, bAI, nAIID, bLocal, HeroInfo,
                        ChipInfo);
    }
    bool Import(PacketIn& packet);

    uint32_t GetHeroID() const { return HeroInfo[HeroPubProp::ID]; }
    uint32_t GetHeroSkinID() const { return HeroInfo[HeroPubProp::Skin]; }
    std::string ToString() const;

    uint32_t nUserID = 0;
    U8String szName;
    uint32_t nHeadIcon = 0;
    uint32_t nIgnored = 0;
    uint32_t nCptveLevel = 0;
    uint32_t nCamp = 0;
    bool bAI = false;
    uint32_t nAIID = 0;
    bool bLocal = false;  // a viewer who didn't play watches from this player's side
    std::array<uint32_t, HeroPubProp::Max> HeroInfo{};
    std::array<uint32_t, G::MAX_CHIP_COUNT> ChipInfo{};
    std::vector<uint16_t> nStatisticsKey;    // each an EStatisticsType
    std::vector<uint32_t> nStatisticsValue;  // by the same index
    bool bWinCamp = false;                   // his camp won
};

struct SCombatVideo {
    // On the wire these are followed by nLikes and nViews if the video is public, by a u16 that is ignored, by the
    // number of players as u8, and by the players.
    auto Fields() {
        return std::tie(nVersion, nDungeonID, nPlayModel, nVersusType, nGamePlayID, nSceneID, nServerFPS, nClientFPS,
                        nCamp1Score, nCamp2Score, nCombatTime, nMVPUserID, nWinCamp, nSaveTime);
    }
    bool Import(PacketIn& packet, bool bVideos);  // bVideos: it is a public video

    std::string DungeonID() const { return std::to_string(nDungeonID); }  // the scripts' numbers can't hold 64 bits
    uint32_t GetStatisticsCount(uint32_t nUserID, int32_t nType) const;   // 0 for an unknown user or type
    const std::vector<SCRUser>& GetAllPlayerInfo() const { return Users; }
    std::string ToString() const;

    uint32_t nVersion = 0;
    uint64_t nDungeonID = 0;  // names the match, and its file
    uint8_t nPlayModel = 0;
    uint8_t nVersusType = 0;
    uint32_t nGamePlayID = 0;
    uint32_t nSceneID = 0;
    uint32_t nServerFPS = 0;  // the length of a server frame, in milliseconds
    uint32_t nClientFPS = 0;  // the same of a tick
    uint16_t nCamp1Score = 0;
    uint16_t nCamp2Score = 0;
    uint32_t nCombatTime = 0;
    uint32_t nMVPUserID = 0;
    uint32_t nWinCamp = 0;
    uint32_t nSaveTime = 0;  // the lists are sorted by it
    uint32_t nLikes = 0;
    uint32_t nViews = 0;
    std::vector<SCRUser> Users;

    // The result as the logged-in user sees it, whose side is always blue. All are 0 when he didn't play.
    bool bWinCamp = false;
    uint16_t nBlueScore = 0;
    uint16_t nRedScore = 0;
    uint32_t nLocalCamp = 0;

    bool bNewFlag = false;  // true until the server lists it a second time
};

// Puts the frames of a recorded match together from the chunks in which they come. There is one download at a time, and
// a new one ends the last.
class SCRReceiver {
public:
    static constexpr size_t MAX_CHUNK_SIZE = 6144;
    static constexpr size_t MAX_TOTAL_SIZE = 8 << 20;  // an hour in which six players give an input in every frame

    struct Download {
        MSGID nMsgID = MSGID::None;  // the message that brings its chunks
        uint64_t nDungeonID = 0;

        bool operator==(const Download&) const = default;
    };
    enum class Progress {
        Ignored,  // the chunk is not of the download that is under way
        Partial,
        Complete,
        Refused,  // the chunk is too long, which ends the download
    };

    // Starts a download. Returns false, and starts none, when the size is above the limit.
    bool SetTotalSize(const Download& download, uint32_t nTotalSize);
    Progress Import(const Download& download, std::span<const uint8_t> chunk);
    std::span<const uint8_t> mData() const { return m_Stream; }  // never more than the total size

private:
    Download m_download;  // nMsgID None: no download is under way
    std::vector<uint8_t> m_Stream;
    uint32_t m_nTotalSize = 0;
};

}  // namespace VoWorld
