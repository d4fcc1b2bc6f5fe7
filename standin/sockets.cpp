/*
 * Carries the lobby's messages over loopback sockets. Loop owns the sockets, the timer and the
 * Lobby, and runs their handlers on one thread. TcpPeer and UdpPeer turn a byte stream or
 * datagrams into whole messages for the lobby, and its answers back into bytes. Each kind of
 * handler starts its own successor, so the work goes on until Loop's destructor stops the context
 * and joins the thread.
 */
#include "standin/sockets.h"

#include <array>
#include <asio.hpp>
#include <chrono>
#include <exception>
#include <map>
#include <thread>
#include <utility>
#include <vector>

#include "net/wire/tcp_frames.h"
#include "net/wire/udp_window.h"

namespace StandIn {

namespace {

using asio::ip::tcp;
using asio::ip::udp;

// Has to stay well below a frame's length, as the lobby wants several updates in each. It also
// bounds how soon a datagram can be sent again.
constexpr std::chrono::milliseconds updateInterval(2);

// A client that falls this far behind is dropped, so that it can't fill the memory.
constexpr size_t mostUnsentBytes = size_t{32} << 20;
// Counts the messages sent since the last acknowledgement of whatever datagram, not those that
// still lack one.
constexpr uint32_t mostUnacknowledged = 20'000;

// Only one write is under way at a time: new frames gather in m_unsent until the socket has taken
// m_sending. Pending reads and writes hold a shared pointer to the peer, so it outlives its
// removal from the lobby until they have completed.
class TcpPeer final : public Peer {
public:
    TcpPeer(tcp::socket socket, std::optional<LinkCipher> cipher, Lobby& lobby)
        : Peer(std::move(cipher)), m_socket(std::move(socket)), m_lobby(lobby) {
        std::error_code ignored;
        m_socket.set_option(tcp::no_delay(true), ignored);  // NOLINT(bugprone-unused-return-value): it is in `ignored`
    }

    // Needs a shared pointer that already owns the peer, so the constructor can't call it.
    void Read() {
        m_socket.async_read_some(asio::buffer(m_received), [this, self = shared_from_this()](auto error, size_t size) {
            const auto deliver = [this](std::vector<uint8_t> message) { m_lobby.Receive(*this, message); };
            if (error || !m_framer.Receive(std::span(m_received).first(size), deliver)) return Close();
            Read();
        });
    }

    void Close() override {
        // May run more than once: closing the socket ends pending operations with an error, and
        // their handlers call Close again.
        Peer::Close();
        std::error_code ignored;
        m_socket.close(ignored);  // NOLINT(bugprone-unused-return-value): it is in `ignored`
    }

private:
    void Transmit(RawBytes message) override {
        const std::vector<uint8_t> frame = TcpFramer::Frame(message);
        m_unsent.insert(m_unsent.end(), frame.begin(), frame.end());
        // Bytes that are already in m_sending don't count. The limit is 32 * 1,048,576 =
        // 33,554,432 bytes.
        if (m_unsent.size() > mostUnsentBytes) return Close();
        // If a write is under way, its handler sends the new frame. A second write at the same
        // time could mix the bytes of two frames.
        if (m_sending.empty()) Write();
    }

    void Write() {
        // The buffer must not change or move while the socket reads it, hence the exchange. With
        // nothing left, m_sending becomes empty, which tells Transmit that it may start a write.
        m_sending = std::exchange(m_unsent, {});
        if (m_sending.empty()) return;
        asio::async_write(m_socket, asio::buffer(m_sending),
                          [this, self = shared_from_this()](auto error, size_t) { error ? Close() : Write(); });
    }

    tcp::socket m_socket;
    Lobby& m_lobby;
    TcpFramer m_framer{TcpFramer::PREFIX_SIZE + LinkCipher::MAX_MESSAGE_SIZE};
    std::array<uint8_t, 4096> m_received{};
    std::vector<uint8_t> m_sending;  // the socket is writing these
    std::vector<uint8_t> m_unsent;
};

// All of these share one socket, and are told apart by the client's address.
class UdpPeer final : public Peer {
public:
    UdpPeer(udp::socket& socket, udp::endpoint client, const Settings& settings)
        : Peer(std::nullopt),
          m_socket(socket),
          m_client(std::move(client)),
          m_settings(settings),
          m_sender([this](const std::vector<uint8_t>& datagram) { SendDatagram(datagram); }) {}

    void OnDatagram(const UdpDatagram& datagram, Lobby& lobby) {
        if (datagram.type == UDPDataType::Ack) {
            m_sentAtLastAck = m_sent;
            return m_sender.OnAck(datagram.nID, m_settings.resendClock());
        }
        // Goes out before the receiver looks at the datagram, so a repeated one is acknowledged
        // too. Its first acknowledgement may have been lost.
        SendDatagram(UdpReceiver::AckOf(datagram));
        m_receiver.OnData(datagram, [&](std::vector<uint8_t> message) { lobby.Receive(*this, message); });
    }

    void Resend() { m_sender.Update(m_settings.resendClock()); }
    bool HasRoom() const override { return m_sender.HasRoom(); }

private:
    void Transmit(RawBytes message) override {
        // With no acknowledgement at all, message 20,001 closes the link and isn't sent. The
        // unsigned difference stays right when m_sent wraps around.
        if (++m_sent - m_sentAtLastAck > mostUnacknowledged) return Close();
        m_sender.Send(message, m_settings.resendClock());
    }

