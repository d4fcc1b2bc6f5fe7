#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <system_error>
#include <utility>

#include "support/net/bytes.h"

// The server's end of one real connection, on a free loopback port. It shares no code with the client. Its calls block,
// and throw after a minute.
class LoopbackPeer {
public:
    explicit LoopbackPeer(bool isTcp) : m_isTcp(isTcp), m_socket(socket(AF_INET, isTcp ? SOCK_STREAM : SOCK_DGRAM, 0)) {
        const timeval patience{.tv_sec = 60};
        Check(setsockopt(m_socket, SOL_SOCKET, SO_RCVTIMEO, &patience, sizeof(patience)));
        sockaddr_in address{.sin_family = AF_INET, .sin_addr = {htonl(INADDR_LOOPBACK)}};
        socklen_t size = sizeof(address);
        Check(bind(m_socket, reinterpret_cast<sockaddr*>(&address), size));
        Check(getsockname(m_socket, reinterpret_cast<sockaddr*>(&address), &size));
        mPort = ntohs(address.sin_port);
    }
    ~LoopbackPeer() { close(m_socket); }

    // Until this call a TCP peer refuses connections.
    void Listen() const { Check(listen(m_socket, 1)); }
    void Accept() { close(std::exchange(m_socket, Check(accept(m_socket, nullptr, nullptr)))); }
    void HangUp() const { shutdown(m_socket, SHUT_RDWR); }

    // Reads `size` bytes of a stream, or one datagram. Answers go to that datagram's sender.
    Bytes Read(size_t size = 65536) {
        Bytes bytes(size);
        sockaddr from{};
        socklen_t fromSize = sizeof(from);
        bytes.resize(Check(recvfrom(m_socket, bytes.data(), size, MSG_WAITALL, &from, &fromSize)));
        if (!m_isTcp) Check(connect(m_socket, &from, fromSize));
        return bytes;
    }
    bool Write(const Bytes& bytes) const { return send(m_socket, bytes.data(), bytes.size(), MSG_NOSIGNAL) >= 0; }

    int32_t mPort = 0;

private:
    static int Check(ssize_t result) {
        if (result < 0) throw std::system_error(errno, std::generic_category());
        return static_cast<int>(result);
    }

    bool m_isTcp;
    int m_socket;
};
