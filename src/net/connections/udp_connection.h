#pragma once

#include "net/connections/socket_connection.h"
#include "net/wire/udp_window.h"

namespace VoBase {

// Carries messages in the datagrams of wire/udp_window.h. The socket's thread acknowledges what arrives, so a slow
// frame doesn't make the server repeat itself; sending and resending are the main thread's. A failure to connect or
// to receive closes the connection with one error. A failure to send is only a lost datagram.
class VoUdpConnection final : public SocketConnection {
public:
    VoUdpConnection();

    // Connecting only fixes the peer: it succeeds even if no server is there.
    bool Connect(const std::string& ip, int32_t port) override;
    bool SendData(std::span<const uint8_t> data) override;
    size_t MaxMessageSize() const override { return UdpDatagram::MAX_MESSAGE_SIZE; }
    void Update() override;

private:
    void OnAck(uint32_t nAck) override;
    std::unique_ptr<ConnectionReceiver> NewReceiver() override;
    UdpSender NewSender();

    UdpSender m_sender;
};

}  // namespace VoBase
