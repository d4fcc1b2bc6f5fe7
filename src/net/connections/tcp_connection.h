#pragma once

#include "net/connections/socket_connection.h"

namespace VoBase {

// Carries messages in the frames of wire/tcp_frames.h. Any failure closes it with one error, and so does the end of the
// stream or a frame that is too long.
class VoTcpConnection final : public SocketConnection {
public:
    bool Connect(const std::string& ip, int32_t port) override;
    bool SendData(std::span<const uint8_t> data) override;
    size_t MaxMessageSize() const override;

    bool mIsConnected() const { return State() == SocketState::Connected; }

private:
    std::unique_ptr<ConnectionReceiver> NewReceiver() override;
};

}  // namespace VoBase
