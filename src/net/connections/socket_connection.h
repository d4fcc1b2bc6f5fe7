#pragma once

#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "net/connections/connection.h"
#include "platform/socket.h"

namespace VoBase {

// The half of a connection that runs on its socket's thread. It shares nothing with the other half, and reaches it
// only through VoNetCenter.
class ConnectionReceiver : public ISocketListener {
public:
    // `name` is the connection's class, for the log.
    ConnectionReceiver(std::string_view name, IVoConnection& connection)
        : m_name(name), m_connection(connection.weak_from_this()) {}

    void OnResolved(const std::vector<std::string>& addresses, bool isV6) final;
    void OnConnected() final;
    void OnFailed(const SocketFailure& failure) final;

protected:
    // Both throw when the server sends faster than the main thread can follow, which makes the socket fail.
    void PushData(std::vector<uint8_t> message) const;
    void PushAck(uint32_t nAck) const;

private:
    virtual void Log(const SocketFailure& failure) const = 0;
    void PushReceived(NetInfo info) const;

    std::string_view m_name;
    std::weak_ptr<IVoConnection> m_connection;
};

// What the TCP and the UDP connection share: opening and closing the socket.
class SocketConnection : public IVoConnection {
public:
    ~SocketConnection() override;

    void Close() final;

protected:
    SocketState State() const { return m_Socket ? m_Socket->State() : SocketState::Closed; }
    // Starts to connect, unless the connection is open already.
    bool Open(SocketKind kind, const std::string& ip, int32_t port);

    std::shared_ptr<Socket> m_Socket;  // null before Open and after Release

private:
    virtual std::unique_ptr<ConnectionReceiver> NewReceiver() = 0;
};

}  // namespace VoBase
