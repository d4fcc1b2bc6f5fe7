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
    if (auto& waiting = m_waiting[nUserID]; waiting.size() < MAX_WAITING) waiting.push_back(std::move(input.mBuffer));
}

RawBytes Frames::Cut() {
    PacketOut inputs;
    uint8_t count = 0;
    for (auto& [nUserID, waiting] : m_waiting) {
        for (size_t share = MAX_INPUTS / m_waiting.size(); share > 0 && !waiting.empty(); --share, ++count) {
            inputs.WriteBuffer(waiting.front());
            waiting.pop_front();
        }
    }
    std::erase_if(m_waiting, [](const auto& player) { return player.second.empty(); });

    const size_t start = m_frames.mSize();
    m_frames.Write(Count() + 1, count);
    m_frames.WriteBuffer(inputs.mBuffer);
    m_ends.push_back(m_frames.mSize());
    return RawBytes(All()).subspan(start);
}

std::vector<RawBytes> Frames::Blocks(size_t longest) const {
    std::vector<RawBytes> blocks;
    size_t start = 0;
    for (size_t i = 0; i < m_ends.size(); ++i) {
        if (i + 1 < m_ends.size() && m_ends[i + 1] - start <= longest) continue;
        blocks.push_back(RawBytes(All()).subspan(start, m_ends[i] - start));
        start = m_ends[i];
    }
    return blocks;
}

}  // namespace StandIn
