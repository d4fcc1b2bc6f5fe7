#pragma once

#include <cstdint>
#include <deque>
#include <set>
#include <vector>

#include "match/online/combat_video.h"
#include "standin/user.h"

namespace StandIn {

using VoWorld::SCombatVideo;
using VoWorld::SCRUser;

// The video server. It keeps the latest matches in memory. Each is a public video, and a record of those who played.
class Videos {
public:
    static constexpr size_t MAX_RECORDS = 50;

    void Add(SCombatVideo entry, std::vector<uint8_t> frames);
    void Handle(const User& user, MSGID id, PacketIn& body);

private:
    struct Record {
        SCombatVideo entry;
        std::vector<uint8_t> frames;
        std::set<uint32_t> likedBy;
    };

    void List(const User& user, MSGID id);
    static void Download(const User& user, MSGID id, Record* record);
    static void Watch(const User& user, Record* record);
    static void Like(const User& user, Record* record);

    std::deque<Record> m_records;  // the oldest first
};

}  // namespace StandIn
