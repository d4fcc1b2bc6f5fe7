#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <random>
#include <vector>

#include "net/wire/udp_window.h"

namespace VoBase {

// A sender and a receiver with a bad network between them, on a clock of its own. What it does to datagrams it does in
// both directions, and always the same for one seed. Times are in milliseconds.
class LossyUdp {
public:
    struct Conditions {
        uint32_t lostPercent = 0;
        uint32_t doubledPercent = 0;
        uint32_t delay = 30;
        uint32_t jitter = 0;  // the most that is added to a delay, which reorders datagrams
        uint32_t seed = 1;
    };

    explicit LossyUdp(const Conditions& conditions) : m_conditions(conditions), m_chance(conditions.seed) {}

    void Send(std::span<const uint8_t> message) { m_sender.Send(message, mNow); }

    // Lets one millisecond pass.
    void Step() {
        ++mNow;
        while (!m_onTheWay.empty() && m_onTheWay.begin()->first <= mNow) {
            const std::vector<uint8_t> bytes = std::move(m_onTheWay.extract(m_onTheWay.begin()).mapped());
            const UdpDatagram datagram = UdpDatagram::Read(bytes).value();
            if (datagram.type == UDPDataType::Ack) {
                m_sender.OnAck(datagram.nID, mNow);
            } else {
                Carry(UdpReceiver::AckOf(datagram));
                m_receiver.OnData(datagram, mOnDelivered);
            }
        }
        m_sender.Update(mNow);
    }

    uint64_t mNow = 0;
    std::function<void(std::vector<uint8_t>)> mOnDelivered;

private:
    bool Happens(uint32_t percent) { return m_chance() % 100 < percent; }

    void Carry(const std::vector<uint8_t>& datagram) {
        if (Happens(m_conditions.lostPercent)) return;
        for (int copies = Happens(m_conditions.doubledPercent) ? 2 : 1; copies > 0; --copies)
            m_onTheWay.emplace(mNow + m_conditions.delay + m_chance() % (m_conditions.jitter + 1), datagram);
    }

    Conditions m_conditions;
    std::mt19937 m_chance;
    std::multimap<uint64_t, std::vector<uint8_t>> m_onTheWay;  // by the time of arrival
    UdpSender m_sender{[this](const std::vector<uint8_t>& datagram) { Carry(datagram); }};
    UdpReceiver m_receiver;
};

}  // namespace VoBase