    void SendDatagram(const std::vector<uint8_t>& datagram) {
        std::error_code lost;
        // A failed send is treated like a datagram lost on the way: Resend takes care of it later.
        m_socket.send_to(asio::buffer(datagram), m_client, 0, lost);
    }

    udp::socket& m_socket;
    udp::endpoint m_client;
    const Settings& m_settings;
    UdpSender m_sender;
    UdpReceiver m_receiver;
    uint32_t m_sent = 0;
    uint32_t m_sentAtLastAck = 0;
};

}  // namespace

// The constructor starts the first accepts, the first receive and the timer before the thread
// exists, so the lobby is not used by two threads at once.
class Sockets::Loop {
public:
    explicit Loop(Settings settings) : m_settings(std::move(settings)) {
        // With a full buffer send_to then fails at once and doesn't hold up the only thread.
        m_udp.non_blocking(true);
        Accept(m_lobbyDoor, LinkCipher());
        Accept(m_battleDoor, std::nullopt);
        ReceiveDatagram();
        Update();
        m_thread = std::thread([this] { Run(); });
    }

    ~Loop() {
        m_io.stop();
        m_thread.join();
    }

    Ports GetPorts() const { return m_ports; }

private:
    // An exception from a handler leaves run() but doesn't stop the context, so run() can be
    // called again and the other links live on.
    void Run() {
        while (!m_io.stopped()) {
            try {
                m_io.run();
            } catch (const std::exception& error) {
                m_settings.report(std::string("The stand-in goes on after a failure: ") + error.what());
            }
        }
    }

    // Each link gets a copy of `cipher`, so that this thread never reads the client's GlobalConfig.
    void Accept(tcp::acceptor& door, const std::optional<LinkCipher>& cipher) {
        door.async_accept([this, &door, cipher](std::error_code error, tcp::socket socket) {
            // Comes first, so that the door stays open after an error or an exception below.
            Accept(door, cipher);
            if (error) return;
            const auto link = std::make_shared<TcpPeer>(std::move(socket), cipher, m_lobby);
            m_lobby.Add(link);
            link->Read();
        });
    }

    void ReceiveDatagram() {
        m_udp.async_receive_from(asio::buffer(m_datagram), m_sender, [this](std::error_code error, size_t size) {
            // The next receive starts after this handler, also if it throws.
            asio::post(m_io, [this] { ReceiveDatagram(); });
            if (const auto datagram = UdpDatagram::Read(std::span(m_datagram).first(size)); datagram && !error)
                OnDatagram(*datagram);
        });
    }

    // Only a first datagram opens a link. A client whose link was dropped gets no answers, and notices by that.
    void OnDatagram(const UdpDatagram& datagram) {
        // For example, a datagram with the number 5 from an unknown address is dropped, and so is
        // a late acknowledgement.
        if (!m_udpLinks.contains(m_sender)) {
            if (datagram.type != UDPDataType::Data || datagram.nID != 0) return;
            m_lobby.Add(m_udpLinks[m_sender] = std::make_shared<UdpPeer>(m_udp, m_sender, m_settings));
        }
        m_udpLinks[m_sender]->OnDatagram(datagram, m_lobby);
    }

    void Update() {
        m_timer.expires_after(updateInterval);
        // Set before the lobby's work, so that an exception there doesn't end the updates.
        m_timer.async_wait([this](std::error_code) { Update(); });
        m_lobby.Update();
        std::erase_if(m_udpLinks, [](const auto& link) { return !link.second->IsOpen(); });
        for (const auto& [client, link] : m_udpLinks)
            link->Resend();
    }

    // The lobby and the UDP peers keep references to this copy, so it is declared first and
    // destroyed last.
    const Settings m_settings;
    asio::io_context m_io{1};
    tcp::acceptor m_lobbyDoor{m_io, {asio::ip::address_v4::loopback(), 0}, /*reuse_addr=*/false};
    tcp::acceptor m_battleDoor{m_io, {asio::ip::address_v4::loopback(), 0}, /*reuse_addr=*/false};
    udp::socket m_udp{m_io, udp::endpoint(asio::ip::address_v4::loopback(), 0)};
    asio::steady_timer m_timer{m_io};
    // Both battle sockets are open in either mode. The setting only decides which port the clients
    // are told.
    const Ports m_ports{m_lobbyDoor.local_endpoint().port(),
                        m_settings.bTcp ? m_battleDoor.local_endpoint().port() : m_udp.local_endpoint().port()};
    Lobby m_lobby{m_settings, m_ports};
    std::map<udp::endpoint, std::shared_ptr<UdpPeer>> m_udpLinks;
    std::array<uint8_t, UdpDatagram::MAX_NET_BUFFER> m_datagram{};
    udp::endpoint m_sender;  // of m_datagram
    std::thread m_thread;
};

Sockets::Sockets(const Settings& settings) : m_loop(std::make_unique<Loop>(settings)) {}

Sockets::~Sockets() = default;

Ports Sockets::GetPorts() const {
    return m_loop->GetPorts();
}

}  // namespace StandIn
