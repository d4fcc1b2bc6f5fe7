#pragma once

// A connection carries whole messages to one server and back. Its socket works on other threads, which never call the
// connection's owner: they push a record to VoNetCenter, and the main thread hands it over. So everything above the
// connections runs on the main thread and needs no lock.

#include <atomic>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <mutex>
#include <span>
#include <string>
#include <vector>

#include "base/queue.h"

namespace VoBase {

enum class NetErrorCode : int32_t { None = 0, Connect = 1, Recv = 2, Send = 3 };

// What a connection tells its owner, on the main thread.
class IVoConnEvent {
public:
    virtual ~IVoConnEvent() = default;
    virtual void OnConnected() = 0;
    virtual void OnRecv(std::vector<uint8_t> data) = 0;  // one whole message
    virtual void OnError(NetErrorCode nErrorCode) = 0;   // the socket is closed already
};

// All calls are for the main thread. A connection must be held by a shared pointer, which its records refer to.
class IVoConnection : public std::enable_shared_from_this<IVoConnection> {
public:
    virtual ~IVoConnection() = default;

    bool Create(IVoConnEvent& handler);
    // Both close the connection. After Close its handler still hears of the records that wait, but not after Release.
    virtual void Close() = 0;
    void Release();

    // Returns false, and pushes an error, when connecting can't even start.
    virtual bool Connect(const std::string& ip, int32_t port) = 0;
    // Sends a copy. Returns false when the connection can't take it now, or it is longer than MaxMessageSize.
    virtual bool SendData(std::span<const uint8_t> data) = 0;
    virtual size_t MaxMessageSize() const = 0;
    virtual void Update() {}

private:
    friend class VoNetCenter;

    virtual void OnAck(uint32_t) {}

    IVoConnEvent* m_pEventHandler = nullptr;
};

enum class NetInfoType : int32_t { Error = 0, Connected = 1, Data = 2, Ack = 3 };

// Something that happened on a connection.
struct NetInfo {
    std::weak_ptr<IVoConnection> connection;
    NetInfoType type = NetInfoType::Error;
    std::vector<uint8_t> data;
    NetErrorCode error = NetErrorCode::None;
    uint32_t nAck = 0;
};

// The one queue from all connections to the main thread.
class VoNetCenter {
public:
    static VoNetCenter& Instance();

    void Push(NetInfo info);  // from any thread
    // Hands over every record in the order of pushing, also those that are pushed meanwhile. When a handler throws, the
    // later records wait for the next call.
    void Dispatch();

    // These two limits keep a server that sends without end from holding the main thread or filling the memory.
    static constexpr size_t MAX_LATE_RECORDS = 1000;  // how many that were pushed during a Dispatch it still hands over
    static constexpr size_t MAX_WAITING_BYTES = size_t{64} << 20;
    bool IsFlooded() const { return m_waitingBytes > MAX_WAITING_BYTES; }

private:
    NoneLockQueue<NetInfo> m_Queue;
    std::mutex m_LogObj;  // only for pushing
    std::atomic<size_t> m_waitingBytes = 0;
};

}  // namespace VoBase
