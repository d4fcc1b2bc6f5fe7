#pragma once

#include <arpa/inet.h>
#include <sys/socket.h>
#include <unistd.h>

#include <cstdint>
#include <random>
#include <string>
#include <system_error>
#include <utility>
#include <vector>

// Passes datagrams between one client and a server on this machine. In each direction it loses a fifth of them, doubles
// a fifth, and holds a fifth back until the next has passed.
//
// Each relay has a loopback address of its own. Servers go on sending to players who have gone, and on a shared address
// a new relay would now and then get such a player's port, and take that server for its client.
class LossyRelay {
public:
    LossyRelay(uint16_t serverPort, uint32_t seed) : m_server(Address(INADDR_LOOPBACK, serverPort)), m_chance(seed) {
        static uint32_t relayCount = 0;
        // A process id has 22 bits at most, and a player makes two relays at most.
        sockaddr_in own = Address((127u << 24) | (static_cast<uint32_t>(getpid()) << 2) | ++relayCount, 0);
        socklen_t size = sizeof(own);
        if (bind(m_socket, Plain(own), size) != 0 || getsockname(m_socket, Plain(own), &size) != 0)
            throw std::system_error(errno, std::generic_category(), "LossyRelay");
        mAddress = inet_ntoa(own.sin_addr);
        mPort = ntohs(own.sin_port);
    }
    ~LossyRelay() { close(m_socket); }

    void Update() {
        for (;;) {
            std::vector<uint8_t> datagram(8192);
            sockaddr_in from{};
            socklen_t fromSize = sizeof(from);
            const ssize_t size = recvfrom(m_socket, datagram.data(), datagram.size(), 0, Plain(from), &fromSize);
            if (size < 0) return;
            datagram.resize(static_cast<size_t>(size));
            const bool isFromServer = from.sin_port == m_server.sin_port;
            if (!isFromServer) m_client = from;
            Pass(std::move(datagram), isFromServer ? m_client : m_server, m_heldBack[isFromServer]);
        }
    }

    std::string mAddress;  // both for the client
    uint16_t mPort = 0;

private:
    static sockaddr_in Address(uint32_t host, uint16_t port) {
        return {.sin_family = AF_INET, .sin_port = htons(port), .sin_addr = {htonl(host)}};
    }
    static sockaddr* Plain(sockaddr_in& address) { return reinterpret_cast<sockaddr*>(&address); }

    void Pass(std::vector<uint8_t> datagram, sockaddr_in to, std::vector<uint8_t>& heldBack) {
        const auto send = [&](const std::vector<uint8_t>& bytes) {
            if (!bytes.empty()) sendto(m_socket, bytes.data(), bytes.size(), 0, Plain(to), sizeof(to));
        };
        enum { Lost, Doubled, HeldBack };
        const auto fate = m_chance() % 5;
        if (fate == Lost) return;
        if (fate == HeldBack) return send(std::exchange(heldBack, std::move(datagram)));
        if (fate == Doubled) send(datagram);
        send(datagram);
        send(std::exchange(heldBack, {}));
    }

    int m_socket = socket(AF_INET, SOCK_DGRAM | SOCK_NONBLOCK, 0);
    sockaddr_in m_server;
    sockaddr_in m_client{};
    std::vector<uint8_t> m_heldBack[2];
    std::mt19937 m_chance;
};
