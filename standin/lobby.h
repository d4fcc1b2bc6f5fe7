#pragma once

// All servers but the web server, without their sockets. The lobby logs users in, passes their chat on and matches
// them; it hands the messages of a match to its Battle, and those about records to Videos. A message that is unknown,
// too short or out of turn is ignored.

#include <cstdint>
#include <deque>
#include <list>
#include <memory>
#include <span>
#include <vector>

#include "standin/battle.h"

namespace StandIn {

struct Ports {
    uint16_t lobby = 0;  // for the login links and the base links
    uint16_t battle = 0;
};

class Lobby {
public:
    // Lower ids are the computer's heroes, resources and other objects. Some of the client's functions take no id above
    // INT32_MAX.
    static constexpr uint32_t FIRST_USER_ID = 1'000'000;
    static constexpr uint32_t LAST_USER_ID = 1'999'999'999;
    static constexpr size_t MAX_USERS = 10'000;
    static constexpr size_t LONGEST_NAME = 64;  // both in bytes; the client's field takes 16 characters
    static constexpr size_t LONGEST_CHAT = 1024;

    Lobby(const Settings& settings, Ports ports) : m_settings(settings), m_ports(ports) {}

    void Add(std::shared_ptr<Peer> link);  // keeps a new link until it is closed or falls silent
    void Receive(Peer& link, std::span<uint8_t> message);
    void Update();  // call it several times in a frame's length

private:
    struct Seeker {
        const User* user;
        MatchKind kind;
        uint64_t clientKey;
        uint64_t since;
    };

    void OnBattleMessage(Peer& link, MSGID id, PacketIn& body);
    void OnUserMessage(const User& user, MSGID id, PacketIn& body);
    void OnLogin(Peer& link, PacketIn& body);
    void OnGameLogin(Peer& link, MSGID id, PacketIn& body);
    void OnChat(const User& user, PacketIn& body) const;
    void OnRequestMatch(const User& user, PacketIn& body);

    User* UserNamed(const U8String& name);  // makes one for a new name; null when there are too many
    Battle* BattleOf(const User& user);
    std::vector<Seeker> SeekersOf(const MatchKind& kind) const;
    void StopSeeking(const User& user);
    void TellCount(const MatchKind& kind) const;
    void StartBattle(const MatchKind& kind);

    const Settings& m_settings;
    Ports m_ports;
    std::vector<std::shared_ptr<Peer>> m_links;
    std::deque<User> m_users;       // never shrinks, so pointers to them stay good
    std::vector<Seeker> m_seekers;  // the longest waiting first
    Videos m_videos;
    std::list<Battle> m_battles;
    uint64_t m_lastBattleID = 0;
};

}  // namespace StandIn
