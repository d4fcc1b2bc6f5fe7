#pragma once

// The messages by which a link starts and stays alive. The agent's serve the login and base links, and the battle
// server's, which are the same, serve the combat link.

#include "net/links/manager.h"
#include "net/messages/message.h"
#include "platform/clock.h"

namespace VoNet {

template <MSGID id>
struct HandshakeMessage final : Message<HandshakeMessage<id>, id> {
    auto Fields() { return std::tie(m_nPublicKey); }
    void Execute(NetClient& client) override {
        if (client.OnMsgHandshake(m_nPublicKey)) NetClientManager::Instance().EndTempRTT(client.mID());
    }

    uint64_t m_nPublicKey = 0;
};
using Clt_A_Handshake = HandshakeMessage<MSGID::Clt_A_Handshake>;
using Clt_B_Handshake = HandshakeMessage<MSGID::Clt_B_Handshake>;

template <MSGID id>
struct HeartbeatMessage final : Message<HeartbeatMessage<id>, id> {
    void Write(PacketOut& packet) override {
        mClientTimeStart = Clock::Utc();
        packet.Write(mClientTimeStart);
    }
    auto Received() { return std::tie(mClientTimeStart, mServerTime); }
    void Execute(NetClient& client) override {
        client.mHeartbeatRecv = true;
        NetClientManager::Instance().SetServerTime(client.mID(), mClientTimeStart, mServerTime);
    }

    uint64_t mClientTimeStart = 0;  // both in milliseconds since 1970
    uint64_t mServerTime = 0;
};
using Clt_A_Heartbeat = HeartbeatMessage<MSGID::Clt_A_Heartbeat>;
using Clt_B_Heartbeat = HeartbeatMessage<MSGID::Clt_B_Heartbeat>;

}  // namespace VoNet
