#pragma once

#include <cstdint>
#include <span>

#include "net/messages/ids.h"

namespace VoWorld {

using namespace VoNet;

// The connection to the battle server.
class IBattleLink {
public:
    virtual ~IBattleLink() = default;
    virtual void SendMsg(MSGID id, std::span<const uint8_t> body) = 0;
    virtual void Release() = 0;  // called when the match has ended
};

}  // namespace VoWorld
