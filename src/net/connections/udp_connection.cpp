/*
 * Carries messages over datagrams that may get lost, with the work split between two threads. On
 * the socket's thread the receiver acknowledges data and passes it through UdpReceiver to
 * VoNetCenter. Acks from the server take the same queue to OnAck on the main thread, where
 * m_sender keeps track of what was sent. The owner has to call Update regularly, because resending
 * depends on it.
 */
#include "net/connections/udp_connection.h"

#include <stdexcept>
#include <utility>

#include "base/log.h"
#include "platform/clock.h"

namespace VoBase {

namespace {

class UdpConnectionReceiver final : public ConnectionReceiver {
public:
    explicit UdpConnectionReceiver(IVoConnection& connection) : ConnectionReceiver("VoUdpConnection", connection) {}

    void OnReceived(Socket& socket, std::span<const uint8_t> bytes) override {
        // Too long a datagram throws and so ends the connection, while one that Read rejects is
        // just logged and skipped.
        if (bytes.size() > UdpDatagram::MAX_NET_BUFFER) throw std::length_error("a datagram is too long");
        const std::optional<UdpDatagram> datagram = UdpDatagram::Read(bytes);
        if (!datagram) {
            TRACE::LogWarning("VoUdpConnection::OnReceiveData length Error, nRecvData={0}", bytes.size());
        } else if (datagram->type == UDPDataType::Ack) {
            PushAck(datagram->nID);
        } else {
            // The ack is sent before m_receiver sees the datagram, and for a repeated one too.
            // Otherwise a server whose first ack was lost would go on repeating it.
            socket.Send(UdpReceiver::AckOf(*datagram));
            m_receiver.OnData(*datagram, [this](std::vector<uint8_t> message) { PushData(std::move(message)); });
        }
    }

    // No error is pushed, so the connection stays open.
    void OnDatagramDropped(const std::string& reason) override { Log({SocketStep::Send, reason}); }

private:
    void Log(const SocketFailure& failure) const override {
        TRACE::LogWarning(Pattern(failure.step), failure.message, failure.code);
    }

    static std::string_view Pattern(SocketStep step) {
        if (step == SocketStep::Start) return "VoUdpConnection::Connect catch a exception, msg={0}, Net Error={1}";
        if (step == SocketStep::Connect) return "VoUdpConnection::OnConnected catch a exception {0}";
        if (step == SocketStep::Send) return "VoUdpConnection::OnSendData catch a exception msg={0}";
        return "VoUdpConnection::OnEndReceive catch a exception msg={0}";
    }

    UdpReceiver m_receiver;
};

}  // namespace

VoUdpConnection::VoUdpConnection() : m_sender(NewSender()) {}

// The callback looks at m_Socket at each send and doesn't hold a socket itself, so the sender can
// be made in the constructor, before there is one.
UdpSender VoUdpConnection::NewSender() {
    // What is sent while there is no socket counts as lost, and is sent again.
    return UdpSender([this](const std::vector<uint8_t>& datagram) {
        if (m_Socket) m_Socket->Send(datagram);
    });
}

// When there has been no socket yet, m_sender is kept, together with what SendData was given
// before this call.
bool VoUdpConnection::Connect(const std::string& ip, int32_t port) {
    TRACE::Log("Send Connect start ....................");
    // After a failure the new socket is a new peer to the server, which expects the numbers to start from 0.
    if (m_Socket && State() == SocketState::Closed) m_sender = NewSender();
    return Open(SocketKind::Datagram, ip, port);
}

bool VoUdpConnection::SendData(std::span<const uint8_t> data) {
    return m_sender.Send(data, Clock::Tick());
}

void VoUdpConnection::Update() {
    m_sender.Update(Clock::Tick());
}

// Called by VoNetCenter::Dispatch, on the same thread as SendData and Update, so m_sender needs no
// lock.
void VoUdpConnection::OnAck(uint32_t nAck) {
    m_sender.OnAck(nAck, Clock::Tick());
}

std::unique_ptr<ConnectionReceiver> VoUdpConnection::NewReceiver() {
    return std::make_unique<UdpConnectionReceiver>(*this);
}

}  // namespace VoBase
