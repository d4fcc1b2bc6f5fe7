/*
 * Numbers outgoing messages and repeats them until acknowledged, and puts incoming ones back in
 * order. The first m_nSendCount entries of the sender's queue are in flight; OnAck removes
 * acknowledged ones from the front, which lets waiting ones out. The owner must pass on arriving
 * acknowledgements and call Update regularly, or a lost datagram may never be repeated.
 * UdpReceiver holds early messages in a ring until the missing one comes.
 */
#include "net/wire/udp_window.h"

#include "base/packet.h"

namespace VoBase {

std::optional<UdpDatagram> UdpDatagram::Read(std::span<const uint8_t> bytes) {
    PacketIn packet(bytes);
    UdpDatagram datagram;
    if (!packet.Read(datagram.type, datagram.nID)) return {};
    if (datagram.type != UDPDataType::Data) datagram.type = UDPDataType::Ack;
    datagram.message = packet.Rest();
    return datagram;
}

std::vector<uint8_t> UdpDatagram::Bytes() const {
    PacketOut packet;
    packet.mBuffer.reserve(HEADER_SIZE + message.size());
    packet.Write(type, nID);
    packet.WriteBuffer(message);
    return std::move(packet.mBuffer);
}

bool UdpSender::Send(std::span<const uint8_t> message, uint64_t now) {
    if (message.size() > UdpDatagram::MAX_MESSAGE_SIZE) return false;
    const uint32_t id = m_nOrderID++;
    m_SendQueue.push_back({.nID = id, .data = UdpDatagram{UDPDataType::Data, id, message}.Bytes()});
    SendPackets(now);
    return true;
}

void UdpSender::OnAck(uint32_t nAck, uint64_t now) {
    if (m_SendQueue.empty()) return;
    // Queued numbers are consecutive, so the difference is an index. A number that has already
    // left the queue wraps round: with 7 in front, 5 gives 4294967294, which the next line
    // rejects.
    const uint32_t index = nAck - m_SendQueue.front().nID;
    if (index >= m_SendQueue.size()) return;
    m_SendQueue[index].bAck = true;

    if (!m_SendQueue.front().bAck) {
        // The other end is missing those in front of the gap.
        for (size_t i = 0; i < m_nSendCount && !m_SendQueue[i].bAck; ++i)
            SendPacket(m_SendQueue[i], now);
        return;
    }
    // With 7 to 16 in flight and 8 already acknowledged, 7 takes both out, and two waiting
    // datagrams may follow.
    for (; m_nSendCount > 0 && m_SendQueue.front().bAck; --m_nSendCount)
        m_SendQueue.pop_front();
    SendPackets(now);
}

void UdpSender::Update(uint64_t now) {
    for (size_t i = 0; i < m_nSendCount; ++i)
        if (now > m_SendQueue[i].nLastTick + RESEND_TIME) SendPacket(m_SendQueue[i], now);
}

void UdpSender::SendPackets(uint64_t now) {
    while (m_nSendCount < MAX_SEND_COUNT && m_nSendCount < m_SendQueue.size())
        SendPacket(m_SendQueue[m_nSendCount++], now);
}

void UdpSender::SendPacket(SUDPData& packet, uint64_t now) {
    packet.nLastTick = now;
    m_transmit(packet.data);
}

void UdpReceiver::OnData(const UdpDatagram& data, const std::function<void(std::vector<uint8_t>)>& deliver) {
    // With 20 next, 19 is a repeat and 30 would need the slot of 20; 20 to 29 each have their own.
    if (data.nID < m_nAckOrderID || data.nID - m_nAckOrderID >= m_RecvCacheList.size()) return;
    if (!Slot(data.nID)) Slot(data.nID).emplace(data.message.begin(), data.message.end());
    while (Slot(m_nAckOrderID))
        deliver(*std::exchange(Slot(m_nAckOrderID++), std::nullopt));
}

}  // namespace VoBase
