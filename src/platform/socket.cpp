#include "platform/socket.h"

#include <array>
#include <asio/dispatch.hpp>
#include <asio/io_context.hpp>
#include <asio/ip/tcp.hpp>
#include <asio/ip/udp.hpp>
#include <atomic>
#include <chrono>
#include <deque>
#include <functional>
#include <future>
#include <mutex>
#include <thread>
#include <type_traits>
#include <utility>

namespace VoBase {

namespace {

// Only m_state and m_io are touched by other threads than the socket's own. That thread holds the socket while it runs
// handlers, so they capture a plain pointer.
template <class Protocol>
class AsioSocket final : public Socket {
public:
    explicit AsioSocket(std::unique_ptr<ISocketListener> listener) : m_listener(std::move(listener)) {}

    void Run(const std::string& host, uint16_t port) {
        try {
            Connect(Resolve(host, port));
        } catch (const std::system_error& error) {
            Fail(SocketStep::Start, error.code());
        }
        m_io.run();
    }

    SocketState State() const override { return m_state; }

    void Send(std::vector<uint8_t> bytes) override {
        if (IsClosed()) return;
        asio::dispatch(m_io, [this, bytes = std::move(bytes)]() mutable {
            m_unsent.push_back(std::move(bytes));
            Flush();
        });
    }

    void Close() override {
        if (m_state.exchange(SocketState::Closed) != SocketState::Closed) asio::dispatch(m_io, [this] { Shut(); });
    }

private:
    using Endpoint = typename Protocol::endpoint;
    static constexpr bool isStream = std::is_same_v<Protocol, asio::ip::tcp>;

    bool IsClosed() const { return m_state == SocketState::Closed; }

    Endpoint Resolve(const std::string& host, uint16_t port) {
        const auto found = typename Protocol::resolver(m_io).resolve(host, std::to_string(port));
        if (found.empty()) throw std::system_error(asio::error::make_error_code(asio::error::host_not_found));
        std::vector<std::string> addresses;
        for (const auto& entry : found)
            addresses.push_back(entry.endpoint().address().to_string());
        Endpoint first = found.begin()->endpoint();
        if (!IsClosed()) m_listener->OnResolved(addresses, first.address().is_v6());
        return first;
    }

    void Connect(const Endpoint& peer) {
        if (IsClosed()) return;
        m_socket.open(peer.protocol());
        m_socket.non_blocking(true);
        if constexpr (isStream) {
            // Messages are small, and must not be held back until there are more.
            m_socket.set_option(asio::ip::tcp::no_delay(true));
        } else {
            // The port is taken first: with reuse on, the system may give two clients on one machine the same one.
            m_socket.bind(Endpoint(peer.protocol(), 0));
            m_socket.set_option(asio::socket_base::reuse_address(true));
        }
        m_socket.async_connect(peer, [this](std::error_code error) { OnConnected(error); });
    }

    void OnConnected(std::error_code error) {
        if (error) return Fail(SocketStep::Connect, error);
        SocketState expected = SocketState::Connecting;
        if (!m_state.compare_exchange_strong(expected, SocketState::Connected)) return;
        m_listener->OnConnected();
        Receive();
        OnWritable();
    }

    // Asio itself tries again when a receive would block.
    void Receive() {
        m_socket.async_receive(asio::buffer(m_received), [this](std::error_code error, size_t size) {
            if (error) return Fail(SocketStep::Receive, error);
            if (IsClosed()) return;
            try {
                m_listener->OnReceived(*this, std::span(m_received).first(size));
            } catch (const std::exception& failure) {
                return Fail({SocketStep::Receive, failure.what()});
            }
            Receive();
        });
    }

    void OnWritable() {
        m_isWritable = true;
        Flush();
    }

