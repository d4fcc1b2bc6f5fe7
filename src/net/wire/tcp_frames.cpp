/*
 * Puts a length before each message and cuts the received stream back into messages. Frame keeps
 * nothing, while Receive holds an incomplete frame in m_RecvData for the next call. So each stream
 * needs its own TcpFramer, fed in order.
 */
#include "net/wire/tcp_frames.h"

#include <stdexcept>
#include <utility>

#include "base/packet.h"

namespace VoBase {

std::vector<uint8_t> TcpFramer::Frame(std::span<const uint8_t> message) {
    if (message.size() > MAX_MESSAGE_SIZE) throw std::length_error("TcpFramer::Frame the message is too long");
    PacketOut frame;
    frame.mBuffer.reserve(PREFIX_SIZE + message.size());
    frame.Write(static_cast<uint16_t>(message.size()));
    frame.WriteBuffer(message);
    return std::move(frame.mBuffer);
}

bool TcpFramer::Receive(std::span<const uint8_t> bytes, const std::function<void(std::vector<uint8_t>)>& deliver) {
    m_RecvData.insert(m_RecvData.end(), bytes.begin(), bytes.end());
    std::span<const uint8_t> rest = m_RecvData;
    bool fits = true;
    while (rest.size() > PREFIX_SIZE) {
        uint16_t length = 0;
        PacketIn(rest).Read(length);
        const size_t frameSize = PREFIX_SIZE + length;
        // Checked before waiting for the body, so a frame that is too long is refused by its
        // prefix alone.
        fits = frameSize <= m_longestFrame;
        if (!fits || frameSize > rest.size()) break;
        const std::span<const uint8_t> message = rest.subspan(PREFIX_SIZE, length);
        deliver({message.begin(), message.end()});
        rest = rest.subspan(frameSize);
    }
    // rest points into m_RecvData, so nothing is erased before the loop ends, and deliver must not
    // call Receive on this framer.
    m_RecvData.erase(m_RecvData.begin(), m_RecvData.end() - std::ssize(rest));
    return fits;
}

}  // namespace VoBase
