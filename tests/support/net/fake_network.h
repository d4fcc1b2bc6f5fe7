#pragma once

#include <array>
#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <vector>

#include "net/links/manager.h"
#include "platform/clock.h"

namespace VoNet {

// The bytes of these fields, as a message's body: Body(uint32_t{7}, U8String("Ann")).
template <class... Fields>
std::vector<uint8_t> Body(const Fields&... fields) {
    PacketOut body;
    body.Write(fields...);
    return body.mBuffer;
}

struct SentMessage {
    NetClientID link;
    MSGID id;
    std::vector<uint8_t> body;
};

// Stands in for sockets, servers and the clock while it exists, and fills the message pool. The links are the real
// ones. Calls that deliver something also dispatch it, so its handler has run when they return.
//
//     FakeNetwork network;
//     network.Open(NetClientID::Base);
//     network.Receive(NetClientID::Base, MSGID::Clt_W_InCombat);
//     EXPECT_THAT(network.Bodies(MSGID::Clt_W_InCombat), SizeIs(1));
class FakeNetwork {
public:
    // The server's end of a link's latest connection.
    struct End {
        bool isOpen = false;  // the client has asked to connect, and has not closed since
        bool bTcp = false;
        std::string ip;
        int32_t port = 0;
        size_t connects = 0;                     // on this link, earlier connections included
        std::vector<std::vector<uint8_t>> wire;  // every message that the client has sent, as it travelled
    };

    FakeNetwork();
    ~FakeNetwork();

    void Open(NetClientID link);       // creates the link and connects it, then Accept
    void Accept(NetClientID link);     // Connected, then ShakeHands
    void Connected(NetClientID link);  // lets the client's Connect succeed
    void ShakeHands(NetClientID link);
    void Fail(NetClientID link, NetErrorCode error = NetErrorCode::Recv);

    void Receive(NetClientID link, MSGID id, std::span<const uint8_t> body = {});
    // Receives these bytes as a whole message, enciphered if the link is.
    void ReceiveBytes(NetClientID link, std::vector<uint8_t> message);

    const End& operator[](NetClientID link) const { return m_ends.at(link); }
    std::vector<std::vector<uint8_t>> Bodies(MSGID id) const;  // of the sent messages with that id
    void ForgetSent();                                         // empties mSent and each End's wire

    std::vector<SentMessage> mSent;  // what the client has sent, deciphered, without handshakes and heartbeats
    // Called for each of those messages as it is sent, which may be within a tick: don't call Receive from it.
    std::function<void(const SentMessage&)> mOnSent;
    TurnedClock mClock;

private:
    class Connection;

    void Deliver(NetClientID link, NetInfo info);

    std::array<End, NetClientID::Max> m_ends;
    std::array<std::shared_ptr<Connection>, NetClientID::Max> m_connections;
};

}  // namespace VoNet
