#pragma once

// A TCP or UDP socket to one peer. It resolves, connects, sends and receives on a thread of its own, so no call waits
// for the network or for that thread. The thread ends when the socket is closed or fails.

#include <cstdint>
#include <memory>
#include <span>
#include <string>
#include <vector>

namespace VoBase {

class Socket;

enum class SocketKind { Stream, Datagram };
enum class SocketState { Connecting, Connected, Closed };
enum class SocketStep { Start, Connect, Send, Receive };  // Start: resolving the name and making the socket

struct SocketFailure {
    SocketStep step = SocketStep::Start;
    std::string message;
    int32_t code = 0;  // the system's; 0 when the failure is not the socket's own
};

// A socket calls its listener on its own thread, and begins no call after it was closed.
class ISocketListener {
public:
    virtual ~ISocketListener() = default;

    // The socket connects to the first of the addresses; isV6 is about that one.
    virtual void OnResolved(const std::vector<std::string>& addresses, bool isV6) = 0;
    virtual void OnConnected() = 0;
    // Gets the next bytes of a stream, or one whole datagram. Throwing a std::exception makes the socket fail.
    virtual void OnReceived(Socket& socket, std::span<const uint8_t> bytes) = 0;
    // The socket is closed now. The end of a stream is a failure to receive.
    virtual void OnFailed(const SocketFailure& failure) = 0;
    // A datagram that can't be sent is dropped, and the socket stays open.
    virtual void OnDatagramDropped(const std::string&) {}
};

// All calls are for any thread. The owner must call Close.
class Socket {
public:
    // `host` is a name or an address. Throws std::system_error when the system has no thread or handle left.
    static std::shared_ptr<Socket> Open(SocketKind kind, std::string host, uint16_t port,
                                        std::unique_ptr<ISocketListener> listener);
    virtual ~Socket() = default;

    virtual SocketState State() const = 0;
    virtual void Send(std::vector<uint8_t> bytes) = 0;  // in the order of the calls, once the socket is connected
    virtual void Close() = 0;                           // what was sent before still leaves, if the system has room
};

}  // namespace VoBase
