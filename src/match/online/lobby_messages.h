#pragma once

// The messages of the base link that concern a match. The scripts read all other messages of the lobby.

#include <cstdint>
#include <tuple>

#include "net/messages/message.h"

namespace VoWorld {

using namespace VoNet;

// How far the search for players has come.
struct Clt_W_MatchCount final : Message<Clt_W_MatchCount, MSGID::Clt_W_MatchCount> {
    auto Received() { return std::tie(m_nSeatCount, m_nUserCount); }
    void Execute(NetClient&) override;

    uint8_t m_nSeatCount = 0;
    uint8_t m_nUserCount = 0;
};

// Tells a user who has just logged in that his match still runs. The client answers with the public key for his new
// battle login, and tells no script.
struct Clt_W_InCombat final : Message<Clt_W_InCombat, MSGID::Clt_W_InCombat> {
    auto Sent() { return std::tie(m_nClientPublicKey); }
    void Execute(NetClient&) override;

    uint64_t m_nClientPublicKey = 0;
};

// The server has ended the match by force. The scripts release it.
struct Clt_G_CombatClose final : Message<Clt_G_CombatClose, MSGID::Clt_G_CombatClose> {
    auto Received() { return std::tie(m_nCloseType); }
    void Execute(NetClient&) override;

    uint16_t m_nCloseType = 0;
};

}  // namespace VoWorld
