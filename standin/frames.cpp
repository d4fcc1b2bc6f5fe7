/*
 * Queues each player's inputs in the form in which they travel, and packs them into numbered
 * frames in one growing buffer. AddInput fills m_waiting, Cut moves a share of it into m_frames
 * and notes the end in m_ends, and Next uses those ends to hand out runs of whole frames.
 */
#include "standin/frames.h"

#include <algorithm>
#include <utility>

#include "match/lock_step/operations.h"

namespace StandIn {

namespace {

using VoWorld::LSOpDataType;

struct InputKind {
    MSGID id;
    LSOpDataType type;
    size_t bodySize;
};

constexpr InputKind inputKinds[] = {
    {MSGID::Clt_B_ObjMove, LSOpDataType::Move, 8},
    {MSGID::Clt_B_StopMove, LSOpDataType::StopMove, 0},
    {MSGID::Clt_B_ObjSkill, LSOpDataType::Skill, 17},
    {MSGID::Clt_B_StopSkill, LSOpDataType::StopSkill, 1},
};

}  // namespace

void Frames::AddInput(uint32_t nUserID, MSGID id, RawBytes body) {
    const InputKind* kind = std::ranges::find(inputKinds, id, &InputKind::id);
    if (kind == std::end(inputKinds) || body.size() != kind->bodySize) return;
    PacketOut input;
    input.Write(kind->type, nUserID);
    input.WriteBuffer(body);
    auto& waiting = m_waiting[nUserID];
    if (waiting.size() == MAX_WAITING) waiting.pop_front();
    waiting.push_back(std::move(input.mBuffer));
}

void Frames::Cut() {
    PacketOut inputs;
    uint8_t count = 0;
    for (auto& [nUserID, waiting] : m_waiting) {
        // A hero takes up only one cast in a frame, but several may have been late together.
        bool hasCast = false;
        // With three players waiting, each may add 16 / 3 = 5 inputs. Empty queues are erased
        // below, so idle players take no share.
        for (size_t share = MAX_INPUTS / m_waiting.size(); share > 0 && !waiting.empty(); --share, ++count) {
            const bool isCast = waiting.front().front() == static_cast<uint8_t>(LSOpDataType::Skill);
            if (isCast && std::exchange(hasCast, true)) break;
            inputs.WriteBuffer(waiting.front());
            waiting.pop_front();
        }
    }
    std::erase_if(m_waiting, [](const auto& player) { return player.second.empty(); });

    m_frames.Write(Count() + 1, count);
    m_frames.WriteBuffer(inputs.mBuffer);
    m_ends.push_back(m_frames.mSize());
}

RawBytes Frames::Next(uint32_t& sent, size_t longest, uint32_t most) const {
    const size_t start = sent == 0 ? 0 : m_ends[sent - 1];
    size_t end = start;
    // A frame that doesn't fit ends the run, so the result may be empty with `sent` unchanged. The
    // bytes returned lie in m_frames and hold only until the next Cut.
    for (; most > 0 && sent < Count() && m_ends[sent] - start <= longest; --most)
        end = m_ends[sent++];
    return RawBytes(All()).subspan(start, end - start);
}

}  // namespace StandIn
