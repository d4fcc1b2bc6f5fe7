#pragma once

// Over UDP each message travels as one numbered datagram, which the other end acknowledges at once. Messages arrive
// exactly once and in order. This code has neither a socket nor a clock, and serves either end: each has a UdpSender
// and a UdpReceiver. Times are in milliseconds.
//
// The receiver also acknowledges a datagram that lies beyond its ring, and then drops it. So the sender's window must
// not be larger than that ring.

#include <array>
#include <cstddef>
#include <cstdint>
#include <deque>
#include <functional>
#include <optional>
#include <span>
#include <utility>
#include <vector>

namespace VoBase {

enum class UDPDataType : uint8_t { Data = 0, Ack = 1 };

// The type as u8, the number as u32, then the message. Each direction numbers its data from 0.
struct UdpDatagram {
    static constexpr size_t MAX_NET_BUFFER = 8192;  // the longest datagram
    static constexpr size_t HEADER_SIZE = 5;
    static constexpr size_t MAX_MESSAGE_SIZE = MAX_NET_BUFFER - HEADER_SIZE;

    // Returns nothing for less than a header. Any type but Data counts as Ack. The result points into `bytes`.
    static std::optional<UdpDatagram> Read(std::span<const uint8_t> bytes);
    std::vector<uint8_t> Bytes() const;

    UDPDataType type = UDPDataType::Data;
    uint32_t nID = 0;
    std::span<const uint8_t> message;
};

// Keeps ten datagrams in flight; later ones wait. A datagram is sent again after 600 ms, or at once when a later one is
// acknowledged first.
class UdpSender {
public:
    static constexpr size_t MAX_SEND_COUNT = 10;
    static constexpr uint64_t RESEND_TIME = 600;

    using Transmit = std::function<void(const std::vector<uint8_t>& datagram)>;

    explicit UdpSender(Transmit transmit) : m_transmit(std::move(transmit)) {}

    // Returns false for a message that is too long.
    bool Send(std::span<const uint8_t> message, uint64_t now);
    void OnAck(uint32_t nAck, uint64_t now);
    void Update(uint64_t now);
    bool HasRoom() const { return m_SendQueue.size() < MAX_SEND_COUNT; }  // whether Send would transmit at once

private:
    struct SUDPData {
        uint32_t nID = 0;
        bool bAck = false;
        std::vector<uint8_t> data;  // the whole datagram
        uint64_t nLastTick = 0;     // when it was last sent
    };

    void SendPackets(uint64_t now);
    void SendPacket(SUDPData& packet, uint64_t now);

    Transmit m_transmit;
    uint32_t m_nOrderID = 0;  // the next number
    std::deque<SUDPData> m_SendQueue;
    size_t m_nSendCount = 0;  // how many at the front of m_SendQueue are in flight
};

// Puts received data in order.
class UdpReceiver {
public:
    // The datagram that the caller must send back for each one of data, whatever OnData does with it.
    static std::vector<uint8_t> AckOf(const UdpDatagram& data) {
        return UdpDatagram{UDPDataType::Ack, data.nID}.Bytes();
    }

    // Delivers this message if it is the next one, and those that have waited for it.
    void OnData(const UdpDatagram& data, const std::function<void(std::vector<uint8_t>)>& deliver);

private:
    auto& Slot(uint32_t nID) { return m_RecvCacheList[nID % m_RecvCacheList.size()]; }

    uint32_t m_nAckOrderID = 0;  // the next number to deliver
    std::array<std::optional<std::vector<uint8_t>>, UdpSender::MAX_SEND_COUNT> m_RecvCacheList;
};

}  // namespace VoBase
