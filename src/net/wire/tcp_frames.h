#pragma once

// Over TCP each message travels as a frame: its length as u16, then its bytes. This code has no socket, and serves
// either end.

#include <cstddef>
#include <cstdint>
#include <functional>
#include <span>
#include <vector>

namespace VoBase {

// Cuts a stream into its messages, however it was split on the way.
class TcpFramer {
public:
    static constexpr size_t MAX_NET_BUFFER = 16384;  // the longest frame that a client receives
    static constexpr size_t PREFIX_SIZE = sizeof(uint16_t);
    static constexpr size_t MAX_MESSAGE_SIZE = UINT16_MAX;

    // Throws std::length_error for a message of more than MAX_MESSAGE_SIZE.
    static std::vector<uint8_t> Frame(std::span<const uint8_t> message);

    explicit TcpFramer(size_t longestFrame = MAX_NET_BUFFER) : m_longestFrame(longestFrame) {}

    // Takes the next bytes of the stream, and delivers each message that they complete. Returns false at a frame that
    // is too long; the rest of that stream is of no use.
    [[nodiscard]] bool Receive(std::span<const uint8_t> bytes,
                               const std::function<void(std::vector<uint8_t>)>& deliver);

private:
    size_t m_longestFrame;
    std::vector<uint8_t> m_RecvData;  // the beginning of the next frame
};

}  // namespace VoBase
