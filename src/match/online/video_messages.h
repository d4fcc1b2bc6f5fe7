#pragma once

// The messages of the video server, which travel on the base link. It keeps two lists of recorded matches, the user's
// own and the public videos. A match is first listed, then downloaded to a file, then played from that file.

#include <cstdint>
#include <memory>
#include <span>
#include <tuple>

#include "match/online/combat_video.h"
#include "net/messages/message.h"

namespace VoWorld {

// Asks for a list. The entries of each answer are added to the client's list, so a long one may come in parts.
template <MSGID id>
struct VideoListMessage final : Message<VideoListMessage<id>, id> {
    static constexpr bool isPublic = id == MSGID::Clt_V_VideoList;

    bool Read(PacketIn& packet) override;  // m_nResult and m_nCount, and after a success that many SCombatVideo
    void Execute(NetClient&) override;

    uint16_t m_nResult = 0;  // 0: success
    uint8_t m_nCount = 0;
};
using Clt_V_CombatRecordList = VideoListMessage<MSGID::Clt_V_CombatRecordList>;
using Clt_V_VideoList = VideoListMessage<MSGID::Clt_V_VideoList>;

// Asks for the frames of a listed match, which come in as many answers as they need. The scripts are told when the file
// is written, and also of a failure: by the server's result, or by 9999 when the client can't take or save the record.
template <MSGID id>
struct VideoDataMessage final : Message<VideoDataMessage<id>, id> {
    static constexpr bool isPublic = id == MSGID::Clt_V_VideoDatas;

    auto Sent() { return std::tie(m_nDungeonID); }
    // m_nResult, and after a success m_bNew, m_nDungeonID, m_nTotalSize and a chunk with its size as u16.
    bool Read(PacketIn& packet) override;
    void Execute(NetClient&) override;

    uint16_t m_nResult = 0;
    bool m_bNew = false;  // the chunk is the first
    uint64_t m_nDungeonID = 0;
    uint32_t m_nTotalSize = 0;
    std::span<const uint8_t> m_Chunk;  // points into the message that is being handled
};
using Clt_V_CombatDatas = VideoDataMessage<MSGID::Clt_V_CombatDatas>;
using Clt_V_VideoDatas = VideoDataMessage<MSGID::Clt_V_VideoDatas>;

// Tells that there is a new public video.
struct Clt_V_VideoNew final : Message<Clt_V_VideoNew, MSGID::Clt_V_VideoNew> {
    void Execute(NetClient&) override;
};

// Likes a public video. The answer brings the likes and views of any number of videos.
struct Clt_V_VideoLike final : Message<Clt_V_VideoLike, MSGID::Clt_V_VideoLike> {
    auto Sent() { return std::tie(m_nDungeonID); }
    // m_nResult and m_nCount, then for each video its id as u64 and its likes and views as u32.
    bool Read(PacketIn& packet) override;
    void Execute(NetClient&) override;

    uint64_t m_nDungeonID = 0;  // of the answer's last video; if it has none, still that of the request
    uint16_t m_nResult = 0;
    uint8_t m_nCount = 0;
};

// Asks for a match that needn't be listed, and plays it as soon as it has come. A failure reaches the scripts as that
// of a public video.
struct Clt_V_GMVideo final : Message<Clt_V_GMVideo, MSGID::Clt_V_GMVideo> {
    auto Sent() { return std::tie(m_nDungeonID); }
    // m_bFirst and a u16 that is ignored. The first answer goes on with an SCombatVideo and m_nTotalSize, and each
    // later one with a chunk.
    bool Read(PacketIn& packet) override;
    void Execute(NetClient&) override;

    uint64_t m_nDungeonID = 0;
    bool m_bFirst = false;
    std::shared_ptr<SCombatVideo> m_Video;
    uint32_t m_nTotalSize = 0;
    std::span<const uint8_t> m_Chunk;  // points into the message that is being handled
};

}  // namespace VoWorld
