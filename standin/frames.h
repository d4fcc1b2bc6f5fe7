#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <vector>

#include "standin/peer.h"

namespace StandIn {

// Cuts the players' inputs into frames, and keeps every frame of a match as it travels. A frame holds at most
// MAX_INPUTS, of which each player has an equal share; what is over waits for the next.
class Frames {
public:
    static constexpr size_t MAX_INPUTS = 16;
    // Inputs of one player. The oldest give way to further ones: without the last, his hero might run on for ever.
    static constexpr size_t MAX_WAITING = 64;

    // Does nothing for a message that is no input, or whose body has the wrong size: every client would fail to read
    // the frame.
    void AddInput(uint32_t nUserID, MSGID id, RawBytes body);
    void Cut();  // makes the next frame

    uint32_t Count() const { return static_cast<uint32_t>(m_ends.size()); }
    const std::vector<uint8_t>& All() const { return m_frames.mBuffer; }

    // Returns the frames that follow the first `sent`, as many as fit into `longest` bytes, and counts them as sent.
    RawBytes Next(uint32_t& sent, size_t longest, uint32_t most = UINT32_MAX) const;

private:
    std::map<uint32_t, std::deque<std::vector<uint8_t>>> m_waiting;  // by user id
    PacketOut m_frames;
    std::vector<size_t> m_ends;  // where each frame ends in m_frames
};

}  // namespace StandIn
