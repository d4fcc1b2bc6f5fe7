/*
 * Turns what a socket reports on its own thread into records for VoNetCenter, and opens and closes
 * that socket for the main thread. The receiver holds a weak pointer to its connection, so a late
 * record doesn't keep a connection alive. A failure to start goes through the same OnFailed as a
 * later one, so the owner hears of both from Dispatch.
 */
#include "net/connections/socket_connection.h"

#include <cstdio>
#include <stdexcept>
#include <utility>

#include "base/log.h"

namespace VoBase {

namespace {

// A failure at SocketStep::Start also counts as Connect.
NetErrorCode ErrorCodeOf(SocketStep step) {
    if (step == SocketStep::Send) return NetErrorCode::Send;
    return step == SocketStep::Receive ? NetErrorCode::Recv : NetErrorCode::Connect;
}

}  // namespace

void ConnectionReceiver::OnResolved(const std::vector<std::string>& addresses, bool isV6) {
    for (const std::string& address : addresses)
        TRACE::LogWarning("address={0}", address);
    TRACE::Log("{0}::Connect {1}", m_name, isV6 ? "InterNetworkV6" : "InterNetwork");
}

void ConnectionReceiver::OnConnected() {
    VoNetCenter::Instance().Push({m_connection, NetInfoType::Connected});
}

void ConnectionReceiver::OnFailed(const SocketFailure& failure) {
    Log(failure);
    VoNetCenter::Instance().Push(
        {.connection = m_connection, .type = NetInfoType::Error, .error = ErrorCodeOf(failure.step)});
}

void ConnectionReceiver::PushData(std::vector<uint8_t> message) const {
    PushReceived({m_connection, NetInfoType::Data, std::move(message)});
}

void ConnectionReceiver::PushAck(uint32_t nAck) const {
    PushReceived({.connection = m_connection, .type = NetInfoType::Ack, .nAck = nAck});
}

void ConnectionReceiver::PushReceived(NetInfo info) const {
    // The limit applies to data and acks alone. Connected and Error are pushed even when the queue
    // is flooded, so the failure that this exception causes still reaches the owner.
    if (VoNetCenter::Instance().IsFlooded()) throw std::runtime_error("too many messages are waiting");
    VoNetCenter::Instance().Push(std::move(info));
}

SocketConnection::~SocketConnection() {
    if (m_Socket) m_Socket->Close();
}

bool SocketConnection::Open(SocketKind kind, const std::string& ip, int32_t port) {
    // A socket that has failed is still held but reports Closed, so it is replaced below. In any
    // other state it is kept, and ip and port are ignored.
    if (State() != SocketState::Closed) return true;
    try {
        if (ip.empty() || port < 1 || port > UINT16_MAX) throw std::invalid_argument("the address or port is wrong");
        m_Socket = Socket::Open(kind, ip, static_cast<uint16_t>(port), NewReceiver());
    } catch (const std::exception& error) {
        NewReceiver()->OnFailed({SocketStep::Start, error.what()});
        return false;
    }
    TRACE::Log("Send Connect done ....................");
    return true;
}

void SocketConnection::Close() {
    // m_Socket is emptied before the socket's own Close runs, so State() already gives Closed, and
    // a second call finds nothing to close.
    if (m_Socket) std::exchange(m_Socket, nullptr)->Close();
    std::fputs("Socket Close !\n", stderr);
}

}  // namespace VoBase
