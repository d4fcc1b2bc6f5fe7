#pragma once

#include <cstdint>
#include <span>

namespace VoWorld {

// The messages that a match sends to the battle server.
enum class MSGID : uint16_t {
    Clt_B_LoadProgress = 8,
    Clt_B_ObjMove = 16,
    Clt_B_StopMove = 17,
    Clt_B_ObjSkill = 19,
    Clt_B_StopSkill = 20,
    Clt_B_CombatEnd = 22,
    Clt_B_BroadcastOption = 26,
    Clt_B_CombatScore = 64,
    Clt_B_CombatStart = 65,
};

// The connection to the battle server.
class IBattleLink {
public:
    virtual ~IBattleLink() = default;
    virtual void SendMsg(MSGID id, std::span<const uint8_t> body) = 0;
    virtual void Release() = 0;  // called when the match has ended
};

}  // namespace VoWorld
