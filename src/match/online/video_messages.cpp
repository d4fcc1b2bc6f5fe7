/*
 * Reads the video server's answers and applies them to the client. List and like answers change
 * the client's lists while they are being read, and Execute then just refreshes the UI. Download
 * answers hand their chunk to mCRReceiver in ClientMatch; what Import returns decides whether to
 * wait, report an error or save the record. Clt_V_GMVideo takes the same path, but keeps its
 * SCombatVideo in the client between answers and ends by playing the match.
 */
#include "match/online/video_messages.h"

#include <string>
#include <utility>

#include "base/script_bridge.h"
#include "match/online/match_client.h"

namespace VoWorld {

namespace {

constexpr int64_t recordNotSaved = 9999;

void TellDownloadError(bool isPublic, int64_t nResult) {
    VoHelper::CallLuaFunc(isPublic ? "PushPublicVideoDataError" : "PushCombatDataError", {nResult});
}

}  // namespace

template <MSGID id>
bool VideoListMessage<id>::Read(PacketIn& packet) {
    if (!packet.Read(m_nResult, m_nCount)) return false;
    // A failed answer has no entries, whatever m_nCount says. Entries are filed one by one, so
    // those before an unreadable one are already in the list when Read returns false.
    for (int i = 0; m_nResult == 0 && i < m_nCount; ++i) {
        auto video = std::make_shared<SCombatVideo>();
        if (!video->Import(packet, isPublic)) return false;
        ClientMatch::Instance().AddCombatVideo(std::move(video), isPublic);
    }
    return true;
}

template <MSGID id>
void VideoListMessage<id>::Execute(NetClient&) {
    VoHelper::FreshUI({isPublic ? "GetPublicVideoList" : "GetCombatRecordList", {}});
}

// The member templates are defined in this source, so each message that uses them must be
// instantiated here, or other sources won't link.
template struct VideoListMessage<MSGID::Clt_V_CombatRecordList>;
template struct VideoListMessage<MSGID::Clt_V_VideoList>;

template <MSGID id>
bool VideoDataMessage<id>::Read(PacketIn& packet) {
    if (!packet.Read(m_nResult)) return false;
    // A failure ends after m_nResult and still counts as readable, which leaves it to Execute to
    // report the error.
    return m_nResult != 0 || (packet.Read(m_bNew, m_nDungeonID, m_nTotalSize) && packet.ReadU16Buffer(m_Chunk));
}

template <MSGID id>
void VideoDataMessage<id>::Execute(NetClient&) {
    if (m_nResult != 0) return TellDownloadError(isPublic, m_nResult);
    ClientMatch& client = ClientMatch::Instance();
    const SCRReceiver::Download download{id, m_nDungeonID};
    // The total must be set before the first chunk is imported. Later chunks have m_bNew false and
    // go straight to Import.
    if (m_bNew && !client.mCRReceiver.SetTotalSize(download, m_nTotalSize))
        return TellDownloadError(isPublic, recordNotSaved);

    using enum SCRReceiver::Progress;
    const SCRReceiver::Progress progress = client.mCRReceiver.Import(download, m_Chunk);
    if (progress == Ignored || progress == Partial) return;
    // The short circuit keeps a refused download from being saved.
    if (progress == Refused || !client.SaveCombatVideo(m_nDungeonID, isPublic))
        return TellDownloadError(isPublic, recordNotSaved);
    VoHelper::CallLuaFunc(isPublic ? "PushPublicVideoDataEnd" : "PushCombatDataEnd");
}

template struct VideoDataMessage<MSGID::Clt_V_CombatDatas>;
template struct VideoDataMessage<MSGID::Clt_V_VideoDatas>;

void Clt_V_VideoNew::Execute(NetClient&) {
    VoHelper::CallLuaFunc("PublicVideoNewMessge");
}

bool Clt_V_VideoLike::Read(PacketIn& packet) {
    if (!packet.Read(m_nResult, m_nCount)) return false;
    for (int i = 0; i < m_nCount; ++i) {
        // Read into locals first, so that the entry of a video that isn't listed is still consumed
        // and the next one starts at the right byte.
        uint32_t nLikes = 0;
        uint32_t nViews = 0;
        if (!packet.Read(m_nDungeonID, nLikes, nViews)) return false;
        if (const auto video = ClientMatch::Instance().GetCombatVideo(m_nDungeonID, true)) {
            video->nLikes = nLikes;
            video->nViews = nViews;
        }
    }
    return true;
}

// The id is a u64 and goes to the scripts as text; above 2^63 - 1 it would not fit the int64_t
// that carries the result.
void Clt_V_VideoLike::Execute(NetClient&) {
    if (m_nResult != 0)
        VoHelper::FreshUI({"PublicVideoLikeError", int64_t{m_nResult}});
    else
        VoHelper::FreshUI({"PublicVideoLikeOK", std::to_string(m_nDungeonID)});
}

bool Clt_V_GMVideo::Read(PacketIn& packet) {
    uint16_t nIgnored = 0;
    if (!packet.Read(m_bFirst, nIgnored)) return false;
    // Later answers have no record and no total, just the chunk, so m_Video stays null in them.
    if (!m_bFirst) return packet.ReadU16Buffer(m_Chunk);
    m_Video = std::make_shared<SCombatVideo>();
    return m_Video->Import(packet, false) && packet.Read(m_nTotalSize);
}

void Clt_V_GMVideo::Execute(NetClient&) {
    ClientMatch& client = ClientMatch::Instance();
    // The record has to outlive this message, because the chunks arrive in later ones and take the
    // download's id from it.
    if (m_bFirst) client.mGMCombatVideo = std::move(m_Video);
    // A chunk that comes before any first answer has no record to belong to and is dropped.
    if (!client.mGMCombatVideo) return;
    const SCRReceiver::Download download{ID, client.mGMCombatVideo->nDungeonID};
    if (m_bFirst) {
        if (!client.mCRReceiver.SetTotalSize(download, m_nTotalSize)) TellDownloadError(true, recordNotSaved);
        return;
    }

    using enum SCRReceiver::Progress;
    const SCRReceiver::Progress progress = client.mCRReceiver.Import(download, m_Chunk);
    if (progress == Ignored || progress == Partial) return;
    if (progress == Refused || !client.SaveGMCombatDatas()) return TellDownloadError(true, recordNotSaved);
    client.PlayCombatRecord(download.nDungeonID);
}

}  // namespace VoWorld
