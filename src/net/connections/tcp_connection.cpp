/*
 * Carries whole messages over a byte stream. SendData puts each message into a frame; on the way
 * back the receiver feeds the bytes to its TcpFramer, which hands over each message it completes
 * to PushData. Each socket gets a new receiver, and so a new framer, which keeps half a frame of
 * an old stream away from the bytes of the next.
 */
#include "net/connections/tcp_connection.h"

#include <stdexcept>
#include <utility>

#include "base/log.h"
#include "net/wire/tcp_frames.h"

namespace VoBase {

namespace {

class TcpConnectionReceiver final : public ConnectionReceiver {
public:
    explicit TcpConnectionReceiver(IVoConnection& connection) : ConnectionReceiver("VoTcpConnection", connection) {}

    // A stream keeps no borders between messages, so one call may bring part of a frame or
    // several. An exception from here, for the length or from PushData, makes the socket fail.
    void OnReceived(Socket&, std::span<const uint8_t> bytes) override {
        if (!m_framer.Receive(bytes, [this](std::vector<uint8_t> message) { PushData(std::move(message)); }))
            throw std::length_error("a frame is too long");
    }

private:
    void Log(const SocketFailure& failure) const override { TRACE::LogWarning(Pattern(failure), failure.message); }

    static std::string_view Pattern(const SocketFailure& failure) {
        if (failure.step == SocketStep::Start) return "VoConnection::Connect catch a exception, msg={0}";
        if (failure.step == SocketStep::Connect) return "VoConnection::OnConnected catch a exception {0}";
        if (failure.step == SocketStep::Send)
            return "VoConnection::OnSendData SocketException catch a exception, msg={0}";
        return failure.code != 0 ? "VoConnection::OnEndReceive SocketException catch a exception, msg={0}"
                                 : "VoConnection::OnEndReceive catch a exception msg={0}";
    }

    TcpFramer m_framer;
};

}  // namespace

bool VoTcpConnection::Connect(const std::string& ip, int32_t port) {
    TRACE::Log("Send Connect start ...................., ip={0}, port={1}", ip, port);
    return Open(SocketKind::Stream, ip, port);
}

bool VoTcpConnection::SendData(std::span<const uint8_t> data) {
    // Nothing is kept for later: a message given before the socket is connected is refused, and
    // the caller must send it again if it matters.
    if (!mIsConnected() || data.size() > MaxMessageSize()) return false;
    m_Socket->Send(TcpFramer::Frame(data));
    return true;
}

size_t VoTcpConnection::MaxMessageSize() const {
    return TcpFramer::MAX_MESSAGE_SIZE;
}

std::unique_ptr<ConnectionReceiver> VoTcpConnection::NewReceiver() {
    return std::make_unique<TcpConnectionReceiver>(*this);
}

}  // namespace VoBase