    // Hands the system all that it takes right now, so that a Close behind a Send loses nothing.
    void Flush() {
        while (m_isWritable && !m_unsent.empty()) {
            std::error_code error;
            m_sentOfFirst += m_socket.send(asio::buffer(m_unsent.front()) + m_sentOfFirst, 0, error);
            if (error == asio::error::would_block) {
                m_isWritable = false;
                m_socket.async_wait(asio::socket_base::wait_write, [this](std::error_code failure) {
                    failure ? Fail(SocketStep::Send, failure) : OnWritable();
                });
            } else if (error && isStream) {
                Fail(SocketStep::Send, error);
            } else if (error || m_sentOfFirst == m_unsent.front().size()) {
                if (error && !IsClosed()) m_listener->OnDatagramDropped(error.message());
                m_unsent.pop_front();
                m_sentOfFirst = 0;
            }
        }
    }

    void Fail(SocketStep step, std::error_code error) { Fail({step, error.message(), error.value()}); }
    void Fail(const SocketFailure& failure) {
        const bool wasOpen = m_state.exchange(SocketState::Closed) != SocketState::Closed;
        Shut();
        if (wasOpen) m_listener->OnFailed(failure);
    }

    // This cancels all that the thread waits for, which lets it end.
    void Shut() {
        m_isWritable = false;
        std::error_code ignored;
        m_socket.shutdown(asio::socket_base::shutdown_both, ignored);
        m_socket.close(ignored);
    }

    asio::io_context m_io;
    typename Protocol::socket m_socket{m_io};
    std::unique_ptr<ISocketListener> m_listener;
    std::atomic<SocketState> m_state = SocketState::Connecting;

    std::array<uint8_t, 65536> m_received{};  // no datagram is longer, so none is cut
    std::deque<std::vector<uint8_t>> m_unsent;
    size_t m_sentOfFirst = 0;
    bool m_isWritable = false;
};

// Nobody joins a socket's thread, because resolving a name can't be interrupted and may take many seconds. But a thread
// that still ran when the program ends would use Asio's static objects after their destruction. So the destructor
// closes the sockets that are left, and gives their threads a moment to end.
class SocketThreads {
public:
    static SocketThreads& Instance() {
        static SocketThreads threads;
        return threads;
    }

    ~SocketThreads() {
        for (const Running& running : m_running)
            if (const std::shared_ptr<Socket> socket = running.socket.lock()) socket->Close();
        const auto deadline = std::chrono::steady_clock::now() + std::chrono::seconds(5);
        for (const Running& running : m_running)
            running.ended.wait_until(deadline);
    }

    void Start(std::weak_ptr<Socket> socket, std::function<void()> run) {
        std::promise<void> end;
        const std::lock_guard lock(m_guard);
        std::erase_if(m_running, [](const Running& running) {
            return running.ended.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
        });
        m_running.push_back({std::move(socket), end.get_future()});
        std::thread([run = std::move(run), end = std::move(end)]() mutable {
            std::exchange(run, nullptr)();
            end.set_value();
        }).detach();
    }

private:
    struct Running {
        std::weak_ptr<Socket> socket;
        std::future<void> ended;
    };

    // Static objects that are made earlier are destroyed later.
    SocketThreads() {
        asio::error::get_system_category();
        asio::error::get_netdb_category();
        asio::error::get_addrinfo_category();
        asio::error::get_misc_category();
    }

    std::mutex m_guard;
    std::vector<Running> m_running;
};

template <class Protocol>
std::shared_ptr<Socket> OpenAsioSocket(std::string host, uint16_t port, std::unique_ptr<ISocketListener> listener) {
    auto socket = std::make_shared<AsioSocket<Protocol>>(std::move(listener));
    SocketThreads::Instance().Start(socket, [socket, host = std::move(host), port] { socket->Run(host, port); });
    return socket;
}

}  // namespace

std::shared_ptr<Socket> Socket::Open(SocketKind kind, std::string host, uint16_t port,
                                     std::unique_ptr<ISocketListener> listener) {
    const auto open = kind == SocketKind::Stream ? OpenAsioSocket<asio::ip::tcp> : OpenAsioSocket<asio::ip::udp>;
    return open(std::move(host), port, std::move(listener));
}

}  // namespace VoBase
