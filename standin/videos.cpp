/*
 * Keeps the records of finished matches and answers requests for lists, frames and likes. Handle
 * is the way in: it answers a list at once, and for the rest it reads a match id, looks the record
 * up and passes on a pointer, which is null for an unknown id. Frames leave in chunks, one message
 * for each. The counts of likes and views are part of a record and vanish with it.
 */
#include "standin/videos.h"

#include <algorithm>
#include <tuple>
#include <utility>

namespace StandIn {

namespace {

// The order of the writes is the layout on the wire. Only public entries carry the likes and
// views. Statistics follow their 16-bit count as alternating keys and values, so a player needs a
// value for each key.
std::vector<uint8_t> EntryBytes(SCombatVideo& entry, bool isPublic) {
    PacketOut packet;
    const auto write = [&packet](const auto&... field) { packet.Write(field...); };
    std::apply(write, entry.Fields());
    if (isPublic) write(entry.nLikes, entry.nViews);
    write(uint16_t{0}, static_cast<uint8_t>(entry.Users.size()));
    for (SCRUser& player : entry.Users) {
        std::apply(write, player.Fields());
        write(static_cast<uint16_t>(player.nStatisticsKey.size()));
        for (size_t i = 0; i < player.nStatisticsKey.size(); ++i)
            write(player.nStatisticsKey[i], player.nStatisticsValue[i]);
    }
    // A member of a local object isn't moved by itself on return; without the move the bytes would
    // be copied.
    return std::move(packet.mBuffer);
}

// Calls send(isFirst, size, chunk) for each chunk. No frames are one empty chunk.
template <class Send>
void ForEachChunk(RawBytes frames, Send send) {
    // If the longest chunk is M bytes, 2M + 1 bytes go out as M, M and 1, while exactly 2M bytes
    // make two chunks with no empty one after them.
    for (bool isFirst = true; isFirst || !frames.empty(); isFirst = false) {
        const size_t size = std::min(frames.size(), VoWorld::SCRReceiver::MAX_CHUNK_SIZE);
        send(isFirst, static_cast<uint16_t>(size), frames.first(size));
        frames = frames.subspan(size);
    }
}

}  // namespace

void Videos::Add(SCombatVideo entry, std::vector<uint8_t> frames) {
    // The 51st match pushes out the oldest, together with its likes.
    if (m_records.size() == MAX_RECORDS) m_records.pop_front();
    m_records.push_back({std::move(entry), std::move(frames)});
}

void Videos::Handle(const User& user, MSGID id, PacketIn& body) {
    using enum MSGID;
    // Lists are asked for without an id, so they have to be dealt with before the body is read.
    if (id == Clt_V_CombatRecordList || id == Clt_V_VideoList) return List(user, id);

    uint64_t nDungeonID = 0;
    if (!body.Read(nDungeonID)) return;
    const auto found = std::ranges::find(m_records, nDungeonID, [](Record& each) { return each.entry.nDungeonID; });
    Record* record = found == m_records.end() ? nullptr : &*found;
    if (id == Clt_V_CombatDatas || id == Clt_V_VideoDatas) Download(user, id, record);
    if (id == Clt_V_GMVideo) Watch(user, record);
    if (id == Clt_V_VideoLike) Like(user, record);
}

// The client adds the answers up, so each holds one entry and none gets too long.
void Videos::List(const User& user, MSGID id) {
    const bool isPublic = id == MSGID::Clt_V_VideoList;
    bool isEmpty = true;
    for (Record& record : m_records) {
        // The private list holds only the matches in which this user played.
        if (!isPublic && std::ranges::count(record.entry.Users, user.nUserID, &SCRUser::nUserID) == 0) continue;
        user.Send(id, Result::OK, uint8_t{1}, RawBytes(EntryBytes(record.entry, isPublic)));
        isEmpty = false;
    }
    if (isEmpty) user.Send(id, Result::OK, uint8_t{0});
}

void Videos::Download(const User& user, MSGID id, Record* record) {
    if (!record) return user.Send(id, Result::Refused);
    // Fetching a private record doesn't count as a view.
    if (id == MSGID::Clt_V_VideoDatas) ++record->entry.nViews;
    const auto total = static_cast<uint32_t>(record->frames.size());
    ForEachChunk(record->frames, [&](bool isFirst, uint16_t size, RawBytes chunk) {
        user.Send(id, Result::OK, isFirst, record->entry.nDungeonID, total, size, chunk);
    });
}

// Clt_V_GMVideo has no way to refuse, so an unknown id gets the refusal of a public video.
void Videos::Watch(const User& user, Record* record) {
    if (!record) return user.Send(MSGID::Clt_V_VideoDatas, Result::Refused);
    ++record->entry.nViews;
    // The leading true marks the message with the entry and the total size; the chunks after it
    // begin with false.
    user.Send(MSGID::Clt_V_GMVideo, true, Result::OK, RawBytes(EntryBytes(record->entry, false)),
              static_cast<uint32_t>(record->frames.size()));
    ForEachChunk(record->frames, [&user](bool, uint16_t size, RawBytes chunk) {
        user.Send(MSGID::Clt_V_GMVideo, false, Result::OK, size, chunk);
    });
}

void Videos::Like(const User& user, Record* record) {
    // The insertion fails if the user is already in the set, so a second like is refused and the
    // count stays as it is.
    if (!record || !record->likedBy.insert(user.nUserID).second)
        return user.Send(MSGID::Clt_V_VideoLike, Result::Refused, uint8_t{0});
    SCombatVideo& entry = record->entry;
    ++entry.nLikes;
    user.Send(MSGID::Clt_V_VideoLike, Result::OK, uint8_t{1}, entry.nDungeonID, entry.nLikes, entry.nViews);
}

}  // namespace StandIn
